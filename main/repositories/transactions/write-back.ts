import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { todayYmd, upToDay } from '@shared/format/days';
import { roundOffToDecimal } from '@shared/format/my-double';
import { nowDateTime } from '@shared/format/stored-days';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { ItemType } from '@shared/items/item-types';
import { Queries } from '@shared/settings/keys';
import { isOne } from '@shared/settings/stored-settings';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { canSeeItemPurchasePrice } from '../items/item-rights';
import { isWalkInParty } from '../parties/party-names';
import { amountDecimals } from '../settings/amount-decimals';
import { getSettingByKey, settingsOf, writeSettings } from '../settings/settings-store';

/**
 * A new document teaches the company the prices that it used, so that the next one starts from them. An edit does not,
 * and neither does one that is entered late: the newest decides.
 */

/** The rate is that of the base unit, before tax. */
type WriteBackLine = Pick<TxnLinePayload, 'itemId' | 'rate' | 'taxId' | 'wholesale'>;

/** A new document. */
interface WrittenDocument {
  txnId: number;
  txnType: number;
  lines: readonly WriteBackLine[];
}

const atOwnPrice = (lines: readonly WriteBackLine[]) => lines.filter(({ wholesale }) => !wholesale);

/** What is given away says nothing about its price. */
const isPriced = ({ rate }: WriteBackLine): boolean => rate > 0;

const PARTY_RATE_COLUMNS: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_SALE]: 'party_item_rate_sale_price',
  [Type.TXN_TYPE_PURCHASE]: 'party_item_rate_purchase_price',
};

/** Whoever was not shown the price that a document would replace leaves it as it is. */
const mayTeachPrice = (db: DataSource, txnType: number): boolean =>
  txnType !== Type.TXN_TYPE_PURCHASE || canSeeItemPurchasePrice(db);

/**
 * While lines have no tax, a document says what is paid for an item: the item's own price as it stands, with the tax that
 * this may hold. An expense can have such a line in any company.
 */
const saysPaidPrice = (db: DataSource, txnType: number, { taxId }: WriteBackLine): boolean =>
  !taxId && (txnType === Type.TXN_TYPE_EXPENSE || !isOne(settingsOf(db), Queries.SETTING_ITEMWISE_TAX_ENABLED));

/** None when the document leaves the party's rates alone. */
const partyRateWriteBackColumn = (db: DataSource, txnType: number): string | undefined =>
  isOne(settingsOf(db), Queries.SETTING_PARTY_ITEM_RATE) && mayTeachPrice(db, txnType)
    ? PARTY_RATE_COLUMNS[txnType]
    : undefined;

/**
 * Whether another document decides the price: a later one of this kind, with this party if one is given, that has a price
 * of the item. One that is dated after today decides nothing, or a mistyped year would keep its price for as long.
 * Later documents are few, and an item may have been sold for years, so these are looked at first.
 */
const isOutdated = (db: DataSource, txnId: number, itemId: number, partyId = 0): boolean =>
  db.get(
    `SELECT 1 FROM kb_transactions AS written
     WHERE txn_id = @txnId AND (txn_date > @today OR EXISTS (
       SELECT 1 FROM kb_transactions AS later CROSS JOIN kb_lineitems ON lineitem_txn_id = later.txn_id
       WHERE later.txn_type = written.txn_type AND later.txn_date > written.txn_date AND later.txn_date <= @today
         AND item_id = @itemId AND priceperunit > 0 AND (@partyId = 0 OR later.txn_name_id = @partyId)))`,
    { txnId, itemId, partyId, today: upToDay(todayYmd()) },
  ) !== undefined;

export function writeBackPartyItemRates(
  db: DataSource,
  { txnId, txnType, partyId, lines }: WrittenDocument & { partyId: number },
): void {
  const column = partyRateWriteBackColumn(db, txnType);
  if (!column || isWalkInParty(db, partyId)) return;
  for (const line of atOwnPrice(lines).filter(isPriced)) {
    const { itemId } = line;
    const item = saysPaidPrice(db, txnType, line) && readItemPrices(db, itemId);
    const rate = item ? withoutTax(db, item, txnType, line.rate) : line.rate;
    const pair = { party_item_rate_item_id: itemId, party_item_rate_party_id: partyId };
    const known = db.get<{ rate: number | null }>(
      `SELECT ${column} AS rate FROM kb_party_item_rate WHERE party_item_rate_item_id = ? AND party_item_rate_party_id = ?`,
      itemId,
      partyId,
    );
    if (known?.rate === rate || isOutdated(db, txnId, itemId, partyId)) continue;
    if (!updateRow(db, 'kb_party_item_rate', { [column]: rate }, pair))
      insertRow(db, 'kb_party_item_rate', { ...pair, [column]: rate });
  }
}

interface ItemPrices {
  itemId: number;
  taxId: number | null;
  salePrice: number | null;
  saleTaxType: number;
  purchasePrice: number | null;
  purchaseTaxType: number;
}

