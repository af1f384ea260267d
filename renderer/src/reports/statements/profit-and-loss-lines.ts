import { drillLink } from '@renderer/foundation/reports/report-links';
import type { ProfitAndLossData } from '@shared/reports/rows/profit';
import { ExpenseCatergoryTypeConsts as ExpenseType } from '@shared/vocabulary/expense-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { nonZeroLines } from './statement-lines';

/** The reports that the figures come from, each with the filters that narrow it to the figure. */
const TARGETS = {
  sale: ['/reports/sale'],
  purchase: ['/reports/purchase'],
  saleReturn: ['/reports/custom', { txnType: Type.TXN_TYPE_SALE_RETURN }],
  purchaseReturn: ['/reports/custom', { txnType: Type.TXN_TYPE_PURCHASE_RETURN }],
  directExpense: ['/reports/expense', { expenseType: ExpenseType.DIRECT_EXPENSE }],
  indirectExpense: ['/reports/expense', { expenseType: ExpenseType.INDIRECT_EXPENSE }],
  otherIncome: ['/reports/other-income'],
  loan: ['/reports/loan-statement'],
} as const;

type Source = keyof typeof TARGETS;

export function statementLineLink(source: Source, query: URLSearchParams): string {
  const [route, fixed] = TARGETS[source];
  return drillLink(route, query, [], fixed);
}

export interface ProfitAndLossLine {
  label: string;
  kind: 'line' | 'heading' | 'subtotal' | 'result';
  /** As the core sends it, whatever the sign. */
  amount: number;
  /** Whether a line adds to the result or takes from it. */
  sign?: 1 | -1;
  indent?: boolean;
  source?: Source;
}
type Line = ProfitAndLossLine;

const signed =
  (sign: 1 | -1) =>
  (label: string, amount: number, source?: Source): Line => ({ label, kind: 'line', sign, amount, source });
const plus = signed(1);
const minus = signed(-1);

const subtotal = (label: string, amount: number): Line => ({ label, kind: 'subtotal', amount });

const result = (profit: string, loss: string, amount: number): Line => ({
  label: amount < 0 ? loss : profit,
  kind: 'result',
  amount,
});

const under = (label: string, lines: Line[]): Line[] => [
  { label, kind: 'heading', amount: 0 },
  ...lines.map((line) => ({ ...line, indent: true })),
];

export const netSales = (data: ProfitAndLossData): number => data.saleAmount - data.saleReturnAmount;
export const netPurchases = (data: ProfitAndLossData): number => data.purchaseAmount - data.purchaseReturnAmount;

const tradingLines = (data: ProfitAndLossData): Line[] => [
  plus('Sale (+)', data.saleAmount, 'sale'),
  minus('Credit Note (-)', data.saleReturnAmount, 'saleReturn'),
  subtotal('Net Sales', netSales(data)),
  ...under('Cost of Goods Sold', [
    minus('Opening Stock (-)', data.openingStockValue),
    minus('Purchase (-)', data.purchaseAmount, 'purchase'),
    plus('Debit Note (+)', data.purchaseReturnAmount, 'purchaseReturn'),
    plus('Closing Stock (+)', data.closingStockValue),
    subtotal('Total Cost of Goods Sold (-)', data.openingStockValue + netPurchases(data) - data.closingStockValue),
  ]),
  ...nonZeroLines(plus('Payment-out Discount (+)', data.paymentOutDiscountAmount)),
  ...under('Direct Expenses (-)', [
    minus('Other Direct Expenses (-)', data.directExpenseAmount, 'directExpense'),
    minus('Payment-in Discount (-)', data.paymentInDiscountAmount),
  ]),
  ...nonZeroLines(minus('Tax Payable (-)', data.payableTax), plus('Tax Receivable (+)', data.receivableTax)),
  result('Gross Profit', 'Gross Loss', data.grossProfit),
];

const incomeLines = (data: ProfitAndLossData): Line[] => [
  plus('Other Income (+)', data.otherIncomeAmount, 'otherIncome'),
  ...under('Indirect Expenses (-)', [
    minus('Other Expense', data.indirectExpenseAmount, 'indirectExpense'),
    minus('Loan Interest Expense', data.loanInterestExpense, 'loan'),
    minus('Loan Processing Fee Expense', data.loanProcessingFeeExpense, 'loan'),
    minus('Loan Charges Expense', data.loanChargesExpense, 'loan'),
  ]),
  result('Net Profit', 'Net Loss', data.netProfit),
];

export const buildProfitAndLossStatement = (data: ProfitAndLossData) => [
  { title: 'Trading Account', lines: tradingLines(data) },
  { title: 'Income Statement', lines: incomeLines(data) },
];
