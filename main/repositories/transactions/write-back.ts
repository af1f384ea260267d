import { isDeepStrictEqual } from 'node:util';
import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { shiftDay, todayYmd, upToDay } from '@shared/format/days';
import { roundOffToDecimal } from '@shared/format/my-double';
import { nowDateTime } from '@shared/format/stored-days';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { ItemType } from '@shared/items/item-types';
import { Queries } from '@shared/settings/keys';
import { isOne } from '@shared/settings/stored-settings';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { canSeeItemPurchasePrice } from '../items/item-rights';
import { isWalkInParty } from '../parties/party-names';
import { reportDecimals } from '../settings/report-rounding';
import { getSettingByKey, settingsOf, writeSettings } from '../settings/settings-store';
import {
  itemPrice,
  type Place,
  type Price,
  type PricedDocument,
  placeAfter,
  readPricedDocument,
  writeLessons,
} from './taught-prices';

/**
 * A document teaches the company the prices that it used, so that the next one starts from them. The newest decides, not
 * one that is entered late.
 */

/** The rate is that of the base unit, before tax. */
type WriteBackLine = Pick<TxnLinePayload, 'itemId' | 'rate' | 'taxId' | 'wholesale'>;

const TEACHING_TYPES: readonly number[] = [Type.TXN_TYPE_SALE, Type.TXN_TYPE_PURCHASE, Type.TXN_TYPE_EXPENSE];

/**
 * Teaches what a new document says of prices, or what a corrected one says otherwise than it did as `former`. One that is
 * being deleted says nothing any more.
 */
export function writeBackPrices(
  db: DataSource,
  txnId: number,
  lines: readonly WriteBackLine[],
  former?: PricedDocument,
): void {
  const document = readPricedDocument(db, txnId);
  const { txnType, said } = document;
  if (!TEACHING_TYPES.includes(txnType)) return;
  const left = new Set<number>();
  /** The goods that are again without a price, as before the document. */
  const unpriced: number[] = [];
  const formerLessons = { ...former?.lessons };
  if (former) {
    for (const itemId of Object.keys({ ...former.said, ...said }).map(Number)) {
      const lesson = formerLessons[itemId];
      if (former.said[itemId]?.prices === said[itemId]?.prices || !takeBackPrice(db, former, itemId)) left.add(itemId);
      else if (lesson && !lesson.partyId && !lesson.found[0]) unpriced.push(itemId);
    }
    document.lessons = former.lessons;
  }
  const hasOwnRates = txnType !== Type.TXN_TYPE_EXPENSE && isOne(settingsOf(db), Queries.SETTING_PARTY_ITEM_RATE);
  const news = lines.filter(({ itemId }) => !left.has(itemId));
  /** What it has taught of an item itself stays there, although parties have their own rates by now. */
  const isOfParty = ({ itemId }: WriteBackLine) =>
    Boolean(formerLessons[itemId] ? formerLessons[itemId].partyId : hasOwnRates);
  writeBackPartyItemRates(db, document, news.filter(isOfParty));
  const ofItems = news.filter((line) => !isOfParty(line));
  writeBackItemPrices(db, document, ofItems);
  writeLessons(db, document);
  teachInstead(db, txnType, unpriced);
}

/** A price that includes another tax than the item's own says nothing about the item's. */
const HOLDS_OWN_TAX = `txn_tax_inclusive IS NOT ${ItemType.ITEM_TXN_TAX_INCLUSIVE} OR ifnull(lineitem_tax_id, 0) = @taxId`;

/** While a document gave goods their first price, the next ones had none to teach. Without it, they have. */
function teachInstead(db: DataSource, txnType: number, itemIds: readonly number[]): void {
  for (const itemId of itemIds) {
    const place = itemPrice(db, txnType, itemId);
    if (place.price[0]) continue;
    const taxId = taxIdOf(db, itemId);
    const next = db.get<{ txnId: number; rate: number; taxId: number | null }>(
      `SELECT txn_id AS txnId, priceperunit AS rate, lineitem_tax_id AS taxId
       FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id
       WHERE item_id = @itemId AND txn_type = @txnType AND priceperunit > 0 AND (${HOLDS_OWN_TAX}) ORDER BY txn_id LIMIT 1`,
      { itemId, txnType, taxId: taxId ?? 0 },
    );
    if (!next) continue;
    const document = readPricedDocument(db, next.txnId);
    const taught = taughtPrice(db, document, { ...next, itemId }, place.price, taxId);
    if (!taught) continue;
    teachPrice(document, itemId, place, taught);
    writeLessons(db, document);
  }
}

