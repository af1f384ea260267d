/*
 * Checks the envelope that all reports share: the id, the rows, the repeated filters, and the
 * error when no database is open.
 */
import { setDataSource } from '@main/db/data-source';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { REPORT_REGISTRY } from '@shared/reports/registry';
import type { ReportResult } from '@shared/reports/report-result';
import { beforeAll, expect, test } from 'vitest';
import { registerReportsIpcHandlers } from '.';

openCompanyForTests();
beforeAll(registerReportsIpcHandlers);

test('every report answers under its own id in an empty company, with every filter and with none', async () => {
  const ids = { firmId: '1', nameId: 1, itemId: 1, categoryId: 1, partyGroupId: 1, bankId: 1, createdBy: 1 };
  // Mixes the forms a filter may arrive in: an id as text, a day as text and another as a Date,
  // whose month 2 is March.
  const every = { ...ids, fromDate: '2024-03-01', toDate: new Date(2024, 2, 3), paymentTypeId: [1], paymentStatus: -1 };
  // The loan statement answers in a shape of its own, checked below.
  for (const { id, channel } of REPORT_REGISTRY.filter((entry) => entry.id !== 'loan-statement')) {
    for (const filters of [undefined, every]) {
      const { metadata, rows } = (await ask(channel, filters)) as ReportResult;
      expect([metadata.reportId, Array.isArray(rows)]).toEqual([id, true]);
    }
  }
  expect(await ask('REPORT_LOAN_STATEMENT_GET')).toMatchObject({ loanAccountId: null, accounts: [], rows: [] });
});

test('the envelope repeats the filters as they were sent', async () => {
  const filters = { fromDate: '', toDate: '2024-03-31T10:00:00', firmId: '3', itemName: 'x' };
  const { data, rows, metadata } = await ask('REPORT_SALE_GET', filters);
  // The very same array, not a copy of it.
  expect(rows).toBe(data);
  expect(metadata).toMatchObject({ fromDate: null, toDate: filters.toDate, firmId: '3', appliedFilters: filters });
  // This report leaves period and firm out of its metadata even when they are sent.
  expect((await ask('REPORT_SERIAL_NUMBER_GET', filters)).metadata).toMatchObject({ toDate: null, firmId: null });
});

test('a report that cannot be read fails as a whole', async () => {
  // The missing database is noticed inside the frame's `try`, which is why the message carries its
  // prefix.
  setDataSource(undefined);
  await expect(ask('REPORT_PROFIT_LOSS_GET', {})).rejects.toThrow(
    'Report query failed: Database connection is not initialized or has been closed',
  );
});
