import { z } from 'zod';
import { batchValues, serialList } from '../../items/tracking-schemas';
import { DESCRIPTION_MAX, DOCUMENT_ADDRESS_MAX, REF_NUMBER_MAX, REMARK_MAX } from '../../text-limits';
import {
  dateLike,
  filledText,
  id,
  idOrZero,
  looseMoney,
  money,
  nonNegMoney,
  percent,
  posMoney,
  qtyOrZero,
  text,
  whole,
} from '../../value-schemas';

/** Who a document is for: a known party, or a new one by its name. */
export const partyFields = {
  nameId: id.optional(),
  newPartyName: filledText(200, 'party name is empty').optional(),
};

export const requiringParty = <Save extends z.ZodType<{ nameId?: number; newPartyName?: string }>>(save: Save) =>
  save.refine(({ nameId, newPartyName }) => nameId !== undefined || newPartyName !== undefined, {
    message: 'a party (nameId or newPartyName) is required',
    path: ['nameId'],
  });

/** The seconds since midnight. */
export const txnTime = whole(0, 86_399).nullish();

/** The picture of a document, as a data address. */
export const documentImage = text(11_000_000)
  .regex(/^data:image\/(jpeg|png);base64,/)
  .nullish();

const lineItem = z
  .object({
    itemId: id,
    quantity: qtyOrZero,
    rate: nonNegMoney,
    taxId: idOrZero.nullish(),
    taxAmount: nonNegMoney.optional(),
    discountPercent: percent.optional(),
    discountAmount: nonNegMoney.optional(),
    total: money,
    ...batchValues.shape,
    serials: serialList.nullish(),
    freeQuantity: qtyOrZero.nullish(),
    unitId: idOrZero.nullish(),
    unitMappingId: idOrZero.nullish(),
    description: text(DESCRIPTION_MAX).nullish(),
    count: qtyOrZero.nullish(),
    additionalCess: nonNegMoney.nullish(),
    itcApplicable: whole(0, 9).nullish(),
    wholesale: z.boolean().nullish(),
  })
  .refine(({ quantity, freeQuantity }) => quantity > 0 || (freeQuantity ?? 0) > 0, {
    message: 'quantity or free quantity must be greater than 0',
    path: ['quantity'],
  });
export type TxnLinePayload = z.infer<typeof lineItem>;

/** Invoices, purchases, their returns, orders, estimates and challans are saved from one record. */
export const txnBase = z.object({
  txnId: id.optional(),
  ...partyFields,
  date: dateLike,
  dueDate: dateLike.nullish(),
  refNumber: text(REF_NUMBER_MAX).nullish(),
  description: text(REMARK_MAX).nullish(),
  firmId: idOrZero.nullish(),
  paymentTypeId: idOrZero.nullish(),
  cashAmount: money,
  balanceAmount: money,
  /** What is paid with the bill of an order through another account than the order's advance. */
  paidBeside: z.object({ amount: posMoney, paymentTypeId: id, paymentReference: text(50) }).optional(),
  discountAmount: money,
  discountPercent: percent.nullish(),
  taxAmount: money,
  roundOffAmount: money.optional(),
  convertFromTxnId: id.optional(),
  /** Counts for a sale only. */
  taxInvoice: z.boolean().optional(),
  txnPrefixId: idOrZero.nullish(),
  displayName: text(256).nullish(),
  billingAddress: text(DOCUMENT_ADDRESS_MAX).nullish(),
  shippingAddress: text(DOCUMENT_ADDRESS_MAX).nullish(),
  paymentReference: text(50).nullish(),
  poNumber: text(50).nullish(),
  poDate: dateLike.nullish(),
  paymentTermId: idOrZero.nullish(),
  txnTime,
  placeOfSupply: text(256).nullish(),
  ewayBillNumber: text(50).nullish(),
  udfValues: z
    .array(z.object({ fieldId: id, value: text(150) }))
    .max(20)
    .nullish(),
  transportDetails: z
    .array(z.object({ id, value: text(256) }))
    .max(20)
    .nullish(),
  image: documentImage,
  links: z
    .array(z.object({ txnId: id, amount: posMoney }))
    .max(500)
    .nullish(),
  lineItems: z.array(lineItem).min(1).max(5000),
  passcode: text(16).nullish(),
  txnType: z.int().optional(),
  // The save takes of these what it can use, so any value passes.
  taxInclusive: z.unknown().optional(),
  reverseCharge: z.unknown().optional(),
  ac1Amount: looseMoney,
  ac2Amount: looseMoney,
  ac3Amount: looseMoney,
});
export type TxnSavePayload = z.infer<typeof txnBase>;

/** A sale return or a purchase return. */
export const returnSave = requiringParty(
  txnBase.extend({
    returnRefNumber: text(50).nullish(),
    returnRefDate: dateLike.nullish(),
    returnOfTxnId: id.optional(),
  }),
);
export type ReturnSavePayload = z.infer<typeof returnSave>;
