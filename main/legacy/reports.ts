/*
 * Translates report calls with positional arguments or loose filter records into the query objects
 * that the data loaders expect. Days and ids pass through query, which normalises them, and then
 * go to a loader together with the DataSource; a few reports run their own SQL instead. The small
 * factories such as ofFirm, tradeRows and orderRows each fix one argument order and return the
 * finished report function. The groups by subject are spread into one repository, so their method
 * names must stay distinct: a later group would replace an earlier entry of the same name.
 */
import { loadCustomReportUdfFields } from '@main/data-loader/additional-fields';
import { loadCustomReportRows } from '@main/data-loader/all-transactions';
import { loadBankStatement } from '@main/data-loader/bank-statement';
import { getBillWiseProfitAndLoss, getPartyWiseProfitAndLoss } from '@main/data-loader/bill-wise-profit';
import { loadCashFlowReport } from '@main/data-loader/cash-flow';
import { loadDayBookRows } from '@main/data-loader/day-book';
import { loadDiscountReport } from '@main/data-loader/discount';
import { loadExpenseCategoryReport } from '@main/data-loader/expense-categories';
import { loadExpenseItemReport, loadIncomeItemReport } from '@main/data-loader/expense-income-items';
import { loadTransactionsForExpenseReport } from '@main/data-loader/expenses';
import { loadExpenseGraph, loadSaleGraph } from '@main/data-loader/graphs';
import * as gst from '@main/data-loader/gst-returns';
import { loadItemDayMovements, loadItemDetail } from '@main/data-loader/item-detail';
import { loadItemCategorySalePurchase, loadItemReportByParty } from '@main/data-loader/item-trade';
import { loadItemWiseDiscount, loadItemWiseDiscountDetails } from '@main/data-loader/item-wise-discount';
import { getItemWiseProfitAndLossReportObjectList } from '@main/data-loader/item-wise-profit';
import { getOrderItemReportList, getOrderTxnReportList, type OrderQuery } from '@main/data-loader/orders';
import { loadIncomeCategoryReport, loadTransactionsForIncomeReport } from '@main/data-loader/other-income';
import { loadPartyReportByItem } from '@main/data-loader/party-by-item';
import { getPartyLastActivityReportData } from '@main/data-loader/party-last-activity';
import { loadPartyList } from '@main/data-loader/party-list';
import { loadPartyStatement } from '@main/data-loader/party-statement';
import {
  getTotalTaxAmount,
  loadProfitAndLoss,
  loadProfitAndLossWithStock,
  loadStockValues,
} from '@main/data-loader/profit-and-loss';
import { txnClause } from '@main/data-loader/rules/clauses';
import { TXN_TOTAL } from '@main/data-loader/rules/columns';
import { dayOf, periodOf, queryOf, type ReportQuery } from '@main/data-loader/rules/query';
import { PURCHASE_TYPES, SALE_TYPES } from '@main/data-loader/rules/trade';
import { getSaleAgeingReportData } from '@main/data-loader/sale-ageing';
import { loadSalePurchaseRows, type SalePurchaseQuery } from '@main/data-loader/sale-purchase';
import { loadSalePurchaseByParty, loadSalePurchaseByPartyGroup } from '@main/data-loader/sale-purchase-by-party';
import { getSerialNumberDataForReport, type SerialQuery } from '@main/data-loader/serial-numbers';
import { loadStockDetail } from '@main/data-loader/stock-detail';
import { getItemStockSummaryReportData } from '@main/data-loader/stock-summary';
import { getTaxListForTaxReport, getTaxReport } from '@main/data-loader/tax';
import { getTaxListForTaxRateReport, getTaxRateReport } from '@main/data-loader/tax-rate';
import type { DataSource } from '@main/db/data-source';
import { NON_EMPTY_BATCH } from '@main/repositories/item-tracking/batch-rows';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { toNum } from '@shared/format/lenient-numbers';
import type { PartyStatementView } from '@shared/reports/rows/parties';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { firstValue, onOpenCompany } from './operations';

/**
 * Null and undefined are accepted because some reports have an open side: those as of a day pass
 * null as the start.
 */
