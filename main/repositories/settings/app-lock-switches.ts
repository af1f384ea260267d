/*
 * Carries the two switches of the passcode lock between a company's settings and the lock of the
 * running program. Reading configures the lock, while saving only writes settings and does not
 * configure it here.
 */
import { getAppLock } from '@main/access/app-lock';
import type { DataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import type { AppLockReply } from '@shared/ipc/operations/app-lock';
import type { Payload } from '@shared/ipc/schemas';
import { Queries } from '@shared/settings/keys';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { readSettings, saveMultipleSettings } from './settings-store';

/** The setting keys of a switch; the first one with a value wins. */
type SwitchKeys = readonly [key: string, otherKey: string];
const ENABLED_KEYS: SwitchKeys = [Queries.SETTING_PASSCODE_ENABLED, 'passcode_enabled'];
const APP_LOCK_ASK_ON_LAUNCH_KEY = 'app_lock_ask_on_launch';
const LEGACY_ASK_ON_LAUNCH_KEY = 'hide_user_level_passcode_enabled';
const ASK_ON_LAUNCH_KEYS: SwitchKeys = [APP_LOCK_ASK_ON_LAUNCH_KEY, LEGACY_ASK_ON_LAUNCH_KEY];

/** Applies the open company's lock settings; a failed read leaves the lock as it is. */
export function refreshAppLockFromDb(db: DataSource, atStartup = false): void {
  try {
    const stored = readSettings(db, ...ENABLED_KEYS, ...ASK_ON_LAUNCH_KEYS);
    // The second key counts only where the first has no value, so a stored '0' under the first
    // wins over a '1' under the second.
    const isOn = ([key, otherKey]: SwitchKeys) => (stored[key] ?? stored[otherKey]) === '1';
    const lock = getAppLock();
    // Asking for the passcode at once is possible only at the start. It then happens if the switch
    // is on or the lock reports that it was locked before.
    lock.configure(isOn(ENABLED_KEYS), atStartup && (isOn(ASK_ON_LAUNCH_KEYS) || lock.wasLocked));
  } catch (error) {
    logger.warn(`Could not read the passcode settings: ${errorText(error)}`);
  }
}

/** Switching the lock on does not lock the program at once. */
export function saveAppLockSwitches(
  db: DataSource,
  { enabled, askOnLaunch }: Payload<'APP_LOCK_SWITCHES_SET'>,
): AppLockReply {
  // Refused before anything is written, so an askOnLaunch sent along is not stored either.
  if (enabled && !getAppLock().hasPasscode()) return { ok: false, message: 'Set a passcode first.' };
  // A switch that was not sent keeps its setting. The enabled switch is written under both keys,
  // the other under its first key only, which is enough because that one wins when read.
  const settings = [
    ...(enabled === undefined ? [] : ENABLED_KEYS.map((key) => ({ key, value: enabled }))),
    ...(askOnLaunch === undefined ? [] : [{ key: APP_LOCK_ASK_ON_LAUNCH_KEY, value: askOnLaunch }]),
  ];
  if (settings.length === 0) return { ok: true };
  const status = saveMultipleSettings(db, settings);
  return status === ErrorCode.ERROR_SETTING_SAVE_SUCCESS ? { ok: true } : { ok: false, message: status };
}
