import { formatCurrency } from '@shared/format/currency';
import { withoutDust } from '@shared/format/rounded-amounts';
import { formatPercentValue } from './cell-texts';

/** One figure of a report. Its labels are English, and looked up when they are shown. */
export interface ReportSummaryCard {
  label: string;
  /** For the summary line; documents take `label`. */
  short?: string;
  value: number;
  /** "currency" unless given. */
  format?: 'currency' | 'number' | 'percent';
  /** A short explanation, in the user's language. */
  caption?: string;
  /** A colour of the theme, such as "success.main". */
  color?: string;
  /** Red below 0 and green above. */
  accounting?: boolean;
  /** The column whose total repeats this figure. */
  totalField?: string;
  countsRows?: boolean;
  /** Printed, but never on the screen. */
  screenHidden?: boolean;
}

export type ReportTotals = Readonly<Record<string, number>>;

function cardInTotals({ totalField, countsRows, value }: ReportSummaryCard, totals: ReportTotals, rowCount: number) {
  return totalField ? totalField in totals : countsRows && value === rowCount;
}

/** The cards whose figures the grid does not show already. */
export const summaryLineCards = (
  cards: readonly ReportSummaryCard[],
  totals: ReportTotals | undefined,
  rowCount: number,
) => cards.filter((card) => !card.screenHidden && !cardInTotals(card, totals ?? {}, rowCount));

export function summaryValueText({ format, value }: ReportSummaryCard): string {
  if (format === 'percent') return formatPercentValue(value);
  return format === 'number' ? value.toLocaleString(undefined, { signDisplay: 'negative' }) : formatCurrency(value);
}

export function summaryValueColor({ accounting, value, color = 'text.primary' }: ReportSummaryCard): string {
  const amount = withoutDust(value);
  if (!accounting || amount === 0) return color;
  return amount < 0 ? 'error.main' : 'success.main';
}
