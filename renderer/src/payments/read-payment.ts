import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import type { PaymentFormRecord } from '@shared/ipc/operations/payments';
import { DIRECTIONS, type Direction } from './directions';
import { paymentText } from './payment-texts';

/** Raises when there is no such payment in this direction. */
export async function readPayment(direction: Direction, id: number): Promise<PaymentFormRecord> {
  const payment = accepted(await borvik.payments.getById(id));
  if (payment?.txnType !== DIRECTIONS[direction].txnType) throw new Error(paymentText('notFound', { id }));
  return payment;
}
