import type { AccessCheck } from '@renderer/foundation/rights/access';
import type { CatalogueName, NamedChannel } from '@shared/ipc/catalogue';
import type { ResourceName } from '@shared/permissions/resources';
import type { FeatureName } from '@shared/settings/feature-switches';
import type { NavIconName } from './nav-icons';

interface NavAddForm {
  label: string;
  route: string;
  resource: ResourceName;
}

/** An entry that leads to a screen. Labels are keys of the "nav" texts. */
export interface NavLeaf {
  label: string;
  route: string;
  /** The request whose right the user needs to see the entry. */
  channel?: CatalogueName | NamedChannel;
  /** What he must be allowed to view as well, where that request serves other screens too. */
  views?: ResourceName;
  /** The module that must be switched on. */
  feature?: FeatureName;
  /** The page name under which the keyboard shortcuts know the screen. */
  legacyFileName?: string;
  /** What the "+" beside the entry opens, for users who may add such records. */
  add?: NavAddForm;
}

export interface NavGroup {
  label: string;
  icon: NavIconName;
  children: readonly NavLeaf[];
}

type NavEntry = (NavLeaf & { icon: NavIconName }) | NavGroup;

export const isGroup = (entry: NavEntry): entry is NavGroup => 'children' in entry;

/** The whole navigation, in its order. */
export const NAV_ENTRIES: readonly NavEntry[] = [
  { label: 'home', icon: 'home', route: '/', legacyFileName: 'BusinessStatus.html' },
  {
    label: 'parties',
    icon: 'parties',
    route: '/parties',
    channel: 'parties:getList',
    legacyFileName: 'ViewParties.html',
    add: { label: 'add.party', route: '/parties/new', resource: 'PARTY' },
  },
  {
    label: 'items',
    icon: 'items',
    route: '/items',
    channel: 'ITEMS_GET_LIST',
    feature: 'item_enabled',
    legacyFileName: 'ViewItems.html',
    add: { label: 'add.item', route: '/items/new', resource: 'ITEM' },
  },
  {
    label: 'sale.label',
    icon: 'sale',
    children: [
      {
        label: 'sale.invoices',
        route: '/sale/invoices',
        channel: 'SALE_GET_LIST',
        legacyFileName: 'SaleReport.html',
        add: { label: 'add.sale', route: '/sale/invoices/new', resource: 'SALE' },
      },
      {
        label: 'sale.estimates',
        route: '/sale/estimates',
        channel: 'ESTIMATES_GET_LIST',
        feature: 'estimate_enabled',
        legacyFileName: 'ViewEstimate.html',
        add: { label: 'add.estimate', route: '/sale/estimates/new', resource: 'ESTIMATE_QUOTATION' },
      },
      {
        label: 'sale.paymentIn',
        route: '/payments/receive',
        channel: 'PAYMENT_RECEIVE_GET_LIST',
        add: { label: 'add.paymentIn', route: '/payments/receive/new', resource: 'PAYMENT_IN' },
      },
      {
        label: 'sale.orders',
        route: '/orders?type=sale',
        channel: 'ORDERS_GET_LIST',
        feature: 'order_form_enabled',
        legacyFileName: 'ViewOrderForm.html',
        add: { label: 'add.saleOrder', route: '/orders/new?type=sale', resource: 'SALE_ORDER' },
      },
      {
        label: 'sale.deliveryChallan',
        route: '/sale/delivery-challan',
        channel: 'CHALLANS_GET_LIST',
        feature: 'delivery_challan_enabled',
        legacyFileName: 'ViewDeliveryChallan.html',
        add: { label: 'add.deliveryChallan', route: '/sale/delivery-challan/new', resource: 'DELIVERY_CHALLAN' },
      },
      {
        label: 'sale.returns',
        route: '/sale/returns',
        channel: 'SALE_RETURN_GET_LIST',
        feature: 'credit_note_enabled',
        add: { label: 'add.saleReturn', route: '/sale/returns/new', resource: 'CREDIT_NOTE' },
      },
    ],
  },
  {
    label: 'purchase.label',
    icon: 'purchase',
    children: [
      {
        label: 'purchase.bills',
        route: '/purchase/bills',
        channel: 'PURCHASE_GET_LIST',
        legacyFileName: 'PurchaseReport.html',
        add: { label: 'add.purchase', route: '/purchase/bills/new', resource: 'PURCHASE' },
      },
      {
        label: 'purchase.paymentOut',
        route: '/payments/make',
        channel: 'PAYMENT_MAKE_GET_LIST',
        add: { label: 'add.paymentOut', route: '/payments/make/new', resource: 'PAYMENT_OUT' },
      },
      {
        label: 'purchase.orders',
        route: '/orders?type=purchase',
        channel: 'ORDERS_GET_LIST',
        views: 'PURCHASE_ORDER',
        feature: 'order_form_enabled',
        add: { label: 'add.purchaseOrder', route: '/orders/new?type=purchase', resource: 'PURCHASE_ORDER' },
      },
      {
        label: 'purchase.returns',
        route: '/purchase/returns',
        channel: 'PURCHASE_RETURN_GET_LIST',
        feature: 'debit_note_enabled',
        add: { label: 'add.purchaseReturn', route: '/purchase/returns/new', resource: 'DEBIT_NOTE' },
      },
    ],
  },
  {
    label: 'expenses.label',
    icon: 'expenses',
    route: '/expenses',
    channel: 'EXPENSE_GET_LIST',
    legacyFileName: 'ViewExpenseList.html',
    add: { label: 'add.expense', route: '/expenses/new', resource: 'EXPENSES' },
  },
  {
    label: 'otherIncome',
    icon: 'otherIncome',
    route: '/other-income',
    channel: 'INCOME_GET_LIST',
    feature: 'other_income_enabled',
    legacyFileName: 'ViewIncomeList.html',
    add: { label: 'add.otherIncome', route: '/other-income/new', resource: 'OTHER_INCOME' },
  },
  {
    label: 'cashBank.label',
    icon: 'cashBank',
    children: [
      {
        label: 'cashBank.accounts',
        route: '/cash-bank/bank-accounts',
        channel: 'BANK_ACCOUNT_GET_LIST',
        legacyFileName: 'ViewBankAccount.html',
        add: { label: 'add.bankAccount', route: '/cash-bank/bank-accounts/new', resource: 'BANK_ACCOUNT' },
      },
      {
        label: 'cashBank.cashInHand',
        route: '/cash-bank/cash-in-hand',
        channel: 'CASH_IN_HAND_GET',
        legacyFileName: 'ViewCashInHand.html',
        add: { label: 'cashBank.adjustCash', route: '/cash-bank/cash-in-hand?adjust=1', resource: 'CASH_IN_HAND' },
      },
      {
        label: 'cashBank.cheques',
        route: '/cash-bank/cheques',
        channel: 'CHEQUE_GET_LIST',
        legacyFileName: 'ViewOpenCheques.html',
      },
      {
        label: 'cashBank.loanAccounts',
        route: '/cash-bank/loan-accounts',
        channel: 'LOAN_ACCOUNT_GET_LIST',
        legacyFileName: 'ViewLoanAccount.html',
        add: { label: 'add.loanAccount', route: '/cash-bank/loan-accounts?add=1', resource: 'LOAN_ACCOUNTS' },
      },
      { label: 'cashBank.transfers', route: '/cash-bank/party-to-party-transfers', channel: 'PARTY_TO_PARTY_GET_LIST' },
    ],
  },
  { label: 'reports.label', icon: 'reports', route: '/reports', legacyFileName: 'ViewReports.html' },
  {
    label: 'backup.label',
    icon: 'backup',
    children: [
      { label: 'backup.toComputer', route: '/utilities/backup', channel: 'BACKUP_CREATE' },
      { label: 'backup.restore', route: '/utilities/restore', channel: 'BACKUP_RESTORE' },
      { label: 'backup.importDatabase', route: '/utilities/import-database', channel: 'DATABASE_IMPORT_FILE' },
    ],
  },
  {
    label: 'utilities.label',
    icon: 'utilities',
    children: [
      { label: 'utilities.importParties', route: '/utilities/import-parties', channel: 'EXCEL_IMPORT_PARTIES' },
      { label: 'utilities.importItems', route: '/utilities/import-items', channel: 'EXCEL_IMPORT_ITEMS' },
      { label: 'utilities.barcode', route: '/utilities/barcode-generator', channel: 'ITEMS_GET_LIST' },
      { label: 'utilities.verifyData', route: '/utilities/verify-data' },
      {
        label: 'utilities.closeBook',
        route: '/utilities/close-book',
        channel: 'CLOSE_BOOK_RUN',
        legacyFileName: 'CloseBook.html',
      },
      { label: 'utilities.diagnostics', route: '/utilities/diagnostics', channel: 'DIAGNOSTICS_GET' },
    ],
  },
  { label: 'settings', icon: 'settings', route: '/settings', legacyFileName: 'Settings.html' },
];

