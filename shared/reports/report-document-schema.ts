import { z } from 'zod';
import { money, text } from '../value-schemas';
import { REPORT_FORMATS, REPORT_TEXT_LIMITS, type ReportCell, type ReportRow } from './report-cells';

const KEY_LENGTH = 200;
const ENOUGH_FAULTS = 10;

const isRecord = (value: unknown): boolean => Object.prototype.toString.call(value) === '[object Object]';
const isCell = (value: unknown): value is ReportCell =>
  typeof value === 'string' ? value.length <= REPORT_TEXT_LIMITS.cell : value == null || Number.isFinite(value);

/** Checked by hand: a long report has millions of cells, for which the library's own rules take seconds. */
const reportRows = z
  .array(z.custom<ReportRow>())
  .max(200_000)
  .check(({ value: rows, issues }) => {
    const blame = (message: string, ...path: (string | number)[]) =>
      issues.push({ code: 'custom', input: undefined, message, path });
    for (const [index, row] of rows.entries()) {
      if (issues.length >= ENOUGH_FAULTS) return;
      if (!isRecord(row)) {
        blame('must be a record', index);
        continue;
      }
      for (const key of Object.keys(row)) {
        if (key.length > KEY_LENGTH) blame('has a key that is too long', index);
        else if (!isCell(row[key])) blame('must be a number, null or a text that is not too long', index, key);
      }
    }
  });

const key = text(KEY_LENGTH);

/** A finished report: the window has worked everything out, the core only lays it out on paper or in a worksheet. */
export const reportDoc = z.object({
  reportName: text(300),
  firmName: text(300).optional(),
  period: text(200).optional(),
  /** When the document was made, as the window words it. */
  generatedAt: text(100).optional(),
  currencySymbol: text(20).optional(),
  columns: z
    .array(
      z.object({
        key,
        header: text(300),
        /** In characters of a worksheet. */
        width: z.number().min(1).max(200).optional(),
        format: z.enum(REPORT_FORMATS).optional(),
      }),
    )
    .max(200),
  data: reportRows,
  totals: z.record(key, money).optional(),
  /** "Total" when absent. */
  totalsLabel: text(100).optional(),
  subtitleLines: z.array(text(REPORT_TEXT_LIMITS.subtitleLine)).max(20).optional(),
  filtersLine: text(REPORT_TEXT_LIMITS.filtersLine).optional(),
  summary: z
    .array(
      z.object({
        label: text(300),
        value: money,
        /** "currency" when absent. */
        format: z.enum(['currency', 'number', 'percent']).optional(),
      }),
    )
    .max(30)
    .optional(),
});
