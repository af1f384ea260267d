/*
 * Turns a transaction's stored row into the values printed at the head and foot of a document:
 * number, dates, amounts, extra charges, the user's own fields and the payment mode. Missing
 * amounts become 0 where the print expects a number, while optional values become undefined so
 * that the caller can leave them out. Everything here works on the row alone except the payment
 * mode, which needs the list of payment types.
 */
import { formatDate } from '@renderer/foundation/dates/day-keys';
import type { TxnRow, UdfValue } from '@shared/ipc/operations/documents';
import { txnPrintKind } from '@shared/printing/document-kinds';
import { paymentModeText } from '@shared/printing/payment-mode';
import type { InvoicePrintTransaction } from '@shared/printing/print-data';
import { itemDateText } from '@shared/printing/print-text';
import { fullRefNumber } from '@shared/vocabulary/number-prefixes';
import type { Lookups } from './lookups';
import { dayOf, idOrNone, shortDateOf, unlessBlank, unlessZero } from './stored-values';

/**
 * The total is not read from a column but added up, with null as 0: 300 in cash and 1000 still
 * open make 1300. The summary line and the payment mode use the same sum, so the three agree.
 */
export const totalOf = (header: TxnRow): number => (header.txn_cash_amount ?? 0) + (header.txn_balance_amount ?? 0);

/** An invoice needs a number, whatever its shop does; a payment, an expense or an income that has none stays without. */
const numberOf = (header: TxnRow): string =>
  fullRefNumber(header.prefix_value, header.txn_ref_number_char) ||
  (txnPrintKind(header.txn_type)?.amountOnly ? '' : String(header.txn_id));

/** What is printed of a transaction's own row. */
export const printedHeader = (header: TxnRow): InvoicePrintTransaction => ({
  txnRefNumberChar: numberOf(header),
  txnDate: shortDateOf(header.txn_date) ?? formatDate(new Date()),
  totalAmount: totalOf(header),
  ...(!txnPrintKind(header.txn_type)?.noBalance && {
    cashAmount: header.txn_cash_amount ?? 0,
    balanceAmount: header.txn_balance_amount ?? 0,
  }),
  taxAmount: header.txn_tax_amount ?? 0,
  discountAmount: header.txn_discount_amount ?? 0,
  roundOffAmount: header.txn_round_off_amount ?? 0,
  description: header.txn_description ?? '',
  reverseCharge: header.txn_reverse_charge === 1,
  txnType: header.txn_type,
  txnSubType: unlessZero(header.txn_sub_type),
  txnDateIso: dayOf(header.txn_date),
  dueDateIso: dayOf(header.txn_due_date),
  poDateIso: dayOf(header.txn_po_date),
  returnDateIso: dayOf(header.txn_return_date),
  txnTime: unlessZero(header.txn_time),
  poNumber: unlessBlank(header.txn_po_ref_number),
  ewayBillNumber: unlessBlank(header.txn_eway_bill_number),
  returnRefNumber: unlessBlank(header.txn_return_ref_number),
  placeOfSupply: unlessBlank(header.txn_place_of_supply),
  discountPercent: unlessZero(header.txn_discount_percent),
  taxPercent: unlessZero(header.txn_tax_percent),
  hasTxnTax: idOrNone(header.txn_tax_id) !== undefined,
  taxId: idOrNone(header.txn_tax_id),
  currentBalance: header.txn_current_balance ?? undefined,
});

/**
 * Prints only fields marked with exactly 1. A field with a date format has its value rewritten in
 * that format; others go out as stored. A document without fields gives an empty list.
 */
export const printedFields = (fields: readonly UdfValue[] = []): { name: string; value: string }[] =>
  fields
    .filter(({ printOnInvoice }) => printOnInvoice === 1)
    .map(({ name, value, dateFormat }) => ({
      name,
      value: dateFormat ? itemDateText(value, String(dateFormat)) : value,
    }));

/**
 * Names are given before the filter runs, so a charge keeps its own number when an earlier one
 * drops out: amounts of 0, 50 and 5 print as the second and third charge. A null amount becomes 0
 * and a missing one NaN, and neither is greater than 0. Negative amounts are left out too.
 */
export function printedCharges(header: TxnRow, names: Record<number, string> = {}): { name: string; amount: number }[] {
  return ([1, 2, 3] as const)
    .map((n) => ({ name: names[n] || `Additional charge ${n}`, amount: Number(header[`txn_ac${n}_amount`]) }))
    .filter(({ amount }) => amount > 0);
}

export async function printedPaymentMode(
  header: TxnRow,
  adjustedAmount: number | undefined,
  lookups: Lookups,
): Promise<string | undefined> {
  // The payment type's name comes from a list that may be empty or lack this id; the name is then
  // undefined and the wording is left to paymentModeText.
  const text = paymentModeText({
    txnType: header.txn_type,
    cashAmount: header.txn_cash_amount,
    totalAmount: totalOf(header),
    currentBalance: header.txn_current_balance,
    adjustedAmount,
    paymentTypeName: (await lookups.paymentTypes()).get(header.txn_payment_type_id)?.name,
    paymentReference: header.txn_payment_reference,
  });
  // Null becomes undefined here so that the key disappears from the printed data.
  return text ?? undefined;
}
