import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { logger } from '@main/logger';
import type { DataCheckReport, DataMismatch } from '@shared/ipc/operations/verify-data';
import { ItemType } from '@shared/items/item-types';
import { expectedQuantityOf, storeStock } from '../items/stock/recompute';
import { expectedBalanceOf } from '../parties/balance-rule';
import { canSeePartyBalance, maskBalances } from '../parties/party-rights';

const QUANTITY_SCALE = 1e7;
const BALANCE_SCALE = 1e5;

/** Finds the stored figures that differ from what the transactions give, and mends them. */
export const DataFix = { verifyItemQty, verifyNameBalances, fixFaultyDataInDB };

const logFailure = (operation: keyof typeof DataFix, error: unknown): void =>
  logger.error(`Error in DataFix.${operation}: ${error}`);

const mismatches = (rows: DataMismatch[], scale: number): DataMismatch[] =>
  rows
    .filter((row) => Math.round(row.currentValue! * scale) !== Math.round(row.expectedValue! * scale))
    .map((row) => ({ ...row, name: row.name || `#${row.id}` }));

function verifyItemQty(db: DataSource): DataMismatch[] {
  try {
    const rows = db.all<DataMismatch>(
      `SELECT item_id AS id, item_name AS name, ${orZero('item_stock_quantity')} AS currentValue,
         ${expectedQuantityOf('item.item_id')} AS expectedValue
       FROM kb_items AS item WHERE item_type = ${ItemType.ITEM_TYPE_INVENTORY}`,
    );
    return mismatches(rows, QUANTITY_SCALE);
  } catch (error) {
    logFailure('verifyItemQty', error);
    throw error;
  }
}

function verifyNameBalances(db: DataSource): DataMismatch[] {
  try {
    const rows = db.all<DataMismatch>(
      `SELECT name_id AS id, full_name AS name, ${orZero('amount')} AS currentValue,
         ${expectedBalanceOf('name_id')} AS expectedValue
       FROM kb_names`,
    );
    return mismatches(rows, BALANCE_SCALE);
  } catch (error) {
    logFailure('verifyNameBalances', error);
    throw error;
  }
}

/** Checks the file, and every stored stock quantity and balance against the transactions. Changes nothing. */
export const verifyData = (db: DataSource): DataCheckReport => ({
  integrity: db.values('PRAGMA quick_check').map(([line]) => String(line)),
  items: DataFix.verifyItemQty(db),
  parties: maskBalances(canSeePartyBalance(db), DataFix.verifyNameBalances(db), 'currentValue', 'expectedValue'),
});

/** Stores what the transactions give for these items and parties: for all of them, or for none. Answers which. */
function fixFaultyDataInDB(db: DataSource, itemIds: readonly number[], partyIds: readonly number[]): boolean {
  try {
    db.transaction(() => {
      const quantities = db.values<[itemId: number, quantity: number]>(
        `SELECT value, ${expectedQuantityOf('wanted.value')} FROM json_each(?) AS wanted`,
        JSON.stringify(itemIds),
      );
      storeStock(db, new Map(quantities));
      db.run(
        `UPDATE kb_names SET amount = ${expectedBalanceOf('name_id')} WHERE name_id IN (SELECT value FROM json_each(?))`,
        JSON.stringify(partyIds),
      );
    });
    return true;
  } catch (error) {
    logFailure('fixFaultyDataInDB', error);
    return false;
  }
}
