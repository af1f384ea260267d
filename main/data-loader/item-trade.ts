/*
 * Sums what was sold and purchased, once per item and once per item category. Both loaders take
 * their lines from tradedLines and their sums from TRADED_FIGURES, so the same party, firm and
 * period narrow both, and they differ just in grouping and order.
 */
import type { DataSource } from '@main/db/data-source';
import type { ItemByPartyRow, ItemCategorySalePurchaseRow, TradedFigures } from '@shared/reports/rows/stock';
import { txnClause } from './rules/clauses';
import { orEmpty } from './rules/columns';
import { sortByName } from './rules/order';
import type { Query } from './rules/query';
import { SALE_PURCHASE_TYPES, TRADED_FIGURES } from './rules/trade';

type TradeQuery = Query<'nameId' | 'firmId'>;

/**
 * A piece for a FROM clause. The conditions sit in the ON of an inner join, where they filter as a
 * WHERE would, so callers can append further joins or a GROUP BY directly.
 */
const tradedLines = (query: TradeQuery): string =>
  `kb_transactions AS t JOIN kb_lineitems
     ON lineitem_txn_id = txn_id AND txn_type IN (${SALE_PURCHASE_TYPES}) ${txnClause(query, 'nameId', 'firmId')}`;

/** The items that were sold, bought or returned in the period, by name. */
export function loadItemReportByParty(db: DataSource, query: TradeQuery): ItemByPartyRow[] {
  // Lines are summed by item id first and names are joined to the sums afterwards. That join is an
  // inner one, so an id that is not in kb_items gives no row.
  const rows = db.all<ItemByPartyRow>(
    `SELECT itemId AS id, ${orEmpty('item_name')} AS itemName, traded.*
     FROM (SELECT item_id AS itemId, ${TRADED_FIGURES} FROM ${tradedLines(query)} GROUP BY 1) AS traded
       JOIN kb_items ON item_id = itemId
     ORDER BY itemId`,
    query,
  );
  return sortByName(rows, (row) => row.itemName);
}

/** The same by category. The items without one come last, if they are wanted. */
export function loadItemCategorySalePurchase(
  db: DataSource,
  query: TradeQuery,
  includeUncategorized: boolean,
): ItemCategorySalePurchaseRow[] {
  // The LEFT JOIN leaves the category null for an item that has none or whose category is not in
  // the table, and both end up under id 0. The test id = 0 yields 1 for that group and 0 for the
  // others, which sorts it last.
  return db
    .all<TradedFigures & { id: number; name: string }>(
      `SELECT ifnull(item_category_id, 0) AS id, ${orEmpty('item_category_name')} AS name, ${TRADED_FIGURES}
       FROM ${tradedLines(query)} CROSS JOIN kb_items USING (item_id)
         LEFT JOIN kb_item_categories ON item_category_id = category_id
       GROUP BY 1 ORDER BY id = 0, name_key(name), name`,
      query,
    )
    .filter(({ id }) => id > 0 || includeUncategorized)
    .map((row) => ({
      id: row.id,
      categoryId: row.id,
      categoryName: row.id > 0 ? row.name : 'Uncategorized',
      saleQty: row.saleQuantity,
      saleFreeQty: row.saleFreeQuantity,
      saleAmount: row.saleAmount,
      purchaseQty: row.purchaseQuantity,
      purchaseFreeQty: row.purchaseFreeQuantity,
      purchaseAmount: row.purchaseAmount,
    }));
}
