/*
 * Sums sales and purchases for each name in one shared subquery, which is then either listed by
 * party or summed again by party group. Both reports subtract purchases from sales and are sorted
 * by name after the query.
 */
import type { DataSource } from '@main/db/data-source';
import type { PartyGroupSalePurchaseRow, PartySalePurchaseRow } from '@shared/reports/rows/parties';
import { partyGroupClause, txnClause } from './rules/clauses';
import { JOIN_PARTY_GROUP, NAMED_PARTY, orEmpty, PARTY_GROUP, TXN_TOTAL } from './rules/columns';
import { sortByName } from './rules/order';
import type { Query } from './rules/query';
import { netTotal, PURCHASE_TYPES, SALE_PURCHASE_TYPES, SALE_TYPES } from './rules/trade';

/** The names that have documents in the period, each with its `saleAmount` and `purchaseAmount`, to select from. */
const tradingNames = (query: Query<'firmId'>): string => `(
  SELECT txn_name_id, ${netTotal(TXN_TOTAL, SALE_TYPES)} AS saleAmount, ${netTotal(TXN_TOTAL, PURCHASE_TYPES)} AS purchaseAmount
  FROM kb_transactions AS t WHERE txn_type IN (${SALE_PURCHASE_TYPES}) ${txnClause(query, 'firmId')} GROUP BY txn_name_id
) JOIN kb_names ON name_id = txn_name_id`;

export function loadSalePurchaseByParty(
  db: DataSource,
  query: Query<'firmId' | 'partyGroupId'>,
): PartySalePurchaseRow[] {
  // `WHERE TRUE` gives the optional group clause a condition to follow.
  const rows = db.all<PartySalePurchaseRow>(
    `SELECT ${NAMED_PARTY}, ${PARTY_GROUP}, saleAmount, purchaseAmount, saleAmount - purchaseAmount AS saleMinusPurchase
     FROM ${tradingNames(query)} ${JOIN_PARTY_GROUP} WHERE TRUE ${partyGroupClause(query)}`,
    query,
  );
  return sortByName(rows, ({ partyName }) => partyName);
}

/**
 * The inner join leaves out parties whose group id matches no stored group, so these rows can add
 * up to less than the list by party.
 */
export function loadSalePurchaseByPartyGroup(db: DataSource, query: Query<'firmId'>): PartyGroupSalePurchaseRow[] {
  // The sums of the parties are summed once more: 500 and 100 in sales against 200 and 300 in
  // purchases give a group 600, 500 and a difference of 100.
  const rows = db.all<PartyGroupSalePurchaseRow>(
    `SELECT party_group_id AS id, party_group_id AS groupId, ${orEmpty('party_group_name')} AS groupName,
       total(saleAmount) AS saleAmount, total(purchaseAmount) AS purchaseAmount,
       total(saleAmount) - total(purchaseAmount) AS saleMinusPurchase
     FROM ${tradingNames(query)} JOIN kb_party_groups ON party_group_id = name_group_id GROUP BY party_group_id`,
    query,
  );
  return sortByName(rows, ({ groupName }) => groupName);
}
