import type { DataSource } from '@main/db/data-source';
import { type LedgerEntry, oldestFirst } from '@main/repositories/cash-bank/ledger-entries';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { moneyDirection } from '@shared/cash-bank/money-direction';
import { loanTxnTypeLabel } from '@shared/loans/loan-rules';
import type { DayBookRow } from '@shared/reports/rows/money';
import { P2P_TYPES } from '@shared/transactions/document-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { buildFirmClause } from './rules/clauses';
import { loanRows } from './rules/loan-rows';
import {
  bankEvents,
  cashEvents,
  cashIn,
  cashOut,
  chequeEvents,
  eventId,
  eventLabel,
  loanEvent,
  type MoneyEvent,
  txnEvents,
} from './rules/money-events';
import { accountLookup, nameLookup } from './rules/names';
import type { Query } from './rules/query';
import { CASH_FLOW_TXN_TYPES } from './rules/trade';

const DAY_BOOK_TXN_TYPES = [...CASH_FLOW_TXN_TYPES, ...P2P_TYPES, Type.TXN_TYPE_DELIVERY_CHALLAN];
const CASH_ADJ_TYPES = [Type.TXN_TYPE_CASH_ADJ_ADD, Type.TXN_TYPE_CASH_ADJ_REDUCE];
const BANK_ADJ_TYPES = [
  Type.TXN_TYPE_BANK_ADJ_ADD,
  Type.TXN_TYPE_BANK_ADJ_REDUCE,
  Type.TXN_TYPE_BANK_ADJ_ADD_WITHOUT_CASH,
  Type.TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH,
  Type.TXN_TYPE_BANK_TO_BANK,
];

/** Every event of the period. Adjustments, and cheques that have outlived their transaction, belong to no firm. */
export function loadDayBookRows(db: DataSource, query: Query<'firmId'>): DayBookRow[] {
  const nameOf = nameLookup(db);
  const accountName = accountLookup(db);
  const partyOf = ({ nameId, categoryId }: MoneyEvent) => nameOf(nameId) || nameOf(categoryId);
  const bankOf = ({ txnType, bankId, toAccountId }: MoneyEvent) =>
    accountName(bankId) + (txnType === Type.TXN_TYPE_BANK_TO_BANK ? ` TO ${accountName(toAccountId)}` : '');

  const txns = txnEvents(db, query, `+txn_type IN (${DAY_BOOK_TXN_TYPES})`);
  const banks = query.firmId > 0 ? [] : bankEvents(db, query, `bank_adj_type IN (${BANK_ADJ_TYPES})`);
  const cash = query.firmId > 0 ? [] : cashEvents(db, query, `cash_adj_type IN (${CASH_ADJ_TYPES})`);
  const cheques = chequeEvents(db, query, `amount > 0 ${buildFirmClause(query)}`);
  return oldestFirst([
    ...txns.map((txn) => entryOf(txn, partyOf(txn), txn.total)),
    ...banks.map((entry) => entryOf(entry, bankOf(entry))),
    ...cash.map((entry) => entryOf(entry, 'Cash Adjustment')),
    ...cheques.map((cheque) =>
      entryOf(
        { ...cheque, refNo: '', description: '' },
        cheque.toAccountId ? `Cheque to ${accountName(cheque.toAccountId)}` : partyOf(cheque),
      ),
    ),
    ...loanEntries(db, query),
  ]);
}

function loanEntries(db: DataSource, query: Query<'firmId'>): LedgerEntry<DayBookRow>[] {
  const { roundAmount } = reportRounding(db);
  return loanRows(db, query)
    .reverse()
    .map((loan) => {
      const event = { ...loanEvent(loan), amount: roundAmount(loan.principal) + roundAmount(loan.interest) };
      const typeName = loanTxnTypeLabel(loan.txnType, loan.description);
      return entryOf(event, event.description, event.amount, typeName);
    });
}

/** Money that only passes between the accounts of the business neither comes in nor goes out. */
function moneyInOut(type: number, amount: number): Pick<DayBookRow, 'cashIn' | 'cashOut'> {
  const direction =
    type === Type.TXN_TYPE_BANK_TO_BANK ? 0 : moneyDirection(type, 'cash') + moneyDirection(type, 'bank');
  return { cashIn: cashIn(direction, amount), cashOut: cashOut(direction, amount) };
}

function entryOf(
  event: MoneyEvent,
  name: string,
  total = event.amount,
  typeName = eventLabel(event),
): LedgerEntry<DayBookRow> {
  const money = moneyInOut(event.txnType, event.amount);
  const row: DayBookRow = {
    id: eventId(event),
    kind: event.kind,
    sourceId: event.sourceId,
    txnId: event.txnId,
    bankId: event.bankId,
    loanAccountId: event.loanAccountId,
    txnType: event.txnType,
    date: event.date,
    name,
    refNo: event.refNo,
    typeName,
    total,
    cashIn: money.cashIn,
    cashOut: money.cashOut,
    description: event.description,
    sortId: event.sourceId,
  };
  return { row, made: event.made };
}
