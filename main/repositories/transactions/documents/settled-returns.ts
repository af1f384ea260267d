import type { DataSource } from '@main/db/data-source';
import { settleableAmount, settleWith } from '../links/fit-links';
import { returnIds } from './returned-goods';

/**
 * A return settles as much of its invoice as both have open, as a payment for it does, whatever a write has changed in
 * either. Where both were open before, the user has unlinked them, and they stay so.
 */
export function keepReturnsSettled<Result>(db: DataSource, invoiceIds: readonly number[], write: () => Result): Result {
  const pairs = () => invoiceIds.flatMap((invoiceId) => returnIds(db, invoiceId).map((id) => [id, invoiceId] as const));
  const unlinked = pairs().filter((pair) => settleableAmount(db, ...pair) > 0);
  const result = write();
  for (const [id, invoiceId] of pairs()) if (!unlinked.some(([other]) => other === id)) settleWith(db, id, invoiceId);
  return result;
}