export type ReportDay = Date | string | null | undefined;
export type Id = number | string | null;
/**
 * Takes the keys of ReportQuery apart from the two dates, with values as loose as callers send
 * them. A new id in ReportQuery is therefore accepted here without a change.
 */
type Ids = Partial<Record<Exclude<keyof ReportQuery, 'fromDate' | 'toDate'>, Id>>;
type Filters = Ids & { fromDate?: ReportDay; toDate?: ReportDay };
/**
 * The period may come as plain fields or through getter methods; periodIn accepts both.
 */
type PeriodRecord = Filters & { getFromDate?(): ReportDay; getToDate?(): ReportDay };
type TradeFilters = Partial<Pick<SalePurchaseQuery, 'txnType' | 'paymentTypeIds' | 'paymentStatus' | 'search'>>;

/**
 * The order of the spreads matters. Some callers pass a whole filter record as ids, with raw dates
 * in it, and periodOf coming second makes the normalised dates win. createdBy is set last, so its
 * value is the toNum result whatever queryOf returned.
 */
const query = (from: ReportDay, to: ReportDay, ids: Ids = {}): ReportQuery => ({
  ...queryOf(ids as Parameters<typeof queryOf>[0]),
  ...periodOf(from, to),
  createdBy: toNum(ids.createdBy),
});

/**
 * A field wins over its getter, and a null or missing field falls through to the getter. If
 * neither exists, periodOf receives undefined. The getters are called on the record itself, so
 * they may use this.
 */
const periodIn = (record: PeriodRecord) =>
  periodOf(record.fromDate ?? record.getFromDate?.(), record.toDate ?? record.getToDate?.());

/** The usual arguments: a period and a firm. */
const ofFirm =
  <Answer>(load: (db: DataSource, query: ReportQuery) => Answer) =>
  (db: DataSource, from?: ReportDay, to?: ReportDay, firmId?: Id): Answer =>
    load(db, query(from, to, { firmId }));

/**
 * Fixes the transaction types and leaves the rest to the caller. The firm comes before the party
 * here, the reverse of orderRows.
 */
const tradeRows =
  (types: readonly number[]) =>
  (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    firmId?: Id,
    nameId?: Id,
    createdBy?: Id,
    filters: TradeFilters = {},
  ) => {
    // These defaults apply to undefined alone; a null in the filters goes through to the loader.
    const { txnType = 0, paymentTypeIds = [], paymentStatus = 0, search = '' } = filters;
    const common = query(from, to, { firmId, nameId, createdBy });
    return loadSalePurchaseRows(db, types, { ...common, txnType, paymentTypeIds, paymentStatus, search });
  };

/**
 * The party comes before the firm, unlike in tradeRows. Both are of type Id, so swapping them
 * passes the type checker and filters by the wrong column.
 */
const orderRows =
  <Answer>(load: (db: DataSource, query: OrderQuery) => Answer) =>
  (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    nameId?: Id,
    firmId?: Id,
    txnStatus?: Id,
    orderType?: Id,
    createdBy?: Id,
  ) =>
    load(db, {
      ...query(from, to, { nameId, firmId, createdBy }),
      txnStatus: toNum(txnStatus),
      orderType: toNum(orderType),
    });

/**
 * A missing or null type list means the usual types, but an empty array is taken literally and
 * finds no rows.
 */
const hsnLines =
  (usualTypes: readonly number[]) =>
  (db: DataSource, from?: ReportDay, to?: ReportDay, firmId?: Id, types?: readonly number[] | null) => {
    const asked = query(from, to, { firmId });
    // The types travel as one JSON text, for example [1,2] as '[1,2]', which json_each unfolds, so
    // the statement has the same shape for a list of whatever length. The left joins keep lines
    // whose item, unit or party has no row; the inner join drops transactions without lines. The
    // fields of asked are bound along with the types for the clause built by txnClause.
    return db.all(
      `SELECT line.*, txn_date, txn_type, txn_name_id, item_hsn_sac_code AS item_hsn_code, item_name, unit_name,
         full_name AS party_name, name_gstin_number
       FROM kb_transactions AS t JOIN kb_lineitems AS line ON lineitem_txn_id = txn_id
         LEFT JOIN kb_items USING (item_id) LEFT JOIN kb_item_units ON unit_id = base_unit_id
         LEFT JOIN kb_names ON name_id = txn_name_id
       WHERE txn_type IN (SELECT value FROM json_each(@types)) ${txnClause(asked, 'firmId')} ORDER BY txn_date DESC`,
      { ...asked, types: JSON.stringify(Array.isArray(types) ? types : usualTypes) },
    );
  };

