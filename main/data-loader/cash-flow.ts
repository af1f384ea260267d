import type { DataSource } from '@main/db/data-source';
import { getCashInHandAmount } from '@main/repositories/cash-bank/balances';
import { type LedgerEntry, oldestFirst } from '@main/repositories/cash-bank/ledger-entries';
import { closedChequeDirection, moneyDirection } from '@shared/cash-bank/money-direction';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { shiftDay } from '@shared/format/days';
import { sumOf } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { CashFlowData, CashFlowRow } from '@shared/reports/rows/money';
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

const CASH_ENTRY_NAMES: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_CASH_OPENINGBALANCE]: 'Opening Cash in Hand',
  [Type.TXN_TYPE_CASH_ADJ_ADD]: 'Cash adjustment',
  [Type.TXN_TYPE_CASH_ADJ_REDUCE]: 'Cash adjustment',
};

/**
 * Every movement of the cash in hand. That belongs to all firms together, so one firm's list starts at 0 and has no
 * balances.
 */
export function loadCashFlowReport(db: DataSource, query: Query<'firmId'>, showsZeroAmounts: boolean): CashFlowData {
  const ofAllFirms = query.firmId <= 0;
  const openingBalance = ofAllFirms && query.fromDate ? getCashInHandAmount(db, shiftDay(query.fromDate, -1)) : 0;
  const transactions = oldestFirst(readEntries(db, query, showsZeroAmounts));
  let running = openingBalance;
  for (const row of transactions) {
    running += (row.cashIn ?? 0) - (row.cashOut ?? 0);
    row.running = withoutDust(running);
  }
  return {
    openingBalance,
    closingBalance: ofAllFirms ? getCashInHandAmount(db, query.toDate) : 0,
    totalCashIn: sumOf(transactions, (row) => row.cashIn ?? 0),
    totalCashOut: sumOf(transactions, (row) => row.cashOut ?? 0),
    transactions,
  };
}

function readEntries(db: DataSource, query: Query<'firmId'>, showsZeroAmounts: boolean): LedgerEntry<CashFlowRow>[] {
  const nameOf = nameLookup(db);
  const accountName = accountLookup(db);
  const withNames = (event: MoneyEvent, type: number) =>
    entryOf(event, nameOf(event.nameId), type === Type.TXN_TYPE_EXPENSE ? nameOf(event.categoryId) : '');

  const txns = txnEvents(
    db,
    query,
    `txn_payment_type_id = ${CASH_PAYMENT_TYPE_ID} AND txn_type IN (${CASH_FLOW_TXN_TYPES})
     ${showsZeroAmounts ? '' : 'AND txn_cash_amount > 0'}`,
  );
  const throughBanks = `bank_adj_type IN (${Type.TXN_TYPE_BANK_ADJ_ADD}, ${Type.TXN_TYPE_BANK_ADJ_REDUCE})`;
  const banks = query.firmId > 0 ? [] : bankEvents(db, query, `${throughBanks} AND bank_adj_amount <> 0`);
  const cash = query.firmId > 0 ? [] : cashEvents(db, query, 'cash_adj_amount <> 0');
  const cheques = chequeEvents(
    db,
    query,
    `accountId = ${CASH_PAYMENT_TYPE_ID} AND amount > 0 ${buildFirmClause(query)}`,
  );
  const loans = loanRows(db, { ...query, paymentTypeIds: [CASH_PAYMENT_TYPE_ID] }).reverse();
  return [
    ...txns.map((txn) => withNames(txn, txn.txnType)),
    ...banks.map((entry) => entryOf(entry, accountName(entry.bankId))),
    ...cash.map((entry) => entryOf(entry, CASH_ENTRY_NAMES[entry.txnType] ?? '')),
    ...cheques.map((cheque) => withNames({ ...cheque, refNo: '', description: '' }, cheque.subType)),
    ...loans.map(loanEvent).map((loan) => entryOf(loan, '', loan.description)),
  ];
}

function entryOf(event: MoneyEvent, name: string, categoryName = ''): LedgerEntry<CashFlowRow> {
  const { txnType, subType } = event;
  const direction = event.kind === 'cheque' ? closedChequeDirection(subType) : moneyDirection(txnType, 'cash');
  const row: CashFlowRow = {
    id: eventId(event),
    kind: event.kind,
    sourceId: event.sourceId,
    txnId: event.txnId,
    bankId: event.bankId,
    loanAccountId: event.loanAccountId,
    txnType,
    subType,
    date: event.date,
    refNo: event.refNo,
    name,
    categoryName,
    typeName: eventLabel(event),
    cashIn: cashIn(direction, event.amount),
    cashOut: cashOut(direction, event.amount),
    running: 0,
    description: event.description,
    sortId: event.sourceId,
  };
  return { row, made: event.made };
}
