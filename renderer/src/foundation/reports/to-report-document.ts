import { formatDate, formatDateTime } from '@renderer/foundation/dates/day-keys';
import { type GridColumn, isControlField } from '@renderer/foundation/grid/grid-column';
import { sumOf } from '@shared/format/lenient-numbers';
import { getCurrencySymbol, roundOffToDecimal } from '@shared/format/my-double';
import { QUANTITY_PLACES } from '@shared/format/plain-numbers';
import {
  EMPHASIS,
  isNumericFormat,
  REPORT_TEXT_LIMITS,
  type ReportCell,
  type ReportRow,
} from '@shared/reports/report-cells';
import type { ReportDocument, ReportDocumentColumn, ReportSummaryEntry } from '@shared/reports/report-document';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { isBlank, uiDate } from './cell-texts';

/** A row of any shape: its fields are read by name. */
type Row = object;
const fieldOf = (row: Row, field: string): unknown => (row as Record<string, unknown>)[field];

interface AppliedFilter {
  label: string;
  value: unknown;
}

export interface ReportDocumentOptions {
  /** The title when absent. */
  reportName?: string;
  companyTitle?: string;
  /** Days "yyyy-mm-dd"; an empty one is an open end. */
  fromDate?: string;
  toDate?: string;
  /** The report is as of the last day instead of over a period. */
  asOf?: boolean;
  generatedAt?: string;
  currencySymbol?: string;
  /** The fields to add up, unless the screen gives `totals` of its own. */
  totalFields?: readonly string[];
  totals?: Record<string, number>;
  totalsLabel?: string;
  subtitleLines?: readonly string[];
  appliedFilters?: readonly AppliedFilter[];
  summary?: ReportSummaryEntry[];
}

const PLAIN_NUMBER = /^[+-]?\d+(\.\d+)?$/;

/** A finite number, or a text of a plain one: no exponent, no grouping. */
function finite(value: unknown): number | null {
  if (typeof value === 'number') return Number.isFinite(value) ? value : null;
  return typeof value === 'string' && PLAIN_NUMBER.test(value.trim()) ? Number(value) : null;
}

function isNumericColumn({ type, reportFormat }: GridColumn): boolean {
  return type === 'number' || isNumericFormat(reportFormat);
}

function exportableColumns(columns: readonly GridColumn[]): GridColumn[] {
  return columns.filter(({ field }) => field && !isControlField(field));
}

/** Calls a column's own function and gives nothing if it throws, so that one column cannot stop the report. */
function attempt(work: () => unknown): unknown {
  try {
    return work();
  } catch {
    return undefined;
  }
}

type ColumnFunction = (value: unknown, row: Row, column: GridColumn) => unknown;

/** The row's value of the column, through its value getter; the raw value when that fails. */
export function columnValue(column: GridColumn, row: Row): unknown {
  const raw = fieldOf(row, column.field);
  if (!column.valueGetter) return raw;
  try {
    return (column.valueGetter as ColumnFunction)(raw, row, column);
  } catch {
    return raw;
  }
}

function plainCell(value: unknown): ReportCell {
  if (value === null || value === undefined) return null;
  if (value instanceof Date) return formatDate(value);
  if (typeof value === 'boolean') return value ? 'Yes' : 'No';
  return typeof value === 'object' ? JSON.stringify(value) : String(value);
}

/** A cell as the screen shows it, but with numbers left as numbers. */
export function displayCell(column: GridColumn, row: Row, numeric = isNumericColumn(column)): ReportCell {
  const value = columnValue(column, row);
  if (typeof value === 'number') return finite(value);
  const number = numeric ? finite(value) : null;
  if (number !== null) return number;
  if (column.valueFormatter && value !== null && value !== undefined) {
    const shown = attempt(() => (column.valueFormatter as ColumnFunction)(value, row, column));
    if (shown !== null && shown !== undefined) return typeof shown === 'number' ? shown : String(shown);
  }
  return plainCell(value);
}

/** To the cent, or as fine as the company counts or a quantity is shown; what is no plain number counts as 0. */
function cellSum(rows: readonly Row[], cellOf: (row: Row) => unknown, column?: GridColumn): number {
  const places =
    column?.reportFormat === 'qty' ? QUANTITY_PLACES : Math.max(2, getUtilitySettings().getAmountDecimal());
  return roundOffToDecimal(
    sumOf(rows, (row) => finite(cellOf(row))),
    places,
  );
}

