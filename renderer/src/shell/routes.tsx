import { RouteErrorBoundary } from '@renderer/foundation/page/crash-views';
import { UtilitySettingsBootstrap } from '@renderer/foundation/settings/load-settings';
import type { RouteObject } from 'react-router';
import { AppShell } from './app-shell';
import { NotThereYet, WindowNotThereYet } from './not-there-yet';
import { chartView, fresh, gate, orderTabs, page, redirect, tabs } from './pages';
import { AuthGate } from './sign-in/auth-gate';

const groups = gate('party_group_enabled', 'Party groups');
const reminders = gate('payment_reminder_enabled', 'Payment reminders');
const saleReturns = gate('credit_note_enabled', 'Credit notes (sale returns)');
const estimates = gate('estimate_enabled', 'Estimate / Quotation');
const challans = gate('delivery_challan_enabled', 'Delivery Challan');
const purchaseReturns = gate('debit_note_enabled', 'Debit notes (purchase returns)');
const orders = gate('order_form_enabled', 'Orders');
const otherIncome = gate('other_income_enabled', 'Other Income');
const saleTabs = tabs('Sale', '/sale/invoices');
const saleReturnTabs = tabs('Sale Return', '/sale/returns');
const estimateTabs = tabs('Estimate', '/sale/estimates');
const challanTabs = tabs('Delivery Challan', '/sale/delivery-challan');
const purchaseTabs = tabs('Purchase', '/purchase/bills');
const purchaseReturnTabs = tabs('Purchase Return', '/purchase/returns');
const expenseTabs = tabs('Expense', '/expenses');
const otherIncomeTabs = tabs('Other Income', '/other-income');

/** For the areas still to come; each puts its own screens in place of it. */
const soon = async () => <NotThereYet />;
const soonWindow = async () => <WindowNotThereYet />;

/** They stand by themselves: without the application frame and its gates. */
const fullWindowPages = [
  page('/login', () => import('@renderer/business-setup/login-page').then(({ LoginPage }) => <LoginPage />)),
  page('/ftlogin', () => import('@renderer/business-setup/login-page').then(({ LoginPage }) => <LoginPage />)),
  page('/forgot-password', () =>
    import('@renderer/business-setup/forgot-password-page').then(({ ForgotPasswordPage }) => <ForgotPasswordPage />),
  ),
  page('/switch-company', soonWindow),
  page('/debug/db', soonWindow),
  page('/debug/dump-db', soonWindow),
];

