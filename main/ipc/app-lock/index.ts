import { getAppLock } from '@main/access/app-lock';
import { getRequiredDataSource } from '@main/db/data-source';
import { refreshAppLockFromDb, saveAppLockSwitches } from '@main/repositories/settings/app-lock-switches';
import type { AppLockReply } from '@shared/ipc/operations/app-lock';
import { defineArea } from '../area';

const area = defineArea({
  APP_LOCK_STATUS: () => getAppLock().status(),
  APP_LOCK_VERIFY: (passcode) => getAppLock().unlock(passcode),
  APP_LOCK_LOCK: () => getAppLock().lock(),
  APP_LOCK_SET: ({ passcode, current }) => withSwitches(getAppLock().setPasscode(passcode, current)),
  APP_LOCK_CLEAR: ({ current }) => withSwitches(getAppLock().clearPasscode(current)),
  APP_LOCK_SWITCHES_SET: (switches) => saveAppLockSwitches(getRequiredDataSource(), switches),
});

export const IMPLEMENTED_APP_LOCK_CHANNELS = area.channels;
export const registerAppLockIpcHandlers = area.register;

/** Whether the lock is in force depends on the passcode as well as on the company's switches. */
function withSwitches(reply: AppLockReply): AppLockReply {
  if (reply.ok) refreshAppLockFromDb(getRequiredDataSource());
  return reply;
}
