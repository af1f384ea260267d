/*
 * Gives every name in the IPC catalogue an answer. Each area brings a pair: a function that puts
 * its handlers into the shared table of the registry, and a list of the names it serves. The
 * functions run first; then the lists decide which catalogue names are left to a placeholder. The
 * two halves of a pair therefore have to change together, because nothing here compares a list
 * with the handlers actually registered. The table throws on a second handler for the same name,
 * so the areas may not overlap in what they register.
 */
import type { OperationName } from '@shared/ipc/catalogue';
import { IPCActions } from '@shared/ipc/catalogue';
import { IMPLEMENTED_ANALYTICS_CHANNELS, registerAnalyticsIpcHandlers } from './analytics';
import { IMPLEMENTED_APP_LOCK_CHANNELS, registerAppLockIpcHandlers } from './app-lock';
import { IMPLEMENTED_BACKUP_CHANNELS, registerBackupIpcHandlers } from './backup';
import { IMPLEMENTED_CASH_BANK_CHANNELS, registerCashBankIpcHandlers } from './cash-bank';
import { IMPLEMENTED_CHEQUE_CHANNELS, registerChequeIpcHandlers } from './cheques';
import { IMPLEMENTED_CLOSE_BOOK_CHANNELS, registerCloseBookIpcHandlers } from './close-book';
import { IMPLEMENTED_COMPANY_CHANNELS, registerCompanyIpcHandlers } from './companies';
import { IMPLEMENTED_DASHBOARD_CHANNELS, registerDashboardIpcHandlers } from './dashboard';
import { IMPLEMENTED_DIAGNOSTICS_CHANNELS, registerDiagnosticsIpcHandlers } from './diagnostics';
import { IMPLEMENTED_EWAY_BILL_CHANNELS, registerEwayBillIpcHandlers } from './eway-bills';
import {
  IMPLEMENTED_EXPENSE_INCOME_CATEGORY_CHANNELS,
  registerExpenseIncomeCategoryHandlers,
} from './expense-income-categories';
import { IMPLEMENTED_EXPENSES_CHANNELS, registerExpensesIpcHandlers } from './expenses';
import { IMPLEMENTED_EXTRA_CHARGES_CHANNELS, registerExtraChargesHandlers } from './extra-charges';
import { IMPLEMENTED_GOOGLE_CHANNELS, registerGoogleIpcHandlers } from './google';
import { installIpcPermissionGuard } from './guard/guard';
import { IMPLEMENTED_IMPORT_CHANNELS, registerImportIpcHandlers } from './imports';
import { IMPLEMENTED_INCOMES_CHANNELS, registerIncomesIpcHandlers } from './incomes';
import { IMPLEMENTED_SERIAL_NUMBER_CHANNELS, registerSerialNumberHandlers } from './item-tracking';
import { IMPLEMENTED_ITEM_CHANNELS, registerItemsIpcHandlers } from './items';
import { IMPLEMENTED_LOAN_CHANNELS, registerLoanIpcHandlers } from './loans';
import { IMPLEMENTED_MESSAGING_CHANNELS, registerMessagingIpcHandlers } from './messaging';
import { notImplemented } from './not-implemented';
import { IMPLEMENTED_ONLINE_STORE_CHANNELS, registerOnlineStoreIpcHandlers } from './online-store';
import { IMPLEMENTED_ORDERS_CHANNELS, registerOrdersEstimatesIpcHandlers } from './orders';
import { IMPLEMENTED_PARTY_CHANNELS, registerPartiesIpc } from './parties';
import { IMPLEMENTED_PARTY_ITEM_RATE_CHANNELS, registerPartyItemRateHandlers } from './party-item-rates';
import { IMPLEMENTED_PARTY_TO_PARTY_CHANNELS, registerPartyToPartyIpcHandlers } from './party-transfers';
import { IMPLEMENTED_PAYMENT_REMINDER_CHANNELS, registerPaymentReminderIpcHandlers } from './payment-reminders';
import { IMPLEMENTED_PAYMENT_CHANNELS, registerPaymentIpcHandlers } from './payments';
import { IMPLEMENTED_PREFIX_CHANNELS, registerPrefixHandlers } from './prefixes';
import { IMPLEMENTED_PRINTING_CHANNELS, registerPrintingIpcHandlers } from './printing';
import { IMPLEMENTED_PURCHASE_RETURN_CHANNELS, registerPurchaseReturnIpcHandlers } from './purchase-returns';
import { IMPLEMENTED_PURCHASE_CHANNELS, registerPurchaseIpcHandlers } from './purchases';
import { handleRequest, removeHandler } from './registry';
import { IMPLEMENTED_REPORT_CHANNELS, registerReportsIpcHandlers } from './reports';
import { IMPLEMENTED_SALE_RETURN_CHANNELS, registerSaleReturnIpcHandlers } from './sale-returns';
import { IMPLEMENTED_SALE_CHANNELS, registerSalesIpcHandlers } from './sales';
import { IMPLEMENTED_SEARCH_CHANNELS, registerSearchIpcHandlers } from './search';
import { IMPLEMENTED_SETTINGS_CHANNELS, registerSettingsIpcHandlers } from './settings';
import { registerBridgeOperations, registerWindowChromeIpcHandlers } from './shell';
import { registerWindowEvents } from './shell/window-events';
import { IMPLEMENTED_SYNC_CHANNELS, registerSyncIpcHandlers } from './sync';
import { registerTxnFormExtrasHandlers, TXN_FORM_EXTRA_CHANNELS } from './txn-form-extras';
import { IMPLEMENTED_URP_CHANNELS, registerUrpIpcHandlers } from './users';
import { IMPLEMENTED_VERIFY_DATA_CHANNELS, registerVerifyDataIpcHandlers } from './verify-data';