/** Several lines may teach one price: what the first has found is what the document has found. */
function teachPrice({ lessons }: PricedDocument, itemId: number, place: Place, taught: Price, partyId?: number): void {
  lessons[itemId] = { partyId, found: lessons[itemId]?.found ?? place.price, taught };
  if (!isDeepStrictEqual(place.price, taught)) place.put(taught);
}

/** Gives back what the document has taught of an item, unless somebody has, or may have, changed it since. Answers whether it did. */
function takeBackPrice(db: DataSource, document: PricedDocument, itemId: number): boolean {
  const lesson = document.lessons[itemId];
  if (!lesson) return lesson === null || !document.said[itemId];
  const place = placeAfter(db, document, itemId, lesson.partyId);
  const hasLostTax = !lesson.partyId && !place.isPast && document.said[itemId]?.taxId && !taxIdOf(db, itemId);
  if (hasLostTax || !isDeepStrictEqual(place.price, lesson.taught)) return false;
  place.put(lesson.found);
  delete document.lessons[itemId];
  return true;
}

/** What is given away says nothing about its price, and whoever is not shown a price leaves it as it is. */
const saysPrice = (db: DataSource, txnType: number, { rate }: WriteBackLine): boolean =>
  rate > 0 && (txnType !== Type.TXN_TYPE_PURCHASE || canSeeItemPurchasePrice(db));

/** A sale leaves the price of an item alone, unless it has none or the company wants it to follow. */
const mayTeach = (db: DataSource, txnType: number, itemId: number): boolean =>
  txnType !== Type.TXN_TYPE_SALE ||
  isOne(settingsOf(db), Queries.SETTING_UPDATE_SALEPRICE_FROM_TXN_ENABLED) ||
  !itemPrice(db, txnType, itemId).price[0];

/**
 * While lines have no tax, a document says what is paid for an item: the item's own price as it stands, with the tax that
 * this may hold. An expense can have such a line in any company.
 */
const saysPaidPrice = (db: DataSource, txnType: number, { taxId }: WriteBackLine): boolean =>
  !taxId && (txnType === Type.TXN_TYPE_EXPENSE || !isOne(settingsOf(db), Queries.SETTING_ITEMWISE_TAX_ENABLED));

/**
 * Whether another document decides the price: a later one of this kind, with this party if one is given, that has a price
 * of the item. One that is dated after tomorrow decides nothing, or a mistyped year would keep its price for as long.
 * Tomorrow may have begun in the window, which may know another time zone.
 * Later documents are few, and an item may have been sold for years, so these are looked at first.
 */
const isOutdated = (db: DataSource, { txnId }: PricedDocument, itemId: number, partyId = 0): boolean =>
  db.get(
    `SELECT 1 FROM kb_transactions AS written
     WHERE txn_id = @txnId AND (txn_date > @lastDay OR EXISTS (
       SELECT 1 FROM kb_transactions AS later CROSS JOIN kb_lineitems ON lineitem_txn_id = later.txn_id
       WHERE later.txn_type = written.txn_type AND (later.txn_date, later.txn_id) > (written.txn_date, written.txn_id)
         AND later.txn_date <= @lastDay
         AND item_id = @itemId AND priceperunit > 0 AND iif(@partyId, later.txn_name_id = @partyId, ${HOLDS_OWN_TAX})))`,
    { txnId, itemId, partyId, taxId: taxIdOf(db, itemId) ?? 0, lastDay: upToDay(shiftDay(todayYmd(), 1)) },
  ) !== undefined;

function writeBackPartyItemRates(db: DataSource, document: PricedDocument, lines: readonly WriteBackLine[]): void {
  const { txnType, partyId, lessons } = document;
  for (const { itemId } of lines) lessons[itemId] = null;
  if (!partyId || isWalkInParty(db, partyId)) return;
  for (const line of lines) {
    if (line.wholesale || !saysPrice(db, txnType, line)) continue;
    const { itemId } = line;
    const rate = saysPaidPrice(db, txnType, line)
      ? withoutTax(db, itemPrice(db, txnType, itemId).price, taxIdOf(db, itemId), line.rate)
      : line.rate;
    const place = placeAfter(db, document, itemId, partyId);
    if (rate === place.price[0] || place.isPast || !isOutdated(db, document, itemId, partyId))
      teachPrice(document, itemId, place, [rate], partyId);
  }
}