/** Returns are taken off, as in the quarters of the return itself. */
const turnover = ofFirm((db, asked) => {
  // Sales count as +1 and whatever else SALE_TYPES holds as -1: a sale of 1000 and a return of 200
  // give 800. A type added to SALE_TYPES would thus be subtracted here. total() gives 0 instead of
  // null when no row matches, which the non-null assertion below relies on.
  const sql = `SELECT total(iif(txn_type = ${Type.TXN_TYPE_SALE}, 1, -1) * ${TXN_TOTAL}) FROM kb_transactions AS t
    WHERE txn_type IN (${SALE_TYPES}) ${txnClause(asked, 'firmId')}`;
  return firstValue(db, sql, asked)!;
});

/**
 * Where a key repeats the name of a loader, the bare name inside its function is still the import,
 * because object keys create no variables. Going through the object instead would make such a
 * method call itself.
 */
const trade = {
  loadTransactionsForSaleReport: tradeRows(SALE_TYPES),
  loadTransactionsForPurchaseReport: tradeRows(PURCHASE_TYPES),
  loadSaleGraph: (db: DataSource, from?: ReportDay, to?: ReportDay, firmId?: Id, createdBy?: Id) =>
    loadSaleGraph(db, query(from, to, { firmId, createdBy })),
  getOrderItemReportList: orderRows(getOrderItemReportList),
  getOrderTxnReportList: orderRows(getOrderTxnReportList),
  getListForDiscountReport: ofFirm(loadDiscountReport),
  getTxnValuesForItemWiseDiscountReport: (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    itemId?: Id,
    nameId?: Id,
    categoryId?: Id,
    firmId?: Id,
  ) => loadItemWiseDiscount(db, query(from, to, { itemId, nameId, categoryId, firmId })),
  // The item is required and comes first, while the summary above takes it after the dates.
  getTxnWiseItemDetailsForItemWiseDiscountReport: (
    db: DataSource,
    itemId: Id,
    from?: ReportDay,
    to?: ReportDay,
    nameId?: Id,
    categoryId?: Id,
    firmId?: Id,
  ) => loadItemWiseDiscountDetails(db, query(from, to, { itemId, nameId, categoryId, firmId })),
};

const profit = {
  // Both stock values go in as 0, so this result covers the transactions alone. The stock side
  // comes separately from loadProfitAndLossReportDataForStockValue, and loadProfitAndLossWithStock
  // covers both in one call.
  loadProfitAndLossReportDataForTransactions: (db: DataSource, period: PeriodRecord) =>
    loadProfitAndLoss(db, periodIn(period), { openingStockValue: 0, closingStockValue: 0 }),
  // The loader's names are mapped to the shorter ones returned here, so a rename on either side
  // has to be carried through this line pair.
  getTotalTaxAmount(db: DataSource, from?: ReportDay, to?: ReportDay) {
    const { payableTax, receivableTax } = getTotalTaxAmount(db, periodOf(from, to));
    return { payable: payableTax, receivable: receivableTax };
  },
  loadProfitAndLossReportDataForStockValue(db: DataSource, period: PeriodRecord) {
    const { roundAmount } = reportRounding(db);
    // Rounding is applied to the two totals alone; the items leave as loaded, so their sum can
    // differ slightly from the rounded totals.
    const { items, openingStockValue, closingStockValue } = loadStockValues(db, periodIn(period));
    return {
      items,
      openingStockValue: roundAmount(openingStockValue),
      closingStockValue: roundAmount(closingStockValue),
    };
  },
  loadProfitAndLossWithStock: (db: DataSource, period: PeriodRecord) =>
    loadProfitAndLossWithStock(db, periodIn(period)),
  // Takes a period without a firm, so the third position is a flag here and not the firm id that
  // ofFirm expects there.
  getItemWiseProfitAndLossReportObjectList: (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    showOnlyActiveRows = false,
    showOnlyActiveItems = false,
  ) => getItemWiseProfitAndLossReportObjectList(db, periodOf(from, to), { showOnlyActiveRows, showOnlyActiveItems }),
};

