import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, ipcFailure } from '@renderer/foundation/requests/failures';
import { typedAmount } from '@shared/format/plain-numbers';
import { DIRECTIONS, type Direction } from '../directions';
import { paymentText } from '../payment-texts';
import { type AutoLinkPlan, less, type OpenInvoice, planAutoLink } from './link-amounts';

/** A saved payment, or one side of a transfer between parties, with what is still free of it. */
export interface LinkablePayment {
  paymentId: number;
  partyId: number | null;
  /** Where it is not clear whose documents are offered. */
  partyName?: string;
  direction: Direction;
  available: number;
}

const isBill = (direction: Direction, { txnType }: OpenInvoice) => DIRECTIONS[direction].settles.includes(txnType);

/** Whatever the payment can be linked to: the bills first, and the oldest of each kind. */
export async function readOpenInvoices({ partyId, direction }: LinkablePayment): Promise<OpenInvoice[]> {
  if (!partyId) return [];
  const { txnType } = DIRECTIONS[direction];
  const candidates = accepted(await borvik.db.TXN_LINK_CANDIDATES({ txnType, nameId: partyId }));
  const open = candidates.map(({ txnId, open, ...candidate }) => ({ ...candidate, id: txnId, balanceAmount: open }));
  return [...open.filter((row) => isBill(direction, row)), ...open.filter((row) => !isBill(direction, row))];
}

/** Of the bill that the party's next payment is linked to first. */
export async function firmOfOldestBill(direction: Direction, nameId: number): Promise<number | null | undefined> {
  const { txnType, settles } = DIRECTIONS[direction];
  const candidates = accepted(await borvik.db.TXN_LINK_CANDIDATES({ txnType, nameId }));
  return candidates.find((candidate) => settles.includes(candidate.txnType))?.firmId;
}

/** Links the payment to its party's oldest open bills. Answers null when nothing was linked. */
async function autoLinkPayment(payment: LinkablePayment): Promise<AutoLinkPlan | null> {
  const bills = (await readOpenInvoices(payment)).filter((row) => isBill(payment.direction, row));
  const plan = planAutoLink(payment.available, bills);
  if (plan.links.length === 0) return null;
  const answer = await borvik.db.PAYMENT_LINK_INVOICES({ paymentId: payment.paymentId, links: plan.links });
  return ipcFailure(answer) ? null : plan;
}

/** The same, telling the user. Answers what is still free of the payment. */
export async function linkToOldest(payment: LinkablePayment): Promise<number> {
  const plan = await autoLinkPayment(payment).catch((error) => console.error('Failed to link a payment', error));
  if (!plan) return payment.available;
  const rest = plan.leftover > 0 ? paymentText('form.autoRest', { left: typedAmount(plan.leftover) }) : '';
  showToast.success(paymentText('form.autoLinked', { count: plan.links.length, rest }));
  return less(payment.available, plan.linked);
}
