import type { ReportFormat, ReportSummaryLine } from './report-document';

const decimals = (least: number, most: number, useGrouping = true) =>
  new Intl.NumberFormat('en-US', {
    minimumFractionDigits: least,
    maximumFractionDigits: most,
    useGrouping,
    signDisplay: 'negative',
  });

const amounts = decimals(2, 2);
const percentages = decimals(2, 2, false);
const quantities = Array.from({ length: 6 }, (_, most) => decimals(0, most));

/** An amount as reports write it: 1,234.50. */
export const fmtNumber = (value: number): string => amounts.format(value);

export const fmtPercent = (value: number): string => `${percentages.format(value)}%`;

/** A quantity without trailing zeros: 1,234.5. */
export const fmtQty = (value: number, mostDecimals = 5): string =>
  (quantities[mostDecimals] ?? decimals(0, mostDecimals)).format(value);

export function fmtCell(value: number, format: ReportFormat | undefined): string {
  if (format === 'qty') return fmtQty(value);
  return format === 'percent' ? fmtPercent(value) : fmtNumber(value);
}

export function formatSummaryValue({ value, format }: ReportSummaryLine): string {
  if (format === 'number') return fmtQty(value);
  return format === 'percent' ? fmtPercent(value) : fmtNumber(value);
}
