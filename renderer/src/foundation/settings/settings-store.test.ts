import { getCurrencySymbol } from '@shared/format/my-double';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { beforeEach, expect, it, vi } from 'vitest';

const db = vi.hoisted(() => ({ SETTINGS_GET_ALL: vi.fn(), SETTINGS_SAVE: vi.fn() }));
vi.mock('@renderer/bridge', () => ({ borvik: { db } }));

import { handleSettingsChanged, reloadUtilitySettings } from './load-settings';
import { saveSettings } from './save-settings';
import {
  featureOn,
  getSettingsSnapshot,
  setSettingsSnapshot,
  settingValue,
  sliceOf,
  subscribeSettingsSnapshot,
} from './snapshot';

const rows = (settings: Record<string, string | null>) => ({
  data: Object.entries(settings).map(([settingKey, settingValue]) => ({ settingKey, settingValue })),
});
const saved = { data: ErrorCode.ERROR_SETTING_SAVE_SUCCESS };
const windowEvents = new EventTarget();

beforeEach(() => {
  vi.stubGlobal('window', windowEvents);
  setSettingsSnapshot({});
  db.SETTINGS_GET_ALL.mockReset().mockResolvedValue(rows({ read: '1' }));
  db.SETTINGS_SAVE.mockReset().mockResolvedValue(saved);
});

it('has the amounts follow the settings before any view hears of them', async () => {
  const symbols: string[] = [];
  const stop = subscribeSettingsSnapshot(() => symbols.push(getCurrencySymbol()));
  db.SETTINGS_GET_ALL.mockResolvedValue(rows({ 'BORVIK.CURRENCYSYMBOL': '$', empty: '', none: null }));
  expect(await reloadUtilitySettings()).toBe(true);
  stop();
  expect(symbols).toEqual(['$']);
  expect([settingValue('empty'), settingValue('none'), settingValue('missing')]).toEqual(['', undefined, undefined]);
});

it('keeps the rows of the read that began last', async () => {
  const answers: ((reply: unknown) => void)[] = [];
  db.SETTINGS_GET_ALL.mockImplementation(() => new Promise((resolve) => answers.push(resolve)));
  const reads = [reloadUtilitySettings(), reloadUtilitySettings()];
  answers[1]!(rows({ read: 'second' }));
  await reads[1];
  answers[0]!(rows({ read: 'first' }));
  expect(await Promise.all(reads)).toEqual([true, true]);
  expect(settingValue('read')).toBe('second');
});

it('keeps what it has when the settings cannot be read', async () => {
  await reloadUtilitySettings();
  const before = getSettingsSnapshot();
  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  db.SETTINGS_GET_ALL.mockRejectedValueOnce(new Error('gone')).mockResolvedValueOnce({ error: 'APP_LOCKED' });
  expect([await reloadUtilitySettings(), await reloadUtilitySettings()]).toEqual([false, false]);
  expect(getSettingsSnapshot()).toBe(before);
});

it.each([
  [{ keys: ['a'], firms: true, selfOnly: true }, 0, 1],
  [{ keys: ['a'], firms: false, selfOnly: false }, 1, 0],
  [{ keys: [], firms: true, selfOnly: false }, 0, 1],
  [{ keys: [], firms: false, selfOnly: false }, 0, 0],
])('after the notice %o it reads settings %i times and firms %i times', async (notice, reads, firmChanges) => {
  const heard = vi.fn();
  windowEvents.addEventListener('borvik:firms-changed', heard);
  await handleSettingsChanged(notice);
  windowEvents.removeEventListener('borvik:firms-changed', heard);
  expect(db.SETTINGS_GET_ALL).toHaveBeenCalledTimes(reads);
  expect(heard).toHaveBeenCalledTimes(firmChanges);
});

it.each<[Record<string, string | null>, string[][]]>([
  [
    { gst_enabled: '1' },
    [
      ['gst_enabled', '1'],
      ['BORVIK.GSTENABLED', '1'],
    ],
  ],
  [
    { auto_backup_duration_days: null },
    [
      ['auto_backup_duration_days', ''],
      ['BORVIK.AUTOBACKUPDURATION', ''],
    ],
  ],
  [{ credit_note_enabled: '0' }, [['credit_note_enabled', '0']]],
  [
    { 'BORVIK.PRINTCOPYNUMBER': '0' },
    [
      ['BORVIK.PRINTCOPYNUMBER', '0'],
      ['print_copy_titles_enabled', '0'],
    ],
  ],
])('saves %j under every key, then reads again', async (values, expected) => {
  expect(await saveSettings(values)).toEqual({ ok: true });
  expect(db.SETTINGS_SAVE).toHaveBeenCalledWith(expected.map(([key, value]) => ({ key, value })));
  expect(settingValue('read')).toBe('1');
});

it.each<[unknown, string | undefined]>([
  [saved, undefined],
  [saved.data, undefined],
  [{ ...saved, error: 'Not today.' }, 'Not today.'],
  [{ error: 'PERMISSION_DENIED', message: 'You may not do this.' }, 'You may not do this.'],
  [{ ...saved, error: 'SOME_CODE' }, ErrorCode.ERROR_SETTING_SAVE_FAILED],
  [null, ErrorCode.ERROR_SETTING_SAVE_FAILED],
  [new Error('SQLITE_BUSY: database is locked'), ErrorCode.ERROR_SETTING_SAVE_FAILED],
])('the answer %j to a save', async (reply, message) => {
  if (reply instanceof Error) db.SETTINGS_SAVE.mockRejectedValue(reply);
  else db.SETTINGS_SAVE.mockResolvedValue(reply);
  expect(await saveSettings({ a: '1' })).toEqual(message ? { ok: false, message } : { ok: true });
  expect(db.SETTINGS_GET_ALL).toHaveBeenCalledTimes(message ? 0 : 1);
});

it('sends nothing when there is nothing to save', async () => {
  expect(await saveSettings({})).toEqual({ ok: true });
  expect(db.SETTINGS_SAVE).not.toHaveBeenCalled();
});

it('reads switches by their stored key first, and gives equal texts for equal slices', () => {
  const isPrint = (key: string) => key.startsWith('print');
  setSettingsSnapshot({ print_b: '2', print_a: null, gst_enabled: '0', 'BORVIK.GSTENABLED': '1' });
  expect(featureOn('gst_enabled')).toBe(true);
  const slice = sliceOf(isPrint);
  setSettingsSnapshot({ print_a: null, print_b: '2' });
  expect(sliceOf(isPrint)).toBe(slice);
  expect([slice, sliceOf(() => false)]).toEqual(['[["print_a",null],["print_b","2"]]', '[]']);
});
