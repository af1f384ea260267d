/*
 * Reads two lookups for entering the lines of a document: the item units with their conversions,
 * and the latest prices at which a party bought an item. In lastSalePrices, a null creator lifts
 * the restriction to one user's sales, and sales of the same date are ordered by the higher id
 * first.
 */
import type { DataSource } from '@main/db/data-source';
import type { LastSalePrice, LineUnits } from '@shared/ipc/operations/txn-form-extras';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { shownCreator } from '../../users/txn-visibility';

/**
 * Missing names come as empty texts, and missing unit ids or rates as 0, so a mapping without a
 * second unit has secondaryUnitId 0 and not null.
 */
export const lineUnits = (db: DataSource): LineUnits => ({
  units: db.all(
    `SELECT unit_id AS id, ifnull(unit_name, '') AS name, ifnull(unit_short_name, '') AS shortName
     FROM kb_item_units ORDER BY unit_id`,
  ),
  mappings: db.all(
    `SELECT unit_mapping_id AS id, ifnull(base_unit_id, 0) AS baseUnitId,
       ifnull(secondary_unit_id, 0) AS secondaryUnitId, ifnull(conversion_rate, 0) AS conversionRate
     FROM kb_item_units_mapping ORDER BY unit_mapping_id`,
  ),
});

/** The last five lines on which the party bought the item. The search starts from the item's lines, not from all sales. */
export const lastSalePrices = (db: DataSource, itemId: number, nameId: number): LastSalePrice[] =>
  db.all<LastSalePrice>(
    `SELECT txn_id AS txnId, txn_date AS date, ifnull(priceperunit, 0) AS price, ifnull(quantity, 0) AS quantity
     FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id
     WHERE txn_name_id = @nameId AND txn_type = ${Type.TXN_TYPE_SALE} AND item_id = @itemId
       AND (@creator IS NULL OR created_by = @creator)
     ORDER BY txn_date DESC, txn_id DESC LIMIT 5`,
    { nameId, itemId, creator: shownCreator(db, Type.TXN_TYPE_SALE) },
  );
