import { hasWrong } from '@renderer/transactions/amounts/line-row';
import { roundAmount } from '@renderer/transactions/amounts/rounding';
import { toNum } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import { type ExpenseLineRow, type ExpenseLines, hasQuantity, isUsedRow } from './expense-lines';

/** An entry's lines, and its total as it was typed; that is empty while the lines say what the entry comes to. */
interface Entry {
  rows: ExpenseLines;
  amount: string;
}

const hasNoPrice = (line: ExpenseLineRow): boolean =>
  line.rate === 0 && line.discountPercent === 0 && line.discountAmount === 0 && !hasWrong(line);

/** The only line, for as long as it costs what was typed as the total, or has no price yet. */
function lineOfTotal({ rows, amount }: Entry): ExpenseLineRow | undefined {
  const [line, ...others] = rows.filter(isUsedRow);
  const isOpen = line && (amount !== '' || hasNoPrice(line));
  return isOpen && others.length === 0 ? line : undefined;
}

/** Whether the total is what the user types rather than the sum of the lines. */
export function totalIsTyped(entry: Entry): boolean {
  const used = entry.rows.filter(isUsedRow);
  return !(hasQuantity(used) || used.some(hasWrong)) || lineOfTotal(entry) !== undefined;
}

function lineWorth(line: ExpenseLineRow, total: number): ExpenseLineRow {
  if (line.quantity === 0) return line;
  const taxAmount = roundAmount((total * line.taxRate) / (100 + line.taxRate));
  return { ...line, rate: withoutDust(total - taxAmount) / line.quantity, taxAmount, total };
}

const withWorth = (rows: ExpenseLines, line: ExpenseLineRow | undefined, total: number): ExpenseLines =>
  line ? rows.map((row) => (row === line ? lineWorth(row, total) : row)) : rows;

/** The user types the total: it is the price of the only line. */
export const withTotal = (entry: Entry, amount: string): Entry => ({
  rows: withWorth(entry.rows, lineOfTotal(entry), toNum(amount)),
  amount,
});

function isRepriced(line: ExpenseLineRow, rows: ExpenseLines): boolean {
  const before = rows.find(({ id }) => id === line.id);
  if (before?.itemId !== line.itemId || before.itemName !== line.itemName) return false;
  return (['rate', 'discountPercent', 'discountAmount'] as const).some((figure) => before[figure] !== line[figure]);
}

/**
 * The user changes the lines. A typed total stays that of the only line, also with another item or quantity, until he
 * types a price or a discount, or adds a line: then it is left as the price of the first.
 */
export function withRows({ rows: before, amount }: Entry, rows: ExpenseLines): Entry {
  const isPriced = rows.some((row) => isRepriced(row, before));
  if (isPriced || !totalIsTyped({ rows, amount })) return { rows, amount: '' };
  return { rows: amount === '' ? rows : withWorth(rows, lineOfTotal({ rows, amount }), toNum(amount)), amount };
}
