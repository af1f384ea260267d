/**
 * The statement that fills a column of the closed links with the party of the documents that they link to: with that
 * of the first one, where they differ.
 */
export const fillPartyOfClosedLinks = (column: string): string =>
  `update kb_closed_link_txn_table set ${column} = linked.party
  from (
    select closed_id, txn_name_id as party, min(txn_id)
    from (
      select txn_links_closed_txn_ref_id as closed_id, txn_links_txn_1_id as linked_id from kb_txn_links
      union all
      select txn_links_closed_txn_ref_id, txn_links_txn_2_id from kb_txn_links
    ) join kb_transactions on txn_id = linked_id
    where closed_id is not null
    group by closed_id
  ) as linked
  where closed_link_txn_id = linked.closed_id and ${column} is null`;
