import type { DataSource } from '@main/db/data-source';
import { dayColumn } from '@main/db/sql';
import { sumOf } from '@shared/format/lenient-numbers';
import type { CashInHandPage, CashInHandQuery, CashInHandRow, CashRowKind } from '@shared/ipc/operations/cash-bank';
import { asksForNewestRows, pageCashInHand, pageSizeOf } from './cash-paging';
import {
  type CashEntry,
  cashAdjustments,
  cashBankEntries,
  cashCheques,
  cashLoanRows,
  cashTransactions,
  IS_CASH_TRANSACTION,
} from './cash-rows';
import { oldestFirst } from './ledger-entries';

const isWanted = (kinds: readonly CashRowKind[], kind: CashRowKind): boolean =>
  kinds.length === 0 || kinds.includes(kind);

function gather(db: DataSource, kinds: readonly CashRowKind[], transactions: () => CashEntry[]): CashInHandRow[] {
  const sources: [CashRowKind, (db: DataSource) => CashEntry[]][] = [
    ['txn', transactions],
    ['bankAdjustment', cashBankEntries],
    ['cashAdjustment', cashAdjustments],
    ['cheque', cashCheques],
    ['loan', cashLoanRows],
  ];
  return oldestFirst(sources.flatMap(([kind, read]) => (isWanted(kinds, kind) ? read(db) : []))).reverse();
}

/** A search goes through every row at each key that is typed, so the rows are kept until something is written. */
const kept = new WeakMap<DataSource, { version: string; rows: readonly CashInHandRow[] }>();

/** Every movement of cash of these kinds, or without kinds of all, newest first. */
export function getCashInHandRows(db: DataSource, kinds: readonly CashRowKind[] = []): readonly CashInHandRow[] {
  const version = `${db.version} ${kinds}`;
  if (kept.get(db)?.version !== version) kept.set(db, { version, rows: gather(db, kinds, () => cashTransactions(db)) });
  return kept.get(db)!.rows;
}

/**
 * The day that so many of the newest cash transactions reach back to, and the number of those before it. Nothing when
 * there are not that many.
 */
function reachOfNewest(db: DataSource, wanted: number): { firstDay: string; older: number } | undefined {
  // The inner grouping follows an index, which spares sorting every transaction.
  const days = db.all<{ day: string; count: number }>(
    `SELECT ${dayColumn('txn_date')} AS day, sum(count) AS count
     FROM (SELECT txn_date, count(*) AS count FROM kb_transactions WHERE ${IS_CASH_TRANSACTION}
       GROUP BY txn_type, txn_status, txn_date)
     GROUP BY day ORDER BY day DESC`,
  );
  const all = sumOf(days, ({ count }) => count);
  let reached = 0;
  for (const { day, count } of days) {
    reached += count;
    if (reached >= wanted) return { firstDay: day, older: all - reached };
  }
  return undefined;
}

export function getCashInHandPage(db: DataSource, query: CashInHandQuery = {}): CashInHandPage {
  const { kinds = [], page = 0 } = query;
  const reach = isWanted(kinds, 'txn') && asksForNewestRows(query) && reachOfNewest(db, (page + 1) * pageSizeOf(query));
  if (!reach) return pageCashInHand(getCashInHandRows(db, kinds), query);

  // Older transactions lie behind the page, so they are counted without being read.
  const rows = gather(db, kinds, () => cashTransactions(db, reach.firstDay));
  return { ...pageCashInHand(rows, query), total: rows.length + reach.older };
}
