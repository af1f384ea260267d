import type { Payload } from '../schemas';

export interface AppLockStatus {
  /** The lock is in force: it is switched on, and there is a passcode. */
  enabled: boolean;
  hasPasscode: boolean;
  locked: boolean;
}

export type AppLockReply = { ok: true } | { ok: false; message: string; retryAfterMs?: number };

export interface AppLockOperations {
  APP_LOCK_STATUS(): AppLockStatus;
  APP_LOCK_VERIFY(passcode: string): AppLockReply;
  APP_LOCK_LOCK(): AppLockReply;
  APP_LOCK_SET(request: Payload<'APP_LOCK_SET'>): AppLockReply;
  APP_LOCK_CLEAR(request: Payload<'APP_LOCK_CLEAR'>): AppLockReply;
  APP_LOCK_SWITCHES_SET(switches: Payload<'APP_LOCK_SWITCHES_SET'>): AppLockReply;
}
