import type { PaymentSavePayload } from '../schemas/payments';
import type { ListedPeriod } from './documents';

/** An edit below what is linked is refused with this text, a colon and the linked amount. */
export const PAYMENT_LINKED_FLOOR = 'PAYMENT_LINKED_FLOOR';

export interface PaymentListRow {
  id: number;
  partyName: string;
  /** YYYY-MM-DD. */
  date: string;
  /** With its prefix. */
  refNumber: string;
  /** Without the discount. */
  amount: number;
  /** The name of the account. */
  paymentMode: string;
  paymentTypeId: number | null;
  firmId: number | null;
  nameId: number | null;
  description: string;
}

export interface PaymentFormRecord {
  /** Both are the payment's id. */
  id: number;
  txnId: number;
  nameId: number | null;
  partyName: string;
  /** As stored. */
  date: string;
  amount: number;
  discountAmount: number;
  firmId: number | null;
  paymentTypeId: number;
  /** Empty when the account is gone. */
  accountName: string;
  /** Without its prefix. */
  refNumber: string;
  paymentReference: string;
  txnPrefixId: number | null;
  prefixValue: string;
  fullRefNumber: string;
  description: string;
  /** What is not yet linked to anything. */
  currentBalance: number;
  txnType: number;
}

/** Cash, the cheque account or a bank. */
export interface PaymentAccountOption {
  id: number;
  name: string;
  /** "CASH", "CHEQUE" or "BANK". */
  type: string;
  bankName: string;
  accountNumber: string;
}

/** A document that a payment could settle. */
export interface UnlinkedDocument {
  id: number;
  /** As stored. */
  date: string;
  /** Without its prefix. */
  refNumber: string;
  /** Nothing of a document that the user may not open. */
  totalAmount: number | null;
  /** What is still open. */
  balanceAmount: number;
}

export interface SavedPayment {
  txnId: number;
  nameId: number;
}

type DeletePayment = (txnId: number, request?: { passcode?: string | null } | null) => boolean;

/** Refusals of these requests are raised; a delete that failed otherwise answers false. */
export interface PaymentOperations {
  PAYMENT_RECEIVE_GET_LIST(period?: ListedPeriod): PaymentListRow[];
  PAYMENT_RECEIVE_SAVE(payment: PaymentSavePayload): SavedPayment;
  PAYMENT_RECEIVE_DELETE: DeletePayment;
  PAYMENT_MAKE_GET_LIST(period?: ListedPeriod): PaymentListRow[];
  PAYMENT_MAKE_SAVE(payment: PaymentSavePayload): SavedPayment;
  PAYMENT_MAKE_DELETE: DeletePayment;
  PAYMENT_TYPES_GET_LIST(): PaymentAccountOption[];
  /** Where a party's payment belongs while it settles nothing; null for the default firm. */
  PAYMENT_FIRM_GET(nameId: number): number | null;
  PAYMENT_GET_UNLINKED_INVOICES(request: { nameId?: number; txnType?: number }, unused?: number): UnlinkedDocument[];
  'payments:getById'(txnId: number): PaymentFormRecord | null;
}
