import { shiftDay } from '@shared/format/days';
import { Queries } from '@shared/settings/keys';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { Send } from './shop-year/shop';

/** An end that is left out is open. */
export interface Period {
  fromDate?: string;
  toDate?: string;
}

/** Figures that several reports give for one thing, by where each was read. */
type Same = (what: string, figures: Record<string, number>) => void;
type Check = (send: Send, period: Period, same: Same) => Promise<void>;

const LAST_DAY = '9999-12-31';

const sum = <Row>(rows: readonly Row[], figure: (row: Row) => number | null): number =>
  rows.reduce((total, row) => total + (figure(row) ?? 0), 0);

const SALES: readonly number[] = [Type.TXN_TYPE_SALE, Type.TXN_TYPE_SALE_RETURN];
const PURCHASES: readonly number[] = [Type.TXN_TYPE_PURCHASE, Type.TXN_TYPE_PURCHASE_RETURN];

const ofTypes = <Row extends { txnType: number }>(rows: readonly Row[], types: readonly number[]): Row[] =>
  rows.filter(({ txnType }) => types.includes(txnType));

const netOfReturns = (rows: readonly { txnType: number; total: number }[]): number =>
  sum(rows, ({ txnType, total }) =>
    txnType === Type.TXN_TYPE_SALE_RETURN || txnType === Type.TXN_TYPE_PURCHASE_RETURN ? -total : total,
  );

/** Balances that run along the same entries, one by one. */
function sameAlong(same: Same, what: string, ledgers: Record<string, readonly number[]>): void {
  const entries = Math.max(...Object.values(ledgers).map(({ length }) => length));
  for (let at = 0; at < entries; at++) {
    const figures = Object.entries(ledgers).map(([name, balances]) => [name, balances[at] ?? Number.NaN]);
    same(`${what} after entry ${at + 1}`, Object.fromEntries(figures));
  }
}

/** Oldest first, those of the period. */
const inPeriod = <Row extends { date: string }>(
  newestFirst: readonly Row[],
  { fromDate = '', toDate = LAST_DAY }: Period,
) => newestFirst.filter(({ date }) => date >= fromDate && date <= toDate).reverse();

const sheetOf = async (send: Send, period: Period) => (await send('REPORT_BALANCE_SHEET_GET', period)).rows[0]!;
const profitOf = async (send: Send, period: Period) => (await send('REPORT_PROFIT_LOSS_GET', period)).rows[0]!;

const checkBalanceSheet: Check = async (send, period, same) => {
  const sheet = await sheetOf(send, period);
  const toDate = sheet.asOfDate;
  const profit = await profitOf(send, { ...period, toDate });
  same('the sides of the balance sheet', { assets: sheet.assetsTotal, liabilities: sheet.liabilitiesTotal });
  const tax = (await send('REPORT_TAX_GET', { toDate })).summary;
  same('the tax of the balance sheet', {
    sheet: sheet.taxPayable - sheet.taxReceivable,
    report: tax.totalTaxIn - tax.totalTaxOut,
  });
  same('profit', { sheet: sheet.profitAmount, profitAndLoss: profit.netProfit });
  const stock = await send('REPORT_STOCK_SUMMARY_GET', { toDate });
  same('stock value', {
    sheet: sheet.inventoryClosingStock,
    profitAndLoss: profit.closingStockValue,
    summary: sum(stock.rows, (row) => row.stockValue),
  });
  const parties = (await send('REPORT_PARTY_GET', { toDate })).rows;
  same('receivable', { sheet: sheet.receivableAmount, parties: sum(parties, (row) => row.receivableBalance) });
  same('payable', { sheet: sheet.payableAmount, parties: sum(parties, (row) => row.payableBalance) });
};

