import { z } from 'zod';
import { id, idOrZero, isoDay, text, whole } from '../../value-schemas';
import { TxnTypeConstant } from '../../vocabulary/transaction-types';
import { args, ignoredArgs } from './argument-list';

const documentKind = z.object({ txnType: whole(1, 100), firmId: idOrZero.nullish() });
const switchValue = whole(0, 1);

const formExtras = documentKind.extend({
  udfFields: z
    .array(z.object({ fieldNo: whole(1, 4), name: text(150), status: switchValue, printOnInvoice: switchValue }))
    .max(4)
    .optional(),
  transportFields: z
    .array(z.object({ id, name: text(32), visible: switchValue }))
    .max(20)
    .optional(),
});

export const txnFormExtrasSchemas = {
  TXN_FORM_EXTRAS_GET: args(documentKind),
  TXN_FORM_EXTRAS_SAVE: args(formExtras),
  TXN_LAST_SALE_PRICES: args(z.object({ itemId: id, nameId: id })),
  TXN_LINK_CANDIDATES: args(z.object({ txnType: whole(1, 100), nameId: id, txnId: idOrZero.nullish() })),
  TXN_LINE_UNITS_GET: ignoredArgs,
  TXN_RETURNED_FIRM_GET: args(
    z.object({
      txnType: z.literal([TxnTypeConstant.TXN_TYPE_SALE_RETURN, TxnTypeConstant.TXN_TYPE_PURCHASE_RETURN]),
      nameId: id,
      firmId: id,
      number: text(50),
      /** Of the invoice, if that was noted. */
      day: isoDay.nullable(),
      /** Of the return. */
      date: isoDay,
    }),
  ),
};