const screens = [
  page('', soon),
  page('parties', () => import('@renderer/parties/list/parties-index').then(({ PartiesIndex }) => <PartiesIndex />)),
  page('parties/new', () => import('@renderer/parties/new-party').then(({ NewParty }) => <NewParty />), fresh),
  page('parties/:id', soon),
  page(
    'parties/groups',
    () => import('@renderer/parties/groups/party-groups').then(({ PartyGroups }) => <PartyGroups />),
    groups,
  ),
  page(
    'parties/payment-reminder',
    () =>
      import('@renderer/payment-reminders/payment-reminder-page').then(({ PaymentReminderPage }) => (
        <PaymentReminderPage />
      )),
    reminders,
  ),
  page('items', soon),
  page('items/new', soon, fresh),
  page('items/:id/edit', soon),
  page('items/:id', soon),
  redirect('items/units/new', '/items?tab=units&add=unit'),
  redirect('items/units/add', '/items?tab=units&add=unit'),
  redirect('items/units/mapping/new', '/items?tab=units&add=conversion'),
  page('sale/invoices', soon),
  page('sale/invoices/new', soon, fresh, saleTabs),
  page('sale/new', soon, fresh, saleTabs),
  page('sales/new', soon, fresh, saleTabs),
  page('sale/invoices/:id/edit', soon, fresh, saleTabs),
  page('sale/invoices/:id/preview', soon),
  page('transactions/:id/preview', soon),
  page('sale/returns', soon, saleReturns),
  page('sale/returns/new', soon, fresh, saleReturns, saleReturnTabs),
  page('sale/returns/:id/edit', soon, fresh, saleReturns, saleReturnTabs),
  page('sale/estimates', soon, estimates),
  page('sale/estimates/new', soon, fresh, estimates, estimateTabs),
  page('sale/estimates/:id', soon, fresh, estimates, estimateTabs),
  page('sale/delivery-challan', soon, challans),
  page('sale/delivery-challan/new', soon, fresh, challans, challanTabs),
  page('sale/delivery-challan/:id', soon, fresh, challans, challanTabs),
  page('purchase/bills', soon),
  page('purchase/bills/new', soon, fresh, purchaseTabs),
  page('purchase/new', soon, fresh, purchaseTabs),
  page('purchases/new', soon, fresh, purchaseTabs),
  page('purchase/bills/:id', soon, fresh, purchaseTabs),
  page('purchase/returns', soon, purchaseReturns),
  page('purchase/returns/new', soon, fresh, purchaseReturns, purchaseReturnTabs),
  page('purchase/returns/:id/edit', soon, fresh, purchaseReturns, purchaseReturnTabs),
  page('payments/receive', soon),
  page('payments/receive/new', soon, fresh),
  page('payments/receive/:id', soon),
  page('payments/receive/:id/edit', soon),
  page('payments/make', soon),
  page('payments/make/new', soon, fresh),
  page('payments/make/:id', soon),
  page('payments/make/:id/edit', soon),
  page('orders', soon, orders),
  page('orders/new', soon, fresh, orders, orderTabs),
  page('orders/:id', soon, fresh, orders, orderTabs),
  page('expenses', soon),
  page('expenses/new', soon, fresh, expenseTabs),
  page('expenses/:id', soon),
  page('other-income', soon, otherIncome),
  page('other-income/new', soon, fresh, otherIncome, otherIncomeTabs),
  page('other-income/:id', soon, otherIncome),
  page('cash-bank/bank-accounts', soon),
  page('cash-bank/bank-accounts/new', soon, fresh),
  page('cash-bank/bank-accounts/edit/:id', soon),
  page('cash-bank/bank-accounts/:id', soon),
  page('cash-bank/cash-in-hand', soon),
  page('cash-bank/cheques', soon),
  page('cash-bank/cheques/transfer', soon),
  page('cash-bank/loan-accounts', soon),
  page('cash-bank/loan-accounts/:id', soon),
  page('cash-bank/party-to-party-transfers', soon),
  page('cash-bank/account-adjustment', soon),
  page('cash-bank/account-adjustment/new', soon, fresh),
  page('settings/*', soon),
  page('utilities/close-book', soon),
  page('utilities/backup', soon),
  page('utilities/restore', soon),
  page('utilities/import-database', soon),
  page('utilities/import-parties', soon),
  page('utilities/import-items', soon),
  page('utilities/barcode-generator', soon),
  page('utilities/verify-data', soon),
  page('utilities/diagnostics', soon),
  page('search', () => import('./search/search-page').then(({ SearchResultsPage }) => <SearchResultsPage />)),
  page('shortcuts', () => import('./shortcuts/shortcuts-page').then(({ ShortcutsPage }) => <ShortcutsPage />)),
  page('more/refer-and-earn', () =>
    import('@renderer/more/refer-and-earn-page').then(({ ReferAndEarnPage }) => <ReferAndEarnPage />),
  ),
  page('more/rating', () => import('@renderer/more/rating-page').then(({ RatingPage }) => <RatingPage />)),
  page('more/request-a-demo', () =>
    import('@renderer/more/request-demo-page').then(({ RequestDemoPage }) => <RequestDemoPage />),
  ),
  page('print-center', soon),
  page('online-store', () =>
    import('@renderer/online-store/online-store-page').then(({ OnlineStorePage }) => <OnlineStorePage />),
  ),
  page('sync', () => import('@renderer/sync/sync-page').then(({ SyncPage }) => <SyncPage />)),
  page('reports', soon),
  page('reports/custom', soon),
  page('reports/balance-sheet', soon),
  page('reports/bank-statement', soon),
  page('reports/discount', soon),
  page('reports/expense', soon),
  chartView('reports/expense-graph', '/reports/expense'),
  page('reports/expense-category', soon),
  page('reports/expense-item', soon),
  page('reports/loan-statement', soon),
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
  page('reports/item-category-sale-purchase', soon),
  page('reports/item-detail', soon),
  page('reports/item-by-party', soon),
  redirect('reports/item-stock-tracking', '/reports/item-batch'),
  page('reports/item-batch', soon),
  page('reports/item-wise-profit-loss', soon),
  page('reports/item-wise-discount', soon),
  page('reports/low-stock-summary', soon),
  page('reports/order-item', soon),
  page('reports/order-txn', soon),
  page('reports/bill-wise-profit-loss', soon),
  page('reports/party-wise-profit-loss', soon),
  page('reports/party-group-sale-purchase', soon),
  page('reports/party', soon),
  page('reports/party-statement', soon),
  page('reports/party-last-activity', soon),
  page('reports/party-by-item', soon),
  page('reports/profit-and-loss', soon),
  page('reports/sale-purchase-by-party', soon),
  page('reports/sale', soon),
  chartView('reports/sale-graph', '/reports/sale'),
  page('reports/purchase', soon),
  page('reports/sale-ageing', soon),
  page('reports/serial-number', soon),
  page('reports/stock-detail', soon),
  page('reports/stock-summary', soon),
  page('reports/stock-summary-by-item-category', soon),
  page('reports/tax-rate', soon),
  page('reports/tax', soon),
  page('reports/cashflow', soon),
  page('reports/daybook', soon),
  redirect('*', '/'),
];

/** Every address of the window. */
export const routes: RouteObject[] = [
  {
    errorElement: <RouteErrorBoundary />,
    children: fullWindowPages,
  },
  {
    path: '/',
    element: (
      <AuthGate>
        <UtilitySettingsBootstrap>
          <AppShell />
        </UtilitySettingsBootstrap>
      </AuthGate>
    ),
    errorElement: <RouteErrorBoundary />,
    children: screens,
  },
];