const checkStock: Check = async (send, period, same) => {
  const details = (await send('REPORT_STOCK_DETAIL_GET', { ...period, showInactiveItems: true })).rows;
  for (const item of (await send('REPORT_STOCK_SUMMARY_GET', period)).rows) {
    same(`quantity of ${item.itemName}`, {
      summary: item.closingStock,
      moved: item.openingStock + item.stockIn - item.stockOut,
      detail: details.find(({ itemId }) => itemId === item.itemId)?.closingQty ?? 0,
    });
  }
};

/** What each party owes, and what was traded with it less the returns. */
const checkParties: Check = async (send, period, same) => {
  const traded = (await send('REPORT_SALE_PURCHASE_BY_PARTY_GET', period)).rows;
  const itemsTraded = (await send('REPORT_PARTY_BY_ITEM_GET', period)).rows;
  for (const party of (await send('REPORT_PARTY_GET', { toDate: period.toDate })).rows) {
    const { nameId, partyName } = party;
    const asked = { ...period, nameId };
    const ledger = await send('REPORT_PARTY_STATEMENT_GET', { ...asked, viewMode: 'accounting' });
    const statement = await send('REPORT_PARTY_STATEMENT_GET', asked);
    const last = statement.rows.at(-1);
    const all = (await send('REPORT_CUSTOM_GET', asked)).rows;
    const onPage = (await send('GET_NAME_TRANSACTIONS', nameId)).filter(({ txnTypeId }) => SALES.includes(txnTypeId));
    same(`what is open on sales to ${partyName}`, {
      page: sum(
        inPeriod(
          onPage.map((row) => ({ ...row, date: row.txnDate })),
          period,
        ),
        (row) => row.balanceColumn,
      ),
      allTransactions: sum(ofTypes(all, SALES), (row) => row.balance),
    });
    const profit = (await send('REPORT_PARTY_WISE_PL_GET', asked)).rows[0];
    const trade = traded.find((row) => row.nameId === nameId);
    same(`sales to ${partyName}`, {
      report: netOfReturns((await send('REPORT_SALE_GET', asked)).rows),
      chart: sum((await send('REPORT_SALE_GRAPH_GET', asked)).rows, (row) => row.amount),
      allTransactions: netOfReturns(ofTypes(all, SALES)),
      statement: statement.summary.totalSale,
      profit: profit?.totalSaleAmount ?? 0,
      byParty: trade?.saleAmount ?? 0,
    });
    same(`purchases from ${partyName}`, {
      report: netOfReturns((await send('REPORT_PURCHASE_GET', asked)).rows),
      allTransactions: netOfReturns(ofTypes(all, PURCHASES)),
      statement: statement.summary.totalPurchase,
      byParty: trade?.purchaseAmount ?? 0,
    });
    same(`goods sold to ${partyName}`, {
      byParty: itemsTraded.find((row) => row.nameId === nameId)?.saleAmount ?? 0,
      byItem: sum((await send('REPORT_ITEM_BY_PARTY_GET', asked)).rows, (row) => row.saleAmount),
      byCategory: sum(
        (await send('REPORT_ITEM_CATEGORY_SALE_PURCHASE_GET', { ...asked, includeUncategorized: true })).rows,
        (row) => row.saleAmount,
      ),
    });
    const entered = new Set(ledger.rows.map(({ txnId }) => txnId));
    sameAlong(same, `balance of ${partyName}`, {
      ledger: ledger.rows.map((row) => row.runningBalance ?? Number.NaN),
      statement: statement.rows
        .filter(({ txnId }) => entered.has(txnId))
        .map((row) => (row.receivableBalance ?? 0) - (row.payableBalance ?? 0)),
    });
    same(`balance of ${partyName}`, {
      list: party.amount,
      closing: ledger.summary.closingBalance,
      debitLessCredit: ledger.summary.totalDebit - ledger.summary.totalCredit,
      lastRow: (last?.receivableBalance ?? 0) - (last?.payableBalance ?? 0),
    });
  }
};

