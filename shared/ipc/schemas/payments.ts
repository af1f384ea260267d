import { z } from 'zod';
import { REF_NUMBER_MAX, REMARK_MAX } from '../../text-limits';
import { dateLike, id, idOrZero, looseObj, nonNegMoney, posMoney, text, txnPasscode } from '../../value-schemas';
import { args, ignoredArgs } from './argument-list';
import { partyFields, requiringParty } from './document-save';
import { periodArgs } from './filter-args';
import { idArg, txnDeleteArgs } from './id-args';

const paymentSave = requiringParty(
  z.object({
    txnId: id.optional(),
    ...partyFields,
    date: dateLike,
    amount: posMoney,
    paymentTypeId: idOrZero.nullish(),
    refNumber: text(REF_NUMBER_MAX).nullish(),
    paymentReference: text(50).nullish(),
    description: text(REMARK_MAX).nullish(),
    firmId: idOrZero.nullish(),
    txnPrefixId: idOrZero.nullish(),
    discountAmount: nonNegMoney.nullish(),
    passcode: txnPasscode,
  }),
);
export type PaymentSavePayload = z.infer<typeof paymentSave>;

const invoiceLinks = z.object({
  paymentId: id,
  links: z
    .array(z.object({ invoiceId: id, amount: posMoney }))
    .min(1)
    .max(1000),
});
export type PaymentLinkRequest = z.infer<typeof invoiceLinks>;

export const paymentsSchemas = {
  PAYMENT_RECEIVE_GET_LIST: periodArgs,
  PAYMENT_RECEIVE_SAVE: args(paymentSave),
  PAYMENT_RECEIVE_DELETE: txnDeleteArgs,
  PAYMENT_MAKE_GET_LIST: periodArgs,
  PAYMENT_MAKE_SAVE: args(paymentSave),
  PAYMENT_MAKE_DELETE: txnDeleteArgs,
  PAYMENT_TYPES_GET_LIST: ignoredArgs,
  PAYMENT_FIRM_GET: idArg,
  PAYMENT_GET_UNLINKED_INVOICES: args(looseObj, idOrZero.optional()),
  PAYMENT_LINK_INVOICES: args(invoiceLinks),
  TXN_LINKS_GET: idArg,
  TXN_LINKS_UNLINK: args(z.object({ txnId: id, linkId: id.optional() })),
  'payments:getById': idArg,
};
