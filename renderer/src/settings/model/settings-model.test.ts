/*
 * Runs the settings model against a fake bridge and a fake clock. `stored` plays the table of
 * settings: open() fills it, SETTINGS_GET_ALL reads it and SETTINGS_SAVE writes into it, so a test
 * can compare what the page shows with what was kept. The firms are a fixed list that a patch does
 * not alter, so firm writes are checked by their calls. Each model is closed before the real clock
 * returns.
 */
import { bumpFirmsVersion } from '@renderer/foundation/settings/firms-version';
import { reloadUtilitySettings } from '@renderer/foundation/settings/load-settings';
import { setSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createSettingsModel } from './settings-model';

/**
 * Hoisted because the vi.mock factories run before the imports and need these functions to exist.
 */
const { db, app, toast } = vi.hoisted(() => ({
  db: {
    ...{
      SETTINGS_GET_ALL: vi.fn(),
      SETTINGS_SAVE: vi.fn(),
      SETTINGS_PENDING: vi.fn(),
      SETTINGS_PENDING_CANCEL: vi.fn(),
    },
    ...{ FIRM_GET_LIST: vi.fn(), FIRM_PATCH: vi.fn(), FIRM_PENDING: vi.fn() },
  },
  app: { enableDisableAutoLaunch: vi.fn() },
  toast: vi.fn(),
}));
// The '0' is what auto_launch falls back to when no row holds it.
vi.mock('@renderer/bridge', () => ({ borvik: { db, app, localStorage: { getValue: async () => '0' } } }));
vi.mock('@renderer/foundation/page/toasts', () => ({ showToast: { error: toast } }));

const REFUSAL = { error: 'PERMISSION_DENIED', message: 'Not allowed.' };
const NOTE = 'print_thank_you_note';
let stored: Record<string, string>;
let close: () => void;

async function store(rows: { key: string; value: string }[]) {
  for (const { key, value } of rows) stored[key] = value;
  return { data: ErrorCode.ERROR_SETTING_SAVE_SUCCESS };
}
const after = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
const wait = (ms = 0) => vi.advanceTimersByTimeAsync(ms);

/**
 * Waiting 0 ms lets the load finish before the first check, since the fakes answer without a
 * timer.
 */
async function open(settings: Record<string, string> = {}) {
  stored = settings;
  const model = createSettingsModel();
  close = model.open();
  await wait();
  return { ...model, shown: () => model.get().values };
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.resetAllMocks();
  vi.stubGlobal('window', new EventTarget());
  setSettingsSnapshot({});
  for (const request of Object.values(db)) request.mockResolvedValue({ ok: true });
  db.SETTINGS_SAVE.mockImplementation(store);
  db.SETTINGS_GET_ALL.mockImplementation(async () => ({
    data: Object.entries(stored).map(([settingKey, settingValue]) => ({ settingKey, settingValue })),
  }));
  db.FIRM_GET_LIST.mockResolvedValue({
    data: [
      { firmId: 1, firmName: 'Noor', firmGstinNumber: 'ONE' },
      { firmId: 2, firmName: 'Khan', firmGstinNumber: 'TWO' },
    ],
  });
});
afterEach(() => {
  close();
  vi.useRealTimers();
});

// The BORVIK key wins over its twin, 'Stray' gives way to the firm's own name, and the passcode
// row fills in for the absent app_lock row. On the second open print_header_sale is still stored,
// but its target exists by then, so nothing is moved again.
it('reads old and doubled rows, and moves a retired text once', async () => {
  const { shown } = await open({
    estimate_enabled: '1',
    'BORVIK.ESTIMATEENABLED': '0',
    print_header_sale: ' Bill ',
    invoice_prefix: 'INV',
    business_name: 'Stray',
    hide_user_level_passcode_enabled: '1',
  });
  expect(shown()).toMatchObject({ estimate_enabled: '0', 'BORVIK.CUSTOMNAMEFORSALE': 'Bill', business_name: 'Noor' });
  expect(shown()).toMatchObject({ app_lock_ask_on_launch: '1', auto_launch: '0' });
  expect([shown().print_header_sale, shown().invoice_prefix]).toEqual([undefined, undefined]);
  close();
  await open(stored);
  expect(db.SETTINGS_SAVE.mock.calls).toEqual([[[{ key: 'BORVIK.CUSTOMNAMEFORSALE', value: 'Bill' }]]]);
});

it('announces every key, writes once for a pause, and writes what waits when the page is left', async () => {
  const { handleChange, handleSwitchChange } = await open({ estimate_enabled: '1' });
  handleSwitchChange('estimate_enabled', true);
  // Each key restarts the pause: 798 ms go by in all, yet never 400 at a stretch. The switch was
  // on already, so it is filtered out and only the two texts are announced.
  for (const text of ['a', 'ab']) {
    handleChange(NOTE, text);
    await wait(399);
  }
  expect([db.SETTINGS_PENDING.mock.calls.length, db.SETTINGS_SAVE.mock.calls.length]).toEqual([2, 0]);
  close();
  await wait();
  expect(db.SETTINGS_SAVE.mock.calls).toEqual([[[{ key: NOTE, value: 'ab' }]]]);
});

