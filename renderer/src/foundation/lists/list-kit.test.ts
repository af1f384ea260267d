/*
 * Checks three helpers for lists: picking rows by a grid selection, running one request per row,
 * and exporting or printing a list. For the output tests a shared db object takes the place of the
 * bridge. A test puts its handlers there, and the documents those handlers receive are collected
 * in sent. Before each output test sent is emptied and the working firm list put back, so a test
 * may replace that list with a failing one.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { buildListExport, exportColumnsFromGrid, exportListToExcel, printList } from './list-output';
import { runPerRow } from './run-per-row';
import { emptySelection, selectedRows } from './selection';

/**
 * Vitest moves vi.mock above the imports, so the object its factory uses has to be hoisted as
 * well. The tests change this same object later on.
 */
const db = vi.hoisted(() => ({}) as Record<string, unknown>);
vi.mock('@renderer/bridge', () => ({ borvik: { db } }));

describe('the selected rows', () => {
  const rows = [{ id: 3 }, { id: 4 }, { id: 5 }];
  const selected = (type: 'include' | 'exclude', ...ids: (number | string)[]) =>
    selectedRows({ type, ids: new Set(ids) }, rows, ({ id }) => id).map(({ id }) => id);

  it('are those marked, or all but those marked', () => {
    // The text '5' matches the numeric id 5, and 99, which no row has, adds nothing. The result
    // follows the order of the rows, not that of the marks.
    expect(selected('include', '5', 3, 99)).toEqual([3, 5]);
    expect(selected('exclude', 4)).toEqual([3, 5]);
    // Excluding nothing selects every row, so an empty selection has to be of the including type
    // to give no rows.
    expect(selected('exclude')).toEqual([3, 4, 5]);
    expect(selectedRows(emptySelection(), rows, ({ id }) => id)).toEqual([]);
  });
});

it('runs one request a row and goes on after a refusal', async () => {
  const outcome = await runPerRow(['Ali', 'Bilal', 'Chand', 'Dawood'], {
    // Bilal and Chand both get the id 5, which shows that refusals are not merged by id.
    idOf: (name) => name.length,
    labelOf: (name) => name,
    run: async (name) => {
      // A request can fail in two ways: by throwing, as here, or by an answer that failureOf turns
      // into a reason. Dawood comes after both and must still run.
      if (name === 'Chand') throw new Error('SQLITE_BUSY: database is locked');
      return name === 'Bilal' ? 'has transactions' : null;
    },
    // Null means that the row went through; a text is the reason for the refusal.
    failureOf: (answer) => answer,
    fallback: 'Not deleted.',
  });
  expect(outcome.done.map(({ label }) => label)).toEqual(['Ali', 'Dawood']);
  // Bilal's reason is the answer itself. The text of the thrown database error is not shown; the
  // fallback stands in its place.
  expect(outcome.refused).toEqual([
    { id: 5, label: 'Bilal', reason: 'has transactions' },
    { id: 5, label: 'Chand', reason: 'Not deleted.' },
  ]);
});

