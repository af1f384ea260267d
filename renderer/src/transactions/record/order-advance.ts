import { CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';

interface Account {
  paymentTypeId: number;
  paymentReference: string;
}

/** What was paid before, on an order or on the bill itself, and into which account. */
export interface OrderAdvance extends Account {
  amount: number;
}

/**
 * What a stored document was paid before, if that stays in its account: when more has come, or gone, through another one.
 * Another account alone corrects a wrong one.
 */
export const keptAdvance = (
  before: OrderAdvance | undefined,
  paid: number,
  paymentTypeId: number,
): OrderAdvance | undefined =>
  before && paid > before.amount && paymentTypeId !== before.paymentTypeId ? before : undefined;

type Payment = Account & Pick<TxnSavePayload, 'cashAmount' | 'balanceAmount' | 'paidBeside'>;

/** The advance stays in its account. What is paid now goes with it only into the same one; two cheques stay two. */
export function besideAdvance(payment: Payment, advance: OrderAdvance | undefined): Payment {
  if (!advance) return payment;
  const { paymentTypeId, paymentReference } = payment;
  const now = withoutDust(payment.cashAmount - advance.amount);
  const isSameAccount =
    paymentTypeId === advance.paymentTypeId &&
    paymentReference === advance.paymentReference &&
    paymentTypeId !== CHEQUE_ACCOUNT_ID;
  if (isSameAccount) return payment;
  return {
    paymentTypeId: advance.paymentTypeId,
    paymentReference: advance.paymentReference,
    cashAmount: advance.amount,
    balanceAmount: withoutDust(payment.balanceAmount + now),
    ...(now > 0 && { paidBeside: { amount: now, paymentTypeId, paymentReference } }),
  };
}
