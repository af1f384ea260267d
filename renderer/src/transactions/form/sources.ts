/** What a new document may take from a stored one. */

import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { toNum } from '@shared/format/lenient-numbers';
import type { TxnRow } from '@shared/ipc/operations/documents';
import { conversionDocName, conversionRefusal } from '@shared/transactions/conversions';
import { fullRefNumber } from '@shared/vocabulary/number-prefixes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { TAX_INCLUSIVE } from '../amounts/line-row';
import { formText } from '../form-texts';
import type { OrderAdvance } from '../record/order-advance';
import { dayOfStored } from '../record/times';

type PrefillMode = 'duplicate' | 'convert';

export interface TxnPrefill {
  mode: PrefillMode;
  sourceId: number;
  sourceType: number;
  /** With its prefix. */
  sourceRef: string;
  billingName: string;
  /**
   * Set by a conversion only, and undefined even there when the source holds no positive cash
   * amount.
   */
  advance?: OrderAdvance;
  /** A conversion has none: the default of its own kind applies. */
  taxInclusive?: boolean;
}

const fullNumberOf = (header: TxnRow) => fullRefNumber(header.prefix_value, header.txn_ref_number_char);
/**
 * Negative amounts count as nothing: a stored -50 gives 0, while 400 stays 400.
 */
const cashOf = (header: TxnRow) => Math.max(toNum(header.txn_cash_amount), 0);

/**
 * No money means no advance at all, rather than one of 0. A payment type that is missing or 0
 * falls back to cash.
 */
const advanceOf = (header: TxnRow): OrderAdvance | undefined =>
  cashOf(header) > 0
    ? {
        amount: cashOf(header),
        paymentTypeId: header.txn_payment_type_id || CASH_PAYMENT_TYPE_ID,
        paymentReference: header.txn_payment_reference ?? '',
      }
    : undefined;

/**
 * Null means that the source may be used; otherwise the answer is the text to show. A duplicate
 * has to keep the type of its source, while a conversion leaves the decision to conversionRefusal,
 * which also gets the stored status.
 */
export function prefillRefusal(mode: PrefillMode, header: TxnRow | null, targetType: number): string | null {
  // A header without an id counts as not found, just like null. This has to come first, since the
  // checks below read the header.
  if (!header?.txn_id) return formText('opening.sourceNotFound');
  if (mode === 'convert') return conversionRefusal({ txnType: header.txn_type, status: header.txn_status }, targetType);
  if (header.txn_type === targetType) return null;
  return formText('opening.notDuplicable', {
    source: conversionDocName(header.txn_type),
    target: conversionDocName(targetType),
  });
}

/**
 * Nothing is checked here; prefillRefusal is what tells whether the header has an id and a fitting
 * type. The two modes differ in one field: a conversion carries the advance, a duplicate the tax
 * mode of its source.
 */
export const txnPrefill = (mode: PrefillMode, header: TxnRow): TxnPrefill => ({
  mode,
  sourceId: header.txn_id,
  sourceType: header.txn_type,
  sourceRef: fullNumberOf(header),
  billingName: header.txn_display_name ?? '',
  ...(mode === 'convert'
    ? { advance: advanceOf(header) }
    : { taxInclusive: header.txn_tax_inclusive === TAX_INCLUSIVE }),
});

/** The kind of document that a return is made against. */
export const returnedType = (returnType: number): number =>
  returnType === Type.TXN_TYPE_SALE_RETURN ? Type.TXN_TYPE_SALE : Type.TXN_TYPE_PURCHASE;

/**
 * Null lets the return go on, as in prefillRefusal. Any type but the sale return is treated as a
 * purchase return, in the expected source as well as in the wording.
 */
export function returnSourceRefusal(header: TxnRow | null, returnType: number): string | null {
  const ofSale = returnType === Type.TXN_TYPE_SALE_RETURN;
  if (!header?.txn_id) return formText(ofSale ? 'opening.invoiceNotFound' : 'opening.billNotFound');
  if (header.txn_type === returnedType(returnType)) return null;
  return formText(ofSale ? 'opening.notAnInvoice' : 'opening.notABill');
}

export const returnReferenceOf = (header: TxnRow) => ({
  refNumber: fullNumberOf(header),
  date: dayOfStored(header.txn_date),
});

/** The money that was paid with the returned document, as far as it has not gone back yet; with bill-to-bill none does. */
export const returnSourceStart = (header: TxnRow, billToBill: boolean, paid = cashOf(header)) => ({
  received: billToBill ? 0 : Math.max(paid, 0),
  paymentTypeId: CASH_PAYMENT_TYPE_ID,
  paymentReference: '',
});
