/*
 * Sends every known operation through the guard and the payload check, with one mock in place of
 * all real handlers. The first test records which roles get past the guard, and the second
 * switches user roles off and checks that the payload alone decides whether the handler runs. Both
 * share the company, the signed-in user and the mock, so each sets the roles switch first.
 */
import { clearCurrentLoggedUser, setCurrentLoggedUser } from '@main/access/signed-in-user';
import { setDataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { newCompany } from '@main/testing/companies';
import { startFakeDesktop } from '@main/testing/fake-desktop';
import { BRIDGE_REQUESTS, IPCActions, NAMED_CHANNELS, type OperationName } from '@shared/ipc/catalogue';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { validateChannelArgs } from '../payload-check';
import { answerRequest, handleRequest } from '../registry';
import { installIpcPermissionGuard } from './guard';

const operations: OperationName[] = [...Object.values(IPCActions), ...NAMED_CHANNELS, ...BRIDGE_REQUESTS];
const handler = vi.fn(() => 'served');
const company = newCompany();
const setUserRoles = (on: '0' | '1') =>
  company.run("UPDATE kb_settings SET setting_value = ? WHERE setting_key = 'BORVIK.URPENABLED'", on);

beforeAll(() => {
  startFakeDesktop();
  vi.spyOn(logger, 'warn').mockImplementation(() => {});
  setDataSource(company);
  // Every id sent below is 1. Without this row the guard would find no stored type for it and
  // refuse all roles.
  company.run('INSERT INTO kb_transactions (txn_id, txn_type) VALUES (1, 1)');
  installIpcPermissionGuard();
  for (const name of operations) handleRequest(name, handler as never);
});
afterAll(() => {
  clearCurrentLoggedUser();
  setDataSource(undefined);
  company.destroy();
});

test('every role may do what the rights of a new company say, and no more', async () => {
  setUserRoles('1');
  const roles = ['before sign-in', 'primary admin', 'secondary admin', 'sales'];
  const lines: string[] = [];
  for (const name of operations) {
    const sale = { txnId: 1, paymentId: 1, txnType: 1 };
    // These operations take the bare id as their first argument; the rest get an object that holds
    // it under several names.
    const byId = /GET_BY_ID|getById|_DELETE$|^TXN_LINKS_GET$|_TXN_SERIALS_GET$/.test(name);
    const allowed: string[] = [];
    // The position in the list is the role's id, and 0 means that nobody is signed in.
    for (const [roleId, role] of roles.entries()) {
      clearCurrentLoggedUser();
      if (roleId > 0) setCurrentLoggedUser({ userId: roleId, roleId, userName: role });
      // More arguments than any request may have: whoever has the right gets this answer, and nothing is served.
      const reply = await answerRequest(name, [byId ? 1 : sale, ...Array(10).fill(0)], 1);
      const { error } = reply as { error: string };
      if (error === 'INVALID_PAYLOAD') allowed.push(role);
      else expect(error, name).toBe('PERMISSION_DENIED');
    }
    lines.push(`${name}: ${allowed.join(', ')}\n`);
  }
  expect(handler).not.toHaveBeenCalled();
  await expect(lines.join('')).toMatchFileSnapshot('who-may-do-what.txt');
});

test('only a payload that fits its operation reaches the handler', async () => {
  // The salesman of the previous test is still signed in, so the guard would refuse some requests
  // if roles stayed on.
  setUserRoles('0');
  for (const name of operations) {
    for (const args of [[], [Number.NaN], [{}], ['x'], [[]], [null, null]]) {
      handler.mockClear();
      const answer = await answerRequest(name, args, 1);
      const fits = validateChannelArgs(name, args).ok;
      // Number turns true into 1 and false into 0: one call if the payload fits, none if not.
      expect(handler.mock.calls.length, `${name} ${JSON.stringify(args)}`).toBe(Number(fits));
      expect(answer).toEqual(fits ? 'served' : expect.objectContaining({ error: 'INVALID_PAYLOAD', channel: name }));
    }
  }
});
