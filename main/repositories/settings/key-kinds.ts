import { Queries } from '@shared/settings/keys';

export const ITEM_WHOLESALE_PREFIX = 'BORVIK.ITEMWHOLESALE.';
export const MANUAL_BACKUP_LAST_KEY = 'BORVIK.MANUALBACKUPLASTBACKUP';

const isItemWholesaleKey = (key: string): boolean => key.toUpperCase().startsWith(ITEM_WHOLESALE_PREFIX);
const isPartyExtraSettingKey = (key: string): boolean => /^PARTY\.(CODE|CREDITLIMIT)\./i.test(key);

/** Whether the setting belongs to one item or party, whose id ends the key. No ordinary setting depends on it. */
export const isRecordSettingKey = (key: string): boolean => isItemWholesaleKey(key) || isPartyExtraSettingKey(key);

/** The program's own bookkeeping, of which no window needs to hear. */
const INTERNAL_SETTING_KEYS: ReadonlySet<string> = new Set([
  Queries.SETTING_LAST_BACKUP_TIME,
  Queries.SETTING_AUTO_BACKUP_LAST_BACKUP,
  MANUAL_BACKUP_LAST_KEY,
  Queries.SETTING_CHANGE_LOG_NUMBER,
  'BORVIK.SERVER_TIMESTAMP',
  'BORVIK.LAST_SYNC_TIME',
  Queries.SETTING_COMPANY_GLOBAL_ID,
]);

export const isInternalSettingKey = (key: string): boolean => INTERNAL_SETTING_KEYS.has(key) || isRecordSettingKey(key);

/** Keys that hold a secret: the transaction passcode, or any key ending in a word such as "pin" or "password". */
const SECRET = /deleteauthpin$|(^|[._])(pin|passcode|password|passwd)$/i;

const isSecretSettingKey = (key: string): boolean => SECRET.test(key) || isItemWholesaleKey(key);

/** Never handed to a window that reads settings. */
export const isHiddenSettingKey = (key: string): boolean => isSecretSettingKey(key) || isPartyExtraSettingKey(key);

type MainOnlyKind = 'passcode' | 'wholesale' | 'party' | 'urp' | 'appLock' | 'marker';

const MAIN_ONLY_REFUSAL: Readonly<Record<MainOnlyKind, string>> = {
  passcode: 'The transaction passcode is set in Settings > Transactions, with its current code.',
  wholesale: 'Item wholesale prices are saved on the item, not in Settings.',
  party: 'Party codes and credit limits are saved on the party, not in Settings.',
  urp: 'User permissions are turned on or off in Settings > Users.',
  appLock: 'The application passcode switches are changed in Settings > Security.',
  marker: 'This row is written by the app itself.',
};

const EXACT: Readonly<Record<string, MainOnlyKind | undefined>> = {
  [Queries.SETTING_HIDE_USER_LEVEL_PASSCODE_ENABLED]: 'urp',
  [Queries.SETTING_PASSCODE_ENABLED]: 'appLock',
  PASSCODE_ENABLED: 'appLock',
  APP_LOCK_ASK_ON_LAUNCH: 'appLock',
  HIDE_USER_LEVEL_PASSCODE_ENABLED: 'appLock',
  MODERN_ROWS_MOVED_TO_V8: 'marker',
  THERMAL_PRINT_SWITCHES_MOVED: 'marker',
  PRINT_COPY_TITLES_MOVED: 'marker',
};

/** The transaction passcode and its switch, under the names of both product generations. */
const isTxnPasscodeSettingKey = (key: string): boolean =>
  /^(borvik|pelmora)\.deleteauth(pin|enabled)$|^txn_passcode_enabled$/i.test(key);

function mainOnlySettingKind(key: string): MainOnlyKind | undefined {
  const upper = key.toUpperCase();
  if (isTxnPasscodeSettingKey(key) || SECRET.test(key)) return 'passcode';
  if (isItemWholesaleKey(key)) return 'wholesale';
  if (isPartyExtraSettingKey(key)) return 'party';
  if (upper.startsWith('BORVIK.URP')) return 'urp';
  return Object.hasOwn(EXACT, upper) ? EXACT[upper] : undefined;
}

export const isMainOnlySettingKey = (key: string): boolean => mainOnlySettingKind(key) !== undefined;

/** The refusal for a key that only its own dedicated request may write; undefined for ordinary keys. */
export function mainOnlySettingRefusal(key: string): string | undefined {
  const kind = mainOnlySettingKind(key);
  return kind && MAIN_ONLY_REFUSAL[kind];
}
