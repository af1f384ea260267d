import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { texts } from '@renderer/texts/texts';
import { formatCurrency } from '@shared/format/currency';
import { sumOf, toNum } from '@shared/format/lenient-numbers';
import { cents } from '@shared/format/rounded-amounts';
import { isWalkIn } from '@shared/parties/walk-in';
import { isClosedSource } from '@shared/transactions/conversions';
import { isPayment } from '@shared/vocabulary/transaction-types';
import { balanceChanges, type MovedMoney } from './balance-changes';
import type { TxnDeleteChannel } from './invoke-txn-delete';

/** What goes with a document that is deleted, in words; nothing where only the document goes. */
export const goneWithDocument = async (channel: TxnDeleteChannel, txnId: number): Promise<string> =>
  channel === 'ORDERS_ESTIMATES_DELETE'
    ? balanceChanges(await orderAdvance(txnId))
    : (paidApart(channel, txnId)?.() ?? '');

/** The advance of an order. That of a converted one has passed on to its invoice. */
async function orderAdvance(orderId: number): Promise<MovedMoney[]> {
  const { header } = accepted(await borvik.db.SALE_GET_BY_ID(orderId));
  if (!header || isClosedSource({ txnType: header.txn_type, status: header.txn_status })) return [];
  return [
    { type: header.txn_type, accountId: toNum(header.txn_payment_type_id), amount: toNum(header.txn_cash_amount) },
  ];
}

const BILL_DELETES: readonly TxnDeleteChannel[] = [
  'SALE_DELETE',
  'PURCHASE_DELETE',
  'SALE_RETURN_DELETE',
  'PURCHASE_RETURN_DELETE',
];

/**
 * How to learn what payments have brought for a bill and goes with it, and the bill's total where the question names
 * only what was `paid` with it. Only bills have such money.
 */
export const paidApart = (channel: TxnDeleteChannel, txnId: number, paid?: number) =>
  BILL_DELETES.includes(channel) ? () => goneWithBill(txnId, paid) : undefined;

async function goneWithBill(txnId: number, paid?: number): Promise<string> {
  const { partyName, links, totalAmount } = accepted(await borvik.db.TXN_LINKS_GET(txnId)).data!;
  const isPart = paid !== undefined && cents(paid) !== cents(totalAmount);
  const whole = isPart ? texts.t('confirm.wholeBill', { amount: formatCurrency(totalAmount) }) : '';
  if (!isWalkIn(partyName)) return whole;
  const payments = links.filter(({ otherTxnId, otherTxnType }) => otherTxnId !== null && isPayment(otherTxnType!));
  const amount = sumOf(payments, (link) => Math.abs(link.amount));
  return amount > 0 ? `${whole} ${texts.t('confirm.paidApart', { amount: formatCurrency(amount) })}`.trim() : whole;
}
