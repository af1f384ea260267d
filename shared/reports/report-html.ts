import { escapeHtml } from '../format/html';
import {
  isNumericFormat,
  type ReportCell,
  type ReportDocument,
  type ReportDocumentColumn,
  reportTotalsRow,
} from './report-document';
import { fmtCell, formatSummaryValue } from './report-numbers';

/** Paper size, orientation and margins are the printer's; the header row repeats on every page, the totals do not. */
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
.data th, .data td { padding: 4px 6px; text-align: left; vertical-align: top; overflow-wrap: anywhere; }
.data thead th { background: #eee; }
.data tbody td { border-bottom: 1px solid #ddd; }
.data tfoot { display: table-row-group; font-weight: bold; background: #eee; }
tr { break-inside: avoid; }
.data .number, .summary .number { text-align: right; white-space: nowrap; font-variant-numeric: tabular-nums; }
@media print { body { padding: 0; } }
`;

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

function cellText(cell: ReportCell | undefined, column: ReportDocumentColumn): string {
  if (typeof cell === 'number') return fmtCell(cell, column.format);
  return escapeHtml(String(cell ?? ''));
}

function dataTable(document: ReportDocument): string {
  const { columns, data } = document;
  const numeric = columns.map(
    ({ key, format }) => isNumericFormat(format) || data.some((row) => typeof row[key] === 'number'),
  );
  const classOf = (isNumber: boolean | undefined) => (isNumber ? ' class="number"' : '');
  const html = ['<table class="data"><thead><tr>'];
  columns.forEach(({ header }, place) => {
    html.push(`<th${classOf(numeric[place])}>${escapeHtml(header)}</th>`);
  });
  html.push('</tr></thead><tbody>');
  for (const row of data) {
    html.push('<tr>');
    columns.forEach((column, place) => {
      html.push(`<td${classOf(numeric[place])}>${cellText(row[column.key], column)}</td>`);
    });
    html.push('</tr>');
  }
  html.push('</tbody>');
  const totals = reportTotalsRow(document);
  if (totals) {
    html.push('<tfoot><tr>');
    for (const column of columns) {
      const cell = totals[column.key];
      html.push(`<td${classOf(typeof cell === 'number')}>${cellText(cell, column)}</td>`);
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

/** The document as one complete page, for the printer and for looking at. */
export function buildReportHtml(document: ReportDocument): string {
  const { reportName, firmName, subtitleLines = [], filtersLine, summary = [] } = document;
  const lines = [metaLine(document), ...subtitleLines, filtersLine ?? ''].filter((text) => text !== '');
  return `<!doctype html>
<html><head><meta charset="utf-8"><title>${escapeHtml(reportName)}</title><style>${STYLE}</style></head><body>
<header><div class="firm">${escapeHtml(firmName ?? '')}</div><h1>${escapeHtml(reportName)}</h1>${lines.map(line).join('')}</header>
${summary.length > 0 ? summaryTable(summary) : ''}
${dataTable(document)}
</body></html>`;
}
