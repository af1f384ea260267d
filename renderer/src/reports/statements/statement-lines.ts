import { moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { EMPHASIS, type Emphasis, INDENT } from '@shared/reports/report-cells';

type Lookup = (english: string) => string;

/** A closing "(+)" or "(-)" tells how the amount bears on the result, and is the same in every language. */
export function translateEffectLabel(label: string, text: Lookup): string {
  const [, words, mark] = /^(.*?)\s*(\([+-]\))$/.exec(label) ?? [];
  return mark ? `${text(words!)} ${mark}` : text(label);
}

export const nonZeroLines = <Line extends { amount: number }>(...lines: Line[]): Line[] =>
  lines.filter(({ amount }) => amount !== 0);

/** The columns of a printed statement, after the one that names its half. */
export const LINE_COLUMNS = [textCol('particulars', 'Particulars', { width: 320 }), moneyCol('amount', 'Amount')];

/** A line of the printed statement, which stands out as on the screen. */
export const lineCells = (
  { kind, amount }: { kind: string; amount: number },
  label: string,
  emphasis?: Emphasis,
  isIndented?: boolean,
) => ({
  [EMPHASIS]: emphasis,
  particulars: isIndented ? INDENT + label : label,
  amount: kind === 'heading' ? '' : amount,
});
