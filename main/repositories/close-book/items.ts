import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { AdjustmentType, BLANK_AT_PRICE, ItemType } from '@shared/items/item-types';
import { QUANTITY_DUST } from '@shared/items/stock-directions';
import { Queries } from '@shared/settings/keys';
import { IS_PRODUCT_OR_SERVICE } from '../items/item-columns';
import { OPENING_STOCK_TEXT } from '../items/opening-stock';
import { getItemQuantitiesAsOf } from '../items/stock/movements';
import { storeStock } from '../items/stock/recompute';
import { valueStock } from '../items/stock/valuation';
import { writeSettings } from '../settings/settings-store';
import type { Closing } from './closing';

/** The adjustments of stock items up to the close. Stock counts one without a date among the oldest. */
const OLD_ADJUSTMENTS = `SELECT item_adj_id FROM kb_item_adjustments JOIN kb_items ON item_id = item_adj_item_id
  WHERE ${IS_PRODUCT_OR_SERVICE} AND ifnull(item_adj_date, '') <= @cutOff`;

interface StockItem {
  itemId: number;
  /** 1 for a product, and for a service with adjustments, which it has from being a product or from an earlier close. */
  keepsStock: number;
  openingId: number | null;
  /** The quantity of its opening stock, when that is dated after the close. */
  laterOpening: number;
}

/** Gives each stock item with a history one opening stock in its place, at its average cost with tax. */
export function condenseItems(db: DataSource, closing: Closing): void {
  writeSettings(db, [{ key: Queries.SETTING_STOCK_CALCULATION_USE_TAX_CALCULATION, value: '1' }]);
  const atClose = getItemQuantitiesAsOf(db, closing.day);
  const current = getItemQuantitiesAsOf(db);
  // A service that was bought and not used up may be a former product too, and needs its goods when it is one again.
  const items = stockItems(db, closing).filter(
    ({ itemId, keepsStock }) => atClose.has(itemId) && (keepsStock || atClose.get(itemId)! > QUANTITY_DUST),
  );
  const carried = new Map(
    items.map(({ itemId, laterOpening }) => {
      const quantity = atClose.get(itemId)! + laterOpening;
      return [itemId, Math.abs(quantity) < QUANTITY_DUST ? 0 : quantity];
    }),
  );
  // An opening stock that is carried from a later day brings its own price along.
  const openingAlways = new Set(items.flatMap(({ itemId, laterOpening }) => (laterOpening ? itemId : [])));
  const values = valueStock(db, carried, { day: closing.day, openingAlways, useTax: true });

  db.run(
    `DELETE FROM kb_adjustment_ist_mapping WHERE adjustment_ist_mapping_adjustment_id IN (${OLD_ADJUSTMENTS})`,
    closing,
  );
  db.run(`DELETE FROM kb_serial_mapping WHERE serial_mapping_adj_id IN (${OLD_ADJUSTMENTS})`, closing);
  for (const item of items) writeOpening(db, closing, item, carried.get(item.itemId)!, values.get(item.itemId)!);
  db.run(`DELETE FROM kb_item_adjustments WHERE item_adj_id IN (${OLD_ADJUSTMENTS})`, closing);

  storeStock(db, new Map(items.map(({ itemId }) => [itemId, current.get(itemId) ?? 0])));
}

const stockItems = (db: DataSource, closing: Closing): StockItem[] =>
  db.all<StockItem>(
    `SELECT item_id AS itemId, item_adj_id AS openingId,
       item_type = ${ItemType.ITEM_TYPE_INVENTORY} OR item_id IN (SELECT item_adj_item_id FROM kb_item_adjustments)
         AS keepsStock,
       iif(item_adj_date > @cutOff, ${orZero('item_adj_quantity')}, 0) AS laterOpening
     FROM kb_items LEFT JOIN kb_item_adjustments ON item_adj_id = (
       SELECT min(item_adj_id) FROM kb_item_adjustments
       WHERE item_adj_item_id = item_id AND item_adj_type = ${AdjustmentType.OPENING})
     WHERE ${IS_PRODUCT_OR_SERVICE}`,
    closing,
  );

function writeOpening(db: DataSource, { stamp }: Closing, item: StockItem, quantity: number, value: number): void {
  const atPrice = quantity > 0 && value >= 0 ? value / quantity : BLANK_AT_PRICE;
  db.run(
    `INSERT INTO kb_item_adjustments (item_adj_id, item_adj_item_id, item_adj_type, item_adj_quantity, item_adj_date,
       item_adj_description, item_adj_atprice)
     VALUES (@openingId, @itemId, ${AdjustmentType.OPENING}, @quantity, @stamp, @description, @atPrice)
     ON CONFLICT (item_adj_id) DO UPDATE SET item_adj_quantity = @quantity, item_adj_atprice = @atPrice,
       item_adj_date = @stamp`,
    { ...item, quantity, stamp, atPrice, description: OPENING_STOCK_TEXT },
  );
}
