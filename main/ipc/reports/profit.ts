import { getBalanceSheetData } from '@main/data-loader/balance-sheet';
import { additionalChargeLabels, getBillWiseProfitAndLoss } from '@main/data-loader/bill-wise-profit';
import { getItemWiseProfitAndLossReportObjectList } from '@main/data-loader/item-wise-profit';
import { getPartyWiseProfitAndLoss } from '@main/data-loader/party-wise-profit';
import { loadProfitAndLossWithStock } from '@main/data-loader/profit-and-loss';
import type { Handlers } from '../area';
import { plainReport, report, wrapResult } from './frame';

const onlyRow = <Row>(row: Row): [Row] => [row];

export const profitReports = {
  REPORT_PROFIT_LOSS_GET: plainReport('profit-and-loss', (db, query) => onlyRow(loadProfitAndLossWithStock(db, query))),
  REPORT_BALANCE_SHEET_GET: plainReport('balance-sheet', (db, query) => onlyRow(getBalanceSheetData(db, query))),
  REPORT_ITEM_WISE_PL_GET: plainReport('item-wise-profit-loss', (db, query, filters) =>
    getItemWiseProfitAndLossReportObjectList(db, query, {
      showOnlyActiveRows: Boolean(filters.showOnlyActiveRows),
      showOnlyActiveItems: !filters.showInactiveItems,
    }),
  ),
  REPORT_BILL_WISE_PL_GET: report((db, query, filters) => ({
    ...wrapResult(getBillWiseProfitAndLoss(db, query), {}, 'bill-wise-profit-loss', filters),
    additionalChargeLabels: additionalChargeLabels(db),
  })),
  REPORT_PARTY_WISE_PL_GET: plainReport('party-wise-profit-loss', getPartyWiseProfitAndLoss),
} satisfies Handlers;
