import { idList, type ReportQuery } from '@main/data-loader/rules/query';
import { PURCHASE_TYPES, SALE_TYPES } from '@main/data-loader/rules/trade';
import { loadSalePurchaseRows, type SalePurchaseQuery } from '@main/data-loader/sale-purchase';
import { reportCreatedBy } from '@main/repositories/users/own-records';
import { toNum } from '@shared/format/lenient-numbers';
import type { ReportFilters } from '@shared/reports/report-result';
import type { Handlers } from '../area';
import { plainReport } from './frame';

export const tradeReports = {
  REPORT_SALE_GET: plainReport('sale', (db, query, filters) =>
    loadSalePurchaseRows(db, SALE_TYPES, salePurchaseFilters(query, filters)),
  ),
  REPORT_PURCHASE_GET: plainReport('purchase', (db, query, filters) =>
    loadSalePurchaseRows(db, PURCHASE_TYPES, salePurchaseFilters(query, filters)),
  ),
} satisfies Handlers;

function salePurchaseFilters(query: ReportQuery, filters: ReportFilters): SalePurchaseQuery {
  return {
    ...query,
    nameId: query.nameId || toNum(filters.partyId),
    createdBy: reportCreatedBy(filters),
    txnType: toNum(filters.txnType),
    paymentTypeIds: idList(filters.paymentTypeId),
    paymentStatus: toNum(filters.paymentStatus),
    search: filters.search ?? '',
  };
}
