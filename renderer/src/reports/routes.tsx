import { page, redirect, soon } from '@renderer/foundation/routes/pages';
import { chartView } from './chart-view';

export const reportRoutes = [
  page('reports', () => import('./hub/reports-hub-page').then(({ ReportsHubPage }) => <ReportsHubPage />)),
  page('reports/custom', () => import('./transactions/custom-report').then(({ CustomReport }) => <CustomReport />)),
  page('reports/balance-sheet', () =>
    import('./statements/balance-sheet-report').then(({ BalanceSheetReport }) => <BalanceSheetReport />),
  ),
  page('reports/bank-statement', () =>
    import('./money/bank-statement-report').then(({ BankStatementReport }) => <BankStatementReport />),
  ),
  page('reports/discount', soon),
  page('reports/expense', soon),
  chartView('reports/expense-graph', '/reports/expense'),
  page('reports/expense-category', soon),
  page('reports/expense-item', soon),
  page('reports/loan-statement', () =>
    import('./money/loan-statement-report').then(({ LoanStatementReport }) => <LoanStatementReport />),
  ),
  page('reports/gstr1', soon),
  page('reports/gstr2', soon),
  page('reports/gstr3', soon),
  page('reports/gstr4', soon),
  page('reports/gstr9', soon),
  page('reports/gstr9a', soon),
  page('reports/income-category', soon),
  page('reports/income-item', soon),
  page('reports/other-income', soon),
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
  page('reports/item-wise-discount', soon),
  page('reports/low-stock-summary', () =>
    import('./stock/low-stock-report').then(({ LowStockSummaryReport }) => <LowStockSummaryReport />),
  ),
  page('reports/order-item', soon),
  page('reports/order-txn', soon),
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
  page('reports/party', soon),
  page('reports/party-statement', soon),
  page('reports/party-last-activity', soon),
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
    import('./transactions/sale-purchase-report').then(({ SalePurchaseReport }) => (
      <SalePurchaseReport kind="purchase" />
    )),
  ),
  page('reports/sale-ageing', soon),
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
  page('reports/tax-rate', soon),
  page('reports/tax', soon),
  page('reports/cashflow', () => import('./money/cash-flow-report').then(({ CashFlowReport }) => <CashFlowReport />)),
  page('reports/daybook', () =>
    import('./transactions/day-book-report').then(({ DayBookReport }) => <DayBookReport />),
  ),
];