it('sets a refused switch back under both keys, and says why', async () => {
  const { handleSwitchChange, shown } = await open();
  db.SETTINGS_SAVE.mockResolvedValue(REFUSAL);
  handleSwitchChange('estimate_enabled', false);
  await wait();
  // Nothing was stored under either key, so setting back means absent again, not '0'.
  expect([shown().estimate_enabled, shown()['BORVIK.ESTIMATEENABLED']]).toEqual([undefined, undefined]);
  expect(toast).toHaveBeenCalledWith('The setting was not saved: Not allowed.');
  expect(db.SETTINGS_PENDING_CANCEL.mock.calls).toEqual(db.SETTINGS_PENDING.mock.calls);
});

// The first write is refused at 100 ms. At 150 the second is either waiting for its pause or still
// being written, so 'theirs' must not replace it, while print_upi_qr, which has no change waiting,
// is taken in.
it.each([
  ['queued', false],
  ['handed over', true],
])('leaves a newer value that is %s alone, after a failure and after a change from outside', async (_state, now) => {
  const { change, shown } = await open({ [NOTE]: 'old' });
  db.SETTINGS_SAVE.mockImplementationOnce(() => after(100).then(() => REFUSAL));
  db.SETTINGS_SAVE.mockImplementationOnce((rows) => after(100).then(() => store(rows)));
  change({ [NOTE]: 'first' });
  change({ [NOTE]: 'second' }, now);
  await wait(150);
  Object.assign(stored, { [NOTE]: 'theirs', print_upi_qr: '1' });
  await reloadUtilitySettings();
  expect(shown()).toMatchObject({ [NOTE]: 'second', print_upi_qr: '1' });
  await wait(1000);
  expect([shown()[NOTE], stored[NOTE]]).toEqual(['second', 'second']);
});

it('writes each firm field to its firm, and never a blank name', async () => {
  const { handleChange, change, shown } = await open({ 'BORVIK.DEFAULTFIRMID': '2', 'BORVIK.MULTIFIRMENABLED': '1' });
  // firm_gstin belongs to the default firm, here 2, while biz_gstin and firm_phone follow the
  // active one, here 1.
  expect(shown()).toMatchObject({ firm_gstin: 'TWO', biz_gstin: 'ONE' });
  handleChange('business_name', ' ');
  handleChange('firm_phone', '042');
  handleChange('firm_gstin', 'NEW');
  await wait(400);
  expect(db.FIRM_PATCH.mock.calls).toEqual([
    [1, { firmPhone: '042' }],
    [2, { firmGstinNumber: 'NEW' }],
  ]);
  expect(toast).toHaveBeenCalledWith(ErrorCode.ERROR_FIRM_NAME_EMPTY);

  db.FIRM_PATCH.mockResolvedValue(REFUSAL);
  handleChange('firm_phone', '043');
  await wait(400);
  expect(shown().firm_phone).toBe('042');

  // No wait here: the model notices the other firm and shows its fields within the same call.
  change({ 'BORVIK.DEFAULTFIRMID': '1' });
  expect(shown().firm_gstin).toBe('ONE');
  change({ 'BORVIK.DEFAULTFIRMID': '2' });
  change({ multi_firm_enabled: '0' });
  expect(shown()).toMatchObject({ business_name: 'Khan', 'BORVIK.DEFAULTFIRMID': '2' });
});

// 'N' is sent at 400 ms and takes until 1400; 'NEW' is due at 800, just when the default changes.
// It must still go to firm 1, while the page shows the number of firm 2.
it('writes a tax number to the firm that it was typed for, though another becomes the default before its turn', async () => {
  const { handleChange, change, shown } = await open();
  db.FIRM_PATCH.mockImplementation(() => after(1000).then(() => ({ ok: true })));
  for (const typed of ['N', 'NEW']) {
    handleChange('firm_gstin', typed);
    await wait(400);
  }
  change({ 'BORVIK.DEFAULTFIRMID': '2' });
  await wait(5000);
  expect(db.FIRM_PATCH.mock.calls).toEqual([
    [1, { firmGstinNumber: 'N' }],
    [1, { firmGstinNumber: 'NEW' }],
  ]);
  expect(shown().firm_gstin).toBe('TWO');
});

// The list read again says 'Noor' in both cases, and showing that would undo the trailing space or
// the emptied field while the user is still typing.
it.each(['Noor ', ''])('keeps the name "%s" as it was typed while the firm is read again', async (typed) => {
  const { handleChange, shown } = await open();
  handleChange('business_name', typed);
  await wait(400);
  bumpFirmsVersion();
  await wait();
  expect(shown().business_name).toBe(typed);
});

// Even 5 seconds bring no write of the first text; the one of 15 characters goes out alone.
it('waits with a GSTIN until it is whole', async () => {
  const { handleChange } = await open({ gst_enabled: '1', 'BORVIK.SETTINGUSERCOUNTRY': 'IN' });
  for (const typed of ['29ABC', '29ABCDE1234F1Z5']) {
    handleChange('biz_gstin', typed);
    await wait(5000);
  }
  expect(db.FIRM_PATCH.mock.calls).toEqual([[1, { firmGstinNumber: '29ABCDE1234F1Z5' }]]);
});
