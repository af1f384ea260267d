import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { NAME_BALANCE_CASE_SQL } from '@main/repositories/parties/balance-rule';
import { IS_OPENING_BALANCE } from '@main/repositories/parties/party-sql';
import { withoutDust } from '@shared/format/rounded-amounts';
import { ledgerNetEffect, ledgerSign } from '@shared/parties/ledger';
import type {
  PartyContact,
  PartyStatementData,
  PartyStatementRow,
  PartyStatementSummary,
  PartyStatementView,
} from '@shared/reports/rows/parties';
import { ORDER_TYPES } from '@shared/transactions/document-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { PARTY_CONTACT } from './party-list';
import { firmClause, NOT_COMPLETED_CLAUSE, txnClause } from './rules/clauses';
import { JOIN_PREFIX, orEmpty, SETTLED_TOTAL } from './rules/columns';
import { itemDetailsByTxn } from './rules/item-details';
import type { Query } from './rules/query';

type StatementQuery = Query<'nameId' | 'firmId'>;
type Total = keyof PartyStatementSummary;

/** Where the summary counts a transaction: its money, and of a document also its total, which a return takes off. */
const SUMMED: Readonly<Record<number, readonly [money: Total, trade?: Total, sign?: -1]>> = {
  [Type.TXN_TYPE_SALE]: ['totalMoneyIn', 'totalSale'],
  [Type.TXN_TYPE_SALE_RETURN]: ['totalMoneyOut', 'totalSale', -1],
  [Type.TXN_TYPE_PURCHASE]: ['totalMoneyOut', 'totalPurchase'],
  [Type.TXN_TYPE_PURCHASE_RETURN]: ['totalMoneyIn', 'totalPurchase', -1],
  [Type.TXN_TYPE_EXPENSE]: ['totalMoneyOut', 'totalExpense'],
  [Type.TXN_TYPE_CASHIN]: ['totalMoneyIn'],
  [Type.TXN_TYPE_CASHOUT]: ['totalMoneyOut'],
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED]: ['totalMoneyIn'],
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID]: ['totalMoneyOut'],
};

const OPENING_DESCRIPTION: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_ROPENBALANCE]: 'Receivable opening balance',
  [Type.TXN_TYPE_POPENBALANCE]: 'Payable opening balance',
};

const SUMMARY_TYPES = Object.keys(SUMMED).map(Number);
const BORVIK_AMOUNT_TYPES = [...SUMMARY_TYPES, ...ORDER_TYPES];
const PARTY_STATEMENT_TXN_TYPES_ACCOUNTING = [...SUMMARY_TYPES, ...Object.keys(OPENING_DESCRIPTION).map(Number)];
const PARTY_STATEMENT_TXN_TYPES_BORVIK = [...PARTY_STATEMENT_TXN_TYPES_ACCOUNTING, ...ORDER_TYPES];

interface Entry
  extends Pick<PartyStatementRow, 'txnId' | 'txnType' | 'txnDate' | 'refNo' | 'paymentStatus' | 'description'> {
  accountName: string;
  reference: string;
  cash: number;
  unpaid: number;
  total: number;
}

const NO_PARTY = { partyName: '', phone: '', email: '', address: '', gstin: '', tin: '' };

/** The ledger of one party, with what stood before the period as its first row. */
export function loadPartyStatement(
  db: DataSource,
  query: StatementQuery,
  view: PartyStatementView,
): PartyStatementData {
  const { partyName, ...party } =
    db.get<PartyContact & { partyName: string }>(
      `SELECT ${orEmpty('full_name')} AS partyName, ${PARTY_CONTACT} FROM kb_names WHERE name_id = ?`,
      query.nameId,
    ) ?? NO_PARTY;
  const entries = query.nameId > 0 ? readEntries(db, query, view) : [];
  const itemDetails = itemDetailsByTxn(db, entries);
  const beginning = query.nameId > 0 && query.fromDate ? beginningBalance(db, query) : undefined;
  if (beginning !== undefined) entries.unshift(beginningEntry(beginning, query.fromDate));

  const summary: PartyStatementSummary = {
    openingBalance: beginning ?? 0,
    totalSale: 0,
    totalPurchase: 0,
    totalExpense: 0,
    totalMoneyIn: 0,
    totalMoneyOut: 0,
    totalDebit: 0,
    totalCredit: 0,
    closingBalance: 0,
  };
  const transactions = entries.map((entry) => {
    addToSummary(summary, entry);
    return statementRow(entry, view, summary.closingBalance, itemDetails.get(entry.txnId!) ?? '');
  });
  return { view, partyName, party, transactions, summary };
}

