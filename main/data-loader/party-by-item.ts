import type { DataSource } from '@main/db/data-source';
import { IS_PARTY } from '@main/repositories/parties/party-sql';
import type { PartyByItemRow } from '@shared/reports/rows/parties';
import { idClause, txnClause } from './rules/clauses';
import { NAMED_PARTY } from './rules/columns';
import { sortByName } from './rules/order';
import type { Query } from './rules/query';
import { SALE_PURCHASE_TYPES, TRADED_FIGURES } from './rules/trade';

/** What each party bought and sold of one item, else of the items of one category, else of all. */
export function loadPartyReportByItem(
  db: DataSource,
  query: Query<'itemId' | 'categoryId' | 'firmId'>,
): PartyByItemRow[] {
  const ofCategory =
    query.categoryId > 0 ? ' AND +item_id IN (SELECT item_id FROM kb_items WHERE category_id = @categoryId)' : '';
  const rows = db.all<PartyByItemRow>(
    `SELECT ${NAMED_PARTY}, ${TRADED_FIGURES}
     FROM kb_transactions AS t JOIN kb_lineitems ON lineitem_txn_id = txn_id CROSS JOIN kb_names ON name_id = txn_name_id
     WHERE txn_type IN (${SALE_PURCHASE_TYPES}) AND ${IS_PARTY} ${txnClause(query, 'firmId')}
       ${idClause(query, 'itemId', 'item_id') || ofCategory}
     GROUP BY name_id`,
    query,
  );
  return sortByName(rows, ({ partyName }) => partyName);
}
