import { readFileSync, rmSync } from 'node:fs';
import { join } from 'node:path';
import { userDataDir } from '@main/app-folders';
import { errorText } from '@main/support/error-text';
import { writeFileAtomic } from '@main/support/files';
import type { AppLockReply, AppLockStatus } from '@shared/ipc/operations/app-lock';
import { z } from 'zod';
import { FailedAttempts } from './failed-attempts';
import { keepState, readKeptState } from './kept-state';
import { deriveKey, newSalt, sameBytes } from './passcodes';

const MIN_PASSCODE_LENGTH = 4;
const MAX_PASSCODE_LENGTH = 64;

const FREE_TRIES = 5;
const FIRST_WAIT_MS = 2000;
const LONGEST_WAIT_MS = 30_000;

const storedPasscode = z.object({
  salt: z.string().regex(/^[0-9a-f]{32}$/i),
  hash: z.string().regex(/^[0-9a-f]{64}$/i),
});
type StoredPasscode = z.infer<typeof storedPasscode>;

const DONE = { ok: true } as const;
const refused = (message: string, retryAfterMs?: number): AppLockReply => ({
  ok: false,
  message,
  ...(retryAfterMs && { retryAfterMs }),
});

const waitBeforeUnlock = (failures: number): number =>
  failures <= FREE_TRIES ? 0 : Math.min(FIRST_WAIT_MS * 2 ** (failures - FREE_TRIES - 1), LONGEST_WAIT_MS);

/** The same character can be typed in more than one form. */
const hashAppLockPasscode = (passcode: string, salt: string): Buffer =>
  deriveKey(passcode.normalize('NFKC'), Buffer.from(salt, 'hex'));

/**
 * Locks the whole program. The passcode belongs to the installation; whether the lock is on is a setting of the open
 * company.
 */
export class AppLock {
  #enabled = false;
  #locked = false;
  readonly #failedUnlocks = new FailedAttempts<'unlock'>('app-lock', waitBeforeUnlock);
  /** Counted apart from the lock screen's attempts, so that mistyping in the settings does not block unlocking. */
  readonly #failedChanges = new FailedAttempts<'change'>('app-lock');

  get #file(): string {
    return join(userDataDir(), 'app-lock.json');
  }

  /** Raises when the file exists but cannot be read: treating that as "no passcode" would unlock the program. */
  #read(): StoredPasscode | undefined {
    try {
      return storedPasscode.safeParse(JSON.parse(readFileSync(this.#file, 'utf8'))).data;
    } catch (error) {
      if (error instanceof SyntaxError || (error as NodeJS.ErrnoException).code === 'ENOENT') return undefined;
      throw error;
    }
  }

  hasPasscode(): boolean {
    try {
      return this.#read() !== undefined;
    } catch {
      return true;
    }
  }

  /** Whether it was locked by hand in an earlier run, and not unlocked since. */
  get wasLocked(): boolean {
    return readKeptState().locked;
  }

  #keepLocked(locked: boolean): void {
    keepState((kept) => {
      kept.locked = locked;
    });
  }

  /** Turns the lock on or off. Without a passcode it stays off, so that nobody is locked out. */
  configure(isSwitchedOn: boolean, startsLocked: boolean): void {
    this.#enabled = isSwitchedOn && this.hasPasscode();
    this.#locked = this.#enabled && (this.#locked || startsLocked);
  }

  isLocked(): boolean {
    return this.#locked;
  }

  status(): AppLockStatus {
    return { enabled: this.#enabled, hasPasscode: this.hasPasscode(), locked: this.#locked };
  }

  lock(): AppLockReply {
    if (!this.#enabled) return refused('Turn on passcode protection in Settings first.');
    this.#locked = true;
    this.#keepLocked(true);
    return DONE;
  }

  /** Checks the passcode without counting a failed attempt. */
  matches(passcode: string | undefined): boolean {
    const stored = this.#read();
    if (!stored || passcode === undefined) return false;
    return sameBytes(Buffer.from(stored.hash, 'hex'), hashAppLockPasscode(passcode, stored.salt));
  }

  unlock(passcode: string): AppLockReply {
    const left = this.#failedUnlocks.waitOf('unlock');
    if (left > 0) return refused('Too many wrong attempts. Please wait.', left);
    if (this.matches(passcode)) {
      this.#failedUnlocks.forget('unlock');
      this.#locked = false;
      this.#keepLocked(false);
      return DONE;
    }
    const wait = this.#failedUnlocks.noteFailure('unlock');
    return wait > 0 ? refused('Wrong passcode. Please wait before trying again.', wait) : refused('Wrong passcode.');
  }

  /** Checks the current passcode before it is changed or removed; answers the refusal, if any. */
  #refuseChange(current: string | undefined): AppLockReply | undefined {
    const locked = this.#failedChanges.lockedFor('change');
    if (locked > 0) return refused('Too many wrong attempts. Please wait.', locked * 1000);
    if (!this.matches(current)) {
      this.#failedChanges.noteFailure('change');
      return refused('The current passcode is wrong.');
    }
    this.#failedChanges.forget('change');
    return undefined;
  }

  setPasscode(next: string, current?: string): AppLockReply {
    if (next.length < MIN_PASSCODE_LENGTH || next.length > MAX_PASSCODE_LENGTH) {
      return refused(`The passcode must be ${MIN_PASSCODE_LENGTH}-${MAX_PASSCODE_LENGTH} characters.`);
    }
    const refusal = this.hasPasscode() ? this.#refuseChange(current) : undefined;
    if (refusal) return refusal;
    const salt = newSalt().toString('hex');
    const stored: StoredPasscode = { salt, hash: hashAppLockPasscode(next, salt).toString('hex') };
    writeFileAtomic(this.#file, JSON.stringify(stored), 0o600);
    return DONE;
  }

  clearPasscode(current?: string): AppLockReply {
    if (!this.hasPasscode()) return DONE;
    const refusal = this.#refuseChange(current);
    if (refusal) return refusal;
    try {
      rmSync(this.#file);
    } catch (error) {
      return refused(`Could not remove the passcode: ${errorText(error)}`);
    }
    this.#enabled = false;
    this.#locked = false;
    this.#keepLocked(false);
    return DONE;
  }
}

const appLock = new AppLock();

export const getAppLock = (): AppLock => appLock;
