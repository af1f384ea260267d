/*
 * Sends requests through the registry as a window would, and checks the replies, the stored
 * effects and the notices pushed to two fake windows. The handlers are registered once, while each
 * test gets a fresh company, which is the current data source until the test ends or sets it to
 * undefined. Notices are gathered before they are sent, so the tests that count them flush the
 * broadcast before and after the request.
 */
import { setDataSource } from '@main/db/data-source';
import { flushSettingsBroadcast } from '@main/repositories/settings/settings-broadcast';
import { newCompany } from '@main/testing/companies';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { registerPrefixHandlers } from '../prefixes';
import { answerRequest } from '../registry';
import { registerSettingsIpcHandlers } from '.';

/**
 * The ids matter: ask speaks as 3, so window 4 stands for the window that did not make the change.
 */
const windows = [3, 4].map((id) => ({ id, destroyed: false, post: vi.fn<(message: string) => void>() }));
// Vitest moves this mock above the imports. That works because the factory reads the windows
// constant only when windows() is called, by which time it has its value.
vi.mock('@main/desktop', () => ({ getDesktop: () => ({ windows: () => windows }) }));

beforeAll(() => {
  registerSettingsIpcHandlers();
  registerPrefixHandlers();
});
beforeEach(() => {
  const db = newCompany();
  setDataSource(db);
  // Each row serves a check below. Firm 1 prints bank 3 and firm 2 has none; transaction 8 has the
  // highest id but an older date, so 7 must win for party 1; the three settings have keys that the
  // lists must leave out.
  db.db.exec(`
    INSERT INTO kb_paymentTypes (paymentType_id, paymentType_name, pt_bank_ifsc_code) VALUES (3, 'Meezan', 'MZN');
    INSERT INTO kb_firms (firm_name, firm_invoice_printing_bank_id) VALUES ('Khan Traders', 3), ('Ali', NULL);
    INSERT INTO kb_transactions (txn_id, txn_type, txn_name_id, txn_date) VALUES
      (6, 1, 1, '2026-02-01 00:00:00'), (7, 1, 1, '2026-02-01 00:00:00'), (8, 1, 1, '2026-01-01 00:00:00');
    INSERT INTO kb_settings (setting_key, setting_value) VALUES ('BORVIK.ITEMWHOLESALE.1', '5'), ('PARTY.CODE.1', 'A');
    UPDATE kb_settings SET setting_value = 'secret' WHERE setting_key = 'BORVIK.DELETEAUTHPIN'`);
  // Vitest runs a function returned from beforeEach as the clean-up of that test. Without it the
  // next test could meet a destroyed company or a development variable still set.
  return () => {
    db.destroy();
    setDataSource(undefined);
    vi.unstubAllEnvs();
  };
});

const ask = (name: string, ...args: unknown[]) => answerRequest(name, args, 3);
const notOpen = 'Database connection is not initialized or has been closed';
const noPictures = { logo: null, signature: null };

