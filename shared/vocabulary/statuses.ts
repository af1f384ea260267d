import { type FilterOption, TxnTypeConstant } from './transaction-types';
import { StringConstants } from './ui-strings';

export const TransactionStatus = {
  TXN_OPEN: 1,
  /** An open order, estimate or delivery challan. */
  TXN_ORDER_OPEN: 2,
  TXN_ORDER_INPROGRESS: 3,
  /** Converted into another document. */
  TXN_ORDER_COMPLETE: 4,
} as const;

const PAYMENT_TYPES = new Set<number>([
  TxnTypeConstant.TXN_TYPE_CASHIN,
  TxnTypeConstant.TXN_TYPE_CASHOUT,
  TxnTypeConstant.TXN_TYPE_LINKED_CASHIN_OPENINGBALANCE,
  TxnTypeConstant.TXN_TYPE_LINKED_CASHOUT_OPENINGBALANCE,
  TxnTypeConstant.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED,
  TxnTypeConstant.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
]);

/** Whether the type is money that settles documents, and is used up by its links, rather than a document to be paid. */
export const isPaymentLike = (txnType: number): boolean => PAYMENT_TYPES.has(txnType);

/** The floating-point error below which two amounts count as equal. */
export const AMOUNT_TOLERANCE = 0.000001;

export const TxnPaymentStatusConstants = {
  /** Never stored: not paid and past its due date. */
  OVERDUE: -1,
  UNPAID: 1,
  PARTIAL: 2,
  PAID: 3,

  getPaymentStatusForUI(txnType: number | string, status?: number | string | null): string {
    const isPayment = isPaymentLike(Number(txnType));
    if (Number(status) === 1)
      return isPayment ? StringConstants.paymentStatusUnUsed : StringConstants.paymentStatusUnPaid;
    if (Number(status) === 3) return isPayment ? StringConstants.paymentStatusUsed : StringConstants.paymentStatusPaid;
    return StringConstants.paymentStatusPartial;
  },

  /** The status to store, from the balance still open and the total it is measured against. */
  getPaymentStatusBasedOnAmount(openBalance: number, total: number): 1 | 2 | 3 {
    if (openBalance <= AMOUNT_TOLERANCE) return 3;
    return Math.abs(openBalance - total) < AMOUNT_TOLERANCE ? 1 : 2;
  },

  getFilterOptions: (): FilterOption[] => [
    { label: StringConstants.paymentStatusUnPaid, value: 1, selected: false },
    { label: StringConstants.paymentStatusPartial, value: 2, selected: false },
    { label: StringConstants.paymentStatusPaid, value: 3, selected: false },
  ],
} as const;

export const ChequeStatus = {
  OPEN: 0,
  /** Deposited or withdrawn: its document can be neither edited nor deleted. */
  CLOSE: 1,
} as const;

export const NameType = {
  NAME_TYPE_PARTY: 1,
  NAME_TYPE_EXPENSE: 2,
  NAME_TYPE_INCOME: 3,
  DEFAULT_GROUPID: 1,
  DEFAULT_GROUPNAME: 'General',
} as const;

/** How a party stands with GST. */
export const NameCustomerType = { UNREGISTERED: 0, REGISTERED_NORMAL: 1 } as const;
