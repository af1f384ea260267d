import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { WITHHELD_LINE_TAX } from '@main/repositories/items/line-amounts';
import type { StockCounter } from '@main/repositories/items/stock/movements';
import { getProfitAndLossStockValues, type ProfitAndLossStock } from '@main/repositories/items/stock/valuation';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { todayYmd } from '@shared/format/days';
import { sumOf } from '@shared/format/lenient-numbers';
import { ItemType } from '@shared/items/item-types';
import { LoanTxnType } from '@shared/loans/loan-rules';
import type { ProfitAndLossData } from '@shared/reports/rows/profit';
import { ExpenseCatergoryType } from '@shared/vocabulary/expense-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { buildDateRangeClause, txnClause } from './rules/clauses';
import { LINE_TAX } from './rules/columns';
import { type Period, type Query, ymdOf } from './rules/query';
import { payableTax, receivableTax, TAXED_TYPES } from './rules/tax-sides';
import { SALE_PURCHASE_TYPES } from './rules/trade';

/** The opening stock of a period without a first day is that of the day before this one. */
const EARLIEST_FIRST_DAY = '1970-01-02';

const TOTALLED_TYPES = [
  ...SALE_PURCHASE_TYPES,
  Type.TXN_TYPE_OTHER_INCOME,
  Type.TXN_TYPE_CASHIN,
  Type.TXN_TYPE_CASHOUT,
];

type Figures = Omit<ProfitAndLossData, 'grossProfit' | 'netProfit'>;
type Sums = Record<'cash' | 'balance', number>;

export const loadProfitAndLossWithStock = (db: DataSource, period: Period, count?: StockCounter): ProfitAndLossData =>
  loadProfitAndLoss(db, period, loadStockValues(db, period, count));

/** With the given values of the stock. Of all firms and all users, whatever the status of a transaction. */
export function loadProfitAndLoss(
  db: DataSource,
  period: Period,
  stock: Omit<ProfitAndLossStock, 'items'>,
): ProfitAndLossData {
  const { roundAmount } = reportRounding(db);
  const figures: Figures = {
    ...transactionFigures(db, period, roundAmount),
    ...expenseFigures(db, period, roundAmount),
    ...loanCosts(db, period),
    ...getTotalTaxAmount(db, { ...period, firmId: 0 }),
    openingStockValue: roundAmount(stock.openingStockValue),
    closingStockValue: roundAmount(stock.closingStockValue),
  };
  return { ...figures, ...computeProfitAndLoss(figures, roundAmount) };
}

function computeProfitAndLoss(figures: Figures, round: (amount: number) => number) {
  const trade = figures.totalSale - figures.totalPurchase + figures.closingStockValue - figures.openingStockValue;
  const tax = figures.receivableTax - figures.payableTax;
  const discounts = figures.paymentOutDiscountAmount - figures.paymentInDiscountAmount;
  const loans = figures.loanProcessingFeeExpense + figures.loanInterestExpense + figures.loanChargesExpense;
  const grossProfit = round(trade + tax + discounts - figures.directExpenseAmount);
  return {
    grossProfit,
    netProfit: round(grossProfit - figures.indirectExpenseAmount + figures.otherIncomeAmount - loans),
  };
}

function transactionFigures(db: DataSource, period: Period, round: (amount: number) => number) {
  const groups = db.all<Sums & { type: number; discount: number }>(
    `SELECT txn_type AS type, total(txn_cash_amount) AS cash, total(txn_balance_amount) AS balance,
       total(txn_discount_amount) AS discount
     FROM kb_transactions AS t WHERE txn_type IN (${TOTALLED_TYPES}) ${txnClause(period)} GROUP BY 1`,
    period,
  );
  const ofType = (wanted: number) => groups.filter(({ type }) => type === wanted);
  const total = (type: number) => sumOf(ofType(type), ({ cash, balance }) => round(cash) + round(balance));
  const discount = (type: number) => sumOf(ofType(type), (group) => round(group.discount));
  return {
    saleAmount: total(Type.TXN_TYPE_SALE),
    saleReturnAmount: total(Type.TXN_TYPE_SALE_RETURN),
    saleDiscount: discount(Type.TXN_TYPE_SALE),
    totalSale: total(Type.TXN_TYPE_SALE) - total(Type.TXN_TYPE_SALE_RETURN),
    purchaseAmount: total(Type.TXN_TYPE_PURCHASE),
    purchaseReturnAmount: total(Type.TXN_TYPE_PURCHASE_RETURN),
    purchaseDiscount: discount(Type.TXN_TYPE_PURCHASE),
    totalPurchase: total(Type.TXN_TYPE_PURCHASE) - total(Type.TXN_TYPE_PURCHASE_RETURN),
    otherIncomeAmount: total(Type.TXN_TYPE_OTHER_INCOME),
    paymentInDiscountAmount: discount(Type.TXN_TYPE_CASHIN),
    paymentOutDiscountAmount: discount(Type.TXN_TYPE_CASHOUT),
  };
}

