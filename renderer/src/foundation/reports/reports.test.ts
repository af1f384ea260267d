/*
 * Checks how report values become texts, how a grid becomes a document with totals, and how that
 * document is sent for export. The bridge to the core is replaced by a shared object that starts
 * out empty, so a test decides which operations exist by adding them.
 */
import { reportKey, tr } from '@renderer/foundation/grid/report-texts';
import { texts } from '@renderer/texts/texts';
import { describe, expect, it, vi } from 'vitest';
import { formatMoney, formatPercentValue, formatQty, formatReportDate } from './cell-texts';
import { paymentStatusLabel, paymentStatusWithOverdue } from './payment-status';
import { dateCol, moneyCol, paymentStatusCol, qtyCol, textCol, txnTypeCol } from './report-columns';
import { exportReportExcel } from './send-report';
import { summaryValueColor, summaryValueText } from './summary-cards';
import {
  displayCell,
  formatFiltersLine,
  formatPeriodString,
  reportGridTotals,
  reportTotals,
  toReportDocument,
} from './to-report-document';

/**
 * Vitest moves vi.mock above the imports, so the object its factory uses must be hoisted as well.
 * Operations added to it stay there for the tests that follow.
 */
const db = vi.hoisted(() => ({}) as Record<string, unknown>);
vi.mock('@renderer/bridge', () => ({ borvik: { db } }));

// Blanks give empty texts and words pass through. The last row shows the different rounding:
// -3.123456 keeps two places as money or percentage, but five as a quantity.
it.each([
  [null, '', '', ''],
  ['abc', 'abc', 'abc', 'abc'],
  ['1234.5', 'Rs. 1,234.50', '1,234.5', '1234.50%'],
  [0, 'Rs. 0.00', '0', '0.00%'],
  [-3.123456, 'Rs. -3.12', '-3.12346', '-3.12%'],
])('the value %j as money, quantity and percentage', (value, money, quantity, percentage) => {
  expect([formatMoney(value), formatQty(value), formatPercentValue(value)]).toEqual([money, quantity, percentage]);
});

it('writes days and periods as day, month and year', () => {
  expect(formatReportDate('2024-04-05 10:30:00')).toBe('05/04/2024');
  expect(formatReportDate(new Date(Number.NaN))).toBe('');
  expect(formatPeriodString('2024-04-01', '2025-03-31')).toBe('From 01/04/2024 to 31/03/2025');
  // The third argument leaves the start out of the text; with no days at all, as in the last case,
  // it makes no difference.
  expect(formatPeriodString('2024-04-01', '2025-03-31', true)).toBe('As of 31/03/2025');
  expect(formatPeriodString('', '2025-03-31')).toBe('Up to 31/03/2025');
  expect(formatPeriodString('', '', true)).toBe('All Time');
});

it('words payment statuses by the kind of document', () => {
  // Types 3 and 51 get the "used" words and type 1 the "paid" ones. A code may be a text, as "2"
  // is, and a status that is no number is returned as it stands.
  const statuses: [type: unknown, status: unknown, label: string][] = [
    [3, 1, 'Unused'],
    [1, 1, 'Unpaid'],
    [1, '2', 'Partial'],
    [51, 3, 'Used'],
    [1, -1, 'Overdue'],
    [1, '', ''],
    ['x', 'n/a', 'n/a'],
  ];
  for (const [type, status, label] of statuses) expect(paymentStatusLabel(type, status)).toBe(label);
  const days = (count: number) => `Overdue (${count} days)`;
  expect(paymentStatusWithOverdue({ txnType: 1, paymentStatus: 1, overdueDays: 12 }, days)).toBe('Overdue (12 days)');
  // The same 12 days do not make a settled document overdue.
  expect(paymentStatusWithOverdue({ txnType: 1, paymentStatus: 3, overdueDays: 12 }, days)).toBe('Paid');
});

