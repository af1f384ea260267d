/*
 * Works out from the settings and the header which rarer fields appear, and counts the filled ones
 * among them. A value behind a switched-off field is not counted, because each value is tied to
 * the same flag or filtered list that shows it.
 */
import { shownUdfFields } from '@shared/transactions/additional-fields';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { TxnFieldsVisibility } from '../kinds/field-settings';
import { isReturn } from '../kinds/form-kinds';
import type { ExtraFields } from '../side-dialogs/txn-extra-fields-dialog';
import type { TxnDraft } from './draft';

/** Which of the rarer fields the document has, and how many of them hold a value. */
export function moreFieldsOf(
  { txnType, header, copy }: Pick<TxnDraft, 'txnType' | 'header' | 'copy'>,
  fields: TxnFieldsVisibility,
  extras: ExtraFields,
  copyTitlesOn: boolean,
) {
  const isInvoice = txnType === Type.TXN_TYPE_SALE || txnType === Type.TXN_TYPE_PURCHASE;
  const udfFields = shownUdfFields(extras.udfFields, header.udfValues);
  // A transport field that is no longer visible still appears while the document holds a value for
  // it, unless transportation details are off altogether.
  const transportFields = extras.transportFields.filter(
    ({ id, visible }) => fields.transportationDetails && (visible === 1 || header.transport[id]),
  );
  const shown = {
    shippingAddress: fields.shippingAddress,
    po: fields.PODetails && isInvoice,
    time: fields.transactionTime,
    placeOfSupply: fields.placeOfSupply,
    ewayBill: fields.eWayBillNo && isInvoice,
    copy: copyTitlesOn && (isInvoice || isReturn(txnType)),
    udf: udfFields.length > 0,
    transport: transportFields.length > 0,
  };
  // An order number and its date count as one, and copy 0 counts as none. The time can be shown
  // but is never counted.
  const values = [
    shown.shippingAddress && header.shippingAddress,
    shown.po && (header.poNumber || header.poDate),
    shown.placeOfSupply && header.placeOfSupply,
    shown.ewayBill && header.ewayBillNumber,
    shown.copy && copy,
    ...udfFields.map(({ value }) => value),
    ...transportFields.map(({ id }) => header.transport[id]),
  ];
  return {
    shown,
    udfFields,
    transportFields,
    any: Object.values(shown).includes(true),
    filled: values.filter(Boolean).length,
  };
}

export type MoreFields = ReturnType<typeof moreFieldsOf>;
