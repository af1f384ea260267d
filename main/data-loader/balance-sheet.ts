import type { DataSource } from '@main/db/data-source';
import {
  getBankBalanceForAllBanks,
  getCashInHandAmount,
  getOpeningBankBalance,
} from '@main/repositories/cash-bank/balances';
import { NOT_COMPLETED } from '@main/repositories/cash-bank/money-sql';
import { getOpenChequeStatus } from '@main/repositories/cheques/cheque-register';
import { stockCounter } from '@main/repositories/items/stock/movements';
import { getLoanAccountBalances } from '@main/repositories/loans/loan-accounts';
import { NAME_BALANCE_CASE_SQL } from '@main/repositories/parties/balance-rule';
import { IS_OPENING_BALANCE } from '@main/repositories/parties/party-sql';
import { closedChequeDirection } from '@shared/cash-bank/money-direction';
import { shiftDay, todayYmd, upToDay } from '@shared/format/days';
import { sumOf } from '@shared/format/lenient-numbers';
import { LoanTxnType } from '@shared/loans/loan-rules';
import type { AccountAmount, BalanceSheetData } from '@shared/reports/rows/profit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { loadProfitAndLossWithStock } from './profit-and-loss';
import { accountLookup } from './rules/names';
import type { Period } from './rules/query';

const BEGINNING_OF_TIME = '1900-01-01';

type Sheet = Omit<BalanceSheetData, 'assetsTotal' | 'liabilitiesTotal' | 'difference'>;

// biome-ignore format: a side of the sheet
const ASSETS = [
  'cashInHand', 'bankTotal', 'undepositedChequeAmount', 'receivableAmount', 'inventoryClosingStock', 'taxReceivable',
  'advanceForPurchaseOrder',
] as const;

// biome-ignore format: a side of the sheet
const LIABILITIES_AND_EQUITY = [
  'profitAmount', 'payableAmount', 'ownersEquity', 'openingBalanceEquity', 'retainedEarningAmount', 'taxPayable',
  'unwithdrawnChequeAmount', 'advanceForSaleOrder', 'loanTotal',
] as const;

/** The whole company at the end of the last day, or of today. A difference is shown as it is, never evened out. */
export function getBalanceSheetData(db: DataSource, { fromDate, toDate }: Period): BalanceSheetData {
  const day = toDate || todayYmd();
  const dayBefore = shiftDay(fromDate || BEGINNING_OF_TIME, -1);
  const count = stockCounter(db, dayBefore, day);
  const earnedSince = (firstDay: string) => loadProfitAndLossWithStock(db, { fromDate: firstDay, toDate: day }, count);
  const toDay = earnedSince(BEGINNING_OF_TIME);
  const profitAmount = fromDate ? earnedSince(fromDate).netProfit : toDay.netProfit;
  const [[, undepositedChequeAmount], [, unwithdrawnChequeAmount]] = getOpenChequeStatus(db, day);
  const banks = bankBalances(db, day);
  const loans = loanBalances(db, day);

  const sheet: Sheet = {
    asOfDate: day,
    profitFromDate: fromDate,
    cashInHand: getCashInHandAmount(db, day),
    banks,
    bankTotal: sumOf(banks, ({ amount }) => amount),
    loans,
    loanTotal: sumOf(loans, ({ amount }) => amount),
    undepositedChequeAmount,
    unwithdrawnChequeAmount,
    ...expectedNameBalances(db, day),
    ...advanceForOpenOrders(db, day),
    inventoryClosingStock: toDay.closingStockValue,
    taxReceivable: toDay.receivableTax,
    taxPayable: toDay.payableTax,
    ...openingBalances(db, day, toDay.openingStockValue),
    ...addReduceAmounts(db, day),
    retainedEarningAmount: toDay.netProfit - profitAmount,
    profitAmount,
  };
  const assetsTotal = sumOf(ASSETS, (line) => sheet[line]);
  const liabilitiesTotal = sumOf(LIABILITIES_AND_EQUITY, (line) => sheet[line]);
  return { ...sheet, assetsTotal, liabilitiesTotal, difference: assetsTotal - liabilitiesTotal };
}

function bankBalances(db: DataSource, day: string): AccountAmount[] {
  const accountName = accountLookup(db);
  return [...getBankBalanceForAllBanks(db, day)].map(([id, amount]) => ({ id, name: accountName(id), amount }));
}

/** The loans that had been taken by then: a fee or a charge alone makes none. */
function loanBalances(db: DataSource, day: string): AccountAmount[] {
  const taken = db.values<[number]>(
    `SELECT DISTINCT loan_account_id FROM loan_transactions
     WHERE loan_txn_type NOT IN (${LoanTxnType.PROCESSING_FEE}, ${LoanTxnType.CHARGE}) AND txn_date <= ?`,
    upToDay(day),
  );
  return getLoanAccountBalances(db, day)
    .filter(({ accountId }) => taken.some(([id]) => id === accountId))
    .map(({ accountId, accountName, balance }) => ({ id: accountId, name: accountName, amount: balance }))
    .sort((one, other) => one.id - other.id);
}