export const navLeaves = (entries: readonly NavEntry[]): NavLeaf[] =>
  entries.flatMap((entry) => (isGroup(entry) ? entry.children : entry));

export const navLeafRoutes = (entries: readonly NavEntry[]): string[] => navLeaves(entries).map(({ route }) => route);

const LEAVES = navLeaves(NAV_ENTRIES);

/** The requests that decide which entries a user sees; asked about once for each signed-in user. */
export const NAV_CHANNELS = LEAVES.flatMap(({ channel }) => channel ?? []);

/** The rights that are asked for besides, by the route that each opens: those of every "+", and of some entries. */
export const NAV_CHECKS: Readonly<Record<string, AccessCheck>> = Object.fromEntries(
  LEAVES.flatMap(({ route, views, add }): [string, AccessCheck][] => [
    ...(views ? [[route, { resource: views, action: 'view' }] as [string, AccessCheck]] : []),
    ...(add ? [[add.route, { resource: add.resource, action: 'add' }] as [string, AccessCheck]] : []),
  ]),
);

/** The entries that a user may see; a group left without entries is dropped. */
export function getNavItems(
  canCall: (channel: string) => boolean,
  isOn: (name: FeatureName) => boolean,
  mayOpen: Readonly<Record<string, boolean>>,
): NavEntry[] {
  const shows = ({ channel, feature, views, route }: NavLeaf) =>
    (!channel || canCall(channel)) && (!feature || isOn(feature)) && (!views || mayOpen[route] === true);
  return NAV_ENTRIES.flatMap((entry) => {
    if (!isGroup(entry)) return shows(entry) ? entry : [];
    const children = entry.children.filter(shows);
    return children.length > 0 ? { ...entry, children } : [];
  });
}
