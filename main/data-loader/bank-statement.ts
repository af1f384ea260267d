import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { type LedgerEntry, oldestFirst } from '@main/repositories/cash-bank/ledger-entries';
import { closedChequeDirection, moneyDirection } from '@shared/cash-bank/money-direction';
import { todayYmd, ymd } from '@shared/format/days';
import { sumOf } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import { LoanTxnType, loanTxnTypeLabel } from '@shared/loans/loan-rules';
import type { BankStatementData, BankStatementRow } from '@shared/reports/rows/money';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { buildFirmClause, NOT_COMPLETED_CLAUSE } from './rules/clauses';
import { orEmpty } from './rules/columns';
import { type LoanRow, loanRows } from './rules/loan-rows';
import {
  BLANK_EVENT,
  bankEvents,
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

type BankStatementQuery = Query<'firmId'> & { bankId: number };

type BankEvent = MoneyEvent<BankStatementRow['kind']>;

type Entry = LedgerEntry<BankStatementRow>;

interface Account {
  name: string;
  number: string;
  opening: number;
  openedOn: string;
}

const NAMED_TYPES = [...CASH_FLOW_TXN_TYPES, Type.TXN_TYPE_ESTIMATE, Type.TXN_TYPE_DELIVERY_CHALLAN];
const PAID_THROUGH_ACCOUNT = 'txn_payment_type_id = @bankId AND txn_cash_amount > 0';

/** One account over a period. Its opening balance, its adjustments and cheques without a transaction count for every firm. */
export function loadBankStatement(db: DataSource, query: BankStatementQuery): BankStatementData {
  const { bankId, fromDate, toDate } = query;
  const account = db.get<Account>(
    `SELECT ${orEmpty('paymentType_name')} AS name, ${orEmpty('paymentType_accountNumber')} AS number,
       ${orZero('paymentType_opening_balance')} AS opening, ${orEmpty('paymentType_opening_date')} AS openedOn
     FROM kb_paymentTypes WHERE paymentType_id = @bankId`,
    query,
  );
  const entries = account ? readEntries(db, query, account).filter(({ row }) => !toDate || row.date <= toDate) : [];
  const earlier = sumOf(entries, ({ row }) => (row.date < fromDate ? movedBy(row) : 0));
  const openingBalance = account ? withoutDust(earlier + paidBefore(db, query)) : 0;

  let balance = openingBalance;
  const transactions = oldestFirst(entries.filter(({ row }) => row.date >= fromDate));
  for (const row of transactions) {
    if (row.deposit === null && row.withdrawal === null) continue;
    balance = withoutDust(balance + movedBy(row));
    row.balance = balance;
  }
  if (openingBalance !== 0) transactions.unshift({ ...balanceForward(query).row, balance: openingBalance });
  return {
    bankId,
    bankName: account?.name ?? '',
    accountNumber: account?.number ?? '',
    openingBalance,
    closingBalance: balance,
    totalDeposit: sumOf(transactions, (row) => row.deposit ?? 0),
    totalWithdrawal: sumOf(transactions, (row) => row.withdrawal ?? 0),
    transactions,
  };
}

const movedBy = ({ deposit, withdrawal }: BankStatementRow): number => (deposit ?? 0) - (withdrawal ?? 0);

/** Transactions are most of a history, so those before the period are added up without being read. */
function paidBefore(db: DataSource, query: BankStatementQuery): number {
  const totals = db.values<[type: number, amount: number]>(
    `SELECT txn_type, total(txn_cash_amount) FROM kb_transactions AS t
     WHERE ${PAID_THROUGH_ACCOUNT} AND txn_date < @fromDate ${buildFirmClause(query)}
       ${NOT_COMPLETED_CLAUSE} GROUP BY 1`,
    query,
  );
  return sumOf(totals, ([type, amount]) => moneyDirection(type, 'bank') * amount);
}

/** The transactions of the period, and everything else from the beginning. */
function readEntries(db: DataSource, query: BankStatementQuery, account: Account): Entry[] {
  const { bankId } = query;
  const history = { ...query, fromDate: '' };
  const nameOf = nameLookup(db);
  const accountName = accountLookup(db);
  const partyOf = (event: BankEvent, type: number) =>
    nameOf(event.nameId) || (type === Type.TXN_TYPE_EXPENSE ? nameOf(event.categoryId) : '');
  const transfer = (event: BankEvent): Entry =>
    event.bankId === bankId
      ? placed(event, `To ${accountName(event.toAccountId)}`, -1)
      : placed({ ...event, bankId }, `From ${accountName(event.bankId)}`, 1);

  const txns = txnEvents(db, query, PAID_THROUGH_ACCOUNT);
  const adjustments = bankEvents(db, history, '@bankId IN (bank_adj_bank_id, bank_adj_to_bank_id)');
  const ofFirm = query.firmId > 0 ? 'AND (txnId IS NULL OR t.txn_firm_id = @firmId)' : '';
  const cheques = chequeEvents(db, history, `accountId = @bankId ${ofFirm}`);
  const loans = loanRows(db, { ...history, paymentTypeIds: [bankId] }).reverse();
  return [
    ...(account.opening === 0 ? [] : [openingEntry(bankId, account)]),
    ...txns.map((txn) =>
      entryOf(txn, NAMED_TYPES.includes(txn.txnType) ? partyOf(txn, txn.txnType) : txn.paymentReference),
    ),
    ...adjustments.map((event) =>
      event.txnType === Type.TXN_TYPE_BANK_TO_BANK ? transfer(event) : entryOf({ ...event, bankId }, event.description),
    ),
    ...cheques.map((cheque) => entryOf(cheque, partyOf(cheque, cheque.subType))),
    ...loans.map(loanEntry),
  ];
}

const entryOf = (event: BankEvent, subject: string, label = eventLabel(event)): Entry =>
  placed(
    event,
    `[${label}] ${subject}`,
    event.kind === 'cheque' ? closedChequeDirection(event.subType) : moneyDirection(event.txnType, 'bank'),
  );

/** The description of a charge is its name. */
const loanEntry = (loan: LoanRow): Entry =>
  entryOf(
    { ...loanEvent(loan), description: loan.txnType === LoanTxnType.CHARGE ? '' : loan.description },
    loan.accountName,
    loanTxnTypeLabel(loan.txnType, loan.description),
  );

const rowDay = (storedDate: string): string => ymd(storedDate) || todayYmd();

function openingEntry(bankId: number, { opening, openedOn }: Account): Entry {
  const event: BankEvent = {
    ...BLANK_EVENT,
    kind: 'opening',
    sourceId: bankId,
    bankId,
    txnType: Type.TXN_TYPE_BANK_OPENING,
    date: rowDay(openedOn),
    amount: Math.abs(opening),
  };
  return placed(event, eventLabel(event), Math.sign(opening));
}

function balanceForward({ bankId, fromDate }: BankStatementQuery): Entry {
  const txnType = Type.TXN_TYPE_BANK_BALANCE_FORWARD;
  const event: BankEvent = {
    ...BLANK_EVENT,
    kind: 'balanceForward',
    sourceId: 0,
    bankId,
    txnType,
    date: fromDate,
    amount: 0,
  };
  return placed(event, eventLabel(event), 0);
}

/** An event as this account sees it: `direction` is 0 where it moves nothing. */
const placed = (event: BankEvent, details: string, direction: number): Entry => ({
  made: event.made,
  row: {
    id: eventId(event),
    kind: event.kind,
    sourceId: event.sourceId,
    txnId: event.txnId,
    bankId: event.bankId,
    loanAccountId: event.loanAccountId,
    txnType: event.txnType,
    subType: event.subType,
    date: event.date,
    refNo: event.refNo,
    details,
    description: event.description,
    withdrawal: direction < 0 ? event.amount : null,
    deposit: direction > 0 ? event.amount : null,
    balance: null,
  },
});