/** The areas of the core, in the order in which they are registered. */
const AREAS: readonly (readonly [register: () => void, channels: readonly OperationName[]])[] = [
  [registerExtraChargesHandlers, IMPLEMENTED_EXTRA_CHARGES_CHANNELS],
  [registerPartyItemRateHandlers, IMPLEMENTED_PARTY_ITEM_RATE_CHANNELS],
  [registerSerialNumberHandlers, IMPLEMENTED_SERIAL_NUMBER_CHANNELS],
  [registerExpenseIncomeCategoryHandlers, IMPLEMENTED_EXPENSE_INCOME_CATEGORY_CHANNELS],
  [registerPrefixHandlers, IMPLEMENTED_PREFIX_CHANNELS],
  [registerItemsIpcHandlers, IMPLEMENTED_ITEM_CHANNELS],
  [registerPartiesIpc, IMPLEMENTED_PARTY_CHANNELS],
  [registerPaymentReminderIpcHandlers, IMPLEMENTED_PAYMENT_REMINDER_CHANNELS],
  [registerSalesIpcHandlers, IMPLEMENTED_SALE_CHANNELS],
  [registerTxnFormExtrasHandlers, TXN_FORM_EXTRA_CHANNELS],
  [registerSaleReturnIpcHandlers, IMPLEMENTED_SALE_RETURN_CHANNELS],
  [registerExpensesIpcHandlers, IMPLEMENTED_EXPENSES_CHANNELS],
  [registerIncomesIpcHandlers, IMPLEMENTED_INCOMES_CHANNELS],
  [registerCashBankIpcHandlers, IMPLEMENTED_CASH_BANK_CHANNELS],
  [registerPurchaseIpcHandlers, IMPLEMENTED_PURCHASE_CHANNELS],
  [registerPurchaseReturnIpcHandlers, IMPLEMENTED_PURCHASE_RETURN_CHANNELS],
  [registerPaymentIpcHandlers, IMPLEMENTED_PAYMENT_CHANNELS],
  [registerChequeIpcHandlers, IMPLEMENTED_CHEQUE_CHANNELS],
  [registerLoanIpcHandlers, IMPLEMENTED_LOAN_CHANNELS],
  [registerPartyToPartyIpcHandlers, IMPLEMENTED_PARTY_TO_PARTY_CHANNELS],
  [registerOrdersEstimatesIpcHandlers, IMPLEMENTED_ORDERS_CHANNELS],
  [registerReportsIpcHandlers, IMPLEMENTED_REPORT_CHANNELS],
  [registerDashboardIpcHandlers, IMPLEMENTED_DASHBOARD_CHANNELS],
  [registerSettingsIpcHandlers, IMPLEMENTED_SETTINGS_CHANNELS],
  [registerUrpIpcHandlers, IMPLEMENTED_URP_CHANNELS],
  [registerBackupIpcHandlers, IMPLEMENTED_BACKUP_CHANNELS],
  [registerImportIpcHandlers, IMPLEMENTED_IMPORT_CHANNELS],
  [registerPrintingIpcHandlers, IMPLEMENTED_PRINTING_CHANNELS],
  [registerSearchIpcHandlers, IMPLEMENTED_SEARCH_CHANNELS],
  [registerEwayBillIpcHandlers, IMPLEMENTED_EWAY_BILL_CHANNELS],
  [registerOnlineStoreIpcHandlers, IMPLEMENTED_ONLINE_STORE_CHANNELS],
  [registerMessagingIpcHandlers, IMPLEMENTED_MESSAGING_CHANNELS],
  [registerGoogleIpcHandlers, IMPLEMENTED_GOOGLE_CHANNELS],
  [registerSyncIpcHandlers, IMPLEMENTED_SYNC_CHANNELS],
  [registerAnalyticsIpcHandlers, IMPLEMENTED_ANALYTICS_CHANNELS],
  [registerDiagnosticsIpcHandlers, IMPLEMENTED_DIAGNOSTICS_CHANNELS],
  [registerVerifyDataIpcHandlers, IMPLEMENTED_VERIFY_DATA_CHANNELS],
  [registerCloseBookIpcHandlers, IMPLEMENTED_CLOSE_BOOK_CHANNELS],
  [registerAppLockIpcHandlers, IMPLEMENTED_APP_LOCK_CHANNELS],
  [registerCompanyIpcHandlers, IMPLEMENTED_COMPANY_CHANNELS],
];

