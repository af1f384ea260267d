import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { NAME_BALANCE_CASE_SQL } from '@main/repositories/parties/balance-rule';
import { IS_PARTY } from '@main/repositories/parties/party-sql';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { PartyReportRow } from '@shared/reports/rows/parties';
import { buildDateRangeClause, partyGroupClause } from './rules/clauses';
import { JOIN_PARTY_GROUP, NAMED_PARTY, orEmpty, PARTY_GROUP } from './rules/columns';
import { sortByName } from './rules/order';
import type { Query } from './rules/query';

export const PARTY_CONTACT = `${orEmpty('phone_number')} AS phone, ${orEmpty('email')} AS email,
  ${orEmpty('address')} AS address, ${orEmpty('name_gstin_number')} AS gstin, ${orEmpty('name_tin_number')} AS tin`;

const RECEIVABLE = 1;
const PAYABLE = 2;

interface PartyListQuery extends Query<'partyGroupId'> {
  /** Parties that are even count as receivable. */
  balanceType: number;
  showZeroBalance: boolean;
}

/** Every party with its balance over all firms: at the end of the last day, or without one as it is stored. */
export function loadPartyList(db: DataSource, query: PartyListQuery): PartyReportRow[] {
  const balance = query.toDate
    ? `(SELECT total(${NAME_BALANCE_CASE_SQL}) FROM kb_transactions AS t
        WHERE txn_name_id = name_id ${buildDateRangeClause({ fromDate: '', toDate: query.toDate }, '+txn_date')})`
    : orZero('amount');
  const rows = db
    .all<Omit<PartyReportRow, 'receivableBalance' | 'payableBalance'>>(
      `SELECT ${NAMED_PARTY}, ${PARTY_CONTACT}, ${PARTY_GROUP}, ${balance} AS amount
       FROM kb_names ${JOIN_PARTY_GROUP} WHERE ${IS_PARTY} ${partyGroupClause(query)}`,
      query,
    )
    .map((party) => {
      const amount = withoutDust(party.amount);
      const sides = { receivableBalance: amount >= 0 ? amount : null, payableBalance: amount < 0 ? -amount : null };
      return Object.assign(party, { amount }, sides);
    })
    .filter(
      ({ amount }) =>
        (query.showZeroBalance || amount !== 0) && query.balanceType !== (amount < 0 ? RECEIVABLE : PAYABLE),
    );
  return sortByName(rows, ({ partyName }) => partyName);
}