describe('a list on its way out', () => {
  // Four of the seven columns remain: note is skipped by name, icon has no header, and actions
  // counts as a control field.
  const columns = exportColumnsFromGrid(
    [
      { field: 'name', headerName: 'Name', valueFormatter: () => 'on screen only' },
      { field: 'amount', headerName: 'Amount', type: 'number', reportFormat: 'money' },
      { field: 'code', headerName: 'Code' },
      { field: 'day', headerName: 'Date', reportFormat: 'date' },
      { field: 'note', headerName: 'Note' },
      { field: 'icon', headerName: '' },
      { field: 'actions', headerName: 'Actions' },
    ],
    ['note'],
  );
  // The second row holds the awkward values: nothing at all, a number that is not finite, and a
  // code that looks like a date in a column without the date format.
  const rows = [
    { name: 'Ali', amount: '12.50', code: '0012', day: '2024-04-05 00:00:00' },
    { name: null, amount: Number.POSITIVE_INFINITY, code: '2024-04-05', day: null },
  ];
  const firms = {
    data: [
      { firm_id: 4, firm_name: 'Ali & Sons' },
      { firm_id: 5, firm_name: 'Other' },
    ],
  };
  let sent: { period?: string; firmName?: string }[] = [];
  // Makes a handler that records the document it is sent and gives a fixed answer.
  const core = (answer: unknown) => async (document: object) => {
    sent.push(document);
    return answer;
  };
  beforeEach(() => {
    sent = [];
    db.FIRM_GET_LIST = async () => firms;
  });

  it('holds the values of the rows, numbers as numbers', () => {
    const document = buildListExport('Parties', columns, rows);
    expect(document.columns).toEqual([
      { key: 'c0', header: 'Name' },
      { key: 'c1', header: 'Amount', format: 'money' },
      { key: 'c2', header: 'Code' },
      { key: 'c3', header: 'Date', format: 'date' },
    ]);
    // '12.50' becomes 12.5 because its column is numeric, while '0012' keeps its zeros as text.
    // Infinity becomes 0, and null becomes an empty text.
    expect(document.data).toEqual([
      { c0: 'Ali', c1: 12.5, c2: '0012', c3: '05/04/2024' },
      { c0: '', c1: 0, c2: '2024-04-05', c3: '' },
    ]);
  });

  // Each case gives the answer, then the status and message expected from it. An answer of null
  // must end as a failure with the fallback text, not as an exception.
  it.each([
    [
      { success: true, message: 'Report exported to /a.xlsx' },
      'saved',
      '2 row(s) exported. Report exported to /a.xlsx',
    ],
    [{ success: false, canceled: true, message: 'Export canceled' }, 'canceled', undefined],
    [{ success: false, message: 'Export canceled' }, 'canceled', undefined],
    [{ success: false, message: 'Printing was cancelled.' }, 'canceled', undefined],
    // "Cancelled" in a file name does not mean that the user cancelled.
    [
      { success: false, message: 'Failed to export Excel: Cancelled orders.xlsx is in use' },
      'failed',
      'Failed to export Excel: Cancelled orders.xlsx is in use',
    ],
    [{ error: 'PERMISSION_DENIED', message: 'You may not do this.' }, 'failed', 'You may not do this.'],
    [null, 'failed', 'The export failed.'],
  ])('reads the answer %j', async (answer, status, message) => {
    db.REPORT_EXCEL_EXPORT = core(answer);
    expect(await exportListToExcel('Parties', columns, rows)).toEqual({ status, message });
    expect(sent[0]).toMatchObject({ firmName: 'Ali & Sons' });
  });

  it('is headed with the one firm whose rows it holds', async () => {
    db.REPORT_EXCEL_EXPORT = core({ success: true });
    await exportListToExcel('Sales', columns, rows, 5);
    expect(sent[0]).toMatchObject({ firmName: 'Other' });
  });

  it('prints the period, and goes on without the name of the firm', async () => {
    // The firm list fails to load here, yet the page is still printed, with an empty firm name.
    db.FIRM_GET_LIST = async () => {
      throw new Error('no open company');
    };
    db.REPORT_PRINT = core({ success: true, message: 'Sent to the printer.' });
    const printed = await printList('Sales', columns, rows, 'This Month');
    expect(printed).toEqual({ status: 'saved', message: 'Sent to the printer.' });
    expect(sent[0]).toMatchObject({ firmName: '', period: 'This Month' });
  });

  it('sends nothing for an empty list', async () => {
    db.REPORT_PRINT = core({ success: true });
    expect(await printList('Sales', columns, [])).toEqual({ status: 'failed', message: 'There are no rows to print.' });
    // The handler would have answered with success, so the empty record proves that the request
    // was never made.
    expect(sent).toEqual([]);
  });
});