/** Of items. Sales and purchases leave them alone while parties have their own rates; expenses never do. */
function writeBackItemPrices(db: DataSource, document: PricedDocument, lines: readonly WriteBackLine[]): void {
  const now = nowDateTime();
  for (const line of lines) {
    const { itemId } = line;
    const isAsked = mayTeach(db, document.txnType, itemId);
    if (isAsked) document.lessons[itemId] ??= null;
    if (line.wholesale) continue;
    const place = placeAfter(db, document, itemId);
    const ownTaxId = taxIdOf(db, itemId);
    const taxId = ownTaxId || (!place.isPast && line.taxId) || null;
    const takesTaxId = taxId !== ownTaxId;
    const isPricedWithTax = takesTaxId && document.taxInclusive === ItemType.ITEM_TXN_TAX_INCLUSIVE;
    const taught = isAsked || isPricedWithTax ? taughtPrice(db, document, line, place.price, taxId) : undefined;
    const isNews = takesTaxId || (taught && taught !== place.price);
    if (isNews && !place.isPast && isOutdated(db, document, itemId)) continue;
    if (taught) teachPrice(document, itemId, place, taught);
    updateRow(db, 'kb_items', { item_tax_id: taxId, item_date_modified: now }, { item_id: itemId });
  }
}

/** The price that a line says an item has, where it found another one; none when it says nothing. */
function taughtPrice(
  db: DataSource,
  { txnType, taxInclusive }: PricedDocument,
  line: WriteBackLine,
  found: Price,
  taxId: number | null,
): Price | undefined {
  const isInclusive = taxInclusive === ItemType.ITEM_TXN_TAX_INCLUSIVE;
  // A price that includes another tax than the item's own says nothing about the item's.
  if (!saysPrice(db, txnType, line) || (isInclusive && taxId !== (line.taxId || null))) return undefined;

  const withTax = isInclusive ? 1 + taxRateOf(db, line.taxId) / 100 : 1;
  const { amount: decimals } = reportDecimals(db);
  const shown = (rate: number) => roundOffToDecimal(rate * withTax, decimals);
  const isPaidPrice = saysPaidPrice(db, txnType, line);
  const ownPrice = found[0] ?? 0;
  // What the user has left as it was offered says nothing new, whatever taking the tax out of it has left behind.
  if (shown(line.rate) === shown(isPaidPrice ? ownPrice : withoutTax(db, found, taxId, ownPrice))) return found;
  const taxType = isInclusive ? ItemType.ITEM_TXN_TAX_INCLUSIVE : ItemType.ITEM_TXN_TAX_EXCLUSIVE;
  return [isInclusive ? shown(line.rate) : line.rate, isPaidPrice ? found[1]! : taxType];
}

const taxIdOf = (db: DataSource, itemId: number): number | null =>
  db.get<{ id: number | null }>('SELECT nullif(item_tax_id, 0) AS id FROM kb_items WHERE item_id = ?', itemId)!.id;

const taxRateOf = (db: DataSource, taxId: number | null | undefined): number =>
  db.get<{ rate: number }>('SELECT tax_rate AS rate FROM kb_tax_code WHERE tax_code_id = ?', taxId)?.rate ?? 0;

/** What is left of an amount without the tax that such a price of an item holds. */
const withoutTax = (db: DataSource, [, taxType]: Price, taxId: number | null, amount: number): number =>
  taxType === ItemType.ITEM_TXN_TAX_INCLUSIVE ? amount / (1 + taxRateOf(db, taxId) / 100) : amount;

const REMEMBERED_IN: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_PURCHASE]: Queries.SETTING_INCLUSIVE_TAX_ON_INWARD_TXN,
  [Type.TXN_TYPE_PURCHASE_ORDER]: Queries.SETTING_INCLUSIVE_TAX_ON_INWARD_TXN,
  [Type.TXN_TYPE_SALE]: Queries.SETTING_INCLUSIVE_TAX_ON_OUTWARD_TXN,
  [Type.TXN_TYPE_SALE_ORDER]: Queries.SETTING_INCLUSIVE_TAX_ON_OUTWARD_TXN,
  [Type.TXN_TYPE_ESTIMATE]: Queries.SETTING_INCLUSIVE_TAX_ON_OUTWARD_TXN,
  [Type.TXN_TYPE_DELIVERY_CHALLAN]: Queries.SETTING_INCLUSIVE_TAX_ON_OUTWARD_TXN,
};

/** Remembers whether the prices included tax. */
export function writeBackTaxInclusiveSetting(db: DataSource, txnType: number, taxInclusive: number): void {
  const key = REMEMBERED_IN[txnType];
  const value = String(taxInclusive);
  if (key && getSettingByKey(db, key) !== value) writeSettings(db, [{ key, value }]);
}
