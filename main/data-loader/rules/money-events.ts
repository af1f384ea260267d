import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { CHEQUE_CLOSED, CHEQUES } from '@main/repositories/cash-bank/cheque-sql';
import { madeAt } from '@main/repositories/cash-bank/ledger-entries';
import type { MoneyRow, MoneyRowKind } from '@shared/reports/rows/money';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { buildDateRangeClause, NOT_COMPLETED_CLAUSE, txnClause } from './clauses';
import { FULL_REF_NUMBER, JOIN_PREFIX, orEmpty, SETTLED_TOTAL } from './columns';
import type { LoanRow } from './loan-rows';
import type { Period, Query } from './query';

/**
 * What day book, cash flow and bank statement are made of: the records of five tables in one shape. Each reader takes
 * further conditions, which may name any field of the query.
 */
export interface MoneyEvent<Kind = MoneyRowKind> extends Omit<MoneyRow<Kind>, 'id'> {
  /** Of a cheque, the type of its transaction; else 0. */
  subType: number;
  /** The money that moved. */
  amount: number;
  /** Orders the events of a day. */
  made: string;
  nameId: number | null;
  categoryId: number | null;
  /** Where a cheque or a transfer between banks went. */
  toAccountId: number | null;
}

export const BLANK_EVENT = {
  txnId: null,
  bankId: null,
  loanAccountId: null,
  subType: 0,
  refNo: '',
  description: '',
  made: '',
  nameId: null,
  categoryId: null,
  toAccountId: null,
};

export const eventId = ({ kind, sourceId }: MoneyEvent<string>): string => `${kind}-${sourceId}`;

/** A cheque is named by the way its money went. */
export const eventLabel = ({ txnType, subType }: MoneyEvent<string>): string => Type.getTxnTypeForUI(txnType, subType);

interface TxnEvent extends MoneyEvent<'txn'> {
  /** With what was left unpaid, or of a payment with its discount. */
  total: number;
  paymentReference: string;
}

// biome-ignore format: in the order of the columns
type StoredTxn = [
  id: number, txnType: number, date: string, refNo: string, description: string, amount: number, total: number,
  nameId: number | null, categoryId: number | null, made: string | null, paymentReference: string,
];

export function txnEvents(db: DataSource, query: Query<'firmId'>, clauses: string): TxnEvent[] {
  const stored = db.values<StoredTxn>(
    `SELECT txn_id, txn_type, ${dayColumn('txn_date')}, ${FULL_REF_NUMBER}, ${orEmpty('txn_description')},
       ${orZero('txn_cash_amount')}, ${SETTLED_TOTAL}, txn_name_id, txn_category_id,
       txn_date_created, ${orEmpty('txn_payment_reference')}
     FROM kb_transactions AS t ${JOIN_PREFIX}
     WHERE ${clauses} ${txnClause(query, 'firmId')} ${NOT_COMPLETED_CLAUSE}`,
    query,
  );
  stored.sort(([one], [other]) => one - other);
  // Written out, because spreading takes ten times as long and there may be a hundred thousand.
  return stored.map(([id, txnType, date, refNo, description, amount, total, nameId, categoryId, made, reference]) => ({
    kind: 'txn',
    sourceId: id,
    txnId: id,
    bankId: null,
    loanAccountId: null,
    txnType,
    subType: 0,
    date,
    refNo,
    description,
    amount,
    made: madeAt(txnType, made, date),
    nameId,
    categoryId,
    toAccountId: null,
    total,
    paymentReference: reference,
  }));
}

function readEvents<Kind>(db: DataSource, kind: Kind, sql: string, query: object): MoneyEvent<Kind>[] {
  type Stored = Pick<MoneyEvent, 'sourceId' | 'txnType' | 'date' | 'amount'> & { made: string | null };
  return db.all<Stored>(sql, query).map((stored) => {
    const made = madeAt(stored.txnType, stored.made, stored.date);
    return Object.assign({ ...BLANK_EVENT }, stored, { kind, made });
  });
}

export const bankEvents = (db: DataSource, period: Period, clauses: string): MoneyEvent<'bankAdj'>[] =>
  readEvents(
    db,
    'bankAdj',
    `SELECT bank_adj_id AS sourceId, bank_adj_type AS txnType, ${dayColumn('bank_adj_date')} AS date,
       bank_adj_date_created AS made, ${orZero('bank_adj_amount')} AS amount,
       ${orEmpty('bank_adj_description')} AS description, nullif(bank_adj_bank_id, 0) AS bankId,
       bank_adj_to_bank_id AS toAccountId
     FROM kb_bank_adjustments WHERE ${clauses} ${buildDateRangeClause(period, 'bank_adj_date')} ORDER BY bank_adj_id`,
    period,
  );

export const cashEvents = (db: DataSource, period: Period, clauses: string): MoneyEvent<'cashAdj'>[] =>
  readEvents(
    db,
    'cashAdj',
    `SELECT cash_adj_id AS sourceId, cash_adj_type AS txnType, ${dayColumn('cash_adj_date')} AS date,
       cash_adj_date_created AS made, ${orZero('cash_adj_amount')} AS amount, ${orEmpty('cash_adj_description')} AS description
     FROM kb_cash_adjustments WHERE ${clauses} ${buildDateRangeClause(period, 'cash_adj_date')} ORDER BY cash_adj_id`,
    period,
  );

/** The cheques that were cleared within the period, as `c`; `t` is the transaction of those that still have one. */
export const chequeEvents = (db: DataSource, period: Period, clauses: string): MoneyEvent<'cheque'>[] =>
  readEvents(
    db,
    'cheque',
    `SELECT chequeId AS sourceId, txnId, ${Type.TXN_TYPE_CHEQUE_TRANSFER} AS txnType, c.txnType AS subType,
       ${dayColumn('transferDate')} AS date, modified AS made, amount, nameId, categoryId,
       accountId AS toAccountId, iif(txnId IS NULL, ${orEmpty('txnNumber')}, ${FULL_REF_NUMBER}) AS refNo,
       ${orEmpty('closeDesc')} AS description
     FROM ${CHEQUES} AS c LEFT JOIN kb_transactions AS t ON t.txn_id = txnId ${JOIN_PREFIX}
     WHERE ${CHEQUE_CLOSED} AND ${clauses} ${NOT_COMPLETED_CLAUSE} ${buildDateRangeClause(period, 'transferDate')}
     ORDER BY txnId IS NULL, chequeId`,
    period,
  );

export const loanEvent = (row: LoanRow): MoneyEvent<'loan'> => ({
  ...BLANK_EVENT,
  kind: 'loan',
  sourceId: row.id,
  loanAccountId: row.loanAccountId,
  txnType: row.txnType,
  date: row.date,
  made: madeAt(row.txnType, row.created, row.date),
  amount: row.amount,
  description: `[Loan Acc] ${row.accountName}`,
});

/** An amount in the column of its direction; one below 0 goes the other way. What moves no money shows 0 in both. */
export function cashIn(direction: number, amount: number): number | null {
  if (direction === 0) return 0;
  return direction > 0 === amount >= 0 ? Math.abs(amount) : null;
}
export const cashOut = (direction: number, amount: number): number | null => cashIn(-direction, amount);
