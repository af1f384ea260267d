import { expect, it } from 'vitest';
import { type ReportDocument, reportTotalsRow } from './report-document';
import { buildReportHtml, buildReportParts } from './report-html';
import { fmtCell, formatSummaryValue } from './report-numbers';

const hostile = `<img src=x onerror="alert('1')">&`;

const statement: ReportDocument = {
  reportName: `Statement ${hostile}`,
  firmName: `Firm ${hostile}`,
  period: `All Time ${hostile}`,
  generatedAt: hostile,
  currencySymbol: hostile,
  columns: [
    { key: 'party', header: `Party ${hostile}` },
    { key: 'qty', header: 'Qty', format: 'qty' },
    { key: 'amount', header: 'Amount' },
  ],
  data: [
    { party: hostile, qty: 2.123456, amount: 1234.5 },
    { party: null, qty: 3, amount: hostile },
  ],
  totals: { amount: 1234.5 },
  totalsLabel: hostile,
  subtitleLines: [hostile, ''],
  filtersLine: hostile,
  summary: [{ label: hostile, value: 1234.5, format: 'number' }],
};

it('shows what users typed as text, wherever it stands', () => {
  const html = buildReportHtml(statement);
  expect(html).not.toContain('<img');
  expect(html.match(/&lt;img src=x onerror=&quot;alert\(&#39;1&#39;\)&quot;&gt;&amp;/g)).toHaveLength(13);
});

it('writes numbers by the format of their column and aligns every column that holds one', () => {
  const html = buildReportHtml(statement);
  expect(html).toContain('<td class="number">2.12346</td><td class="number">1,234.50</td>');
  expect(html).toContain('<th class="number">Amount</th>');
  expect(html).toContain(' | Records: 2</div>');
  expect([fmtCell(7, 'percent'), fmtCell(1234.5, 'qty'), fmtCell(-0.001, 'money')]).toEqual([
    '7.00%',
    '1,234.5',
    '0.00',
  ]);
  expect(formatSummaryValue({ label: '', value: 1234.5 })).toBe('1,234.50');
});

it('divides a long document for the printer, with all rows once and the totals at the end', () => {
  const data = Array.from({ length: 3001 }, (_, row) => ({ party: `<${row}>`, amount: row === 3000 ? 1 : null }));
  const parts = buildReportParts({ ...statement, data });
  expect(parts).toHaveLength(3);
  expect(parts.flatMap((part) => part.match(/&lt;\d+&gt;/g))).toEqual(
    data.map(({ party }) => party.replace('<', '&lt;').replace('>', '&gt;')),
  );
  for (const part of parts) expect(part).toContain('<th class="number">Amount</th>');
  const having = (text: string) => parts.map((part) => part.includes(text));
  expect([having('Records: 3001'), having('<tfoot>')]).toEqual([
    [true, false, false],
    [false, false, true],
  ]);
  expect(buildReportParts({ ...statement, data: [] })).toHaveLength(1);
});

it('lets a row stand out that says so in its own words', () => {
  const rowOf = (emphasis: string) =>
    buildReportHtml({ ...statement, data: [{ emphasis }] }).match(/<tbody>(<tr.*?>)/)![1];
  expect(['strong', 'result', '"><b>'].map(rowOf)).toEqual(['<tr class="strong">', '<tr class="result">', '<tr>']);
});

it('turns the paper for a wide table, and writes a very wide one smaller', () => {
  const withColumns = (count: number) => {
    const columns = Array.from({ length: count }, (_, place) => ({ key: `c${place}`, header: 'Taxable value' }));
    const row = Object.fromEntries(columns.map(({ key }) => [key, 1_234_567.5]));
    return buildReportHtml({ reportName: 'Tax', columns, data: [row] });
  };
  const turns = [5, 12, 30].map((count) => withColumns(count).includes('size: landscape'));
  expect(turns).toEqual([false, true, true]);
  expect([12, 30].map((count) => withColumns(count).includes('zoom'))).toEqual([false, true]);
});

it.each([
  [
    { qty: 5, amount: 7 },
    { party: 'Total', qty: 5, amount: 7 },
  ],
  [
    { party: 1, qty: 5, amount: 7 },
    { party: 1, qty: 5, amount: 7 },
  ],
  [{ party: 1 }, { party: 1, qty: 'Total', amount: null }],
  [{}, null],
  [undefined, null],
])('the totals %j give the row %j', (totals, row) => {
  expect(reportTotalsRow({ ...statement, totals, totalsLabel: undefined })).toEqual(row);
});
