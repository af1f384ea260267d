import { borvik } from '@renderer/bridge';
import { accepted, ipcFailure } from '@renderer/foundation/requests/failures';
import type { UnlinkedDocument } from '@shared/ipc/operations/payments';
import { DIRECTIONS, type Direction } from '../directions';
import { type AutoLinkPlan, planAutoLink } from './link-amounts';

/** A saved payment with what is still free of it. */
export interface LinkablePayment {
  paymentId: number;
  partyId: number | null;
  direction: Direction;
  available: number;
}

export async function readOpenInvoices({ partyId, direction }: LinkablePayment): Promise<UnlinkedDocument[]> {
  if (!partyId) return [];
  const txnType = DIRECTIONS[direction].settles;
  return accepted(await borvik.db.PAYMENT_GET_UNLINKED_INVOICES({ nameId: partyId, txnType }));
}

/** Links the payment to its party's oldest open invoices. Answers null when nothing was linked. */
export async function autoLinkPayment(payment: LinkablePayment): Promise<AutoLinkPlan | null> {
  const plan = planAutoLink(payment.available, await readOpenInvoices(payment));
  if (plan.links.length === 0) return null;
  const answer = await borvik.db.PAYMENT_LINK_INVOICES({ paymentId: payment.paymentId, links: plan.links });
  return ipcFailure(answer) ? null : plan;
}