export function reportTotals(
  rows: readonly Row[],
  keys: readonly string[],
  columns: readonly GridColumn[] = [],
): Record<string, number> {
  const columnOf = (key: string) => columns.find(({ field }) => field === key);
  return Object.fromEntries(keys.map((key) => [key, cellSum(rows, (row) => fieldOf(row, key), columnOf(key))]));
}

/** What a document of the grid would carry as totals, so that screen and paper always agree. */
export function reportGridTotals(
  columns: readonly GridColumn[],
  rows: readonly Row[],
  totalFields: readonly string[] = [],
): Record<string, number> | undefined {
  const totalled = exportableColumns(columns).filter(({ field }) => totalFields.includes(field));
  if (totalled.length === 0) return undefined;
  return Object.fromEntries(
    totalled.map((column) => [column.field, cellSum(rows, (row) => displayCell(column, row, true), column)]),
  );
}

/** The item details of a long invoice would have the whole document refused. A pair of surrogates is not parted. */
const cut = (text: string, most: number): string =>
  text.length > most ? `${text.slice(0, most - 1).replace(/[\ud800-\udbff]$/, '')}…` : text;

function cellsOf(columns: readonly GridColumn[], row: Row, totalFields: readonly string[]): ReportRow {
  const emphasis = fieldOf(row, EMPHASIS);
  const cells: ReportRow = typeof emphasis === 'string' ? { [EMPHASIS]: emphasis } : {};
  for (const column of columns) {
    const isNumeric = isNumericColumn(column) || totalFields.includes(column.field);
    const cell = displayCell(column, row, isNumeric);
    cells[column.field] = typeof cell === 'string' ? cut(cell, REPORT_TEXT_LIMITS.cell) : cell;
  }
  return cells;
}

/** The usable ones of the totals a screen worked out itself. */
function pickColumns(totals: Record<string, number> = {}, columns: readonly GridColumn[]) {
  const kept = Object.entries(totals).filter(
    ([key, value]) => Number.isFinite(value) && columns.some(({ field }) => field === key),
  );
  return kept.length > 0 ? Object.fromEntries(kept) : undefined;
}

export function formatPeriodString(from = '', to = '', asOf = false): string {
  if (asOf && to) return `As of ${uiDate(to)}`;
  if (from && to) return `From ${uiDate(from)} to ${uiDate(to)}`;
  if (from) return `From ${uiDate(from)}`;
  return to ? `Up to ${uiDate(to)}` : 'All Time';
}

export function formatFiltersLine(filters: readonly AppliedFilter[]): string {
  return filters
    .filter(({ value }) => !isBlank(value))
    .map(({ label, value }) => `${label}: ${value}`)
    .join(' · ');
}

function documentColumn({ field, headerName, width, reportFormat }: GridColumn): ReportDocumentColumn {
  return {
    key: field,
    header: headerName || field,
    ...(width && { width: Math.min(60, Math.max(10, Math.round(width / 7))) }),
    ...(reportFormat && { format: reportFormat }),
  };
}

/** The finished report of a grid: every column, shown or hidden, with the rows as the screen shows them. */
export function toReportDocument(
  title: string,
  gridColumns: readonly GridColumn[],
  rows: readonly Row[],
  options: ReportDocumentOptions = {},
): ReportDocument {
  const { totalFields = [], totalsLabel, summary = [] } = options;
  const columns = exportableColumns(gridColumns);
  const data = rows.map((row) => cellsOf(columns, row, totalFields));
  const totalled = totalFields.filter((key) => columns.some(({ field }) => field === key));
  const totals =
    pickColumns(options.totals, columns) ?? (totalled.length > 0 ? reportTotals(data, totalled, columns) : undefined);
  const subtitleLines = (options.subtitleLines ?? [])
    .filter((text) => text !== '')
    .map((text) => cut(text, REPORT_TEXT_LIMITS.subtitleLine));
  const filtersLine = cut(formatFiltersLine(options.appliedFilters ?? []), REPORT_TEXT_LIMITS.filtersLine);
  return {
    reportName: options.reportName ?? title,
    firmName: options.companyTitle ?? '',
    period: formatPeriodString(options.fromDate, options.toDate, options.asOf),
    generatedAt: options.generatedAt ?? formatDateTime(new Date()),
    currencySymbol: options.currencySymbol ?? getCurrencySymbol(),
    columns: columns.map(documentColumn),
    data,
    ...(totals && { totals }),
    ...(totalsLabel && { totalsLabel }),
    ...(subtitleLines.length > 0 && { subtitleLines }),
    ...(filtersLine && { filtersLine }),
    ...(summary.length > 0 && { summary }),
  };
}
