import { uiDate } from '@renderer/foundation/reports/cell-texts';
import { normalizeYmd, periodRange } from '@renderer/foundation/reports/report-periods';
import { PARTY_TXN_PERIODS, txnInDateRange } from '@renderer/foundation/transactions/row-filters';
import { sumOf } from '@shared/format/lenient-numbers';
import { searchedAmount } from '@shared/format/plain-numbers';
import { roundToCents } from '@shared/format/rounded-amounts';
import type {
  ExpenseCategoryRow,
  ExpenseItemRow,
  ExpenseListRow,
  ExpenseLoanRow,
} from '@shared/ipc/operations/expenses';
import { nameMatches } from '../names';

const CANCELLED = 4;

export type Txns = readonly ExpenseListRow[];

/** A row of the list at the left. */
export interface NamedRow {
  key: string;
  name: string;
  amount: number;
}

export interface CategoryListRow extends NamedRow {
  category?: ExpenseCategoryRow;
  loan?: ExpenseLoanRow;
}

export const categoryKey = (nameId: number): string => `cat-${nameId}`;

export const categoryListRows = (
  categories: readonly ExpenseCategoryRow[],
  loans: readonly ExpenseLoanRow[],
): CategoryListRow[] => [
  ...categories.map((category) => ({
    key: categoryKey(category.nameId),
    name: category.fullName,
    amount: category.amount,
    category,
  })),
  ...loans.map((loan) => ({ key: loan.id, name: loan.name, amount: loan.amount, loan })),
];

export const selectedOrFirst = <Row extends NamedRow>(rows: readonly Row[], wanted: string): Row | undefined =>
  rows.find(({ key }) => key === wanted) ?? rows[0];

export const rowTotal = ({ amount, balanceAmount }: ExpenseListRow): number => amount + balanceAmount;

export const txnsTotal = (rows: Txns): number => roundToCents(sumOf(rows, rowTotal));

export const rowsForCategory = (rows: Txns, categoryId?: number): Txns =>
  rows.filter((row) => row.categoryId === categoryId && row.txnStatus !== CANCELLED);

export function rowsForItem(rows: Txns, item?: ExpenseItemRow): Txns {
  const ids = new Set(item?.txnIds);
  return rows.filter(({ txnId, txnStatus }) => ids.has(txnId) && txnStatus !== CANCELLED);
}

export const txnsInRange = (rows: Txns, from: string, to: string): Txns =>
  rows.filter(({ date }) => txnInDateRange(date, from, to));

export function txnMatchesSearch(row: ExpenseListRow, search: string): boolean {
  if (search.trim() === '') return true;
  const { date, categoryName, partyName, description, refNumber, paymentTypeName } = row;
  const total = searchedAmount(rowTotal(row));
  return [uiDate(date), date, categoryName, partyName, description, total, refNumber, paymentTypeName].some((text) =>
    nameMatches(text, search),
  );
}

/** The period that the address asks for, with its days. */
export function allTabRange(asked: { period: string; from: string; to: string }, now = new Date()) {
  const period = PARTY_TXN_PERIODS.find((period) => period === asked.period) ?? 'allTime';
  if (period === 'custom') return { period, from: normalizeYmd(asked.from), to: normalizeYmd(asked.to) };
  const { fromDate, toDate } = periodRange(period, now);
  return { period, from: fromDate, to: toDate };
}