const stock = {
  // The end day comes first and the start day last, so that callers interested in one day can
  // leave the start out. query wants them the other way round, hence the swap.
  getItemStockSummaryReportData: (
    db: DataSource,
    to?: ReportDay,
    categoryId?: Id,
    showOnlyActiveItems = false,
    from?: ReportDay,
  ) => getItemStockSummaryReportData(db, { ...query(from, to, { categoryId }), showOnlyActiveItems }),
  // The whole filter record serves as ids, and query replaces its raw dates with normalised ones.
  // An omitted flag becomes false.
  getStockDetailReportData: (db: DataSource, filters: Filters & { showOnlyActiveItems?: boolean } = {}) =>
    loadStockDetail(db, {
      ...query(filters.fromDate, filters.toDate, filters),
      showOnlyActiveItems: Boolean(filters.showOnlyActiveItems),
    }),
  // hideInactiveDates travels as a separate argument beside the query. Unlike in
  // getStockDetailReportData, the filters have no default and must be given.
  getItemDetailReportData: (db: DataSource, filters: Filters & { hideInactiveDates?: boolean }) =>
    loadItemDetail(db, query(filters.fromDate, filters.toDate, filters), Boolean(filters.hideInactiveDates)),
  // Works on a single day, so it bypasses query and converts the item and the day itself.
  getItemDayMovements: (db: DataSource, itemId: Id, day: ReportDay) =>
    loadItemDayMovements(db, toNum(itemId), dayOf(day)),
  // The left join keeps a batch whose item has no row; its item_name is then null.
  getAllItemStockTrackingDataForReport: (db: DataSource) =>
    db.all(
      `SELECT batch.*, item_name FROM kb_item_stock_tracking AS batch LEFT JOIN kb_items ON item_id = ist_item_id
       WHERE ${NON_EMPTY_BATCH} ORDER BY ist_id`,
    ),
  // Picks out three known fields and fills in their defaults, so further properties on the
  // caller's object do not reach the loader.
  getSerialNumberDataForReport: (
    db: DataSource,
    { itemId = 0, itemName = '', showOnlyStockItem = false }: Partial<SerialQuery> = {},
  ) => getSerialNumberDataForReport(db, { itemId, itemName, showOnlyStockItem }),
  // The party leads and the dates follow, unlike in the reports built with ofFirm.
  getItemReportByPartyList: (db: DataSource, nameId?: Id, from?: ReportDay, to?: ReportDay, firmId?: Id) =>
    loadItemReportByParty(db, query(from, to, { nameId, firmId })),
  loadListForItemCategorySalePurchaseReport: (
    db: DataSource,
    nameId?: Id,
    from?: ReportDay,
    to?: ReportDay,
    firmId?: Id,
    includeUncategorized = false,
  ) => loadItemCategorySalePurchase(db, query(from, to, { nameId, firmId }), includeUncategorized),
};

