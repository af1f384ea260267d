import { CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';

interface Account {
  paymentTypeId: number;
  paymentReference: string;
}

/** What was paid on an order before it became a bill, and into which account. */
export interface OrderAdvance extends Account {
  amount: number;
}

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
