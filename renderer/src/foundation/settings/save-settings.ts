import { borvik } from '@renderer/bridge';
import { ipcErrorMessage, ipcRefusal } from '@renderer/foundation/requests/failures';
import { UI_SETTING_V8_KEYS } from '@shared/settings/feature-switches';
import { Queries } from '@shared/settings/keys';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { reloadUtilitySettings } from './load-settings';

type SettingValues = Readonly<Record<string, string | null | undefined>>;
type SaveResult = { ok: true } | { ok: false; message: string };

/** The second key under which a setting is stored, for those that have one. */
export const UI_SETTING_V8_KEY: Readonly<Record<string, string | undefined>> = {
  ...UI_SETTING_V8_KEYS,
  auto_backup_duration_days: Queries.SETTING_AUTO_BACKUP_DURATION_DAYS,
};

const OTHER_KEY: typeof UI_SETTING_V8_KEY = {
  ...UI_SETTING_V8_KEY,
  ...Object.fromEntries(Object.entries(UI_SETTING_V8_KEY).map(([uiKey, v8Key]) => [v8Key, uiKey])),
};

/** The rows to write for some settings: each under both of its keys, which readers may look at in either order. */
export function settingRowsFor(values: SettingValues): { key: string; value: string }[] {
  const rows = new Map<string, string>();
  for (const [key, value] of Object.entries(values)) {
    rows.set(key, value ?? '');
    const otherKey = OTHER_KEY[key];
    if (otherKey) rows.set(otherKey, value ?? '');
  }
  return [...rows].map(([key, value]) => ({ key, value }));
}

/** Why a save did not take place, or nothing when it did. */
export function settingsSaveFailure(
  reply: unknown,
  fallback: string = ErrorCode.ERROR_SETTING_SAVE_FAILED,
): string | null {
  const refusal = ipcRefusal(reply, fallback);
  if (refusal !== null) return refusal;
  const status = typeof reply === 'object' && reply !== null ? (reply as { data?: unknown }).data : reply;
  return status === ErrorCode.ERROR_SETTING_SAVE_SUCCESS ? null : fallback;
}

/** Saves settings together; when it answers, the page reads the new values. */
export async function saveSettings(values: SettingValues): Promise<SaveResult> {
  const rows = settingRowsFor(values);
  if (rows.length === 0) return { ok: true };
  try {
    const message = settingsSaveFailure(await borvik.db.SETTINGS_SAVE(rows));
    if (message !== null) return { ok: false, message };
  } catch (error) {
    return { ok: false, message: ipcErrorMessage(error, ErrorCode.ERROR_SETTING_SAVE_FAILED) };
  }
  await reloadUtilitySettings();
  return { ok: true };
}

export const saveSetting = (key: string, value: string): Promise<SaveResult> => saveSettings({ [key]: value });