/** Sales and purchases leave the items alone while parties have their own rates; expenses never do. */
export function writeBackItemPrices(
  db: DataSource,
  { txnId, txnType, taxInclusive, lines }: WrittenDocument & { taxInclusive: number },
): void {
  const isExpense = txnType === Type.TXN_TYPE_EXPENSE;
  const isTrade = txnType in PARTY_RATE_COLUMNS;
  if (!isExpense && (!isTrade || isOne(settingsOf(db), Queries.SETTING_PARTY_ITEM_RATE))) return;
  const isInclusive = taxInclusive === ItemType.ITEM_TXN_TAX_INCLUSIVE;
  const taxType = isInclusive ? ItemType.ITEM_TXN_TAX_INCLUSIVE : ItemType.ITEM_TXN_TAX_EXCLUSIVE;
  const followsSales = isOne(settingsOf(db), Queries.SETTING_UPDATE_SALEPRICE_FROM_TXN_ENABLED);
  const decimals = amountDecimals(db);
  const mayTeach = mayTeachPrice(db, txnType);
  const now = nowDateTime();

  for (const line of atOwnPrice(lines)) {
    const item = readItemPrices(db, line.itemId);
    if (!item) continue;
    const lineTaxId = line.taxId || null;
    const takesTaxCode = item.taxId === null && lineTaxId !== null;
    if (takesTaxCode) item.taxId = lineTaxId;

    // A price that includes another tax than the item's own says nothing about the item's.
    const saysPrice = mayTeach && isPriced(line) && (!isInclusive || item.taxId === lineTaxId);
    const withTax = isInclusive ? 1 + taxRateOf(db, line.taxId) / 100 : 1;
    const shown = (rate: number) => roundOffToDecimal(rate * withTax, decimals);
    const teachesPrice =
      txnType !== Type.TXN_TYPE_SALE || followsSales || !item.salePrice || (takesTaxCode && isInclusive);
    // What the user has left as it was offered says nothing new, whatever taking the tax out of it has left behind.
    const isPaidPrice = saysPaidPrice(db, txnType, line);
    const { price: ownPrice } = ownPriceOf(item, txnType);
    const offered = isPaidPrice ? ownPrice : withoutTax(db, item, txnType, ownPrice);
    const isNewPrice = saysPrice && teachesPrice && shown(line.rate) !== shown(offered);
    if ((takesTaxCode || isNewPrice) && isOutdated(db, txnId, line.itemId)) continue;
    if (isNewPrice) {
      const price = isInclusive ? shown(line.rate) : line.rate;
      if (txnType !== Type.TXN_TYPE_SALE) {
        item.purchasePrice = price;
        if (!isPaidPrice) item.purchaseTaxType = taxType;
      } else {
        item.salePrice = price;
        if (!isPaidPrice) item.saleTaxType = taxType;
      }
    }
    writeItemPrices(db, item, now);
  }
}

const readItemPrices = (db: DataSource, itemId: number) =>
  db.get<ItemPrices>(
    `SELECT item_id AS itemId, nullif(item_tax_id, 0) AS taxId,
       item_sale_unit_price AS salePrice, ifnull(nullif(item_tax_type, 0), ${ItemType.ITEM_TXN_TAX_EXCLUSIVE}) AS saleTaxType,
       item_purchase_unit_price AS purchasePrice,
       ifnull(nullif(item_tax_type_purchase, 0), ${ItemType.ITEM_TXN_TAX_EXCLUSIVE}) AS purchaseTaxType
     FROM kb_items WHERE item_id = ?`,
    itemId,
  );

function writeItemPrices(db: DataSource, item: ItemPrices, now: string): void {
  const row = {
    item_tax_id: item.taxId,
    item_sale_unit_price: item.salePrice,
    item_tax_type: item.saleTaxType,
    item_purchase_unit_price: item.purchasePrice,
    item_tax_type_purchase: item.purchaseTaxType,
    item_date_modified: now,
  };
  updateRow(db, 'kb_items', row, { item_id: item.itemId });
}

const taxRateOf = (db: DataSource, taxId: number | null | undefined): number =>
  db.get<{ rate: number }>('SELECT tax_rate AS rate FROM kb_tax_code WHERE tax_code_id = ?', taxId)?.rate ?? 0;

/** What the item itself costs on this kind of document. */
const ownPriceOf = (item: ItemPrices, txnType: number) =>
  txnType === Type.TXN_TYPE_SALE
    ? { price: item.salePrice ?? 0, taxType: item.saleTaxType }
    : { price: item.purchasePrice ?? 0, taxType: item.purchaseTaxType };

/** What is left of such a price of the item without the tax that it may hold. */
const withoutTax = (db: DataSource, item: ItemPrices, txnType: number, price: number): number =>
  ownPriceOf(item, txnType).taxType === ItemType.ITEM_TXN_TAX_INCLUSIVE
    ? price / (1 + taxRateOf(db, item.taxId) / 100)
    : price;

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
  const value = String(
    taxInclusive === ItemType.ITEM_TXN_TAX_INCLUSIVE
      ? ItemType.ITEM_TXN_TAX_INCLUSIVE
      : ItemType.ITEM_TXN_TAX_EXCLUSIVE,
  );
  if (key && getSettingByKey(db, key) !== value) writeSettings(db, [{ key, value }]);
}
