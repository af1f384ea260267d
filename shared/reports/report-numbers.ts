import { fmtNumber, fmtPercent, fmtQty } from '../format/plain-numbers';
import type { ReportFormat } from './report-cells';
import type { ReportSummaryEntry } from './report-document';

export function fmtCell(value: number, format: ReportFormat | undefined): string {
  if (format === 'qty') return fmtQty(value);
  return format === 'percent' ? fmtPercent(value) : fmtNumber(value);
}

export function formatSummaryValue({ value, format }: ReportSummaryEntry): string {
  if (format === 'number') return fmtQty(value);
  return format === 'percent' ? fmtPercent(value) : fmtNumber(value);
}