function expenseFigures(db: DataSource, period: Period, round: (amount: number) => number) {
  const groups = db.all<Sums & { isIndirect: number }>(
    `SELECT name_expense_type IS '${ExpenseCatergoryType.INDIRECT_EXPENSE}' AS isIndirect,
       total(txn_cash_amount) AS cash, total(txn_balance_amount) AS balance
     FROM kb_transactions AS t LEFT JOIN kb_names ON name_id = txn_category_id
     WHERE txn_type = ${Type.TXN_TYPE_EXPENSE} ${txnClause(period)} GROUP BY name_expense_type`,
    period,
  );
  const total = ({ cash, balance }: Sums) => round(cash) + round(balance);
  const direct = sumOf(groups, (group) => (group.isIndirect ? 0 : total(group)));
  const indirect = sumOf(groups, (group) => (group.isIndirect ? total(group) : 0));
  return { directExpenseAmount: direct, indirectExpenseAmount: indirect, totalExpenseAmount: direct + indirect };
}

const loanCosts = (db: DataSource, period: Period) =>
  db.get<Pick<Figures, 'loanProcessingFeeExpense' | 'loanInterestExpense' | 'loanChargesExpense'>>(
    `SELECT total(principal_amount) FILTER (WHERE loan_txn_type = ${LoanTxnType.PROCESSING_FEE}) AS loanProcessingFeeExpense,
       total(interest_amount) FILTER (WHERE loan_txn_type = ${LoanTxnType.EMI}) AS loanInterestExpense,
       total(principal_amount) FILTER (WHERE loan_txn_type = ${LoanTxnType.CHARGE}) AS loanChargesExpense
     FROM loan_transactions AS t WHERE TRUE ${buildDateRangeClause(period)}`,
    period,
  )!;

/** What is owed to the state and what can be claimed back, of the tax on whole bills and that on their lines. */
export function getTotalTaxAmount(
  db: DataSource,
  query: Query<'firmId'>,
): Pick<Figures, 'receivableTax' | 'payableTax'> {
  const taxed = `txn_type IN (${TAXED_TYPES}) ${txnClause(query, 'firmId')}`;
  const billTax = orZero('txn_tax_amount');
  return db.get<Pick<Figures, 'receivableTax' | 'payableTax'>>(
    `SELECT total(receivable) AS receivableTax, total(payable) AS payableTax FROM (
       SELECT total(${receivableTax(billTax, 'txn_itc_applicable')}) AS receivable, total(${payableTax(billTax)}) AS payable
       FROM kb_transactions AS t WHERE ${taxed}
       UNION ALL
       SELECT total(${receivableTax(LINE_TAX, 'lineitem_itc_applicable')}), total(${payableTax(LINE_TAX, WITHHELD_LINE_TAX)})
       FROM kb_transactions AS t JOIN kb_lineitems ON lineitem_txn_id = txn_id WHERE ${taxed})`,
    query,
  )!;
}

/** What the products are worth before the period and at its end, unrounded. */
export function loadStockValues(
  db: DataSource,
  { fromDate, toDate }: Period,
  count?: StockCounter,
): ProfitAndLossStock {
  const products = db.values<[number]>(
    `SELECT item_id FROM kb_items WHERE item_type = ${ItemType.ITEM_TYPE_INVENTORY}`,
  );
  return getProfitAndLossStockValues(
    db,
    fromDate || EARLIEST_FIRST_DAY,
    toDate || lastStockDay(db),
    products.flat(),
    count,
  );
}

/** A period without an end counts documents dated ahead, so it has to count their goods too. */
function lastStockDay(db: DataSource): string {
  const lastDates = db.values<[string | null]>(
    'SELECT max(txn_date) FROM kb_transactions UNION ALL SELECT max(item_adj_date) FROM kb_item_adjustments',
  );
  return [todayYmd(), ...lastDates.flat().map(ymdOf)].sort().at(-1)!;
}
