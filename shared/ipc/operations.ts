import type { IpcGuardRefusal, TxnPasscodeRefusal } from './answers';
import type { OperationName } from './catalogue';
import type { AnalyticsOperations } from './operations/analytics';
import type { AppLockOperations } from './operations/app-lock';
import type { BackupOperations } from './operations/backup';
import type { CashBankOperations } from './operations/cash-bank';
import type { ChequeOperations } from './operations/cheques';
import type { CloseBookOperations } from './operations/close-book';
import type { CompanyOperations } from './operations/companies';
import type { DashboardOperations } from './operations/dashboard';
import type { DiagnosticsOperations } from './operations/diagnostics';
import type { EwayBillOperations } from './operations/eway-bills';
import type { ExpenseOperations } from './operations/expenses';
import type { ExtraChargeOperations } from './operations/extra-charges';
import type { GoogleOperations } from './operations/google';
import type { ImportOperations } from './operations/imports';
import type { ItemTrackingOperations } from './operations/item-tracking';
import type { ItemOperations } from './operations/items';
import type { LinkOperations } from './operations/links';
import type { LoanOperations } from './operations/loans';
import type { MessagingOperations } from './operations/messaging';
import type { OnlineStoreOperations } from './operations/online-store';
import type { OrderOperations } from './operations/orders';
import type { PartyOperations } from './operations/parties';
import type { PartyItemRateOperations } from './operations/party-item-rates';
import type { PartyTransferOperations } from './operations/party-transfers';
import type { PaymentReminderOperations } from './operations/payment-reminders';
import type { PaymentOperations } from './operations/payments';
import type { PrefixOperations } from './operations/prefixes';
import type { PrintingOperations } from './operations/printing';
import type { PurchaseReturnOperations } from './operations/purchase-returns';
import type { PurchaseOperations } from './operations/purchases';
import type { ReportOperations } from './operations/reports';
import type { SaleReturnOperations } from './operations/sale-returns';
import type { SaleOperations } from './operations/sales';
import type { SearchOperations } from './operations/search';
import type { SettingsOperations } from './operations/settings';
import type { ShellOperations } from './operations/shell';
import type { SyncOperations } from './operations/sync';
import type { TxnFormExtraOperations } from './operations/txn-form-extras';
import type { UserOperations } from './operations/users';
import type { VerifyDataOperations } from './operations/verify-data';

/**
 * What each request takes and answers, known to core and window alike.
 * Every area keeps its own table in `operations/<area>.ts` and is listed here.
 */
export interface Operations
  extends AnalyticsOperations,
    AppLockOperations,
    BackupOperations,
    CashBankOperations,
    ChequeOperations,
    CloseBookOperations,
    CompanyOperations,
    DashboardOperations,
    DiagnosticsOperations,
    EwayBillOperations,
    ExpenseOperations,
    ExtraChargeOperations,
    GoogleOperations,
    ImportOperations,
    ItemOperations,
    ItemTrackingOperations,
    LinkOperations,
    LoanOperations,
    MessagingOperations,
    OnlineStoreOperations,
    OrderOperations,
    PartyItemRateOperations,
    PartyOperations,
    PartyTransferOperations,
    PaymentOperations,
    PaymentReminderOperations,
    PrefixOperations,
    PrintingOperations,
    PurchaseOperations,
    PurchaseReturnOperations,
    ReportOperations,
    SaleOperations,
    SaleReturnOperations,
    SettingsOperations,
    SearchOperations,
    ShellOperations,
    SyncOperations,
    TxnFormExtraOperations,
    UserOperations,
    VerifyDataOperations {}

// biome-ignore lint/suspicious/noExplicitAny: a table of functions of every shape
type AnyOperation = (...args: any[]) => any;

/** The signature of an operation; untyped while its area has no table. */
export type Operation<Name extends OperationName> = Name extends keyof Operations
  ? Operations[Name] extends AnyOperation
    ? Operations[Name]
    : never
  : (...args: unknown[]) => unknown;

export type Answer<Name extends OperationName> = Awaited<ReturnType<Operation<Name>>>;

/** The operation as the window calls it: asynchronous, and the guard may refuse it. */
export type RemoteOperation<Name extends OperationName> = (
  ...args: Parameters<Operation<Name>>
) => Promise<Answer<Name> | IpcGuardRefusal | TxnPasscodeRefusal>;
