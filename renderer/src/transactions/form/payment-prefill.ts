/** How a payment starts when it is made for an invoice, or as the copy of another payment. */

import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { toNum } from '@shared/format/lenient-numbers';
import { roundToCents } from '@shared/format/rounded-amounts';
import type { TxnRow } from '@shared/ipc/operations/documents';
import { fullRefNumber } from '@shared/vocabulary/number-prefixes';
import { TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { formText } from '../form-texts';

/**
 * A purchase return is received and a sale return is paid, as returned goods turn the flow of
 * money around.
 */
const PAYMENT_DOC_TYPES: Readonly<Record<'receive' | 'make', readonly number[]>> = {
  receive: [Type.TXN_TYPE_SALE, Type.TXN_TYPE_PURCHASE_RETURN],
  make: [Type.TXN_TYPE_PURCHASE, Type.TXN_TYPE_EXPENSE, Type.TXN_TYPE_SALE_RETURN],
};

const DOC_KEYS: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_SALE]: 'invoice',
  [Type.TXN_TYPE_PURCHASE]: 'bill',
  [Type.TXN_TYPE_PURCHASE_RETURN]: 'purchaseReturn',
  [Type.TXN_TYPE_SALE_RETURN]: 'saleReturn',
  [Type.TXN_TYPE_EXPENSE]: 'expense',
};

/** Names the document in the texts of the payment screens. */
export const paymentDocKey = (txnType: number): string => DOC_KEYS[txnType] ?? 'document';

const inCents = (amount: unknown) => roundToCents(toNum(amount));

/**
 * Gives the text of the first obstacle, or null when a payment can start. The header must pass
 * here before invoicePaymentTarget uses it, which turns a missing party into 0 and does not
 * complain.
 */
export function invoicePaymentRefusal(header: TxnRow | null | undefined, isReceive: boolean): string | null {
  if (!header?.txn_id) return formText('payment.invoiceNotFound');
  if (!PAYMENT_DOC_TYPES[isReceive ? 'receive' : 'make'].includes(header.txn_type)) {
    return formText(isReceive ? 'payment.notReceivable' : 'payment.notPayable');
  }
  if (!header.txn_name_id) return formText('payment.noParty');
  // Either sign is enough: a document marked as paid is refused even if its balance is above 0.
  const isPaid = toNum(header.txn_current_balance) <= 0 || header.txn_payment_status === TxnPaymentStatusConstants.PAID;
  return isPaid ? formText('payment.fullyPaid') : null;
}

/**
 * The outstanding amount is rounded to cents here, so that the payment starts from an amount that
 * can be paid.
 */
export const invoicePaymentTarget = (header: TxnRow) => ({
  invoiceId: header.txn_id,
  txnType: header.txn_type,
  nameId: toNum(header.txn_name_id),
  firmId: header.txn_firm_id,
  outstanding: inCents(header.txn_current_balance),
  refNumber: fullRefNumber(header.prefix_value, header.txn_ref_number_char),
});

export type InvoicePaymentTarget = ReturnType<typeof invoicePaymentTarget>;

/**
 * Of a payment of 500, an invoice with 300 outstanding takes 300, and one with 700 takes 500. A
 * negative amount on either side links 0.
 */
export const invoiceLinkAmount = (paymentAmount: number, outstanding: number): number =>
  Math.max(Math.min(inCents(paymentAmount), inCents(outstanding)), 0);

interface SavedPayment {
  nameId?: number | null;
  txnType?: number | null;
}

/**
 * A payment without a party counts as not found.
 */
export function paymentDuplicateRefusal(payment: SavedPayment | null | undefined, isReceive: boolean): string | null {
  if (!payment?.nameId) return formText('payment.sourceNotFound');
  const wanted = isReceive ? Type.TXN_TYPE_CASHIN : Type.TXN_TYPE_CASHOUT;
  // A payment that carries no type is taken to be of the wanted one and passes.
  if ((payment.txnType ?? wanted) === wanted) return null;
  return formText(isReceive ? 'payment.notPaymentIn' : 'payment.notPaymentOut');
}

/** A copy takes the party alone. */
export const paymentDuplicate = ({ nameId }: SavedPayment) => ({
  nameId,
  amount: '',
  paymentTypeId: CASH_PAYMENT_TYPE_ID,
  reference: '',
  description: '',
});