// Each row gives a request, its arguments, and the answers with and without a company. The PIN key
// is written in lower case to show that hiding ignores case, and its answer is null both times.
// Firm 9 does not exist: reading it gives null, updating it fails, and deleting it succeeds.
it.each<[string, unknown[], withCompany: unknown, withoutCompany: unknown]>([
  ['SETTINGS_GET_BY_KEY', ['BORVIK.DELETEAUTHENABLED'], { data: '0' }, { error: notOpen }],
  ['SETTINGS_GET_BY_KEY', ['borvik.deleteauthpin'], { data: null }, { data: null }],
  ['SETTINGS_GET_BY_CATEGORY', ['PARTY.'], { data: [] }, { error: notOpen }],
  ['FIRM_GET_BY_ID', [9], { data: null }, { error: notOpen }],
  ['FIRM_SAVE', [{ firmName: 'New' }], { data: 3 }, { data: -1 }],
  ['FIRM_UPDATE', [9, {}], { data: ErrorCode.FAILED }, { data: ErrorCode.FAILED }],
  ['FIRM_DELETE', [9], { data: ErrorCode.SUCCESS }, { data: ErrorCode.FAILED }],
  [
    'FIRM_IMAGES_GET',
    [1],
    { ok: true, ...noPictures },
    { ok: false, message: 'Database not initialized', ...noPictures },
  ],
  ['PARTY_LATEST_TXN_ID', [1], 7, 0],
  ['PARTY_LATEST_TXN_ID', [9], 0, 0],
  ['TAX_RATE_DELETE', [{ id: 999 }], { kind: 'NOT_FOUND' }, { kind: 'DB_FAILURE' }],
  ['PREFIX_SAVE', [{ txnType: 1, value: 'A' }], { prefixFirmId: 1, prefixIsDefault: 1 }, { kind: 'DB_FAILURE' }],
  ['PREFIX_SAVE', [{ txnType: 1, value: ' ' }], { kind: 'VALIDATION' }, { kind: 'DB_FAILURE' }],
  ['READ_SELECT_QUERY_DATA', ['SELECT 1'], { success: false }, { success: false }],
])('%s %j', async (name, args, withCompany, withoutCompany) => {
  // An object needs to match only in the fields named by the row, while a plain number such as 7
  // or 0 must be equal.
  const matches = (answer: unknown) => (answer instanceof Object ? expect.objectContaining(answer) : answer);
  expect(await ask(name, ...args)).toEqual(matches(withCompany));
  // The same request is sent again with the company closed, which must give a reply and not a
  // rejected promise.
  setDataSource(undefined);
  expect(await ask(name, ...args)).toEqual(matches(withoutCompany));
});

it('lists what the settings page shows', async () => {
  const { data } = (await ask('SETTINGS_GET_ALL')) as { data: { settingKey: string }[] };
  // The pattern picks the kinds of key that must stay hidden. The set-up wrote one of each kind,
  // so an empty result shows that they were filtered out and not merely absent.
  expect(data.map(({ settingKey }) => settingKey).filter((key) => /PIN$|PARTY\.|WHOLESALE\./.test(key))).toEqual([]);
  expect(await ask('FIRM_GET_LIST')).toMatchObject({
    data: [
      { firmName: 'Khan Traders', invoicePrintingBank: { accountName: 'Meezan', branchCode: 'MZN', raastId: '' } },
      { invoicePrintingBank: null },
    ],
  });
  // The empty object stands for the second firm: its content is left open, but the number of
  // entries must be two.
  expect(await ask('FIRM_GET_ALL')).toMatchObject([{ id: 1, firmId: 1, firmName: 'Khan Traders', firmPhone: '' }, {}]);
  expect(await ask('PAYMENT_TERMS_GET_LIST')).toMatchObject([
    { name: 'Due on Receipt', days: 0, isDefault: true },
    ...[15, 30, 45, 60].map((days) => ({ name: `Net ${days}`, days, isDefault: false })),
  ]);
  expect(await ask('TAX_RATES_GET_LIST')).toContainEqual(expect.objectContaining({ name: 'GST@18%', rate: 18 }));
});

it('refuses a whole list of settings for one that only the core writes', async () => {
  // The first setting may be written by a window and the second may not. The null read afterwards
  // proves that the permitted one was held back too, and the slice then sends it alone with
  // success.
  const settings = [
    { key: 'invoice_theme', value: '3' },
    { key: 'app_lock_ask_on_launch', value: '0' },
  ];
  expect(await ask('SETTINGS_SAVE', settings)).toEqual({ error: expect.stringContaining('Settings > Security') });
  expect(await ask('SETTINGS_GET_BY_KEY', 'invoice_theme')).toEqual({ data: null });
  expect(await ask('SETTINGS_SAVE', settings.slice(0, 1))).toEqual({ data: ErrorCode.ERROR_SETTING_SAVE_SUCCESS });
  expect(await ask('SETTINGS_GET_BY_KEY', 'invoice_theme')).toEqual({ data: '3' });
  // With no company open the save answers with a status in both data and error instead of
  // throwing.
  setDataSource(undefined);
  const failed = ErrorCode.ERROR_SETTING_SAVE_FAILED;
  expect(await ask('SETTINGS_SAVE', settings.slice(0, 1))).toEqual({ data: failed, error: failed });
});