/** What is unpaid of transactions without a party counts as the balance of one more party. */
const expectedNameBalances = (db: DataSource, day: string) =>
  db.get<Pick<Sheet, 'receivableAmount' | 'payableAmount'>>(
    `SELECT total(max(balance, 0)) AS receivableAmount, total(max(-balance, 0)) AS payableAmount
     FROM (SELECT total(${NAME_BALANCE_CASE_SQL}) AS balance FROM kb_transactions WHERE +txn_date <= ? GROUP BY txn_name_id)`,
    upToDay(day),
  )!;

/** The amounts of a statement that selects a type and its amount, to be asked for by type. */
function amountsByType(db: DataSource, sql: string, day: string): (type: number) => number {
  const amounts = new Map(db.values<[type: number, amount: number]>(sql, { end: upToDay(day) }));
  return (type) => amounts.get(type) ?? 0;
}

function advanceForOpenOrders(db: DataSource, day: string) {
  const advance = amountsByType(
    db,
    `SELECT txn_type, total(txn_cash_amount) FROM kb_transactions
     WHERE txn_type IN (${Type.TXN_TYPE_SALE_ORDER}, ${Type.TXN_TYPE_PURCHASE_ORDER}) AND txn_status ${NOT_COMPLETED}
       AND txn_date <= @end GROUP BY 1`,
    day,
  );
  return {
    advanceForSaleOrder: advance(Type.TXN_TYPE_SALE_ORDER),
    advanceForPurchaseOrder: advance(Type.TXN_TYPE_PURCHASE_ORDER),
  };
}

function getOpeningBalancesByDate(db: DataSource, day: string): number {
  const opening = amountsByType(
    db,
    `SELECT txn_type, total(txn_balance_amount) FROM kb_transactions
     WHERE ${IS_OPENING_BALANCE} AND txn_date <= @end GROUP BY 1`,
    day,
  );
  return opening(Type.TXN_TYPE_ROPENBALANCE) - opening(Type.TXN_TYPE_POPENBALANCE);
}

const openingCashInHand = (db: DataSource, day: string): number =>
  db.get<{ amount: number }>(
    `SELECT total(cash_adj_amount) AS amount FROM kb_cash_adjustments
     WHERE cash_adj_type = ${Type.TXN_TYPE_CASH_OPENINGBALANCE} AND cash_adj_date <= ?`,
    upToDay(day),
  )!.amount;

const openingLoanBalanceAfterCloseBook = (db: DataSource, day: string): number =>
  db.get<{ amount: number }>(
    `SELECT total(principal_amount) AS amount FROM loan_transactions
     WHERE loan_txn_type = ${LoanTxnType.CARRY_FORWARD} AND txn_date <= ?`,
    upToDay(day),
  )!.amount;

/** What the business began with, or what the last close of its books carried over. */
function openingBalances(db: DataSource, day: string, inventoryOpeningStock: number) {
  const had = {
    openingCashInHandAmount: openingCashInHand(db, day),
    openingBankBalance: getOpeningBankBalance(db, null, day),
    openingPartyBalance: getOpeningBalancesByDate(db, day),
    inventoryOpeningStock,
    closedChequeAmount: closedChequeAmount(db, day),
  };
  const owed = openingLoanBalanceAfterCloseBook(db, day);
  return { ...had, openingLoanBalanceEquity: owed, openingBalanceEquity: sumOf(Object.values(had), Number) - owed };
}

/** Cheques that outlived their transactions, cleared since or not. */
function closedChequeAmount(db: DataSource, day: string): number {
  const cheques = db.values<[type: number, amount: number]>(
    `SELECT closed_link_txn_type, total(closed_link_txn_amount)
     FROM kb_cheque_status JOIN kb_closed_link_txn_table ON closed_link_txn_id = cheque_closed_txn_ref_id
     WHERE closed_link_txn_date <= ? GROUP BY 1`,
    upToDay(day),
  );
  return sumOf(cheques, ([type, amount]) => closedChequeDirection(type) * amount);
}

/** What the owner put in and took out. */
function addReduceAmounts(db: DataSource, day: string) {
  const adjusted = amountsByType(
    db,
    `SELECT bank_adj_type, total(bank_adj_amount) FROM kb_bank_adjustments WHERE bank_adj_date <= @end GROUP BY 1
     UNION ALL SELECT cash_adj_type, total(cash_adj_amount) FROM kb_cash_adjustments WHERE cash_adj_date <= @end GROUP BY 1`,
    day,
  );
  const takenOut = (type: number) => -adjusted(type) || 0;
  const movements = {
    addCashAmount: adjusted(Type.TXN_TYPE_CASH_ADJ_ADD),
    reduceCashAmount: takenOut(Type.TXN_TYPE_CASH_ADJ_REDUCE),
    addBankAmount: adjusted(Type.TXN_TYPE_BANK_ADJ_ADD_WITHOUT_CASH),
    reduceBankAmount: takenOut(Type.TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH),
  };
  return { ...movements, ownersEquity: sumOf(Object.values(movements), Number) };
}