const parties = {
  // Balances are taken up to a day, so the start is null. Zero balances are shown unless the flag
  // is exactly false; the other flags in these reports are off when omitted.
  getPartyReportList: (
    db: DataSource,
    to?: ReportDay,
    filters: { balanceType?: Id; partyGroupId?: Id; showZeroBalance?: boolean } = {},
  ) =>
    loadPartyList(db, {
      ...query(null, to, filters),
      balanceType: toNum(filters.balanceType),
      showZeroBalance: filters.showZeroBalance !== false,
    }),
  // A missing or undefined view falls back to the default in the signature; the value goes to the
  // loader unchanged.
  getPartyStatementReportData: (
    db: DataSource,
    nameId: Id,
    from?: ReportDay,
    to?: ReportDay,
    firmId?: Id,
    view: PartyStatementView = 'borvik',
  ) => loadPartyStatement(db, query(from, to, { nameId, firmId }), view),
  // asOf becomes the end of a period without a start.
  getSaleAgeingReportData: (db: DataSource, asOf?: ReportDay, firmId?: Id, partyGroupId?: Id) =>
    getSaleAgeingReportData(db, query(null, asOf, { firmId, partyGroupId })),
  // No period applies, so both days are null. The idle time is judged against today, which callers
  // may pass in, for instance to get a repeatable result.
  getPartyLastActivityReportData: (
    db: DataSource,
    firmId?: Id,
    partyGroupId?: Id,
    options: { includeNoActivity?: boolean; minIdleDays?: number; today?: ReportDay } = {},
  ) =>
    getPartyLastActivityReportData(db, {
      ...query(null, null, { firmId, partyGroupId }),
      includeNoActivity: Boolean(options.includeNoActivity),
      minIdleDays: toNum(options.minIdleDays),
      today: dayOf(options.today),
    }),
  getSalePurchaseReportByParty: (db: DataSource, from?: ReportDay, to?: ReportDay, firmId?: Id, partyGroupId?: Id) =>
    loadSalePurchaseByParty(db, query(from, to, { firmId, partyGroupId })),
  getSalePurchaseReportByPartyGroup: ofFirm(loadSalePurchaseByPartyGroup),
  // The item leads the arguments, and the category comes after the firm; all three ids have the
  // same type, so the compiler does not notice a mix-up.
  getPartyReportByItemList: (
    db: DataSource,
    itemId?: Id,
    from?: ReportDay,
    to?: ReportDay,
    firmId?: Id,
    categoryId?: Id,
  ) => loadPartyReportByItem(db, query(from, to, { itemId, firmId, categoryId })),
};

const taxes = {
  // Entries that are not whole numbers after conversion are dropped: '1', 'x' and 2.5 leave just
  // 1. The conversion happens at run time because the declared type does not bind untyped callers.
  loadGstTransactions: (db: DataSource, types: readonly number[], from?: ReportDay, to?: ReportDay, firmId?: Id) =>
    // Today's loader writes the types into its statement.
    gst.loadGstTransactions(db, types.map(Number).filter(Number.isInteger), query(from, to, { firmId })),
  loadTransactionsForGSTR1Report: ofFirm(gst.loadTransactionsForGSTR1Report),
  loadTransactionsForGSTR2Report: ofFirm(gst.loadTransactionsForGSTR2Report),
  loadTransactionsForGSTR3Report: ofFirm(gst.loadTransactionsForGSTR3Report),
  loadTransactionsForGSTR4Report: ofFirm(gst.loadTransactionsForGSTR4Report),
  loadTransactionsForGSTR9Report: ofFirm(gst.loadTransactionsForGSTR9Report),
  loadTransactionsForGSTR9AReport: ofFirm(gst.loadTransactionsForGSTR9AReport),
  loadTransactionsForGSTR1HsnReport: hsnLines(SALE_TYPES),
  loadTransactionsForGSTR2HsnReport: hsnLines(PURCHASE_TYPES),
  loadTurnOverForGSTR4Report: turnover,
  loadTurnOverForGSTR9AReport: turnover,
  getTaxListForTaxRateReport: ofFirm(getTaxListForTaxRateReport),
  getTaxListForTaxReport: ofFirm(getTaxListForTaxReport),
  getTaxReport: ofFirm(getTaxReport),
  getTaxRateReport: ofFirm(getTaxRateReport),
};

