import { clearCurrentLoggedUser, getCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { type DataSource, setDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { ActivityLogHelper } from '@main/repositories/users/activity-log';
import { reportCreatedBy, saleLimitedCreatedBy } from '@main/repositories/users/own-records';
import { newCompany } from '@main/testing/companies';
import type { ActivityEntry, RolePermissionLine, UserRow } from '@shared/ipc/operations/users';
import { UrpResourceConstants } from '@shared/permissions/resources';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { answerRequest } from '../registry';
import { registerUrpIpcHandlers } from '.';

let db: DataSource;
beforeAll(registerUrpIpcHandlers);
beforeEach(() => {
  db = newCompany();
  setDataSource(db);
  vi.useFakeTimers({ toFake: ['Date', 'performance'], now: new Date(2026, 2, 31, 12) });
  for (const level of ['warn', 'error'] as const) vi.spyOn(logger, level).mockImplementation(() => {});
  return () => {
    clearCurrentLoggedUser();
    db.destroy();
    setDataSource(undefined);
    vi.useRealTimers();
  };
});

const ask = <Reply = unknown>(name: string, ...args: unknown[]) => answerRequest(name, args, 1) as Promise<Reply>;
const data = async <Data>(name: string, ...args: unknown[]) => (await ask<{ data: Data }>(name, ...args)).data;
const add = (userName: string, userRoleId: number | null, passcode = '1234') =>
  ask('URP_USER_SAVE', { userName, userRoleId, passcode });
const events = () =>
  db.all<{ event: string }>('SELECT activity_operation AS event FROM urp_activity').map(({ event }) => event);

test('the first administrator is made once, also when two ask at the same time', async () => {
  expect(await ask('URP_FIRST_ADMIN_CREATE', '  ', '1234')).toMatchObject({ success: false });
  db.run("INSERT INTO urp_users (user_name, user_is_deleted) VALUES ('Asha', 1)");
  const replies = await Promise.all([
    ask('URP_FIRST_ADMIN_CREATE', ' Asha ', '1234'),
    ask('URP_FIRST_ADMIN_CREATE', 'Bela', '1234'),
  ]);
  expect(replies).toContainEqual({ success: false, message: 'Users already exist; sign in instead.' });
  expect(replies).toContainEqual({ success: true, user: getCurrentLoggedUser() });
  expect(await data('URP_LOGIN_USERS_GET')).toEqual([getCurrentLoggedUser()]);
  expect(await ask('URP_CURRENT_SESSION')).toEqual({ data: getCurrentLoggedUser() });
});

test('who gives five wrong passcodes waits, and nobody else does', async () => {
  await add('Asha', 1);
  await add('Bela', 3, 'scrypt$16384$00$');
  const wrong = { success: false, message: 'Incorrect passcode.' };
  // Side by side none of them gets past the limit.
  const replies = await Promise.all(Array.from({ length: 7 }, () => ask('URP_LOGIN', 1, '0000')));
  const locked = { success: false, message: 'Too many incorrect attempts. Try again in 30s.' };
  expect(replies).toEqual([...Array(5).fill(wrong), locked, locked]);
  vi.advanceTimersByTime(29_000);
  expect(await ask('URP_LOGIN', 1, '1234')).toMatchObject({ message: expect.stringContaining('in 1s') });
  expect(await ask('URP_LOGIN', 2, '1234')).toEqual(wrong);
  const bela = { userId: 2, roleId: 3, userName: 'Bela' };
  expect(await ask('URP_LOGIN', 2, 'scrypt$16384$00$')).toEqual({ success: true, user: bela });
  vi.advanceTimersByTime(1000);
  expect(await ask('URP_LOGIN', 1, '0000')).toEqual(wrong);
  expect(getCurrentLoggedUser()).toEqual(bela);
  expect(await ask('URP_LOGIN', 1, '1234')).toMatchObject({ success: true });
  expect(await ask('URP_LOGOUT')).toEqual({ success: true });
  await ask('URP_LOGOUT');
  expect(events().filter((event) => event !== 'auth_login_failed')).toEqual([
    'auth_login_locked',
    'auth_login',
    'auth_login',
    'auth_logout',
  ]);
});

test('a passcode stored as typed is hashed at the first sign-in', async () => {
  db.run("INSERT INTO urp_users (user_name, user_role_id, user_passcode) VALUES ('Asha', 1, 'old1')");
  for (let time = 0; time < 2; time++) expect(await ask('URP_LOGIN', 1, 'old1')).toMatchObject({ success: true });
  expect(db.get('SELECT user_passcode AS passcode FROM urp_users')).toEqual({
    passcode: expect.stringMatching(/^scrypt\$/),
  });
});

test('whoever is demoted, switched off or deleted loses the old rights at once', async () => {
  for (const name of ['Asha', 'Bela', 'Chandra', 'Dev']) await add(name, 1);
  const update = (userId: number, change: object) =>
    data('URP_USER_UPDATE', { userId, userName: `Renamed ${userId}`, userRoleId: 1, ...change });
  const after = async (userId: number, change: () => Promise<unknown>) => {
    await ask('URP_LOGIN', userId, '1234');
    expect(await change()).toMatch(/successfully/);
    return getCurrentLoggedUser();
  };
  expect(await after(1, () => update(1, { userRoleId: 3 }))).toEqual({ userId: 1, roleId: 3, userName: 'Renamed 1' });
  expect(await after(2, () => update(2, { userIsActive: 0 }))).toBeUndefined();
  expect(await after(3, () => data('URP_USER_DELETE', 3))).toBeUndefined();

  // The one that is left must stay, whoever asks; one who cannot sign in does not take his place.
  db.run("INSERT INTO urp_users (user_name, user_role_id, user_is_active, user_passcode) VALUES ('Esha', 1, 1, '')");
  for (const change of [{ userRoleId: 2 }, { userIsActive: 0 }]) {
    expect(await update(4, change)).toBe(ErrorCode.ERROR_URP_USER_LAST_ADMIN);
  }
  expect(await data('URP_USER_DELETE', 4)).toBe(ErrorCode.ERROR_URP_USER_LAST_ADMIN);
  expect(await data('URP_USER_DELETE', 99)).toBe(ErrorCode.ERROR_URP_USER_DEL_FAILED);
  expect(await ask('URP_LOGIN', 2, '1234')).toEqual({ success: false, message: 'User not found or inactive.' });
});

test('no two users bear one name, unless one of them is gone', async () => {
  const taken = { error: expect.stringContaining('already a user named') };
  expect(await add('Asha', 1)).toEqual({ data: 1 });
  expect(await add(' ASHA', 3)).toEqual(taken);
  expect(await add('Bela', 3)).toEqual({ data: 1 });
  const rename = (userName: string) => ask('URP_USER_UPDATE', { userId: 2, userName, userRoleId: 3 });
  expect(await rename('asha')).toEqual(taken);
  expect(await rename('BELA')).toEqual({ data: ErrorCode.ERROR_URP_USER_UPDATE_SUCCESS });
  await ask('URP_USER_DELETE', 2);
  expect(await add('Bela', 3)).toEqual({ data: 1 });
});

test('lists show the users in their order, and no passcode', async () => {
  db.run(`INSERT INTO urp_users (user_name, user_role_id, user_is_active, user_is_deleted, user_sync_started) VALUES
    ('off', 2, 0, 0, 0), ('none', NULL, 1, 0, 0), ('syncs', NULL, 1, 0, 1), ('gone', 2, 1, 1, 0)`);
  await add('sales', 3);
  await add('admin', 1);
  const users = await data<UserRow[]>('URP_USERS_GET_LIST');
  expect(users.map((user) => [user.user_name, user.has_passcode])).toEqual([
    ['admin', 1],
    ['sales', 1],
    ['syncs', 0],
    ['none', 0],
    ['off', 0],
  ]);
  expect(JSON.stringify(users)).not.toContain('scrypt');
  expect(await data('URP_REPORT_USERS_GET')).toHaveLength(6);
  expect(await data('URP_LOGIN_USERS_GET')).toMatchObject([{ userName: 'admin' }, { userName: 'sales' }]);
  expect(await data('URP_ROLES_GET_LIST')).toHaveLength(3);
});

test("a role's rights are complete, and saved together or not at all", async () => {
  const rights = (resourceId: number, right = 1) => ({
    resourceId,
    view: right,
    add: right,
    modify: right,
    delete: right,
    share: right,
  });
  const lines = (roleId: number) => data<RolePermissionLine[]>('URP_PERMISSIONS_GET', roleId);
  const line = async (roleId: number, id: number) => (await lines(roleId)).find((l) => l.permissionResourceId === id);
  const save = (roleId: number, ...permissions: object[]) => ask('URP_PERMISSIONS_SAVE', { roleId, permissions });

  db.db.exec(
    'DELETE FROM urp_permissions WHERE permission_resource_id IN (1, 2); DELETE FROM urp_resources WHERE resource_id = 2',
  );
  expect(await lines(3)).toHaveLength(UrpResourceConstants.getList().length);
  expect(await line(3, 1)).toMatchObject({ permissionId: -1, permissionView: 0, hasRow: false, resourceName: 'SALE' });
  expect(await line(2, 2)).toMatchObject({ permissionShare: 1, hasRow: false, resourceName: 'PAYMENT_IN' });

  expect(await save(3, rights(1), rights(500))).toEqual({ error: ErrorCode.FAILED });
  expect(await save(4)).toEqual({ error: ErrorCode.FAILED });
  expect((await line(3, 1))?.hasRow).toBe(false);
  for (const right of [1, 2]) expect(await save(3, rights(1, right), rights(2, right))).toEqual({ data: 'SUCCESS' });
  expect(await line(3, 2)).toMatchObject({ permissionView: 2, hasRow: true });
  expect(await lines(3)).toHaveLength(UrpResourceConstants.getList().length);
});

test('what the window may show follows the rights', async () => {
  expect(await data('URP_CAN_CALL', ['URP_TOGGLE', 'x'])).toEqual({ URP_TOGGLE: true, x: true });
  expect(await data('URP_TOGGLE', true)).toBe(ErrorCode.ERROR_SETTING_SAVE_SUCCESS);
  expect(await data('URP_IS_ENABLED')).toBe(true);
  setCurrentLoggedUser({ userId: 7, roleId: 3, userName: 'Bela' });
  const asked = { URP_TOGGLE: false, SALE_SAVE: true, SALE_GET_BY_ID: false, x: false };
  expect(await data('URP_CAN_CALL', Object.keys(asked))).toEqual(asked);
  const checks = ['view', 'delete'].map((action) => ({ resource: 'ITEM', action }));
  expect(await data('URP_CAN_ACCESS', checks)).toEqual({ 'ITEM:view': true, 'ITEM:delete': false });

  const createdBy = (roleId: number, filters?: object) => {
    setCurrentLoggedUser({ userId: 7, roleId, userName: 'Bela' });
    return [reportCreatedBy(filters), saleLimitedCreatedBy(db, filters)];
  };
  expect([createdBy(3, { createdBy: 9 }), createdBy(1, { createdBy: '9' }), createdBy(1)]).toEqual([
    [7, 7],
    [9, 9],
    [0, 0],
  ]);
});

test('the activity log tells who did what, and can be narrowed and paged', async () => {
  await add('Asha', 1);
  const note = (...codes: (number | undefined)[]) => {
    for (const code of codes) ActivityLogHelper.insert(db, [5], 'action_add', code);
  };
  note(80);
  await ask('URP_LOGIN', 1, '1234');
  note(80);
  await ask('URP_TOGGLE', true);
  vi.setSystemTime(new Date(2026, 3, 1, 0, 0, 1));
  note(
    ActivityLogHelper.getActivityCode(7),
    ActivityLogHelper.getActivityCode(51),
    ActivityLogHelper.getActivityCode(5),
  );

  const codes = async (filters?: object) =>
    (await data<ActivityEntry[]>('URP_ACTIVITY_LOG_GET', filters)).map(({ activityCode }) => activityCode);
  expect(await codes()).toEqual([13, 11, null]);
  expect(await codes({ fromDate: '2026-03-01', toDate: '2026-03-31' })).toEqual([null]);
  expect(await codes({ fromDate: '2026-04-01' })).toEqual([13, 11]);
  expect(await codes({ limit: 1, offset: 1 })).toEqual([11]);
  expect(await codes({ lastActivityId: 2 })).toEqual([null]);
  expect(await codes({ userId: 2 })).toEqual([]);
  expect(await data('URP_ACTIVITY_LOG_GET', { limit: 1 })).toMatchObject([
    { userName: 'Asha', operation: 'action_add', resourceId: 5, activityTime: '2026-04-01 00:00:01' },
  ]);
  // A log that cannot be written holds nothing up.
  db.db.exec('DROP TABLE urp_activity');
  note(80);
  db.db.exec('DROP TABLE kb_settings');
  note(80);
  expect(await codes()).toEqual([]);
  // Nor is a company that was closed before the sign-out.
  vi.mocked(logger.error).mockClear();
  db.destroy();
  expect(await ask('URP_LOGOUT')).toEqual({ success: true });
  expect(logger.error).not.toHaveBeenCalled();
});