const checkMoney: Check = async (send, period, same) => {
  const sheet = await sheetOf(send, { toDate: period.toDate ?? LAST_DAY });
  const flow = (await send('REPORT_CASHFLOW_GET', period)).data;
  same('cash in hand', {
    sheet: sheet.cashInHand,
    closing: flow.closingBalance,
    lastRow: flow.transactions.at(-1)?.running ?? flow.openingBalance,
    totals: flow.openingBalance + flow.totalCashIn - flow.totalCashOut,
  });
  let inTill = 0;
  const ledger = (await send('CASH_IN_HAND_GET_TXNS', { pageSize: 0 })).rows.toReversed().map((row) => {
    inTill += row.out ? -row.amount : row.amount;
    return { ...row, inTill };
  });
  // A transfer between parties leaves the cash as it was, and is not listed among its flows.
  const flows = inPeriod(ledger.filter(({ p2pTxnId }) => !p2pTxnId).reverse(), period);
  sameAlong(same, 'cash in hand', {
    ledger: flows.map((row) => row.inTill),
    cashFlow: flow.transactions.map(({ running }) => running),
  });
  for (const bank of sheet.banks) {
    const { rows, summary: statement } = await send('REPORT_BANK_STATEMENT_GET', { ...period, bankId: bank.id });
    sameAlong(same, `balance of ${bank.name}`, {
      ledger: inPeriod(await send('BANK_TRANSACTIONS_GET_LIST', bank.id), period).map((row) => row.runningBalance),
      statement: rows.flatMap((row) => (row.kind === 'balanceForward' || row.balance === null ? [] : row.balance)),
    });
    same(`balance of ${bank.name}`, {
      sheet: bank.amount,
      closing: statement.closingBalance,
      totals: statement.openingBalance + statement.totalDeposit - statement.totalWithdrawal,
    });
  }
  const accounts = await send('LOAN_ACCOUNT_GET_LIST');
  for (const { id, name, amount } of sheet.loans) {
    const statement = await send('REPORT_LOAN_STATEMENT_GET', { ...period, loanAccountId: id });
    same(`balance of ${name}`, {
      sheet: amount,
      statement: statement.periodEndBalance,
      lastRow: statement.rows.at(-1)?.balance ?? statement.periodStartBalance,
      ...(!period.toDate && { account: accounts.find(({ accountId }) => accountId === id)!.currentBalance }),
    });
  }
};

const checkTax: Check = async (send, period, same) => {
  const byName = (await send('REPORT_TAX_GET', period)).summary;
  const byRate = (await send('REPORT_TAX_RATE_GET', period)).summary;
  const summary = (await send('REPORT_GSTR3_GET', period)).rows;
  const gstr3 = (wanted: string) => summary.find(({ id }) => id === wanted)!.total;
  const profit = await profitOf(send, period);
  const [owed, claimed] = [profit.payableTax, profit.receivableTax];
  same('tax owed', { profit: owed, byName: byName.totalTaxIn, byRate: byRate.totalTaxIn, gstr3: gstr3('Output tax') });
  same('tax claimed back', {
    profit: claimed,
    byName: byName.totalTaxOut,
    byRate: byRate.totalTaxOut,
    gstr3: gstr3('Input tax credit'),
  });
  same('tax due', { profit: owed - claimed, gstr3: gstr3('Net tax payable') });

  const yearly = (await send('REPORT_GSTR9_GET', period)).rows;
  const ofYears = (head: string) => sum(yearly, (row) => (row.headDescription === head ? row.totalTax : 0));
  const ofDocuments = (rows: readonly { cgst: number; sgst: number; igst: number }[]) =>
    sum(rows, (row) => row.cgst + row.sgst + row.igst);
  same('tax on sales', {
    gstr1: ofDocuments((await send('REPORT_GSTR1_GET', period)).rows),
    gstr4: sum((await send('REPORT_GSTR4_GET', period)).rows, (row) => row.taxPayable),
    gstr9: ofYears('Outward supplies'),
    gstr9a: sum((await send('REPORT_GSTR9A_GET', period)).rows, (row) => row.taxAmount),
  });
  same('tax on purchases', {
    gstr2: ofDocuments((await send('REPORT_GSTR2_GET', period)).rows),
    gstr9: ofYears('Inward supplies'),
  });
};

