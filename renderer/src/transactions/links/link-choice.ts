import { toNum } from '@shared/format/lenient-numbers';
import { cents, fromCents } from '@shared/format/rounded-amounts';
import type { LinkCandidate } from '@shared/ipc/operations/links';
import { AMOUNT_TOLERANCE } from '@shared/vocabulary/statuses';

/** The amount typed for each picked transaction. */
export type LinkAmounts = Readonly<Record<number, string>>;

/** A transaction that the document settles, or is settled by, and with how much. */
export interface PickedLink extends LinkCandidate {
  amount: number;
}

/** Rounded down, so that a link never takes more than is open; the dust of binary sums costs no cent. */
export function wholeCents(amount: number): number {
  const nearest = cents(amount);
  return Math.max(0, fromCents(fromCents(nearest) > amount + AMOUNT_TOLERANCE ? nearest - 1 : nearest));
}

export const amountsOf = (choice: readonly PickedLink[]): LinkAmounts =>
  Object.fromEntries(choice.map(({ txnId, amount }) => [txnId, String(amount)]));

export const linkedSum = (amounts: LinkAmounts): number =>
  Object.values(amounts).reduce((sum, text) => sum + toNum(text), 0);

export const isOverLimit = (amounts: LinkAmounts, limit: number): boolean => cents(linkedSum(amounts)) > cents(limit);

/** A newly picked row takes what the others leave of the limit. */
export function togglePick(
  amounts: LinkAmounts,
  { txnId, open }: Pick<LinkCandidate, 'txnId' | 'open'>,
  limit: number,
): LinkAmounts {
  const { [txnId]: picked, ...others } = amounts;
  if (picked !== undefined) return others;
  return { ...others, [txnId]: String(wholeCents(Math.min(open, limit - linkedSum(others)))) };
}

export const choiceOf = (rows: readonly LinkCandidate[], amounts: LinkAmounts): PickedLink[] =>
  rows.map((row) => ({ ...row, amount: toNum(amounts[row.txnId]) })).filter(({ amount }) => amount > 0);

/** What can be picked. What was picked and has been used elsewhere since stays in sight, so that it can be unticked. */
export const withPicked = (candidates: readonly LinkCandidate[], picked: readonly PickedLink[]): LinkCandidate[] => [
  ...candidates,
  ...picked
    .filter((link) => candidates.every(({ txnId }) => txnId !== link.txnId))
    .map((link) => ({ ...link, open: 0 })),
];
