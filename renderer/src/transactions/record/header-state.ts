import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { ymd } from '@shared/format/days';
import { secondsSinceMidnight } from '@shared/format/stored-days';
import type { TxnFormExtras, TxnRow, UdfValue } from '@shared/ipc/operations/documents';
import { TxnSubtypeConstant } from '@shared/vocabulary/transaction-types';
import type { TxnSavedFields } from '../kinds/field-settings';
import { dayOfStored, timeOfSeconds } from './times';

/** Days are texts "yyyy-mm-dd". */
export interface TxnHeaderState {
  paymentTypeId: number;
  paymentReference: string;
  displayName: string;
  billingAddress: string;
  shippingAddress: string;
  poNumber: string;
  poDate: string | null;
  reverseCharge: boolean;
  taxInvoice: boolean;
  description: string;
  date: string;
  dueDate: string;
  savedDueDate: string | null;
  /** By the user, or as it was stored. Otherwise it follows the date. */
  isDueDateChosen: boolean;
  paymentTermId: number | null;
  /** "hh:mm". */
  time: string | null;
  firmId: number | null;
  returnRefNumber: string;
  returnRefDate: string | null;
  placeOfSupply: string;
  ewayBillNumber: string;
  /** The last typed first. Some may be of fields that only the source of a conversion, or another firm, has. */
  udfValues: readonly UdfValue[];
  /** By the id of their field. */
  transport: Readonly<Record<number, string>>;
  image: string | null;
  /** Only while editing. */
  savedImage?: string | null;
}

type LoadMode = 'edit' | 'duplicate' | 'convert';

export function newHeaderState({ now = new Date(), day }: { now?: Date; day?: unknown } = {}): TxnHeaderState {
  const date = dayOfStored(day) ?? ymd(now);
  return {
    paymentTypeId: CASH_PAYMENT_TYPE_ID,
    paymentReference: '',
    displayName: '',
    billingAddress: '',
    shippingAddress: '',
    poNumber: '',
    poDate: null,
    reverseCharge: false,
    taxInvoice: false,
    description: '',
    date,
    dueDate: date,
    savedDueDate: null,
    isDueDateChosen: false,
    paymentTermId: null,
    time: timeOfSeconds(secondsSinceMidnight(now)),
    firmId: null,
    returnRefNumber: '',
    returnRefDate: null,
    placeOfSupply: '',
    ewayBillNumber: '',
    udfValues: [],
    transport: {},
    image: null,
  };
}

/** Older plain invoices have no type at all. */
export const isTaxInvoice = ({ txn_sub_type }: Pick<TxnRow, 'txn_sub_type'>): boolean =>
  txn_sub_type === TxnSubtypeConstant.TAX_INVOICE;

/** A copy takes the least, a conversion also the payment and the dispatch, an edit everything. */
export function headerFromSaved(
  saved: TxnRow,
  mode: LoadMode,
  extras?: TxnFormExtras | null,
  now = new Date(),
): TxnHeaderState {
  const copy: TxnHeaderState = {
    ...newHeaderState({ now }),
    displayName: saved.txn_display_name ?? '',
    billingAddress: saved.txn_billing_address ?? '',
    shippingAddress: saved.txn_shipping_address ?? '',
    reverseCharge: saved.txn_reverse_charge === 1,
    taxInvoice: isTaxInvoice(saved),
    firmId: saved.txn_firm_id || null,
    placeOfSupply: saved.txn_place_of_supply ?? '',
    udfValues: extras?.udfValues ?? [],
  };
  if (mode === 'duplicate') return copy;

  const converted: TxnHeaderState = {
    ...copy,
    paymentTypeId: saved.txn_payment_type_id || CASH_PAYMENT_TYPE_ID,
    paymentReference: saved.txn_payment_reference ?? '',
    description: saved.txn_description ?? '',
    ewayBillNumber: saved.txn_eway_bill_number ?? '',
    transport: Object.fromEntries(extras?.transport.map(({ id, value }) => [id, value]) ?? []),
  };
  if (mode === 'convert') return converted;

  const date = dayOfStored(saved.txn_date) ?? copy.date;
  const dueDate = dayOfStored(saved.txn_due_date) ?? date;
  return {
    ...converted,
    poNumber: saved.txn_po_ref_number ?? '',
    poDate: dayOfStored(saved.txn_po_date),
    date,
    dueDate,
    savedDueDate: dueDate,
    isDueDateChosen: true,
    paymentTermId: saved.txn_payment_term_id || null,
    time: saved.txn_time > 0 ? timeOfSeconds(saved.txn_time) : null,
    returnRefNumber: saved.txn_return_ref_number ?? '',
    returnRefDate: dayOfStored(saved.txn_return_date),
    image: extras?.image ?? null,
    savedImage: extras?.image ?? null,
  };
}

export const savedFieldsOf = (saved: TxnRow, mode: LoadMode): TxnSavedFields => ({
  ...(mode === 'edit' && { paymentTerms: saved.txn_payment_term_id, dueDate: saved.txn_due_date }),
  placeOfSupply: saved.txn_place_of_supply,
  displayName: saved.txn_display_name,
  PONo: saved.txn_po_ref_number,
  PODate: saved.txn_po_date,
  eWayBillNo: saved.txn_eway_bill_number,
  discountAmount: saved.txn_discount_amount,
  discountPercent: saved.txn_discount_percent,
  taxAmount: saved.txn_tax_amount,
});
