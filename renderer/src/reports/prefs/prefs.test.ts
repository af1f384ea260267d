import { beforeEach, expect, test, vi } from 'vitest';

const localStorage = vi.hoisted(() => ({ getValue: vi.fn(), setValue: vi.fn() }));
vi.mock('@renderer/bridge', () => ({ borvik: { localStorage } }));

import { loadReportPrefs, updateReportPrefs } from './prefs-store';
import { companyKeyFor, EMPTY_PREFS, parsePrefs, togglePinned } from './report-prefs';

beforeEach(() => void localStorage.setValue.mockReset().mockResolvedValue(undefined));

const pin = (id: string) => updateReportPrefs((prefs) => togglePinned(prefs, id));

test('a pin made while the record is read is laid on top of it', async () => {
  localStorage.getValue.mockResolvedValue('{"pinned":[1,"sale"],"recent":[{"key":"sale"}],"asideOpen":{"sale":"yes"}}');
  const loading = loadReportPrefs(7, companyKeyFor('A'));
  pin('tax');
  await loading;
  expect(localStorage.setValue.mock.calls).toEqual([
    ['borvik_report_prefs::3t3a::u7', JSON.stringify({ ...EMPTY_PREFS, pinned: ['sale', 'tax'] })],
  ]);
});

test.each([
  ['refused', () => Promise.resolve({ error: 'BUSY', message: 'The books are being closed.' })],
  ['failed', () => Promise.reject(new Error('gone'))],
])('a record whose read %s is never written over', async (company, read) => {
  localStorage.getValue.mockImplementation(read);
  await loadReportPrefs(undefined, company);
  pin('tax');
  expect(localStorage.setValue).not.toHaveBeenCalled();
});

test('a damaged record counts as empty, and the spelling of a path does not matter', () => {
  for (const text of ['[]', 'null', '{', '', null]) expect(parsePrefs(text)).toEqual(EMPTY_PREFS);
  expect(companyKeyFor('C:\\Books\\Shop.db')).toBe(companyKeyFor('c:/books/shop.db'));
});
