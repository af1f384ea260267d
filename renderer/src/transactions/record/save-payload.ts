import type { TxnPartyRef } from '@renderer/parties/party-options';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import type { TxnRow, UdfValue } from '@shared/ipc/operations/documents';
import type { ReturnSavePayload } from '@shared/ipc/schemas/document-save';
import { isPrefixTxnType } from '@shared/vocabulary/number-prefixes';
import type { FooterSavePayload } from '../amounts/footer-state';
import { TAX_EXCLUSIVE, TAX_INCLUSIVE, type TxnLineRow } from '../amounts/line-row';
import type { TxnFieldsVisibility } from '../kinds/field-settings';
import { isReturn } from '../kinds/form-kinds';
import { isTaxInvoice, type TxnHeaderState } from './header-state';
import { linesSavePayload } from './line-payload';
import { besideAdvance, type OrderAdvance } from './order-advance';
import { dayOfStored, secondsOfTime } from './times';

interface TxnSaveInput {
  txnType: number;
  editId?: number;
  /** The stored document, while it is edited. */
  saved?: Pick<TxnRow, 'txn_time' | 'txn_sub_type'> | null;
  fields: TxnFieldsVisibility;
  header: TxnHeaderState;
  rows: readonly TxnLineRow[];
  taxInclusive: boolean;
  footer: FooterSavePayload;
  party: TxnPartyRef;
  refNumber: string;
  prefixId: number | null;
  cashSale: boolean;
  firmId: number | null;
  /** The additional fields that the form shows. What is stored of any other goes. */
  udfFields?: readonly UdfValue[];
  shown: Record<'placeOfSupply' | 'ewayBill' | 'transport' | 'image', boolean>;
  convertFromTxnId?: number;
  returnOfTxnId?: number;
  links: readonly { txnId: number; amount: number }[];
  advance?: OrderAdvance;
}

/** A field that is not shown is left out, and an edit then keeps what is stored; null would clear it. */
function shownFields(input: TxnSaveInput) {
  const { txnType, saved, fields, header, shown, cashSale, firmId, prefixId, udfFields } = input;
  const sameInvoiceType = saved && header.taxInvoice === isTaxInvoice(saved);
  return {
    ...(isPrefixTxnType(txnType) && { txnPrefixId: prefixId }),
    ...((fields.displayName || cashSale) && { displayName: header.displayName }),
    ...(fields.invoiceType && !sameInvoiceType && { taxInvoice: header.taxInvoice }),
    ...(fields.billingAddress && { billingAddress: header.billingAddress }),
    ...(fields.shippingAddress && { shippingAddress: header.shippingAddress }),
    ...(fields.PODetails && { poNumber: header.poNumber, poDate: header.poDate }),
    ...(fields.paymentTerms && { paymentTermId: header.paymentTermId }),
    ...(fields.transactionTime && header.time !== null && { txnTime: secondsOfTime(header.time, saved?.txn_time) }),
    ...(firmId && { firmId }),
    ...(shown.placeOfSupply && { placeOfSupply: header.placeOfSupply }),
    ...(shown.ewayBill && { ewayBillNumber: header.ewayBillNumber }),
    ...(udfFields && { udfValues: udfFields.map(({ fieldId, value }) => ({ fieldId, value })) }),
    ...(shown.transport && {
      transportDetails: Object.entries(header.transport).map(([id, value]) => ({ id: Number(id), value })),
    }),
    ...(shown.image && header.image !== (header.savedImage ?? null) && { image: header.image }),
  };
}

function origin({ txnType, editId, convertFromTxnId, returnOfTxnId }: TxnSaveInput) {
  if (editId) return { txnId: editId };
  return {
    ...(convertFromTxnId ? { convertFromTxnId } : {}),
    ...(returnOfTxnId && isReturn(txnType) ? { returnOfTxnId } : {}),
  };
}

const paidOf = ({ cashAmount, balanceAmount }: FooterSavePayload) => ({ cashAmount, balanceAmount });

export function buildTxnSavePayload(input: TxnSaveInput): ReturnSavePayload {
  const { txnType, fields, header, taxInclusive, links } = input;
  const paymentTypeId = fields.paymentType ? header.paymentTypeId : CASH_PAYMENT_TYPE_ID;
  const paymentReference = paymentTypeId === CASH_PAYMENT_TYPE_ID ? '' : header.paymentReference;
  return {
    ...origin(input),
    txnType,
    ...input.party,
    date: header.date,
    dueDate: fields.dueDate ? header.dueDate : (header.savedDueDate ?? header.date),
    refNumber: input.refNumber,
    description: header.description,
    ...input.footer,
    ...besideAdvance({ paymentTypeId, paymentReference, ...paidOf(input.footer) }, input.advance),
    taxInclusive: taxInclusive ? TAX_INCLUSIVE : TAX_EXCLUSIVE,
    reverseCharge: header.reverseCharge ? 1 : 0,
    ...shownFields(input),
    ...(links.length > 0 && { links: links.map(({ txnId, amount }) => ({ txnId, amount })) }),
    ...(isReturn(txnType) && {
      returnRefNumber: header.returnRefNumber.trim(),
      returnRefDate: dayOfStored(header.returnRefDate),
    }),
    lineItems: linesSavePayload(input.rows, taxInclusive),
  };
}
