import { getCurrentLoggedUser } from '@main/access/signed-in-user';
import { getDataSource, getRequiredDataSource } from '@main/db/data-source';
import { contextOf, evaluateChannelAccess } from '@main/ipc/guard/access-decision';
import { logger } from '@main/logger';
import { FIRM_PATCH_FIELDS, patchFirmFields } from '@main/repositories/settings/firms';
import { mainOnlySettingRefusal } from '@main/repositories/settings/key-kinds';
import { notifyFirmsChanged } from '@main/repositories/settings/setting-changes';
import { type SettingPair, saveMultipleSettings, settingText } from '@main/repositories/settings/settings-store';
import type { OperationName } from '@shared/ipc/catalogue';
import type { FirmPatch } from '@shared/ipc/operations/settings';
import type { UrpSession } from '@shared/ipc/operations/users';

/** A value that a user has typed and the window has not saved yet. */
interface PendingWrite {
  value: string;
  /** Who typed it; whoever is signed in when it is written does not matter. */
  session?: UrpSession;
  /** Where it belongs, unless it is a setting. */
  firm?: { id: number; field: keyof FirmPatch };
}

/** By the setting's key, or by a name that no setting can have. */
let pending = new Map<string, PendingWrite>();

const firmFieldName = (firmId: number, field: string): string => `firm ${firmId} ${field}`;
const pendingText = (value: SettingPair['value']): string => settingText(value) ?? '';

export function recordPendingSettings(settings: readonly SettingPair[]): void {
  for (const { key, value } of settings) {
    if (!mainOnlySettingRefusal(key)) pending.set(key, { value: pendingText(value), session: getCurrentLoggedUser() });
  }
}

export function recordPendingFirm(firmId: number, patch: FirmPatch): void {
  for (const field of FIRM_PATCH_FIELDS) {
    const value = patch[field];
    if (value === undefined) continue;
    pending.set(firmFieldName(firmId, field), {
      value,
      session: getCurrentLoggedUser(),
      firm: { id: firmId, field },
    });
  }
}

/** A value that was typed after the one that is settled stays. */
function settle(name: string, value: string): void {
  if (pending.get(name)?.value === value) pending.delete(name);
}

/** To be called when the values were saved, refused or given up. */
export function settlePendingSettings(settings: readonly SettingPair[]): void {
  for (const { key, value } of settings) settle(key, pendingText(value));
}

export function settlePendingFirm(firmId: number, patch: FirmPatch): void {
  for (const field of FIRM_PATCH_FIELDS) {
    const value = patch[field];
    if (value !== undefined) settle(firmFieldName(firmId, field), value);
  }
}

export const clearPendingWrites = (): void => pending.clear();

export const hasPendingWrites = (): boolean => pending.size > 0;

/** Whether the one who typed the value may write it now; what he may not is dropped, for nobody is there to ask. */
function mayWrite(what: string, { session }: PendingWrite, name: OperationName, ...args: unknown[]): boolean {
  const { allowed, reason } = evaluateChannelAccess(name, args, contextOf(session));
  if (!allowed) logger.warn(`pending ${what} not written on quit: ${reason}`);
  return allowed;
}

async function flushPendingWrites(): Promise<void> {
  const writes = pending;
  pending = new Map();

  const settings: SettingPair[] = [];
  let firmsChanged = false;
  for (const [key, write] of writes) {
    const { firm, value } = write;
    if (!firm) {
      const setting = { key, value };
      if (mayWrite(`setting ${key}`, write, 'SETTINGS_SAVE', [setting])) settings.push(setting);
      continue;
    }
    // One field at a time: a half-typed tax number keeps nothing else from being saved.
    const patch = { [firm.field]: value };
    if (
      mayWrite(`firm ${firm.field}`, write, 'FIRM_PATCH', firm.id, patch) &&
      patchFirmFields(getRequiredDataSource(), firm.id, patch).ok
    ) {
      firmsChanged = true;
    }
  }
  if (settings.length > 0) saveMultipleSettings(getDataSource(), settings);
  if (firmsChanged) notifyFirmsChanged();
}

/** Writes what is pending, and waits no longer than the limit for it. */
export async function flushPendingWritesWithin(limitMs = 2000): Promise<void> {
  if (!hasPendingWrites()) return;
  let timer: NodeJS.Timeout | undefined;
  const limit = new Promise<void>((resolve) => {
    timer = setTimeout(resolve, limitMs);
  });
  const written = flushPendingWrites().catch((error) => {
    logger.error('Could not write the pending settings');
    logger.error(error);
  });
  await Promise.race([written, limit]);
  clearTimeout(timer);
}
