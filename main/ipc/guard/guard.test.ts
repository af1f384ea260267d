import { join } from 'node:path';
import { getAppLock } from '@main/access/app-lock';
import { clearCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { DataSource, PATIENCE_MS, setDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { runAsCloseBook } from '@main/services/close-book-state';
import { newCompany } from '@main/testing/companies';
import { startFakeDesktop } from '@main/testing/fake-desktop';
import { installForTests } from '@main/testing/installation';
import { decode } from '@shared/ipc/codec';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { answerRequest, handleRequest } from '../registry';
import { evaluateChannelAccess, liveContext } from './access-decision';
import { installIpcPermissionGuard } from './guard';

const dataFolder = installForTests();

const desktop = startFakeDesktop();
const window = desktop.createWindow({} as never);
const handler = vi.fn(() => 'served');
const served = [
  'APP_LOCK_VERIFY',
  'SALE_GET_LIST',
  'SALE_SAVE',
  'SALE_DELETE',
  'ORDERS_ESTIMATES_DELETE',
  'LOAN_ACCOUNT_DELETE',
  'PARTY_TO_PARTY_SAVE',
  'PAYMENT_RECEIVE_SAVE',
  'COMPANY_LIST',
  'COMPANY_DELETE',
  'SETTINGS_SAVE',
  'URP_PERMISSIONS_GET',
  'setTitleBarTheme',
  'buildAppMenu',
] as const;

let db: DataSource;
beforeAll(() => {
  installIpcPermissionGuard();
  for (const name of served) handleRequest(name, handler as never);
});
beforeEach(() => {
  db = newCompany();
  setDataSource(db);
  window.post.mockClear();
  vi.spyOn(logger, 'warn').mockImplementation(() => {});
  return () => clearCurrentLoggedUser();
});

const ask = (name: string, ...args: unknown[]) => answerRequest(name, args, window.id);
const notices = () => window.post.mock.calls.map(([text]) => decode(text as string));
const set = (key: string, value: string) =>
  db.run('INSERT OR REPLACE INTO kb_settings (setting_key, setting_value) VALUES (?, ?)', key, value);
const signIn = (roleId: number) => {
  set('BORVIK.URPENABLED', '1');
  setCurrentLoggedUser({ userId: 1, roleId, userName: 'Asha' });
};
const theme = { color: '#111111', symbolColor: '#eeeeee', colorMode: 'dark' };

test('a locked program serves its lock screen and nothing else', async () => {
  getAppLock().setPasscode('1234');
  getAppLock().configure(true, true);
  expect(await ask('SALE_GET_LIST')).toEqual({
    error: 'APP_LOCKED',
    code: 'APP_LOCKED',
    channel: 'SALE_GET_LIST',
    message: 'The app is locked. Enter your passcode to continue.',
  });
  expect([await ask('APP_LOCK_VERIFY', 'x'), await ask('setTitleBarTheme', theme)]).toEqual(['served', 'served']);
  expect(notices()).toEqual([]);
  getAppLock().configure(false, false);
});

test('while the book is closed only what touches no company is served', async () => {
  await runAsCloseBook(async () => {
    expect(await ask('SALE_SAVE', 'no sale')).toMatchObject({ error: 'BUSY_CLOSING_BOOK' });
    expect(await ask('buildAppMenu')).toMatchObject({ error: 'BUSY_CLOSING_BOOK' });
    expect(await ask('setTitleBarTheme', theme)).toBe('served');
  });
  expect(await ask('SALE_GET_LIST')).toBe('served');
  expect(notices()).toMatchObject([{ name: 'ipcError', args: [{ code: 'BUSY_CLOSING_BOOK' }] }, {}]);
});

test('refusals tell the window why, and the log what was missing', async () => {
  signIn(3);
  const message = 'Please Login as admin to have permission to delete';
  expect(await ask('SALE_DELETE', 1)).toMatchObject({ error: 'PERMISSION_DENIED', message });
  clearCurrentLoggedUser();
  const general = 'You do not have permission to perform this action.';
  expect(await ask('SALE_GET_LIST')).toMatchObject({ error: 'PERMISSION_DENIED', message: general });
  signIn(1);
  expect(await ask('APP_LOCK_VERIFY', 4711)).toMatchObject({ error: 'INVALID_PAYLOAD', issues: [{ path: '0' }] });
  expect(notices()).toMatchObject([
    { args: [{ code: 'PERMISSION_DENIED', channel: 'SALE_DELETE', message }] },
    { args: [{ code: 'PERMISSION_DENIED', message: general }] },
    { args: [{ code: 'INVALID_PAYLOAD', message: expect.stringContaining('was not saved') }] },
  ]);
  const log = vi.mocked(logger.warn).mock.calls.join('\n');
  expect(log).toMatch(
    /^IPC SALE_DELETE denied: a salesman .*\n.*sign-in required\nIPC APP_LOCK_VERIFY rejected .* 0: /,
  );
  expect(log).not.toContain('4711');
});

test('a company whose switch of the user roles cannot be read serves only what leads out of it', async () => {
  signIn(1);
  db.db.exec('DROP TABLE kb_settings');
  expect(await ask('SALE_GET_LIST')).toMatchObject({ error: 'PERMISSION_DENIED' });
  expect(await ask('COMPANY_LIST')).toBe('served');
});

test('a company that another program holds is waited for once, and the user is told of that program', async () => {
  const path = join(dataFolder(), 'shop.vkf');
  db = newCompany(path);
  setDataSource(db);
  const other = new DataSource(path);
  other.db.exec('BEGIN EXCLUSIVE');
  const refused = { error: 'NO_COMPANY_FILE', message: expect.stringContaining('Another program is using') };
  expect(await ask('SALE_GET_LIST')).toMatchObject(refused);
  expect(notices()).toMatchObject([{ args: [{ code: refused.error, message: refused.message }] }]);
  const started = performance.now();
  for (let request = 0; request < 20; request++) expect(await ask('SALE_GET_LIST')).toMatchObject(refused);
  expect(performance.now() - started).toBeLessThan(PATIENCE_MS);

  other.db.exec('ROLLBACK');
  expect(await ask('SALE_GET_LIST')).toBe('served');
  expect(db.db.pragma('busy_timeout', { simple: true })).toBe(PATIENCE_MS);
  other.destroy();
});

test('a company that is closed for a restart or a restore opens nothing to those it kept out', async () => {
  const company = { name: 'Another' };
  expect(await ask('COMPANY_DELETE', company)).toBe('served');
  signIn(3);
  expect(await ask('COMPANY_DELETE', company)).toMatchObject({ error: 'PERMISSION_DENIED' });
  db.destroy();
  expect(await ask('COMPANY_DELETE', company)).toMatchObject({ error: 'PERMISSION_DENIED' });
  expect(await ask('COMPANY_LIST')).toBe('served');
});

test('a delete removes only the kind of document that it is for', async () => {
  db.run('INSERT INTO kb_transactions (txn_id, txn_type) VALUES (1, 1), (2, 2), (30, 30)');
  const wrong = { ok: false, kind: 'VALIDATION', message: expect.stringContaining('not of the type') };
  expect(await ask('SALE_DELETE', 2)).toEqual(wrong);
  expect(await ask('ORDERS_ESTIMATES_DELETE', 1)).toEqual(wrong);
  for (const id of [1, 99]) expect(await ask('SALE_DELETE', id)).toBe('served');
  expect(await ask('ORDERS_ESTIMATES_DELETE', 30)).toBe('served');
});

test('stored documents are changed and deleted only with the transaction passcode', async () => {
  set('BORVIK.DELETEAUTHENABLED', '1');
  set('BORVIK.DELETEAUTHPIN', '4711');
  const asks = { kind: 'PASSCODE_REQUIRED', code: 'TXN_PASSCODE_NEEDED' };
  const payment = { nameId: 1, date: '2026-01-01', amount: 5 };
  const transfer = { fromNameId: 1, toNameId: 2, date: '2026-01-01', amount: 5 };
  expect(await ask('PAYMENT_RECEIVE_SAVE', payment)).toBe('served');
  expect(await ask('PAYMENT_RECEIVE_SAVE', { ...payment, txnId: 7 })).toMatchObject(asks);
  expect(await ask('PAYMENT_RECEIVE_SAVE', { ...payment, txnId: 7, passcode: '4711' })).toBe('served');
  expect(await ask('PARTY_TO_PARTY_SAVE', { ...transfer, txnId: 7 })).toBe('served');
  expect(await ask('PARTY_TO_PARTY_SAVE', { ...transfer, p2pTxnId: 7 })).toMatchObject(asks);
  expect(await ask('LOAN_ACCOUNT_DELETE', 1)).toMatchObject(asks);
  expect(await ask('LOAN_ACCOUNT_DELETE', 1, { passcode: '4711' })).toBe('served');
  db.db.exec('DROP TABLE kb_transactions');
  expect(await ask('SALE_DELETE', 1)).toMatchObject({ ok: false, kind: 'DB_FAILURE' });
});

test.each<[roleId: number, name: string, args: unknown[], expected: string | false]>([
  // An edit needs the right on what the document was as well as on what it becomes.
  [1, 'SALE_SAVE', [{}], 'SALE:add'],
  [1, 'SALE_SAVE', [{ txnType: 24 }], 'SALE_ORDER:add'],
  [1, 'SALE_SAVE', [{ txnType: 0 }], false],
  [1, 'SALE_SAVE', [{ txnType: 1, txnId: 27 }], 'SALE+ESTIMATE_QUOTATION:modify'],
  [1, 'SALE_SAVE', [{ txnId: '0' }], false],
  [1, 'PURCHASE_SAVE', [{ txnType: 1 }], 'PURCHASE:add'],
  [1, 'SALE_SAVE', [{ txnType: { valueOf: 1, toString: 1 } }], false],
  [1, 'SALE_GET_BY_ID', [50], false],
  [1, 'TXN_LINKS_GET', [50], 'P2P_RECEIVED:view'],
  [1, 'TXN_LINKS_UNLINK', [{ txnId: 50 }], 'P2P_PAID:modify'],
  [1, 'PAYMENT_GET_UNLINKED_INVOICES', [{ txnType: '3' }], 'PAYMENT_IN:view'],
  [1, 'PAYMENT_GET_UNLINKED_INVOICES', [{ txnType: [3] }], false],
  [1, 'CASH_ADJUSTMENT_SAVE', [{ id: '0' }], 'CASH_IN_HAND:modify'],
  [1, 'CASH_ADJUSTMENT_SAVE', [{ id: 0 }], 'CASH_IN_HAND:add'],
  [1, 'PARTY_ITEM_RATE_SAVE', [{ salePrice: null, purchasePrice: 1 }], 'ITEM_SALE_PRICE+ITEM_PURCHASE_PRICE:modify'],
  [3, 'PARTY_ITEM_RATE_SAVE', [{ purchasePrice: 1 }], false],
  [3, 'GET_PRINT_CENTER_TRANSACTIONS', [{ txnType: 1 }], 'SALE:view'],
  [3, 'GET_PRINT_CENTER_TRANSACTIONS', [{}], false],
  [4, 'ITEMS_GENERATE_CODE', [], 'ITEM:modify'],
  [4, 'PARTY_GROUP_DELETE_MOVE', [], false],
  [4, 'SALE_GET_LIST', [], false],
  // Some settings have a right of their own, under either of their names.
  [3, 'SETTINGS_SAVE', [[{ key: 'invoice_theme' }]], 'GENERAL_SETTINGS:modify'],
  [3, 'SETTINGS_SAVE', [[{ key: 'invoice_theme' }, { key: 'BORVIK.GSTENABLED' }]], false],
  [3, 'SETTINGS_SAVE', [[{ key: 'gst_enabled' }]], false],
  [2, 'SETTINGS_SAVE', [[{ key: 'gst_enabled' }]], 'GENERAL_SETTINGS+SETTING_GST_ENABLED:modify'],
  // Also where the right names its setting without carrying the key.
  [3, 'SETTINGS_SAVE', [[{ key: 'is_composition_scheme' }]], false],
  [3, 'SETTINGS_SAVE', [[{ key: 'BORVIK.AUTOBACKUPENABLED' }]], false],
  [3, 'SETTINGS_SAVE', [[{ key: 'BORVIK.AUTOBACKUPDURATION' }]], false],
  [3, 'SETTINGS_SAVE', [[{ key: 'BORVIK.MULTIFIRMENABLED' }]], false],
  [3, 'SETTINGS_SAVE', [[{ key: 'BORVIK.TERMSANDCONDITIONS' }]], false],
  [3, 'SETTINGS_SAVE', [[{ key: 'BORVIK.INCLUSIVETAXONOUTWARDTXN' }]], false],
  [3, 'SETTINGS_SAVE', [[{ key: 'BORVIK.PAYMENTTERMENABLED' }]], false],
  [2, 'SETTINGS_SAVE', [[{ key: 'BORVIK.TERMSANDCONDITIONS' }]], 'GENERAL_SETTINGS+SETTING_TERMS_AND_CONDITION:modify'],
  // A switch without a right of its own asks that of its page, unless it only spares the user a dialog.
  [3, 'SETTINGS_SAVE', [[{ key: 'party_credit_limit_enabled' }]], false],
  [3, 'SETTINGS_SAVE', [[{ key: 'BORVIK.ITEMBATCHNUMBERENABLED' }]], false],
  [2, 'SETTINGS_SAVE', [[{ key: 'batch_enabled' }]], 'GENERAL_SETTINGS+ITEM_SETTINGS:modify'],
  [3, 'SETTINGS_SAVE', [[{ key: 'show_low_stock_dialog' }]], 'GENERAL_SETTINGS:modify'],
  [1, 'no such request', [], false],
])('role %i, %s %j: %s', (roleId, name, args, expected) => {
  db.run('INSERT INTO kb_transactions (txn_id, txn_type) VALUES (27, 27), (50, 50)');
  // A role of the company's own: it may change items and delete party groups.
  db.run(`INSERT INTO urp_permissions (permission_role_id, permission_resource_id, permission_modify, permission_delete)
          VALUES (4, 80, 1, 0), (4, 76, 0, 1)`);
  signIn(roleId);
  const { allowed, resource, action } = evaluateChannelAccess(name, args, liveContext());
  expect(allowed && `${resource}:${action}`).toBe(expected);
});

test('rights are read only for a named role, since none would give those of all roles', async () => {
  signIn(1);
  for (const args of [[], [undefined], [null], [0], ['0'], [''], [false], [Number.NaN]]) {
    expect(await ask('URP_PERMISSIONS_GET', ...args)).toMatchObject({ code: 'INVALID_PAYLOAD' });
  }
  expect(await ask('URP_PERMISSIONS_GET', 3)).toBe('served');
});
