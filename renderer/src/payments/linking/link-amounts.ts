import { compareTexts } from '@shared/format/compare-texts';
import { toNum } from '@shared/format/lenient-numbers';
import { roundOffToDecimal } from '@shared/format/my-double';
import { cents, fromCents, roundToCents } from '@shared/format/rounded-amounts';
import type { UnlinkedDocument } from '@shared/ipc/operations/payments';
import { AMOUNT_TOLERANCE } from '@shared/vocabulary/statuses';

/** What a payment can be linked to; mostly an invoice or a bill. */
export type OpenInvoice = Pick<UnlinkedDocument, 'id' | 'date' | 'refNumber' | 'balanceAmount'> & { txnType: number };

interface InvoiceLink {
  invoiceId: number;
  amount: number;
}

export interface AutoLinkPlan {
  links: InvoiceLink[];
  linked: number;
  /** What found no invoice. A rest below half a cent is none. */
  leftover: number;
}

/** Finer than any stored amount, coarser than the dust of a subtraction. */
const EXACT_PLACES = 6;

export const less = (amount: number, taken: number): number => roundOffToDecimal(amount - taken, EXACT_PLACES);

/** Stored amounts may be finer than cents, and the core refuses a link that was rounded up beyond one. */
export const cappedAt = (amount: number, stored: number): number =>
  amount <= stored + AMOUNT_TOLERANCE ? amount : stored;

/** Sets a payment against the invoices in the order given, in whole cents: with all that they take, unless told. */
function spread(
  available: number,
  invoices: readonly OpenInvoice[],
  centsFor = ({ balanceAmount }: OpenInvoice, left: number) => Math.min(cents(balanceAmount), cents(left)),
): AutoLinkPlan {
  const links: InvoiceLink[] = [];
  let left = available;
  for (const invoice of invoices) {
    const amount = cappedAt(fromCents(centsFor(invoice, left)), Math.min(invoice.balanceAmount, left));
    if (amount <= 0) continue;
    links.push({ invoiceId: invoice.id, amount });
    left = less(left, amount);
  }
  return { links, linked: less(available, left), leftover: Math.max(roundToCents(left), 0) };
}

const oldestFirst = (one: OpenInvoice, other: OpenInvoice) => compareTexts(one.date, other.date) || one.id - other.id;

export const planAutoLink = (paymentAmount: number, invoices: readonly OpenInvoice[]): AutoLinkPlan =>
  spread(paymentAmount, invoices.toSorted(oldestFirst));

/** The amounts of the link dialog as typed, by invoice id. */
export type Allocations = Readonly<Record<number, string>>;

const centsOf = (text: string | undefined) => cents(toNum(text));

/** Works in cents alone, so that the fields add up to what the dialog calls available. */
export function autoAllocations(available: number, invoices: readonly OpenInvoice[]): Allocations {
  const inCents = invoices.map((invoice) => ({ ...invoice, balanceAmount: roundToCents(invoice.balanceAmount) }));
  const { links } = spread(roundToCents(available), inCents);
  return Object.fromEntries(links.map(({ invoiceId, amount }) => [invoiceId, String(amount)]));
}

const allocatedCents = (allocations: Allocations) =>
  Object.values(allocations).reduce((sum, text) => sum + centsOf(text), 0);

export const unallocated = (available: number, allocations: Allocations): number =>
  fromCents(cents(available) - allocatedCents(allocations));

/** Why the allocations cannot be saved: the key of a text, and the invoice that it names. */
export function allocationRefusal(
  available: number,
  invoices: readonly OpenInvoice[],
  allocations: Allocations,
): { key: string; ref?: string | number } | null {
  if (allocatedCents(allocations) <= 0) return { key: 'nothingAllocated' };
  if (unallocated(available, allocations) < 0) return { key: 'overPayment' };
  const over = invoices.find(({ id, balanceAmount }) => centsOf(allocations[id]) > cents(balanceAmount));
  return over ? { key: 'overInvoice', ref: over.refNumber || over.id } : null;
}

export function allocatedLinks(
  available: number,
  invoices: readonly OpenInvoice[],
  allocations: Allocations,
): InvoiceLink[] {
  const byId = invoices.toSorted((one, other) => one.id - other.id);
  return spread(available, byId, ({ id }) => centsOf(allocations[id])).links;
}