it('tells both windows of a change, and goes on when one of them cannot hear it', async () => {
  // Sends whatever the set-up or an earlier test left waiting, so that clearing the mocks really
  // starts the count at zero.
  flushSettingsBroadcast();
  for (const { post } of windows) post.mockClear();
  // The first window throws once. The mock still counts that call, so [1, 1] below means that both
  // were tried and the second was reached after the error.
  windows[0]!.post.mockImplementationOnce(() => {
    throw new Error('gone');
  });
  await ask('SETTINGS_SAVE', [{ key: 'invoice_theme', value: '3' }]);
  flushSettingsBroadcast();
  expect(windows.map(({ post }) => post.mock.calls.length)).toEqual([1, 1]);
  expect(windows[1]!.post.mock.lastCall![0]).toContain('"selfOnly":false');
});

// The last number is how many notices each window gets. Deleting the unknown firm 9 still sends
// one, whereas updating it sends none, as the status is not SUCCESS; a blank firm name is refused
// and sends none either.
it.each([
  ['FIRM_SAVE', [{ firmName: 'Ali' }], 1],
  ['FIRM_DELETE', [9], 1],
  ['FIRM_UPDATE', [9, {}], 0],
  ['FIRM_UPDATE', [2, { firmPhone: '1' }], 1],
  ['FIRM_PATCH', [2, { firmName: ' ' }], 0],
])('%s %j has the windows read the firms again: %i', async (name, args, notices) => {
  flushSettingsBroadcast();
  for (const { post } of windows) post.mockClear();
  await ask(name, ...args);
  flushSettingsBroadcast();
  expect(windows.map(({ post }) => post.mock.calls.length)).toEqual([notices, notices]);
});

// An array is the data of a successful reply and a string is the error of a failed one. The check
// looks for whole words, so the column name updated passes, but it does not spare quoted text, so
// 'delete' is refused. The last row is SQLite's own message.
it.each([
  ['SELECT txn_id AS updated FROM kb_transactions WHERE txn_id > 6', [{ updated: 7 }, { updated: 8 }]],
  ['with recursive n(i) AS (SELECT 1) SELECT * FROM n', 'Only read-only SELECT queries are allowed.'],
  ['SELECT 1; DROP TABLE kb_items', 'Multiple statements or comments are not allowed.'],
  ["select 'delete'", 'Forbidden keyword DELETE is not allowed.'],
  ['SELECT 1 FROM nowhere', 'no such table: nowhere'],
])('while the program is developed, the query "%s" answers %j', async (query, expected) => {
  // Without this variable the query is refused even with a company open, as the SELECT 1 row of
  // the first table shows.
  vi.stubEnv('BORVIK_DEV_SERVER', 'http://localhost');
  const answer = await ask('READ_SELECT_QUERY_DATA', query);
  expect(answer).toEqual(
    typeof expected === 'string' ? { success: false, error: expected } : { success: true, data: expected },
  );
});

it('answers at most 500 rows of a query', async () => {
  vi.stubEnv('BORVIK_DEV_SERVER', 'http://localhost');
  // Joining the settings with themselves squares their number, so 23 settings already give 529
  // rows. The second query asks for 700 to show that a larger LIMIT does not lift the cap of 500.
  const rows = 'SELECT a.setting_id FROM kb_settings a, kb_settings b';
  const answers = await Promise.all([rows, `${rows} LIMIT 700`].map((query) => ask('READ_SELECT_QUERY_DATA', query)));
  for (const answer of answers) expect((answer as { data: unknown[] }).data).toHaveLength(500);
});
