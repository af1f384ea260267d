import { z } from 'zod';
import { DESCRIPTION_MAX, ITEM_NAME_MAX, REMARK_MAX } from '../../text-limits';
import { dateLike, id, idOrZero, money, nonNegMoney, percent, text, txnPasscode } from '../../value-schemas';
import { documentImage, txnTime } from './document-save';

/** Unlike the line of an invoice this one may carry negative amounts. */
const expenseIncomeLine = z.object({
  itemId: idOrZero,
  itemName: text(ITEM_NAME_MAX).nullish(),
  lineItemId: idOrZero.nullish(),
  count: money.nullish(),
  quantity: money,
  pricePerUnit: money,
  totalAmount: money,
  taxId: idOrZero.nullish(),
  taxAmount: money.nullish(),
  discountAmount: money.nullish(),
  discountPercent: percent.nullish(),
  description: text(DESCRIPTION_MAX).nullish(),
});

/** An expense or an other income. */
export const expenseIncomeSave = z.object({
  txnId: id.optional(),
  date: dateLike,
  categoryId: id,
  amount: nonNegMoney,
  balanceAmount: nonNegMoney.nullish(),
  paymentTypeId: idOrZero.nullish(),
  paymentReference: text(50).nullish(),
  partyId: idOrZero.nullish(),
  description: text(REMARK_MAX).nullish(),
  firmId: idOrZero.nullish(),
  refNumber: text(50).nullish(),
  txnTime,
  lines: z.array(expenseIncomeLine).max(1000).nullish(),
  roundOffAmount: money.nullish(),
  discountAmount: nonNegMoney.nullish(),
  discountPercent: percent.nullish(),
  taxAmount: nonNegMoney.nullish(),
  taxId: idOrZero.nullish(),
  image: documentImage,
  amountTyped: z.boolean().nullish(),
  passcode: txnPasscode,
});
export type ExpenseSavePayload = z.infer<typeof expenseIncomeSave>;