const checkTrade: Check = async (send, period, same) => {
  const { fromDate = '', toDate = '' } = period;
  const profit = await profitOf(send, period);
  const byParty = (await send('REPORT_SALE_PURCHASE_BY_PARTY_GET', period)).rows;
  const byGroup = (await send('REPORT_PARTY_GROUP_SALE_PURCHASE_GET', period)).rows;
  const dayBook = (await send('REPORT_DAYBOOK_GET', period)).rows;
  const all = (await send('REPORT_CUSTOM_GET', period)).rows;
  same('sales', {
    report: netOfReturns((await send('REPORT_SALE_GET', period)).rows),
    dashboard: (await send('GET_SALE_DETAILS', fromDate, toDate)).totalSaleAmount,
    graph: sum((await send('REPORT_SALE_GRAPH_GET', period)).rows, (row) => row.amount),
    profitAndLoss: profit.totalSale,
    byParty: sum(byParty, (row) => row.saleAmount),
    byGroup: sum(byGroup, (row) => row.saleAmount),
    dayBook: netOfReturns(ofTypes(dayBook, SALES)),
    allTransactions: netOfReturns(ofTypes(all, SALES)),
    gstr1: sum((await send('REPORT_GSTR1_GET', period)).rows, (row) => row.invoiceValue),
  });
  same('purchases', {
    report: netOfReturns((await send('REPORT_PURCHASE_GET', period)).rows),
    dashboard: (await send('GET_PURCHASE_AMOUNT', fromDate, toDate)).totalAmount,
    profitAndLoss: profit.totalPurchase,
    byParty: sum(byParty, (row) => row.purchaseAmount),
    byGroup: sum(byGroup, (row) => row.purchaseAmount),
    dayBook: netOfReturns(ofTypes(dayBook, PURCHASES)),
    allTransactions: netOfReturns(ofTypes(all, PURCHASES)),
    gstr2: sum((await send('REPORT_GSTR2_GET', period)).rows, (row) => row.invoiceValue),
  });
  const { data: printed } = await send('GET_PRINT_CENTER_TRANSACTIONS', { ...period, txnType: Type.TXN_TYPE_SALE });
  const soldOn = ofTypes(all, [Type.TXN_TYPE_SALE]);
  same('what is open on sales', {
    printCenter: sum(printed, (row) => row.balance),
    allTransactions: sum(soldOn, (row) => row.balance),
  });
  same('what was received for sales', {
    printCenter: sum(printed, (row) => row.received),
    allTransactions: sum(soldOn, (row) => row.received),
  });
  const bills = (await send('REPORT_BILL_WISE_PL_GET', period)).rows;
  const returned = new Set(
    ofTypes((await send('REPORT_SALE_GET', period)).rows, [Type.TXN_TYPE_SALE_RETURN]).map(({ nameId }) => nameId),
  );
  for (const { nameId, partyName, profitAmount } of (await send('REPORT_PARTY_WISE_PL_GET', period)).rows) {
    if (returned.has(nameId)) continue;
    const byBill = sum(bills, (bill) => (bill.nameId === nameId ? bill.profitAmount : 0));
    same(`profit on ${partyName}`, { byParty: profitAmount, byBill });
  }
  same('the lines of sales', {
    byParty: sum((await send('REPORT_PARTY_BY_ITEM_GET', period)).rows, (row) => row.saleAmount),
    byItem: sum((await send('REPORT_ITEM_BY_PARTY_GET', period)).rows, (row) => row.saleAmount),
  });
};

