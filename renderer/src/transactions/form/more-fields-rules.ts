import { asSeen } from '@shared/format/as-seen';
import type { UdfValue } from '@shared/ipc/operations/documents';
import type { UdfFieldSlot } from '@shared/ipc/operations/txn-form-extras';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { TxnFieldsVisibility } from '../kinds/field-settings';
import { isReturn } from '../kinds/form-kinds';
import type { ExtraFields } from '../side-dialogs/txn-extra-fields-dialog';
import type { TxnDraft } from './draft';

/** A date never goes into a text, nor a text into a date. */
const keyOf = ({ dataType, name, fieldNo }: Omit<UdfFieldSlot, 'fieldId'>) => `${dataType}:${asSeen(name) || fieldNo}`;

/**
 * The additional fields that the form shows, each with its value. After a conversion, or once another firm is chosen, that
 * is the value of the field of the same name; what has none stays behind.
 */
function shownUdfFields(slots: readonly UdfFieldSlot[], values: readonly UdfValue[]): UdfValue[] {
  const others = values.filter((value) => !slots.some(({ fieldId }) => fieldId === value.fieldId));
  return slots.flatMap(({ fieldId, ...slot }) => {
    const isOn = slot.status === 1;
    const held = values.find(
      (value) => value.fieldId === fieldId || (isOn && others.includes(value) && keyOf(value) === keyOf(slot)),
    );
    return fieldId && (isOn || held?.value) ? [{ ...slot, fieldId, value: held?.value ?? '' }] : [];
  });
}

/** Which of the rarer fields the document has, and how many of them hold a value. */
export function moreFieldsOf(
  { txnType, header, copy }: Pick<TxnDraft, 'txnType' | 'header' | 'copy'>,
  fields: TxnFieldsVisibility,
  extras: ExtraFields,
  copyTitlesOn: boolean,
) {
  const isInvoice = txnType === Type.TXN_TYPE_SALE || txnType === Type.TXN_TYPE_PURCHASE;
  const udfFields = shownUdfFields(extras.udfFields, header.udfValues);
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
