import { moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { INDENT } from '@shared/reports/report-cells';

type Lookup = (english: string) => string;

/** A closing "(+)" or "(-)" tells how the amount bears on the result, and is the same in every language. */
export function translateEffectLabel(label: string, text: Lookup): string {
  const [, words, mark] = /^(.*?)\s*(\([+-]\))$/.exec(label) ?? [];
  return mark ? `${text(words!)} ${mark}` : text(label);
}

export const nonZeroLines = <Line extends { amount: number }>(...lines: Line[]): Line[] =>
  lines.filter(({ amount }) => amount !== 0);

export const statementColumns = [textCol('particulars', 'Particulars', { width: 320 }), moneyCol('amount', 'Amount')];

interface PrintedLine {
  particulars: string;
  amount: number | '';
  isStrong: boolean;
}

/** The name of a half of the statement, above its lines. */
export const printedTitle = (title: string): PrintedLine => ({ particulars: title, amount: '', isStrong: true });

export const printedLine = (
  { kind, amount }: { kind: string; amount: number },
  label: string,
  isIndented?: boolean,
): PrintedLine => ({
  particulars: isIndented ? INDENT + label : label,
  amount: kind === 'heading' ? '' : amount,
  isStrong: kind !== 'line',
});
