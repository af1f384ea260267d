import type { DataSource } from '@main/db/data-source';
import { readItemColumns } from './item-columns';
import { updateItem } from './item-records';
import { itemNotFound, itemRefusal } from './item-refusals';

export const NO_FREE_CODE_TEXT = 'No free item code could be found. Type a code on the item instead.';

/** Even the longest code, of 13 characters, fits a barcode label. */
const DIGIT_WIDTHS = [4, 6, 8];
const ATTEMPTS_PER_WIDTH = 20;

const itemCodePrefix = (name: string): string =>
  name
    .replace(/[^a-zA-Z]/g, '')
    .slice(0, 4)
    .toUpperCase() || 'SKU';

function itemCodeCandidate(prefix: string, digits: number): string {
  const low = 10 ** (digits - 1);
  return `${prefix}-${low + Math.floor(Math.random() * 9 * low)}`;
}

const itemCodeInUse = (db: DataSource, code: string): boolean =>
  db.get('SELECT 1 FROM kb_items WHERE trim(item_code) = ? COLLATE NOCASE', code) !== undefined;

export const listItemCodes = (db: DataSource): string[] =>
  db.all<{ code: string }>("SELECT item_code AS code FROM kb_items WHERE item_code <> ''").map(({ code }) => code);

/** A code such as BLUE-4821 that no item has now. It is not reserved. */
export function generateFreeItemCode(db: DataSource, name: string | null | undefined): string | null {
  const prefix = itemCodePrefix(name ?? '');
  for (const digits of DIGIT_WIDTHS) {
    for (let attempt = 0; attempt < ATTEMPTS_PER_WIDTH; attempt++) {
      const code = itemCodeCandidate(prefix, digits);
      if (!itemCodeInUse(db, code)) return code;
    }
  }
  return null;
}

/** Gives the item a code, unless it has one. */
export function assignItemCode(db: DataSource, itemId: number): { code: string; generated: boolean } {
  return db.transaction(() => {
    const item = readItemColumns(db, itemId);
    if (!item) throw itemNotFound();
    const stored = item.item_code?.trim();
    if (stored) return { code: stored, generated: false };
    const code = generateFreeItemCode(db, item.item_name);
    if (!code) throw itemRefusal(NO_FREE_CODE_TEXT);
    updateItem(db, { itemId, itemCode: code });
    return { code, generated: true };
  });
}
