import { page, redirect } from '@renderer/foundation/routes/pages';
import { chartView } from './chart-view';

const gstReturns = () => import('./taxes/gst-return-report');

export const reportRoutes = [
  page('reports', () => import('./hub/reports-hub-page').then(({ ReportsHubPage }) => <ReportsHubPage />)),
  page('reports/custom', () => import('./transactions/custom-report').then(({ CustomReport }) => <CustomReport />)),
  page('reports/balance-sheet', () =>
    import('./statements/balance-sheet-report').then(({ BalanceSheetReport }) => <BalanceSheetReport />),
  ),
  page('reports/bank-statement', () =>
    import('./money/bank-statement-report').then(({ BankStatementReport }) => <BankStatementReport />),
  ),
  page('reports/discount', () =>
    import('./discounts/discount-report').then(({ DiscountReport }) => <DiscountReport />),
  ),
  page('reports/expense', () => import('./expenses/expense-report').then(({ ExpenseReport }) => <ExpenseReport />)),
  chartView('reports/expense-graph', '/reports/expense'),
  page('reports/expense-category', () =>
    import('./expenses/expense-category-report').then(({ ExpenseCategoryReport }) => <ExpenseCategoryReport />),
  ),
  page('reports/expense-item', () =>
    import('./expenses/expense-income-item-report').then(({ ExpenseItemReport }) => <ExpenseItemReport />),
  ),
  page('reports/loan-statement', () =>
    import('./money/loan-statement-report').then(({ LoanStatementReport }) => <LoanStatementReport />),
  ),
  page('reports/gstr1', () => gstReturns().then(({ GSTR1Report }) => <GSTR1Report />)),
  page('reports/gstr2', () => gstReturns().then(({ GSTR2Report }) => <GSTR2Report />)),
  page('reports/gstr3', () => gstReturns().then(({ GSTR3Report }) => <GSTR3Report />)),
  page('reports/gstr4', () => gstReturns().then(({ GSTR4Report }) => <GSTR4Report />)),
  page('reports/gstr9', () => gstReturns().then(({ GSTR9Report }) => <GSTR9Report />)),
  page('reports/gstr9a', () => gstReturns().then(({ GSTR9AReport }) => <GSTR9AReport />)),
  page('reports/income-category', () =>
    import('./expenses/income-category-report').then(({ IncomeCategoryReport }) => <IncomeCategoryReport />),
  ),
  page('reports/income-item', () =>
    import('./expenses/expense-income-item-report').then(({ IncomeItemReport }) => <IncomeItemReport />),
  ),
  page('reports/other-income', () =>
    import('./expenses/other-income-report').then(({ OtherIncomeReport }) => <OtherIncomeReport />),
  ),
  redirect('reports/income', '/reports/other-income'),
  page('reports/item-category-sale-purchase', () =>
    import('./trade/by-item-category-report').then(({ ItemCategorySalePurchaseReport }) => (
      <ItemCategorySalePurchaseReport />
    )),
  ),
  page('reports/item-detail', () =>
    import('./stock/item-detail-report').then(({ ItemDetailReport }) => <ItemDetailReport />),
  ),
  page('reports/item-by-party', () =>
    import('./trade/item-by-party-report').then(({ ItemByPartyReport }) => <ItemByPartyReport />),
  ),
  redirect('reports/item-stock-tracking', '/reports/item-batch'),
  page('reports/item-batch', () =>
    import('./stock/item-batch-report').then(({ ItemBatchReport }) => <ItemBatchReport />),
  ),
  page('reports/item-wise-profit-loss', () =>
    import('./profit/item-wise-report').then(({ ItemWisePLReport }) => <ItemWisePLReport />),
  ),
  page('reports/item-wise-discount', () =>
    import('./discounts/item-wise-discount-report').then(({ ItemWiseDiscountReport }) => <ItemWiseDiscountReport />),
  ),
  page('reports/low-stock-summary', () =>
    import('./stock/low-stock-report').then(({ LowStockSummaryReport }) => <LowStockSummaryReport />),
  ),
  page('reports/order-item', () =>
    import('./orders/order-item-report').then(({ OrderItemReport }) => <OrderItemReport />),
  ),
  page('reports/order-txn', () => import('./orders/order-txn-report').then(({ OrderTxnReport }) => <OrderTxnReport />)),
  page('reports/bill-wise-profit-loss', () =>
    import('./profit/bill-wise-report').then(({ BillWisePLReport }) => <BillWisePLReport />),
  ),
  page('reports/party-wise-profit-loss', () =>
    import('./profit/party-wise-report').then(({ PartyWisePLReport }) => <PartyWisePLReport />),
  ),
  page('reports/party-group-sale-purchase', () =>
    import('./trade/by-party-group-report').then(({ PartyGroupSalePurchaseReport }) => (
      <PartyGroupSalePurchaseReport />
    )),
  ),
  page('reports/party', () => import('./parties/party-report').then(({ PartyReport }) => <PartyReport />)),
  page('reports/party-statement', () =>
    import('./parties/party-statement-report').then(({ PartyStatementReport }) => <PartyStatementReport />),
  ),
  page('reports/party-last-activity', () =>
    import('./parties/party-last-activity-report').then(({ PartyLastActivityReport }) => <PartyLastActivityReport />),
  ),
  page('reports/party-by-item', () =>
    import('./trade/party-by-item-report').then(({ PartyByItemReport }) => <PartyByItemReport />),
  ),
  page('reports/profit-and-loss', () =>
    import('./statements/profit-and-loss-report').then(({ ProfitAndLossReport }) => <ProfitAndLossReport />),
  ),
  page('reports/sale-purchase-by-party', () =>
    import('./trade/by-party-report').then(({ SalePurchaseByPartyReport }) => <SalePurchaseByPartyReport />),
  ),
  page('reports/sale', () => import('./transactions/sale-purchase-report').then(({ SaleReport }) => <SaleReport />)),
  chartView('reports/sale-graph', '/reports/sale'),
  page('reports/purchase', () =>
    import('./transactions/sale-purchase-report').then(({ PurchaseReport }) => <PurchaseReport />),
  ),
  page('reports/sale-ageing', () =>
    import('./ageing/sale-ageing-report').then(({ SaleAgeingReport }) => <SaleAgeingReport />),
  ),
  page('reports/serial-number', () =>
    import('./stock/serial-number-report').then(({ SerialNumberReport }) => <SerialNumberReport />),
  ),
  page('reports/stock-detail', () =>
    import('./stock/stock-detail-report').then(({ StockDetailReport }) => <StockDetailReport />),
  ),
  page('reports/stock-summary', () =>
    import('./stock/stock-summary-report').then(({ StockSummaryReport }) => <StockSummaryReport />),
  ),
  page('reports/stock-summary-by-item-category', () =>
    import('./stock/stock-by-category-report').then(({ StockSummaryByCategoryReport }) => (
      <StockSummaryByCategoryReport />
    )),
  ),
  page('reports/tax-rate', () => import('./taxes/tax-rate-report').then(({ TaxRateReport }) => <TaxRateReport />)),
  page('reports/tax', () => import('./taxes/tax-report').then(({ TaxReport }) => <TaxReport />)),
  page('reports/cashflow', () => import('./money/cash-flow-report').then(({ CashFlowReport }) => <CashFlowReport />)),
  page('reports/daybook', () =>
    import('./transactions/day-book-report').then(({ DayBookReport }) => <DayBookReport />),
  ),
];