describe('a document of a grid', () => {
  // The odd columns are here on purpose: "actions" must not reach the document, "qty" has no fixed
  // width, and "paid" has an empty header, for which its field name steps in.
  const columns = [
    { field: 'actions', headerName: '' },
    dateCol('date', 'Date'),
    txnTypeCol('txnType', 'Type', { width: 70 }),
    paymentStatusCol('status', 'Status', { width: 500 }),
    moneyCol('amount', 'Amount'),
    qtyCol('qty', 'Qty', { width: undefined, flex: 1 }),
    textCol('paid', ''),
  ];
  // The comma in "1,234.50" keeps it from reading as a number, so it stays a text in the data and
  // adds nothing to the total of 1234.5.
  const rows = [
    { date: '2024-04-05 00:00:00', txnType: 21, status: 1, amount: '1234.5', qty: 0.1, paid: true },
    { date: null, txnType: '', status: '', amount: '1,234.50', qty: 0.2025, paid: false },
  ];

  // Of the totals handed in, "gone" belongs to no column and is left out, and NaN gives way to the
  // sum of the rows, 0.1 + 0.2025 = 0.3025.
  it('holds every column with numbers left as numbers', () => {
    const document = toReportDocument('Sales', columns, rows, {
      totalFields: ['amount', 'qty', 'gone'],
      totals: { gone: 5, qty: Number.NaN },
      appliedFilters: [
        { label: 'Party', value: 'Ali' },
        { label: 'Firm', value: '' },
      ],
      generatedAt: 'now',
      subtitleLines: [''],
    });
    // Grid widths shrink to about a seventh, 120 to 17 and 70 to 10, but 500 stops at 60. The
    // filter without a value and the empty subtitle line leave no trace.
    expect(document).toEqual({
      reportName: 'Sales',
      firmName: '',
      period: 'All Time',
      generatedAt: 'now',
      currencySymbol: 'Rs.',
      columns: [
        { key: 'date', header: 'Date', width: 17, format: 'date' },
        { key: 'txnType', header: 'Type', width: 10, format: 'text' },
        { key: 'status', header: 'Status', width: 60, format: 'text' },
        { key: 'amount', header: 'Amount', width: 21, format: 'money' },
        { key: 'qty', header: 'Qty', format: 'qty' },
        { key: 'paid', header: 'paid', width: 21, format: 'text' },
      ],
      data: [
        { date: '05/04/2024', txnType: 'Sale Return', status: 'Unpaid', amount: 1234.5, qty: 0.1, paid: 'Yes' },
        { date: null, txnType: '', status: '', amount: '1,234.50', qty: 0.2025, paid: 'No' },
      ],
      totals: { amount: 1234.5, qty: 0.3025 },
      filtersLine: 'Party: Ali',
    });
    expect(reportGridTotals(columns, rows, ['amount', 'qty', 'gone'])).toEqual(document.totals);
  });

  it('passes over functions of columns that fail', () => {
    const fail = () => {
      throw new Error('no such field');
    };
    // When both functions throw, the raw value of the field is shown, so one bad column does not
    // stop the report.
    expect(displayCell({ field: 'a', valueGetter: fail, valueFormatter: fail }, { a: 'raw' })).toBe('raw');
  });

  it('adds up to the cent, halves upward', () => {
    const total = (...cells: unknown[]) =>
      reportTotals(
        cells.map((a) => ({ a })),
        ['a'],
      ).a;
    // Halves go toward the greater number, so 0.125 gives 0.13 but -0.125 gives -0.12. In the last
    // case 0.105 + 0.2 = 0.305 gives 0.31; "n/a" and "1e3" are not counted.
    expect([total(0.1, 0.2), total(0.125), total(-0.125), total('0.105', ' 0.2 ', 'n/a', '1e3')]).toEqual([
      0.3, 0.13, -0.12, 0.31,
    ]);
  });
});

// In floating point 0.1 + 0.2 - 0.3 leaves a tiny positive rest, which must not turn the figure
// green.
it.each([
  [-5, 'error.main'],
  [5, 'success.main'],
  [0.1 + 0.2 - 0.3, 'text.primary'],
])('colours the net figure %d by its side, and one that comes to nothing by neither', (value, color) => {
  expect(summaryValueColor({ label: 'Net', value, accounting: true })).toBe(color);
});

it('writes a count that rounds to nothing without a sign', () => {
  // Both -0 and -0.0001 would otherwise read "-0".
  const texts = [-0, -0.0001, -2].map((value) => summaryValueText({ label: 'Stock', value, format: 'number' }));
  expect(texts).toEqual(['0', '0', '-2']);
});

it('cuts a text that no cell could hold', () => {
  const rows = [{ items: 'x'.repeat(10_000) }, { items: 'x'.repeat(10_001) }];
  const { data } = toReportDocument('Sales', [textCol('items', 'Items')], rows);
  // 10,000 characters still fit. One more, and the text is cut to 9,999 plus the ellipsis, which
  // is 10,000 again.
  expect(data).toEqual([rows[0], { items: `${'x'.repeat(9_999)}…` }]);
});

// A filter of 0 counts as set, while null does not.
it('joins the filters that are set', () => {
  expect(
    formatFiltersLine([
      { label: 'Party', value: 'A' },
      { label: 'Status', value: 0 },
      { label: 'Firm', value: null },
    ]),
  ).toBe('Party: A · Status: 0');
});

it('tells when the core has no export, or no answer', async () => {
  const report = toReportDocument('Sales', [], []);
  expect(await exportReportExcel(report)).toEqual({ success: false, message: 'Export is not available.' });
  // The first call had to run while the operation was missing; now it exists but answers null,
  // which gives the other message.
  db.REPORT_EXCEL_EXPORT = async () => null;
  expect(await exportReportExcel(report)).toEqual({ success: false, message: 'Export failed.' });
});

it('finds report texts by their English wording', () => {
  expect(reportKey('Capital & Prior Earnings (derived)')).toBe('capital_prior_earnings_derived');
  expect(reportKey('Margin %')).toBe('margin_pct');
  // A text with no entry comes back unchanged, percent sign included.
  expect(tr(texts.t, 'columns', 'No such column: 5%')).toBe('No such column: 5%');
});
