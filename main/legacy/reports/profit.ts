import { getItemWiseProfitAndLossReportObjectList } from '@main/data-loader/item-wise-profit';
import {
  getTotalTaxAmount,
  loadProfitAndLoss,
  loadProfitAndLossWithStock,
  loadStockValues,
} from '@main/data-loader/profit-and-loss';
import { periodOf } from '@main/data-loader/rules/query';
import type { DataSource } from '@main/db/data-source';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import type { Filters, ReportDay } from './arguments';

type PeriodRecord = Filters & { getFromDate?(): ReportDay; getToDate?(): ReportDay };

const periodIn = (record: PeriodRecord) =>
  periodOf(record.fromDate ?? record.getFromDate?.(), record.toDate ?? record.getToDate?.());

export const profit = {
  loadProfitAndLossReportDataForTransactions: (db: DataSource, period: PeriodRecord) =>
    loadProfitAndLoss(db, periodIn(period), { openingStockValue: 0, closingStockValue: 0 }),
  getTotalTaxAmount(db: DataSource, from?: ReportDay, to?: ReportDay) {
    const { payableTax, receivableTax } = getTotalTaxAmount(db, { ...periodOf(from, to), firmId: 0 });
    return { payable: payableTax, receivable: receivableTax };
  },
  loadProfitAndLossReportDataForStockValue(db: DataSource, period: PeriodRecord) {
    const { roundAmount } = reportRounding(db);
    const { items, openingStockValue, closingStockValue } = loadStockValues(db, periodIn(period));
    return {
      items,
      openingStockValue: roundAmount(openingStockValue),
      closingStockValue: roundAmount(closingStockValue),
    };
  },
  loadProfitAndLossWithStock: (db: DataSource, period: PeriodRecord) =>
    loadProfitAndLossWithStock(db, periodIn(period)),
  getItemWiseProfitAndLossReportObjectList: (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    showOnlyActiveRows = false,
    showOnlyActiveItems = false,
  ) => getItemWiseProfitAndLossReportObjectList(db, periodOf(from, to), { showOnlyActiveRows, showOnlyActiveItems }),
};
