import type { DataSource } from '@main/db/data-source';
import { recomputeItemStock } from '@main/repositories/items/stock/recompute';

/** Runs a write that returns the item of each row it touched, and stores the stock of those items anew. */
export function writeAndRestock(db: DataSource, sql: string, ...values: unknown[]): void {
  db.transaction(() => {
    for (const itemId of new Set(db.values<[number | null]>(sql, ...values).flat())) {
      if (itemId) recomputeItemStock(db, itemId);
    }
  });
}
