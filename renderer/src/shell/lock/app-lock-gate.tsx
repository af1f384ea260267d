import { borvik } from '@renderer/bridge';
import { setAppLocked } from '@renderer/foundation/rights/lock-state';
import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { LOCK_APP_EVENT } from './lock-event';
import { LockScreen } from './lock-screen';

/** If the status cannot be read the window stays open; the core enforces the lock anyway. */
async function readLocked(): Promise<boolean> {
  try {
    const status = await borvik.db.APP_LOCK_STATUS();
    return 'locked' in status && status.locked === true;
  } catch {
    return false;
  }
}

/**
 * Covers the whole window while the application is locked. Nothing inside is created before it was unlocked once; from
 * then on everything stays as it is under the lock screen.
 */
export function AppLockGate({ children }: { children: ReactNode }) {
  const [{ locked, wasOpen }, setGate] = useState({ locked: false, wasOpen: false });

  const readStatus = useCallback(async () => {
    const locked = await readLocked();
    setAppLocked(locked);
    setGate(({ wasOpen }) => ({ locked, wasOpen: wasOpen || !locked }));
  }, []);

  useEffect(() => {
    const lock = async () => {
      await borvik.db.APP_LOCK_LOCK().catch(() => undefined);
      await readStatus();
    };
    void readStatus();
    window.addEventListener(LOCK_APP_EVENT, lock);
    return () => window.removeEventListener(LOCK_APP_EVENT, lock);
  }, [readStatus]);

  return (
    <>
      {wasOpen && children}
      {locked && <LockScreen onUnlocked={readStatus} />}
    </>
  );
}
