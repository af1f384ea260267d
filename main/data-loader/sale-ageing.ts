/*
 * Builds the receivables ageing by scanning open sales once and folding each into a row for its
 * party. The end day is settled first, because it both limits the sales and is the day lateness is
 * counted to. A party's row is made when its first sale is met, from party details read before the
 * scan, and then collects slab sums, the total pending and the invoices. Rows are sorted by name
 * only after the scan has ended.
 */
import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { todayYmd } from '@shared/format/days';
import type { SaleAgeingParty } from '@shared/reports/rows/parties';
import { dueDaysFrom } from '@shared/transactions/overdue';
import { AMOUNT_TOLERANCE } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { partyGroupClause, txnClause } from './rules/clauses';
import { JOIN_PARTY, JOIN_PARTY_GROUP, JOIN_PREFIX, orEmpty, TXN_TOTAL } from './rules/columns';
import { entryOf } from './rules/figures';
import { compareAlphabetically } from './rules/order';
import type { Query } from './rules/query';

/**
 * The first slab whose limit is not below the days overdue is taken, so the limits must rise. 37
 * days fail 0 and 30 and land in `31_45`. The infinite last limit means that no number of days
 * goes without a slab.
 */
const SLABS = [
  { upToDays: 0, bucket: 'current', field: 'currentAmount' },
  { upToDays: 30, bucket: '1_30', field: 'bucket1_30' },
  { upToDays: 45, bucket: '31_45', field: 'bucket31_45' },
  { upToDays: 60, bucket: '46_60', field: 'bucket46_60' },
  { upToDays: Number.POSITIVE_INFINITY, bucket: 'over_60', field: 'bucketOver60' },
] as const;

// biome-ignore format: in the order of the columns
type OpenSale = [txnId: number, partyId: number, invoiceNo: string, date: string, dueDate: string, amount: number, open: number];

/** The sales up to a day that are open today, by party and by how long they were overdue on that day. */
export function getSaleAgeingReportData(db: DataSource, query: Query<'firmId' | 'partyGroupId'>): SaleAgeingParty[] {
  const asked = { ...query, fromDate: '', toDate: query.toDate || todayYmd() };
  // The columns are read by position, so their order must match `OpenSale`. A sale without a
  // reference number shows its transaction id instead.
  const sql = `SELECT txn_id, ${orZero('txn_name_id')}, ${orEmpty('prefix_value')} || ifnull(nullif(txn_ref_number_char, ''), txn_id),
       ${dayColumn('txn_date')}, ${dayColumn('txn_due_date')}, ${TXN_TOTAL}, txn_current_balance
     FROM kb_transactions AS t ${JOIN_PREFIX} ${JOIN_PARTY}
     WHERE txn_type = ${Type.TXN_TYPE_SALE} AND txn_current_balance + 0 > ${AMOUNT_TOLERANCE}
       ${txnClause(asked, 'firmId')} ${partyGroupClause(asked)}
     ORDER BY txn_date DESC, txn_id DESC`;
  const { roundAmount } = reportRounding(db);
  const newParty = partyMaker(db);
  const parties = new Map<number, SaleAgeingParty>();
  const daysByDueDate = new Map<string, number>();
  db.scan<OpenSale>(sql, asked, ([txnId, partyId, invoiceNo, date, dueDate, amount, open]) => {
    const party = entryOf(parties, partyId, () => newParty(partyId));
    // A sale that is not yet due counts as 0 days and so falls under `current`. Sales with the
    // same due date share one calculation.
    const dueDays = entryOf(daysByDueDate, dueDate, () => Math.max(0, dueDaysFrom(dueDate, asked.toDate)));
    const { bucket, field } = SLABS.find(({ upToDays }) => dueDays <= upToDays)!;
    // Each balance is rounded before it is summed, so the slabs and the total add up from the
    // balances listed in the invoices.
    const balance = roundAmount(open);
    party[field] += balance;
    party.totalPending += balance;
    // Worked out again after each sale, so the last one leaves the final value: 500 pending
    // against a party balance of 300 gives 200.
    party.unusedPayment = roundAmount(party.totalPending - party.partyBalance);
    party.invoices.push({ txnId, invoiceNo, date, dueDate, dueDays, amount, balance, bucket });
  });
  return [...parties.values()].sort((one, other) => compareAlphabetically(one.partyName, other.partyName));
}

/** Answers how to make the row of a party that has nothing in it yet. */
function partyMaker(db: DataSource): (partyId: number) => SaleAgeingParty {
  const stored = db.all<{
    id: number;
    name: string | null;
    phone: string | null;
    group: string | null;
    balance: number;
  }>(
    `SELECT name_id AS id, full_name AS name, phone_number AS phone, party_group_name AS "group",
       ${orZero('amount')} AS balance
     FROM kb_names ${JOIN_PARTY_GROUP}`,
  );
  const byId = new Map(stored.map((party) => [party.id, party]));
  // An id without a stored name, such as the 0 that stands for a missing one, becomes `Cash` with
  // a zero balance. A blank name also reads `Cash`, but keeps its stored balance.
  return (partyId) => {
    const party = byId.get(partyId);
    return {
      id: partyId,
      partyId,
      partyName: party?.name || 'Cash',
      partyPhone: party?.phone ?? '',
      groupName: party?.group ?? '',
      currentAmount: 0,
      bucket1_30: 0,
      bucket31_45: 0,
      bucket46_60: 0,
      bucketOver60: 0,
      totalPending: 0,
      partyBalance: party?.balance ?? 0,
      unusedPayment: 0,
      invoices: [],
    };
  };
}
