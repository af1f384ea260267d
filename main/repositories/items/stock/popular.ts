import type { DataSource } from '@main/db/data-source';

/** So many of the latest purchases, of whatever goods, mostly hold all the stock of popular ones. */
export const LATEST_PURCHASES: number = 200;

const MANY_LINES = 1000;

/** Whether an item has so many lines that it takes too long to look at each of them and its document. */
export const isPopular = (db: DataSource, itemId: number): boolean =>
  db.get('SELECT 1 FROM kb_lineitems WHERE item_id = ? LIMIT 1 OFFSET ?', itemId, MANY_LINES) !== undefined;