/** Registers every request. Those that no area serves answer that they are not implemented. */
export function registerIpcHandlers(): void {
  // Comes before the first handler enters the table. The registry consults its guard at the moment
  // of each request and goes straight to the handler when none is set, so a later place would open
  // a stretch in which handlers could be reached without the check. The registry also keeps the
  // first guard it is given and ignores later ones.
  installIpcPermissionGuard();
  // An area that throws, for example because `handleRequest` finds its name already taken, ends
  // the whole registration here: the areas behind it, the placeholders and the window events are
  // then not set up.
  for (const [register] of AREAS) register();
  // Built from the lists and not from `handledOperations()`, so a list is taken at its word. A
  // name that appears in two lists is simply kept once; only a second call of `handleRequest` for
  // it would throw.
  const served = new Set<string>(AREAS.flatMap(([, channels]) => channels));
  for (const name of Object.values(IPCActions)) {
    // The area's own handler stays in place. A name that is listed but was never registered also
    // passes here and gets no placeholder, so a request for it fails with "No handler registered".
    if (served.has(name)) continue;
    // Needed because `handleRequest` refuses a taken name. Usually there is nothing to delete,
    // which a Map accepts silently. If an area registered a handler but left its name off the
    // list, that handler is dropped here and the placeholder takes over. It also lets two
    // catalogue keys share one name: the second round replaces the first placeholder with an equal
    // one.
    removeHandler(name);
    // Each placeholder closes over its own `name` and ignores the arguments. The guard still runs
    // ahead of it, so a refused request gets the guard's answer and not this one.
    handleRequest(name, () => notImplemented(name));
  }
  // These three bring no list of channels, so the loop above cannot take them into account. If one
  // of them put a catalogue name into the table before the loop, its handler would be replaced by
  // the placeholder; after the loop, the same name would meet the placeholder and `handleRequest`
  // would throw.
  registerWindowEvents();
  registerBridgeOperations();
  registerWindowChromeIpcHandlers();
}