const checkExpensesAndIncome: Check = async (send, period, same) => {
  const { fromDate = '', toDate = '' } = period;
  const profit = await profitOf(send, period);
  const loanCosts = profit.loanInterestExpense + profit.loanProcessingFeeExpense + profit.loanChargesExpense;
  const all = (await send('REPORT_CUSTOM_GET', { ...period, txnType: Type.TXN_TYPE_EXPENSE })).rows;
  same('expenses with the costs of loans', {
    profitAndLoss: profit.totalExpenseAmount + loanCosts,
    dashboard: (await send('GET_EXPENSE_DETAILS', fromDate, toDate)).totalAmount + loanCosts,
    list: (await send('REPORT_EXPENSE_GET', period)).summary.totalAmount,
    byCategory: sum((await send('REPORT_EXPENSE_CATEGORY_GET', period)).rows, (row) => row.amount),
    graph: sum((await send('REPORT_EXPENSE_GRAPH_GET', period)).rows, (row) => row.amount),
    allTransactions: sum(all, (row) => row.total),
  });
  same('other income', {
    profitAndLoss: profit.otherIncomeAmount,
    dashboard: (await send('GET_OTHER_INCOME_AMOUNT', fromDate, toDate)).totalAmount,
    list: (await send('REPORT_OTHER_INCOME_GET', period)).summary.totalAmount,
    byCategory: sum((await send('REPORT_INCOME_CATEGORY_GET', period)).rows, (row) => row.amount),
  });
};

/** These figures of the dashboard take no period: they count everything that is entered. */
const checkDashboard: Check = async (send, period, same) => {
  if (period.toDate) return;
  const sheet = await sheetOf(send, { toDate: LAST_DAY });
  const [[, received], [, paid]] = await send('GET_OPEN_CHEQUE_DETAILS');
  same('cash', { sheet: sheet.cashInHand, dashboard: await send('GET_CASH_IN_HAND_AMOUNT') });
  same('to receive', { sheet: sheet.receivableAmount, dashboard: (await send('GET_RECEIVABLE_AMOUNT')).totalAmount });
  same('to pay', { sheet: sheet.payableAmount, dashboard: (await send('GET_PAYABLE_AMOUNT')).totalAmount });
  same('open cheques received', { sheet: sheet.undepositedChequeAmount, dashboard: received });
  same('open cheques paid', { sheet: sheet.unwithdrawnChequeAmount, dashboard: paid });
};

const CHECKS = [
  checkDashboard,
  checkBalanceSheet,
  checkStock,
  checkParties,
  checkMoney,
  checkTax,
  checkTrade,
  checkExpensesAndIncome,
];

/**
 * Asks the reports of a period for every figure that more than one of them gives, and answers in words where they
 * differ: an empty list is the good answer. It needs requests alone, so it serves for any company, also a running one.
 */
export async function reportDisagreements(send: Send, period: Period = {}): Promise<string[]> {
  const found: string[] = [];
  const { data: decimals } = await send('SETTINGS_GET_BY_KEY', Queries.SETTING_AMOUNT_DECIMAL);
  // A figure that is shown exactly may carry the dust of many bills.
  const lessThanShows = 0.5 / 10 ** Number(decimals ?? 2) + 1e-4;
  const same: Same = (what, figures) => {
    const values = Object.values(figures);
    if (Math.max(...values) - Math.min(...values) < lessThanShows) return;
    found.push(`${what}, ${period.fromDate ?? '…'} to ${period.toDate ?? '…'}: ${JSON.stringify(figures)}`);
  };
  for (const check of CHECKS) await check(send, period, same);
  return found;
}

/** All time, and for every so many days after the first: all up to that day, the day alone, and the weeks before it. */
export function periodsFrom(firstDay: string, days: number, every: number): Period[] {
  const periods: Period[] = [{}, { fromDate: shiftDay(firstDay, Math.floor(days / 2)) }];
  for (let passed = 0; passed <= days; passed += every) {
    const toDate = shiftDay(firstDay, passed);
    periods.push({ toDate }, { fromDate: toDate, toDate }, { fromDate: shiftDay(toDate, -45), toDate });
  }
  return periods;
}
