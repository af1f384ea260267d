import { escapeHtml } from '../format/html';
import { EMPHASIS, INDENT, type ReportCell } from './report-cells';
import { figureColumns, type ReportDocument, reportTotalsRow } from './report-document';
import { formatSummaryValue } from './report-numbers';
import { cellText, LONGEST_WHOLE_WORD, tableWidth } from './table-width';

/** Paper size and margins are the printer's; the header row repeats on every page, the totals do not. */
const STYLE = `
* { box-sizing: border-box; -webkit-print-color-adjust: exact; print-color-adjust: exact; }
body { margin: 0; padding: 20px; color: #000; background: #fff; font: 12px/1.4 Roboto, 'Segoe UI', Arial, 'Noto Sans Arabic', sans-serif; }
header { text-align: center; margin-bottom: 12px; }
.firm { font-size: 20px; font-weight: bold; }
h1 { margin: 4px 0; font-size: 16px; text-decoration: underline; }
.line { color: #555; }
.summary { margin: 0 auto 12px; }
.summary td { padding: 1px 8px; }
.summary td:first-child { color: #555; }
.data { width: 100%; border-collapse: collapse; }
.data th, .data td { padding: 4px 6px; text-align: left; vertical-align: top; }
.data .long { overflow-wrap: anywhere; }
.data .whole { white-space: nowrap; }
.data .indented { padding-left: 24px; }
.data thead th { background: #eee; }
.data tbody td { border-bottom: 1px solid #ddd; }
.data .strong td, .data .result td { font-weight: bold; }
.data .result { background: #eee; }
.data tfoot { display: table-row-group; font-weight: bold; background: #eee; }
tr { break-inside: avoid; }
.data .number, .summary .number { text-align: right; font-variant-numeric: tabular-nums; }
@media print { body { padding: 0; } }
`;

/** What fits between the margins of an A4 sheet, in pixels. */
const UPRIGHT_WIDTH = 718;
const LANDSCAPE_WIDTH = 1047;
/** The browser shrinks a printed page by up to this factor to fit; anything wider would be cut off. */
const SHRINKING = 1.4;

/** A wide table lies on its side, and a very wide one is printed smaller. */
function fitToPaper(document: ReportDocument): string {
  const { least, comfortable } = tableWidth(document);
  if (comfortable <= UPRIGHT_WIDTH) return '';
  const zoom = Math.min(1, (LANDSCAPE_WIDTH * SHRINKING) / least);
  return `@page { size: landscape; }${zoom < 1 ? ` @media print { .data { zoom: ${zoom.toFixed(2)}; } }` : ''}`;
}

const line = (text: string) => `<div class="line">${escapeHtml(text)}</div>`;

function metaLine({ period, currencySymbol, generatedAt, data }: ReportDocument): string {
  return [
    period && `Duration: ${period}`,
    currencySymbol && `Currency: ${currencySymbol}`,
    generatedAt && `Generated: ${generatedAt}`,
    `Records: ${data.length}`,
  ]
    .filter(Boolean)
    .join(' | ');
}

const LONG_WORD = new RegExp(`\\S{${LONGEST_WHOLE_WORD + 1}}`);
/** A day or a phone number, which nobody could read on two lines. */
const FIGURES = /^[\d\s+().,:/-]{1,24}$/;

function cellClass(cell: ReportCell | undefined, isNumber: boolean | undefined): string {
  if (isNumber) return ' class="number"';
  if (typeof cell !== 'string') return '';
  if (FIGURES.test(cell)) return ' class="whole"';
  if (cell.startsWith(INDENT)) return ' class="long indented"';
  return LONG_WORD.test(cell) ? ' class="long"' : '';
}

/** What all pages of a document have in common, however it is divided. */
interface Look {
  style: string;
  /** Which columns stand on the right. */
  numeric: boolean[];
}

const lookOf = (document: ReportDocument): Look => ({
  style: STYLE + fitToPaper(document),
  numeric: figureColumns(document),
});

function dataTable(document: ReportDocument, { numeric }: Look, firstRow: number, endRow: number): string {
  const { columns, data } = document;
  const html = ['<table class="data"><thead><tr>'];
  columns.forEach(({ header }, place) => {
    html.push(`<th${cellClass(header, numeric[place])}>${escapeHtml(header)}</th>`);
  });
  html.push('</tr></thead><tbody>');
  for (const row of data.slice(firstRow, endRow)) {
    const emphasis = row[EMPHASIS];
    html.push(emphasis === 'strong' || emphasis === 'result' ? `<tr class="${emphasis}">` : '<tr>');
    columns.forEach(({ key, format }, place) => {
      html.push(`<td${cellClass(row[key], numeric[place])}>${escapeHtml(cellText(row[key], format))}</td>`);
    });
    html.push('</tr>');
  }
  html.push('</tbody>');
  const totals = endRow >= data.length && reportTotalsRow(document);
  if (totals) {
    html.push('<tfoot><tr>');
    for (const { key, format } of columns) {
      const cell = totals[key];
      html.push(`<td${cellClass(cell, typeof cell === 'number')}>${escapeHtml(cellText(cell, format))}</td>`);
    }
    html.push('</tr></tfoot>');
  }
  html.push('</table>');
  return html.join('');
}

function summaryTable(lines: NonNullable<ReportDocument['summary']>): string {
  const rows = lines.map(
    (entry) =>
      `<tr><td>${escapeHtml(entry.label)}</td><td class="number">${escapeHtml(formatSummaryValue(entry))}</td></tr>`,
  );
  return `<table class="summary">${rows.join('')}</table>`;
}

function heading(document: ReportDocument): string {
  const { reportName, firmName, subtitleLines = [], filtersLine, summary = [] } = document;
  const lines = [metaLine(document), ...subtitleLines, filtersLine ?? ''].filter((text) => text !== '');
  return `<header><div class="firm">${escapeHtml(firmName ?? '')}</div><h1>${escapeHtml(reportName)}</h1>${lines.map(line).join('')}</header>
${summary.length > 0 ? summaryTable(summary) : ''}`;
}

const page = (document: ReportDocument, look: Look, firstRow: number, endRow: number): string => `<!doctype html>
<html><head><meta charset="utf-8"><title>${escapeHtml(document.reportName)}</title><style>${look.style}</style></head><body>
${firstRow === 0 ? heading(document) : ''}
${dataTable(document, look, firstRow, endRow)}
</body></html>`;

/** The document as one complete page, for looking at. */
export const buildReportHtml = (document: ReportDocument): string =>
  page(document, lookOf(document), 0, document.data.length);

/** Some thirty sheets. */
const ROWS_OF_A_PART = 1500;

/**
 * The document for the printer: a long one in parts, each of which begins a sheet of its own. To lay out 20,000 rows
 * at once takes a browser eight gigabytes and a minute; in parts it takes half of a gigabyte and a third of the time.
 */
export function buildReportParts(document: ReportDocument): string[] {
  const look = lookOf(document);
  const parts = Math.max(1, Math.ceil(document.data.length / ROWS_OF_A_PART));
  return Array.from({ length: parts }, (_, part) =>
    page(document, look, part * ROWS_OF_A_PART, (part + 1) * ROWS_OF_A_PART),
  );
}