/** The accounting view leaves out the orders, which move no balance. */
const readEntries = (db: DataSource, query: StatementQuery, view: PartyStatementView): Entry[] =>
  db.all<Entry>(
    `SELECT txn_id AS txnId, txn_type AS txnType, ${dayColumn('txn_date')} AS txnDate,
       iif(txn_ref_number_char <> '' AND NOT ${IS_OPENING_BALANCE}, ${orEmpty('prefix_value')} || txn_ref_number_char, '') AS refNo,
       txn_payment_status AS paymentStatus, ${orEmpty('txn_description')} AS description,
       ${orEmpty('paymentType_name')} AS accountName, ${orEmpty('txn_payment_reference')} AS reference,
       iif(${IS_OPENING_BALANCE}, 0, ${orZero('txn_cash_amount')}) AS cash, ${orZero('txn_balance_amount')} AS unpaid,
       iif(${IS_OPENING_BALANCE}, ${orZero('txn_balance_amount')}, ${SETTLED_TOTAL}) AS total
     FROM kb_transactions AS t ${JOIN_PREFIX} LEFT JOIN kb_paymentTypes ON paymentType_id = txn_payment_type_id
     WHERE +txn_type IN (${view === 'accounting' ? PARTY_STATEMENT_TXN_TYPES_ACCOUNTING : PARTY_STATEMENT_TXN_TYPES_BORVIK})
       ${txnClause(query, 'nameId')} ${firmClause(query)} ${NOT_COMPLETED_CLAUSE}
     ORDER BY txnDate, txn_id`,
    query,
  );

/** By the rule of the party's own balance, so that the statement ends there. None without an earlier transaction. */
function beginningBalance(db: DataSource, query: StatementQuery): number | undefined {
  const earlier = db.get<{ balance: number }>(
    `SELECT total(${NAME_BALANCE_CASE_SQL}) AS balance FROM kb_transactions AS t
     WHERE txn_name_id = @nameId AND txn_date < @fromDate ${firmClause(query)} HAVING count(*) > 0`,
    query,
  );
  return earlier && withoutDust(earlier.balance);
}

const beginningEntry = (balance: number, day: string): Entry => ({
  txnId: null,
  txnType: balance < 0 ? Type.TXN_TYPE_BEGINNING_BALANCE_PAYABLE : Type.TXN_TYPE_BEGINNING_BALANCE_RECEIVABLE,
  txnDate: day,
  refNo: '',
  paymentStatus: null,
  description: '',
  accountName: '',
  reference: '',
  cash: 0,
  unpaid: Math.abs(balance),
  total: Math.abs(balance),
});

/** The debit or the credit. Of a document only the unpaid part enters the ledger. */
const ledgerAmount = ({ txnType, total, unpaid }: Entry): number =>
  ledgerSign(txnType) * ledgerNetEffect(txnType, total, unpaid) || 0;

function addToSummary(summary: PartyStatementSummary, entry: Entry): void {
  const [money, trade, sign = 1] = SUMMED[entry.txnType] ?? [];
  if (money) summary[money] += entry.cash;
  if (trade) summary[trade] += sign * entry.total;
  const side = ledgerSign(entry.txnType);
  summary[side > 0 ? 'totalDebit' : 'totalCredit'] += ledgerAmount(entry);
  summary.closingBalance = withoutDust(summary.closingBalance + side * ledgerAmount(entry));
}

function statementRow(entry: Entry, view: PartyStatementView, balance: number, itemDetails: string): PartyStatementRow {
  const { txnId, txnType } = entry;
  const asLedger = view === 'accounting';
  const side = asLedger ? ledgerSign(txnType) : 0;
  const showsTotal = !asLedger && BORVIK_AMOUNT_TYPES.includes(txnType);
  const isMoneyAlone = SUMMED[txnType]?.length === 1;
  return {
    id: txnId ?? -1,
    txnId,
    txnType,
    txnDate: entry.txnDate,
    refNo: entry.refNo,
    paymentType: entry.cash > 0 ? entry.accountName + (entry.reference && ` (${entry.reference})`) : '',
    paymentStatus: entry.paymentStatus,
    description: OPENING_DESCRIPTION[txnType] ?? entry.description,
    itemDetails,
    total: showsTotal ? entry.total : null,
    received: showsTotal ? entry.cash : null,
    txnBalance: asLedger || isMoneyAlone ? null : entry.unpaid,
    receivableBalance: !asLedger && balance >= 0 ? balance : null,
    payableBalance: !asLedger && balance < 0 ? -balance : null,
    debit: side > 0 ? ledgerAmount(entry) : null,
    credit: side < 0 ? ledgerAmount(entry) : null,
    runningBalance: asLedger ? balance : null,
  };
}
