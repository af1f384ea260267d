import { type DataSource, setDataSource } from '@main/db/data-source';
import { newCompany } from '@main/testing/companies';
import type { SettingsChangedPayload } from '@shared/ipc/answers';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { registerSettingsChangeEffects } from './change-effects';
import {
  notifyFirmsChanged,
  notifySettingsChanged,
  runWithSettingsOrigin,
  setSettingsChangeEffect,
} from './setting-changes';
import { flushSettingsBroadcast } from './settings-broadcast';
import {
  getAllSettings,
  getSettingByKey,
  getSettingsByPrefix,
  saveMultipleSettings,
  updateSetting,
  writeSettings,
} from './settings-store';

let db: DataSource;
/** What windows 5 and 6 were told. */
let notices: [SettingsChangedPayload, SettingsChangedPayload][];

beforeEach(() => {
  vi.useFakeTimers();
  db = newCompany();
  setDataSource(db);
  notices = [];
  registerSettingsChangeEffects((noticeFor) => notices.push([noticeFor(5), noticeFor(6)]));
});
afterEach(() => {
  flushSettingsBroadcast();
  vi.useRealTimers();
  db.destroy();
  setDataSource(undefined);
});

const save = (window: number | undefined, ...keys: string[]) =>
  runWithSettingsOrigin(window, () =>
    saveMultipleSettings(
      db,
      keys.map((key) => ({ key, value: '1' })),
    ),
  );
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);

it('tells every window once, 100 ms after the first change, and knows whose changes they were', async () => {
  await save(5, 'a', 'b');
  await wait(60);
  await save(5, 'c', 'a');
  await wait(39);
  expect(notices).toEqual([]);
  await wait(1);
  const notice = { keys: ['a', 'b', 'c'], firms: false };
  expect(notices).toEqual([
    [
      { ...notice, selfOnly: true },
      { ...notice, selfOnly: false },
    ],
  ]);

  await Promise.all([save(5, 'a'), save(6, 'b')]);
  await wait(100);
  await save(5, 'a');
  notifyFirmsChanged();
  flushSettingsBroadcast();
  await wait(200);
  expect(
    notices
      .slice(1)
      .flat()
      .map(({ selfOnly }) => selfOnly),
  ).toEqual([false, false, false, false]);
  expect(notices[2]![0]).toMatchObject({ keys: ['a'], firms: true });
});

it.each([
  ['nothing', []],
  ['rows of single parties and items', ['PARTY.CODE.7', 'PARTY.CREDITLIMIT.7', 'BORVIK.ITEMWHOLESALE.7']],
  ['stamps of backups', ['BORVIK.AUTOBACKUPLASTBACKUP', 'BORVIK.MANUALBACKUPLASTBACKUP', 'BORVIK.LASTBACKUPTIME']],
])('tells no window of %s', async (_, keys) => {
  expect(await save(5, ...keys)).toBe(ErrorCode.ERROR_SETTING_SAVE_SUCCESS);
  await wait(100);
  expect(notices).toEqual([]);
});

it('puts a change in force before the save is answered, whatever else fails', async () => {
  const remove = setSettingsChangeEffect('failing', () => {
    throw new Error('on purpose');
  });
  expect(updateSetting(db, { key: 'BORVIK.AMOUNTDECIMALNUMBER', value: 4 })).toBe(ErrorCode.ERROR_SETTING_SAVE_SUCCESS);
  expect(getUtilitySettings().getAmountDecimal()).toBe(4);
  expect(getSettingByKey(db, 'BORVIK.AMOUNTDECIMALNUMBER')).toBe('4');
  remove();
  notifySettingsChanged(['BORVIK.AMOUNTDECIMALNUMBER', '']);
  flushSettingsBroadcast();
  expect(notices).toHaveLength(1);
});

it('writes all of a list or nothing', async () => {
  db.db.exec(`CREATE TRIGGER refuse BEFORE INSERT ON kb_settings WHEN new.setting_key = 'third'
    BEGIN SELECT raise(abort, 'on purpose'); END`);
  expect(await save(5, 'first', 'second', 'third')).toBe(ErrorCode.ERROR_SETTING_SAVE_FAILED);
  expect(getSettingByKey(db, 'first')).toBeNull();
  await wait(100);
  expect(notices).toEqual([]);

  saveMultipleSettings(db, [{ key: 'first', value: true }, { key: 'first', value: 2 }, { key: 'second' }]);
  expect([getSettingByKey(db, 'first'), getSettingByKey(db, 'second')]).toEqual(['2', null]);
});

it('announces a write inside other transactions only if all of them commit', () => {
  const write = (key: string) => writeSettings(db, [{ key, value: 1 }]);
  const undone = (work: () => void) =>
    expect(() =>
      db.transaction(() => {
        work();
        throw new Error('undone');
      }),
    ).toThrow('undone');

  undone(() => db.transaction(() => write('outer undone')));
  db.transaction(() => {
    write('kept');
    undone(() => write('inner undone'));
    flushSettingsBroadcast();
    expect(notices).toEqual([]);
  });
  flushSettingsBroadcast();
  expect(notices.map(([{ keys }]) => keys)).toEqual([['kept']]);
});

it('reads settings in the order of their keys, without those of single records', async () => {
  await save(5, 'zeta', 'PARTY.CODE.1', 'party.code.2', 'BORVIK.ITEMWHOLESALE.3', 'txn_Mixed');
  const keys = getAllSettings(db).map(({ settingKey }) => settingKey);
  expect(keys).toEqual([...keys].sort());
  expect(keys.filter((key) => /party\.|wholesale\./i.test(key))).toEqual([]);
  expect(keys).toContain('zeta');
  expect(getSettingsByPrefix(db, 'TXN_MIX')).toEqual([{ settingKey: 'txn_Mixed', settingValue: '1' }]);
});
