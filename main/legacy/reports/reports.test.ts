import { ALI, BINA, OIL, openLegacyCompanyForTests, RENT, RICE, rows, testMembers } from '@main/testing/legacy-company';
import { expect } from 'vitest';
import { BillWisePLRepository, DataLoaderReportsRepository, ExpensesIncomesRepository } from '.';

const company = openLegacyCompanyForTests();

const MARCH = [new Date(2024, 2, 1), '2024-03-31'] as const;
const period = { fromDate: MARCH[0], toDate: MARCH[1] };
const some = expect.toSatisfy((list) => list.length > 0);

// biome-ignore format: a case in a line
testMembers(company, DataLoaderReportsRepository, [
  ['loadTransactionsForSaleReport', [...MARCH], rows('txnId', 3, 4)],
  ['loadTransactionsForSaleReport', [...MARCH, '2', ALI], rows('txnId', 4)],
  ['loadTransactionsForSaleReport', [...MARCH, 0, 0, 0, { txnType: 1 }], rows('txnId', 3)],
  ['loadTransactionsForPurchaseReport', [...MARCH, 1, BINA], rows('txnId', 2)],
  ['loadSaleGraph', [...MARCH, 1], some],
  ['loadExpenseGraph', [...MARCH, 1], some],
  ['getOrderItemReportList', [...MARCH, ALI, 1, 0, 24], rows('itemName', 'Rice')],
  ['getOrderTxnReportList', [...MARCH, 0, 0, 4, 28], rows('txnId', 10)],
  ['getOrderTxnReportList', [...MARCH], expect.toSatisfy((list) => new Set(list.map((row: { txnType: number }) => row.txnType)).size === 2)],
  ['getListForDiscountReport', [...MARCH, 1], some],
  ['getTxnValuesForItemWiseDiscountReport', [...MARCH, RICE, ALI, 2, 1], rows('itemId', RICE)],
  ['getTxnWiseItemDetailsForItemWiseDiscountReport', [RICE, ...MARCH, ALI, 2, 1], rows('txnId', 3)],
  ['getTxnWiseItemDetailsForItemWiseDiscountReport', [0, ...MARCH], []],
  ['loadProfitAndLossReportDataForTransactions', [{ getFromDate: () => '2024-03-11', getToDate: () => null }], { totalSale: -20, openingStockValue: 0, closingStockValue: 0 }],
  ['getTotalTaxAmount', [...MARCH], { payable: 5, receivable: 8 }],
  ['loadProfitAndLossReportDataForStockValue', [period], { openingStockValue: 60 }],
  ['loadProfitAndLossWithStock', [period], { totalSale: 130, openingStockValue: 60 }],
  ['getItemWiseProfitAndLossReportObjectList', [...MARCH, true], rows('itemId', RICE)],
  ['getItemStockSummaryReportData', [MARCH[1], 2, true, MARCH[0]], [{ itemId: RICE, openingStock: 5, closingStock: 13 }]],
  ['getStockDetailReportData', [{ ...period, categoryId: 1 }], rows('itemId', OIL)],
  ['getItemDetailReportData', [{ ...period, itemId: RICE }], { itemName: 'Rice' }],
  ['getItemDayMovements', [RICE, '2024-03-10'], { length: 1 }],
  ['getAllItemStockTrackingDataForReport', [], [{ ist_id: 1, item_name: 'oil' }, { ist_id: 2 }]],
  ['getSerialNumberDataForReport', [{ itemId: OIL, showOnlyStockItem: true }], rows('serialNumber', 'S2')],
  ['getItemReportByPartyList', [ALI, ...MARCH, 1], [{ itemName: 'Rice', saleQuantity: 3 }]],
  ['loadListForItemCategorySalePurchaseReport', [BINA, ...MARCH, 1], [{ purchaseQty: 10 }]],
  ['getPartyReportList', ['2024-03-01', { partyGroupId: 2 }], rows('amount', -160)],
  ['getPartyStatementReportData', [ALI, ...MARCH], { transactions: some }],
  ['getSaleAgeingReportData', [MARCH[1], 1], { length: 1 }],
  ['getPartyLastActivityReportData', [0, 2, { minIdleDays: 30, today: '2024-03-20' }], []],
  ['getPartyLastActivityReportData', [0, 2, { minIdleDays: 30 }], rows('partyId', BINA)],
  ['getSalePurchaseReportByParty', [...MARCH, 1, 2], { length: 1 }],
  ['getSalePurchaseReportByPartyGroup', [...MARCH, 1], some],
  ['getPartyReportByItemList', [RICE, ...MARCH, 2], { length: 1 }],
  ['loadGstTransactions', [[2, 21], ...MARCH], rows('txnId', 2, 4)],
  ['loadTransactionsForGSTR1Report', [...MARCH, 1], rows('txnId', 3)],
  ['loadTransactionsForGSTR2Report', [...MARCH, 1], [{ txnId: 2, taxableValue: 160, tax: 8 }]],
  ['loadTransactionsForGSTR3Report', [...MARCH, 1], rows('total', 150, 5, 160, 8, -3)],
  ['loadTransactionsForGSTR9Report', [...MARCH, 1], [{ taxableValue: 160, totalTax: 8 }, { taxableValue: 150, totalTax: 5 }]],
  ['loadTransactionsForGSTR9AReport', [...MARCH, 1], [{ financialYear: '2023-24', turnover: 150, taxAmount: 5 }]],
  ['getTaxListForTaxRateReport', [...MARCH, 1], [{ taxName: 'Bill tax', taxIn: 5, taxOut: 8 }]],
  ['getTaxListForTaxReport', [...MARCH, 1], [{ nameId: ALI, taxIn: 5 }, { nameId: BINA, taxOut: 8 }, { nameId: RENT }]],
  ['getTaxReport', [...MARCH, 1], { rows: rows('id', ALI, BINA, RENT), totalTaxIn: 5, totalTaxOut: 8 }],
  ['getTaxRateReport', [...MARCH, 1], { rows: rows('id', 'Bill tax'), totalTaxIn: 5, totalTaxOut: 8 }],
  ['loadTransactionsForGSTR1HsnReport', [...MARCH], [{ lineitem_id: 3 }, { item_id: RICE, item_hsn_code: '1006', party_name: 'Ali', unit_name: expect.any(String) }]],
  ['loadTransactionsForGSTR2HsnReport', [...MARCH, 1], rows('lineitem_id', 1)],
  ['loadTransactionsForGSTR2HsnReport', [...MARCH, 1, [7]], [{ item_name: 'Paper', party_name: null }]],
  ['loadTurnOverForGSTR4Report', [...MARCH], 130],
  ['loadTransactionsForGSTR4Report', [...MARCH], rows('totalTurnover', 130)],
  ['loadTurnOverForGSTR9AReport', [...MARCH, 1], 150],
  ['loadTransactionsForExpenseReport', [...MARCH], rows('amount', 40, 15)],
  ['loadTransactionsForExpenseReport', [...MARCH, -1, 1, '', true, 0, 0, { categoryId: RENT }], rows('txnId', 6)],
  ['loadTransactionsForExpenseReport', [...MARCH, 0], []],
  ['loadTransactionsForIncomeReport', [...MARCH], rows('txnId', 7)],
  ['loadTransactionsForIncomeCategoryReport', [...MARCH, 1], [{ categoryName: 'Commission', amount: 25 }]],
  ['loadTransactionsForExpenseCategoryReport', [...MARCH, 1], some],
  ['getExpenseItemReportList', [...MARCH, 1], rows('itemName', 'Paper')],
  ['getIncomeItemReportList', [...MARCH, 1], []],
  ['loadCustomReportUdfFields', [1], rows('value', '1:1:Van')],
  ['loadTransactionsForCustomReport', [...MARCH, ALI, 0, 1, '', [], [], 0, { udf: { field: '1:1:Van', value: '7' } }], rows('txnId', 3)],
  ['loadTransactionsForCustomReport', [...MARCH, 0, 0, 0, '', [], [], 0, { udf: { field: '', value: '7' } }], []],
  ['loadTransactionsForDayBook', ['2024-03-10', '2024-03-11', 1], [{ txnId: 3, total: 150, cashIn: 50 }]],
  ['loadTransactionsForCashFlowReport', [...MARCH], { transactions: some }],
  ['getBankStatementReportData', [3, ...MARCH], { closingBalance: 205 }],
]);

testMembers(company, BillWisePLRepository, [
  ['getBillWiseProfitAndLoss', [...MARCH, ALI], some],
  ['getBillWiseProfitAndLoss', [MARCH[0], null, ALI], []],
  ['getPartyWiseProfitAndLoss', [...MARCH, BINA], []],
]);

const expenseDays = new Map([
  ['2024-03-13', { expense: 40, loan: 0, amount: 40 }],
  ['2024-03-31', { expense: 0, loan: 15, amount: 15 }],
]);
testMembers(company, ExpensesIncomesRepository, [['getExpenseForGraph', [...MARCH, 1], expenseDays]]);
