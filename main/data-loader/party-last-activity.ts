import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { IS_PARTY } from '@main/repositories/parties/party-sql';
import { daysSince, todayYmd } from '@shared/format/days';
import type { PartyLastActivityRow } from '@shared/reports/rows/parties';
import { P2P_TYPES } from '@shared/transactions/document-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { buildFirmClause, partyGroupClause } from './rules/clauses';
import { JOIN_PARTY_GROUP, orEmpty } from './rules/columns';
import type { ReportQuery } from './rules/query';
import { SALE_PURCHASE_TYPES } from './rules/trade';

const ACTIVITY_TYPES = [...SALE_PURCHASE_TYPES, Type.TXN_TYPE_CASHIN, Type.TXN_TYPE_CASHOUT, ...P2P_TYPES];

interface LastActivityQuery extends Pick<ReportQuery, 'firmId' | 'partyGroupId'> {
  includeNoActivity: boolean;
  minIdleDays: number;
  /** The day up to which idle days are counted, where that is not today. */
  today?: string;
}

/** Null where the join found no transaction. */
const totalOf = (txn: string): string =>
  `iif(${txn}.txn_id IS NULL, NULL, ${orZero(`${txn}.txn_cash_amount`)} + ${orZero(`${txn}.txn_balance_amount`)})`;

/** The latest dealing and the latest sale of each party, in no order. A party without any counts as idle. */
export function getPartyLastActivityReportData(db: DataSource, query: LastActivityQuery): PartyLastActivityRow[] {
  const latestOf = (types: readonly number[]) =>
    `(SELECT txn_id FROM kb_transactions AS t
      WHERE txn_name_id = name_id AND +txn_type IN (${types}) ${buildFirmClause(query, '+t.txn_firm_id')}
      ORDER BY txn_date DESC, txn_id DESC LIMIT 1)`;
  const rows = db.all<PartyLastActivityRow>(
    `SELECT name_id AS partyId, ${orEmpty('full_name')} AS partyName, ${orEmpty('phone_number')} AS partyPhone,
       ${orZero('name_group_id')} AS partyGroupId, ${orEmpty('party_group_name')} AS partyGroupName,
       ${dayColumn('latest.txn_date')} AS lastTxnDate, latest.txn_type AS lastTxnType, ${totalOf('latest')} AS lastTxnAmount,
       substr(sale.txn_date, 1, 10) AS lastSaleDate, ${totalOf('sale')} AS lastSaleAmount
     FROM kb_names ${JOIN_PARTY_GROUP}
       LEFT JOIN kb_transactions AS latest ON latest.txn_id = ${latestOf(ACTIVITY_TYPES)}
       LEFT JOIN kb_transactions AS sale ON sale.txn_id = ${latestOf([Type.TXN_TYPE_SALE])}
     WHERE ${IS_PARTY} ${partyGroupClause(query)}`,
    query,
  );
  const today = query.today || todayYmd();
  return rows.filter(({ lastTxnType, lastTxnDate }) =>
    lastTxnType === null
      ? query.includeNoActivity
      : query.minIdleDays <= 0 || (daysSince(lastTxnDate, today) ?? 0) >= query.minIdleDays,
  );
}
