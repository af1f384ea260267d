/*
 * Keeps each item's wholesale price and minimum quantity as JSON in a settings row, and uses that
 * price to recognise document lines sold at it. Reads go through one lenient parser, so a bad row
 * counts as no price, and writes either replace the row or delete it. Marking lines reads the
 * stored price, derives the rates that correspond to it and compares each line's rate within a
 * rounding tolerance.
 */
import type { DataSource } from '@main/db/data-source';
import { toNum } from '@shared/format/lenient-numbers';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { ItemType } from '@shared/items/item-types';
import { isWholesaleTxn, type WholesaleEntry } from '@shared/items/wholesale';
import { WHOLESALE_PRICE_KEY } from '@shared/settings/feature-switches';
import { isOne } from '@shared/settings/stored-settings';
import { ITEM_WHOLESALE_PREFIX } from '../settings/key-kinds';
import { reportDecimals } from '../settings/report-rounding';
import { getSettingByKey, getSettingsByPrefix, settingsOf, writeSettings } from '../settings/settings-store';
import { conversionRateOf } from './unit-conversions';

/** An item's wholesale price is a row of the settings. */
const itemWholesaleKey = (itemId: number): string => `${ITEM_WHOLESALE_PREFIX}${itemId}`;

/**
 * Answers null for a value that is missing, malformed or not positive in both numbers. JSON that
 * holds null parses well but throws on reading `price`, so the catch covers that case too.
 */
function parseWholesaleValue(text: string | null): WholesaleEntry | null {
  try {
    const stored = JSON.parse(text ?? '');
    const entry = { price: toNum(stored.price), minQty: toNum(stored.minQty) };
    return entry.price > 0 && entry.minQty > 0 ? entry : null;
  } catch {
    return null;
  }
}

export const getItemWholesale = (db: DataSource, itemId: number): WholesaleEntry | null =>
  parseWholesaleValue(getSettingByKey(db, itemWholesaleKey(itemId)));

export function getAllItemWholesale(db: DataSource): Map<number, WholesaleEntry> {
  const entries = new Map<number, WholesaleEntry>();
  for (const { settingKey, settingValue } of getSettingsByPrefix(db, ITEM_WHOLESALE_PREFIX)) {
    // The item id exists only in the key, after the prefix. A suffix that is not a positive whole
    // number is skipped below, so a stray key cannot enter the map.
    const itemId = Number(settingKey.slice(ITEM_WHOLESALE_PREFIX.length));
    const entry = parseWholesaleValue(settingValue);
    if (entry && Number.isInteger(itemId) && itemId > 0) entries.set(itemId, entry);
  }
  return entries;
}

export function deleteItemWholesale(db: DataSource, itemId: number): void {
  db.run('DELETE FROM kb_settings WHERE setting_key = ?', itemWholesaleKey(itemId));
}

export function setItemWholesale(db: DataSource, itemId: number, entry: WholesaleEntry | null): void {
  // Having no wholesale price means having no row, so null deletes instead of storing an empty
  // entry.
  if (!entry) deleteItemWholesale(db, itemId);
  else {
    const value = JSON.stringify({ price: entry.price, minQty: entry.minQty });
    writeSettings(db, [{ key: itemWholesaleKey(itemId), value }]);
  }
}

/** The rates at which a line is at the wholesale price. Lines store their rate before tax; the price may hold it. */
function wholesaleRates(db: DataSource, itemId: number): number[] {
  const price = getItemWholesale(db, itemId)?.price;
  if (!price) return [];
  // Finds a row only when the item's own price includes tax and it has a tax code; otherwise the
  // price is compared as it stands.
  const included = db.get<{ taxRate: unknown }>(
    `SELECT tax_rate AS taxRate FROM kb_items JOIN kb_tax_code ON tax_code_id = item_tax_id
     WHERE item_id = ? AND item_tax_type = ${ItemType.ITEM_TXN_TAX_INCLUSIVE}`,
    itemId,
  );
  const taxRate = toNum(included?.taxRate);
  // A price of 118 at 18% gives 118 * 100 / 118 = 100 before tax. Both 118 and 100 count as
  // wholesale rates.
  return taxRate > 0 ? [price, (price * 100) / (100 + taxRate)] : [price];
}

type PricedLine = Pick<TxnLinePayload, 'itemId' | 'rate' | 'unitMappingId' | 'wholesale'>;

/** Marks the lines that are at their item's wholesale price, so that it is not remembered as an ordinary price. */
export function markWholesaleLines<Line extends PricedLine>(
  db: DataSource,
  txnType: number,
  lines: readonly Line[],
): readonly Line[] {
  // The same array comes back when the document type or the setting rules wholesale out, so no
  // item is looked up.
  if (!isWholesaleTxn(txnType) || !isOne(settingsOf(db), WHOLESALE_PRICE_KEY)) return lines;
  const { amount: decimals } = reportDecimals(db);

  function isAtWholesalePrice({ itemId, rate, unitMappingId }: Line): boolean {
    const rates = wholesaleRates(db, itemId);
    if (rates.length === 0) return false;
    // A price typed for the secondary unit was rounded there, and its error grew with the conversion.
    const tolerance = Math.max(toNum(conversionRateOf(db, unitMappingId)), 1) * 10 ** -decimals + 1e-9;
    // The tolerance is one unit of the last decimal, times the conversion rate when that is above
    // 1: with 2 decimals, 0.01, or 0.12 at a rate of 12. The extra 1e-9 absorbs floating-point
    // error, without which 100.01 against 100 could miss. The line's quantity plays no part here.
    return rates.some((wholesaleRate) => Math.abs(rate - wholesaleRate) <= tolerance);
  }

  // A line already marked keeps its mark without a lookup. Newly marked lines are copies, so the
  // caller's objects stay unchanged.
  return lines.map((line) => (!line.wholesale && isAtWholesalePrice(line) ? { ...line, wholesale: true } : line));
}
