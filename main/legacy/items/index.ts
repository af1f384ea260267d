import { txnClause } from '@main/data-loader/rules/clauses';
import type { DataSource } from '@main/db/data-source';
import { getItemCategoryStockList, getItemCategoryStockReport } from '@main/repositories/items/stock/category-stock';
import { getItemQuantitiesAsOf, getItemQuantityMovement } from '@main/repositories/items/stock/movements';
import {
  fixItemStockQuantity,
  getExpectedItemStockQuantity,
  recomputeItemStock,
} from '@main/repositories/items/stock/recompute';
import { getReservedQtyForItems } from '@main/repositories/items/stock/reserved';
import { calendarDay, type DateValue } from '@shared/format/stored-days';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { always, hasRow, listOrEmpty, type OptionalDay, onOpenCompany, orElse, strictPeriod } from '../operations';
import { DataLoaderReportsRepository as reports } from '../reports';
import type { Id, ReportDay } from '../reports/arguments';
import { adjustments } from './adjustments';
import { catalogue, categories, items, partyRates, units } from './catalogue';
import { lines } from './lines';
import { batches, serials } from './tracking';
import { itemWrites, unitWrites } from './writes';

const stock = {
  recomputeItemStock,
  fixItemStockQuantity,
  getExpectedItemStockQuantity,
  getItemCategoryStockList,
  getItemCategoryStockReport,
  getReservedQtyForItems: orElse(new Map<number, number>(), getReservedQtyForItems),
  getItemExpectedData: (db: DataSource, day?: OptionalDay) => getItemQuantitiesAsOf(db, day ? calendarDay(day) : null),
  getItemQtyWithOutOpeningStock: (db: DataSource, day?: OptionalDay, withOpeningStock = false) =>
    getItemQuantityMovement(db, day ? calendarDay(day) : null, withOpeningStock),
};

/** The column that names the category is given as SQL. */
const transactionsOfCategory = (txnType: number, category: string) =>
  listOrEmpty((db, categoryId: number, from?: OptionalDay, to?: OptionalDay, firmId?: number | null) => {
    const query = { ...strictPeriod(from, to), categoryId, firmId: firmId ?? 0 };
    return db.all(
      `SELECT t.*, full_name AS category_name FROM kb_transactions AS t JOIN kb_names ON name_id = ${category}
       WHERE txn_type = ${txnType} AND name_id = @categoryId ${txnClause(query, 'firmId')} ORDER BY txn_date DESC`,
      query,
    );
  });

const lookups = {
  getTransactionsForExpenseCategoryReport: transactionsOfCategory(Type.TXN_TYPE_EXPENSE, 'txn_category_id'),
  getTransactionsForIncomeCategoryReport: transactionsOfCategory(
    Type.TXN_TYPE_OTHER_INCOME,
    'iif(txn_category_id > 0, txn_category_id, txn_name_id)',
  ),
  isPrefixExist: orElse(false, (db, prefix: string) =>
    hasRow(db, 'SELECT 1 FROM kb_prefix WHERE prefix_value = ?', prefix),
  ),
  isTransactionLinkedByTxnId: orElse(false, (db, txnId: number) =>
    hasRow(db, 'SELECT 1 FROM kb_txn_links WHERE txn_links_txn_1_id = @txnId OR txn_links_txn_2_id = @txnId', {
      txnId,
    }),
  ),
  getListOfTaxCode: listOrEmpty((db) => db.all('SELECT * FROM kb_tax_code ORDER BY tax_code_id')),
  getListOfTaxCodeForGroup: listOrEmpty((db) => db.all('SELECT * FROM kb_tax_mapping ORDER BY tax_mapping_id')),
  getPartyGroupList: listOrEmpty((db) => db.all('SELECT * FROM kb_party_groups ORDER BY party_group_name')),
  LoadListOfAccountAdjustment: listOrEmpty((db) => db.all('SELECT * FROM kb_bank_adjustments')),
};

/** A report takes a day that is none for no bound; these raise for it. The days are the arguments at these places. */
const checkingDays =
  <Args extends unknown[], Answer>(load: (...args: Args) => Promise<Answer>, ...places: number[]) =>
  async (...args: Args): Promise<Answer> => {
    for (const place of places) if (args[place]) calendarDay(args[place] as DateValue);
    return load(...args);
  };

const reportHelpers = {
  getAllItemStockTrackingDataForReport: reports.getAllItemStockTrackingDataForReport,
  getSerialNumberDataForReport: () => reports.getSerialNumberDataForReport(),
  getItemStockSummaryReportData: checkingDays(
    (to?: ReportDay, categoryId?: Id, onlyActive?: boolean) =>
      reports.getItemStockSummaryReportData(to, categoryId, onlyActive),
    0,
  ),
  getStockDetailReportData: checkingDays(
    (categoryId?: Id, fromDate?: ReportDay, toDate?: ReportDay, showOnlyActiveItems?: boolean) =>
      reports.getStockDetailReportData({ categoryId, fromDate, toDate, showOnlyActiveItems }),
    1,
    2,
  ),
  getItemDetailReportData: checkingDays(
    (itemId: Id, fromDate?: ReportDay, toDate?: ReportDay, hideInactiveDates: boolean = false) =>
      reports.getItemDetailReportData({ itemId, fromDate, toDate, hideInactiveDates }),
    1,
    2,
  ),
  getItemReportByPartyList: checkingDays(reports.getItemReportByPartyList, 1, 2),
  getPartyReportByItemList: checkingDays(reports.getPartyReportByItemList, 1, 2),
  getListForItemCategorySalePurchaseReport: checkingDays(reports.loadListForItemCategorySalePurchaseReport, 1, 2),
  getListForDiscountReport: checkingDays(reports.getListForDiscountReport, 0, 1),
  getItemDetailsForItemWiseDiscountReport: checkingDays(reports.getListForDiscountReport, 0, 1),
  getItemTxnValuesForItemWiseDiscountReport: checkingDays(reports.getTxnValuesForItemWiseDiscountReport, 0, 1),
  getItemTxnValuesListForItemWiseProfitAndLossReport: checkingDays(
    reports.getItemWiseProfitAndLossReportObjectList,
    0,
    1,
  ),
  getItemStockValueForProfitAndLoss: reports.loadProfitAndLossReportDataForStockValue,
  getProfitAndLossReportDataForStockValue: reports.loadProfitAndLossReportDataForStockValue,
  getExpenseItemReportList: checkingDays(reports.getExpenseItemReportList, 0, 1),
  getIncomeItemReportList: checkingDays(reports.getIncomeItemReportList, 0, 1),
  getTaxListForTaxRateReport: checkingDays(reports.getTaxListForTaxRateReport, 0, 1),
  getTaxListForTaxReport: checkingDays(reports.getTaxListForTaxReport, 0, 1),
};

export const ItemsRepository = {
  ...onOpenCompany(
    'items',
    {
      ...stock,
      ...lines,
      ...adjustments,
      ...batches,
      ...serials,
      ...items,
      ...catalogue,
      ...categories,
      ...units,
      ...itemWrites,
      ...unitWrites,
      ...partyRates,
      ...lookups,
    },
    { raisesInvalidDates: true },
  ),
  ...reportHelpers,
  /** All of the stock where the reservations cannot be read. */
  getAvailableQuantityForItem: async (itemId: number, currentStock: number): Promise<number> =>
    currentStock - ((await ItemsRepository.getReservedQtyForItems()).get(itemId) ?? 0),
  adjustBatchOpeningQuantity: always(undefined),
  processIST: always(true),
};