/** In the two lists, everybody is -1 and a party of 0 finds nothing. */
const expenses = {
  loadExpenseGraph: ofFirm((db, asked) => loadExpenseGraph(db, asked, true)),
  // The underscored parameters are ignored but hold their places, since callers pass arguments by
  // position; removing one would shift createdBy and the rest. The default of -1 replaces
  // undefined, not null.
  loadTransactionsForExpenseReport(
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    nameId = -1,
    firmId?: Id,
    _loanAccountName?: string,
    _latestFirst?: boolean,
    createdBy?: Id,
    expenseType?: Id,
    { categoryId, paymentTypeIds = [], paymentStatus = 0 }: TradeFilters & { categoryId?: Id } = {},
  ) {
    // Returns ahead of the loader, so a party of 0 costs no database read.
    if (nameId === 0) return [];
    // The loader takes the expense type as text. A number such as 3 becomes '3', while 0 or NaN
    // becomes the empty string instead of '0' or 'NaN'.
    return loadTransactionsForExpenseReport(db, {
      ...query(from, to, { nameId, firmId, createdBy, categoryId }),
      expenseType: String(toNum(expenseType) || ''),
      paymentTypeIds,
      paymentStatus,
    });
  },
  // Same convention for the party as in the expense list: -1 when omitted, and an empty list for 0
  // without calling the loader.
  loadTransactionsForIncomeReport: (db: DataSource, from?: ReportDay, to?: ReportDay, nameId = -1, firmId?: Id) =>
    nameId === 0 ? [] : loadTransactionsForIncomeReport(db, query(from, to, { nameId, firmId })),
  // Loan transactions are included unless the caller passes false.
  loadTransactionsForExpenseCategoryReport: (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    firmId?: Id,
    createdBy?: Id,
    allowLoanTxns = true,
  ) => loadExpenseCategoryReport(db, query(from, to, { firmId, createdBy }), allowLoanTxns),
  loadTransactionsForIncomeCategoryReport: ofFirm(loadIncomeCategoryReport),
  getExpenseItemReportList: (db: DataSource, from?: ReportDay, to?: ReportDay, firmId?: Id, createdBy?: Id) =>
    loadExpenseItemReport(db, query(from, to, { firmId, createdBy })),
  getIncomeItemReportList: ofFirm(loadIncomeItemReport),
};

const money = {
  // Three underscored positions are kept for callers that still fill them, and their values are
  // ignored. Filtering by an additional field goes through udf in the last argument instead.
  loadTransactionsForCustomReport(
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    nameId?: Id,
    txnType?: Id,
    firmId?: Id,
    _loanAccountName?: string,
    _fieldValues?: unknown,
    _fieldNames?: unknown,
    createdBy?: Id,
    { paymentStatus, udf }: { paymentStatus?: Id; udf?: { field: string; value: string } | null } = {},
  ) {
    // A value of blanks trims to the empty string, and udfField then becomes empty too, so a field
    // is not sent without something to look for. For ' a ' the loader gets 'a' and the field. A
    // non-empty value can come only from an existing udf, which is why the assertion on udf below
    // holds.
    const udfValue = udf?.value.trim() ?? '';
    return loadCustomReportRows(db, {
      ...query(from, to, { nameId, firmId, createdBy }),
      txnType: toNum(txnType),
      paymentStatus: toNum(paymentStatus),
      udfField: udfValue && udf!.field,
      udfValue,
      allowLoanTxns: true,
    });
  },
  loadCustomReportUdfFields: (db: DataSource, firmId?: Id) => loadCustomReportUdfFields(db, toNum(firmId)),
  loadTransactionsForDayBook: ofFirm(loadDayBookRows),
  // The flag stays outside the query and is off by default.
  loadTransactionsForCashFlowReport: (
    db: DataSource,
    from?: ReportDay,
    to?: ReportDay,
    firmId?: Id,
    showsZeroAmounts = false,
  ) => loadCashFlowReport(db, query(from, to, { firmId }), showsZeroAmounts),
  // The bank comes first and is added next to the query's fields instead of passing through its
  // ids.
  getBankStatementReportData: (db: DataSource, bankId: Id, from?: ReportDay, to?: ReportDay, firmId?: Id) =>
    loadBankStatement(db, { ...query(from, to, { firmId }), bankId: toNum(bankId) }),
};

/** Today's reports with their arguments in a row. Whose records a user may see is the caller's business. */
export const DataLoaderReportsRepository = onOpenCompany('reports', {
  ...trade,
  ...profit,
  ...stock,
  ...parties,
  ...taxes,
  ...expenses,
  ...money,
});

/**
 * Registered under the same 'reports' name as the repository above. The third id here is the
 * party, where reports built with ofFirm take the firm, and no firm can be given.
 */
export const BillWisePLRepository = onOpenCompany('reports', {
  getBillWiseProfitAndLoss: (db, from?: ReportDay, to?: ReportDay, nameId?: Id) =>
    getBillWiseProfitAndLoss(db, query(from, to, { nameId })),
  getPartyWiseProfitAndLoss: (db, from?: ReportDay, to?: ReportDay, nameId?: Id) =>
    getPartyWiseProfitAndLoss(db, query(from, to, { nameId })),
});
