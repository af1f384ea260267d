/** How the numbers of a column are written. */
export const REPORT_FORMATS = ['money', 'qty', 'percent', 'date', 'text'] as const;
export type ReportFormat = (typeof REPORT_FORMATS)[number];

/** The core refuses a document with a longer text. */
export const REPORT_TEXT_LIMITS = { cell: 10_000, subtitleLine: 1000, filtersLine: 2000 } as const;

/** What an indented line of a statement begins with. Neither a page nor a workbook shows blanks there, so both move it in. */
export const INDENT = '    ';

/** Under this key, which is no column, a row says how it stands out: bold, or as the result of those above it. */
export const EMPHASIS = 'emphasis';
export type Emphasis = 'strong' | 'result';

export type ReportCell = string | number | null;
export type ReportRow = Record<string, ReportCell>;

export function isNumericFormat(format: ReportFormat | undefined): boolean {
  return format === 'money' || format === 'qty' || format === 'percent';
}
