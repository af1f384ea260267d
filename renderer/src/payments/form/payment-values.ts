/*
 * Turns a payment into form values and form values into what is sent for saving. A new form starts
 * from `emptyPayment`, an edited one from `savedPaymentValues`; on saving, the values are joined
 * with firm, number and direction into a `PaymentEntry`, from which the total and the payload are
 * worked out. Nothing here keeps state or checks the input.
 */
import { type PartyOption, toPartyOption, txnPartyRef } from '@renderer/parties/party-options';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { todayYmd, ymd } from '@shared/format/days';
import { toNum } from '@shared/format/lenient-numbers';
import type { PaymentFormRecord } from '@shared/ipc/operations/payments';
import type { PaymentSavePayload } from '@shared/ipc/schemas/payments';
import type { Direction } from '../directions';
import { paymentText } from '../payment-texts';

/**
 * Amounts stay text while they are typed, so that an empty field can be told from a zero; `toNum`
 * reads them when a figure is needed.
 */
export interface PaymentValues {
  party: PartyOption | null;
  day: string;
  amount: string;
  discount: string;
  paymentTypeId: number;
  paymentReference: string;
  description: string;
}

export const emptyPayment = (): PaymentValues => ({
  party: null,
  day: todayYmd(),
  amount: '',
  discount: '',
  paymentTypeId: CASH_PAYMENT_TYPE_ID,
  paymentReference: '',
  description: '',
});

/**
 * A zero becomes an empty field: 250 gives "250", 0 gives "".
 */
const amountText = (amount: number) => String(toNum(amount) || '');

export function savedPaymentValues(record: PaymentFormRecord): PaymentValues {
  const { nameId: id, partyName } = record;
  return {
    party: id ? toPartyOption({ id, name: partyName || paymentText('form.unnamedParty', { id }) }) : null,
    day: ymd(record.date || new Date()),
    amount: amountText(record.amount),
    discount: amountText(record.discountAmount),
    paymentTypeId: record.paymentTypeId || CASH_PAYMENT_TYPE_ID,
    paymentReference: record.paymentReference,
    description: record.description,
  };
}

/** The form as it stands when the user saves. */
export interface PaymentEntry extends PaymentValues {
  direction: Direction;
  /** The payment that is being edited. */
  record?: PaymentFormRecord;
  /**
   * Decides whether the discount counts at all; see `discountNum`.
   */
  showsDiscount: boolean;
  /** Of a new payment, or of one that was given to another party; any other stays with its own. */
  firmId?: number;
  refNumber: string;
  prefixId: number | null;
}

/**
 * A hidden discount counts as 0 whatever its text says, and a negative one is raised to 0: "20"
 * gives 20, "-5" gives 0.
 */
const discountNum = ({ showsDiscount, discount }: PaymentEntry) => (showsDiscount ? Math.max(toNum(discount), 0) : 0);

/** A discount settles invoices just as the money does. */
export const paymentTotal = (entry: PaymentEntry): number => toNum(entry.amount) + discountNum(entry);

/**
 * Keys are left out where they do not apply: `txnId` for a new payment, `txnPrefixId` for payments
 * made, `discountAmount` while the field is hidden.
 */
export const paymentPayload = (entry: PaymentEntry, party: PartyOption): PaymentSavePayload => ({
  ...(entry.record && { txnId: entry.record.id }),
  firmId: entry.firmId,
  ...txnPartyRef(party),
  date: entry.day,
  amount: toNum(entry.amount),
  paymentTypeId: entry.paymentTypeId,
  paymentReference: entry.paymentTypeId === CASH_PAYMENT_TYPE_ID ? '' : entry.paymentReference.trim(),
  refNumber: entry.refNumber,
  ...(entry.direction === 'receive' && { txnPrefixId: entry.prefixId }),
  description: entry.description,
  ...(entry.showsDiscount && { discountAmount: discountNum(entry) }),
});
