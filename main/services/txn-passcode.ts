import { createHmac, randomBytes } from 'node:crypto';
import { getAppLock } from '@main/access/app-lock';
import { FailedAttempts } from '@main/access/failed-attempts';
import { hashPasscode, matchesPasscode, sameBytes } from '@main/access/passcodes';
import { currentUserId } from '@main/access/signed-in-user';
import { getDataSource, getRequiredDataSource } from '@main/db/data-source';
import { saveMultipleSettings } from '@main/repositories/settings/settings-store';
import { isURPEnabled } from '@main/repositories/users/permission-check';
import { verifyUrpLoginPasscode } from '@main/repositories/users/sign-in';
import { requestOrigin } from '@main/support/request-origin';
import type { TxnPasscodeRefusal } from '@shared/ipc/answers';
import type { TxnPasscodeReply } from '@shared/ipc/operations/settings';
import type { Payload } from '@shared/ipc/schemas';
import { Queries } from '@shared/settings/keys';
import { ErrorCode } from '@shared/vocabulary/status-messages';

const PASSCODE_LENGTH = 4;

const TXN_PASSCODE_CODE = {
  needed: 'TXN_PASSCODE_NEEDED',
  mismatch: 'TXN_PASSCODE_MISMATCH',
  locked: 'TXN_PASSCODE_LOCKED',
  format: 'TXN_PASSCODE_FORMAT',
  saveFailed: 'TXN_PASSCODE_SAVE_FAILED',
  loginWrong: 'TXN_PASSCODE_LOGIN_WRONG',
} as const;

const isValidTxnPasscode = (passcode: string): boolean => [...passcode].length === PASSCODE_LENGTH;

type Failure = Extract<TxnPasscodeReply, { ok: false }>;

const failure = (code: string, message: string): Failure => ({ ok: false, code, message });

const NEEDED = failure(TXN_PASSCODE_CODE.needed, 'Enter the passcode to continue.');
const MISMATCH = failure(TXN_PASSCODE_CODE.mismatch, 'Passcode mismatch. Please try again.');
const WRONG_FORMAT = failure(TXN_PASSCODE_CODE.format, `The passcode must be ${PASSCODE_LENGTH} characters.`);
const NOT_SAVED = failure(TXN_PASSCODE_CODE.saveFailed, 'The passcode could not be saved.');
const NOT_REMOVED = failure(TXN_PASSCODE_CODE.saveFailed, 'The passcode could not be removed.');

const attempts = new FailedAttempts<string>('txn-passcode');

/** Whose wrong attempts are counted together: the user's, everybody's while user roles are off, or the window's before sign-in. */
function whoAsks(): string {
  const userId = currentUserId();
  if (userId !== undefined) return `user:${userId}`;
  if (!isURPEnabled(getDataSource())) return 'app';
  const windowId = requestOrigin();
  return windowId === undefined ? 'main' : `window:${windowId}`;
}

/** The key under which wrong attempts are counted: every company has a passcode of its own. */
const txnPasscodeAttemptKey = (): string => `${getDataSource()?.path} ${whoAsks()}`;

function lockedOut(key: string): Failure | undefined {
  const retryAfterS = attempts.lockedFor(key);
  if (retryAfterS === 0) return undefined;
  return { ...failure(TXN_PASSCODE_CODE.locked, 'Too many wrong passcodes. Try again in a moment.'), retryAfterS };
}

/** The stored passcode, if it is switched on. A failed read raises, because "off" would let everybody delete. */
function storedPasscode(): string | undefined {
  const db = getDataSource();
  if (!db?.isInitialized) return undefined;
  const row = db.get<{ passcode: string | null }>(
    `SELECT passcode.setting_value AS passcode FROM kb_settings AS enabled, kb_settings AS passcode
     WHERE enabled.setting_key = ? AND enabled.setting_value = '1' AND passcode.setting_key = ?`,
    Queries.SETTING_DELETE_PASSCODE_ENABLED,
    Queries.SETTING_DELETE_PASSCODE,
  );
  return row?.passcode || undefined;
}

const digestKey = randomBytes(32);
const digestOf = (stored: string, passcode: string): Buffer =>
  createHmac('sha256', digestKey).update(`${stored}\n${passcode}`).digest();

/** A digest of the last correct passcode, so that deleting many documents does not repeat the slow hashing. */
let lastRight: Buffer = Buffer.alloc(0);

function isRight(stored: string, passcode: string): boolean {
  const digest = digestOf(stored, passcode);
  if (sameBytes(digest, lastRight)) return true;
  if (!matchesPasscode(stored, passcode)) return false;
  lastRight = digest;
  return true;
}

function verify(stored: string, passcode: string | undefined): Failure | undefined {
  const key = txnPasscodeAttemptKey();
  const locked = lockedOut(key);
  if (locked) return locked;
  if (passcode !== undefined && isRight(stored, passcode)) {
    attempts.forget(key);
    return undefined;
  }
  attempts.noteFailure(key);
  return lockedOut(key) ?? MISMATCH;
}

/**
 * The refusal for editing or deleting a stored transaction, if any. Sending no passcode does not count as a wrong
 * attempt.
 */
export function checkTxnPasscode(passcode: string | undefined): TxnPasscodeRefusal | undefined {
  const stored = storedPasscode();
  if (!stored) return undefined;
  const refused = passcode ? verify(stored, passcode) : (lockedOut(txnPasscodeAttemptKey()) ?? NEEDED);
  return refused && { ...refused, kind: 'PASSCODE_REQUIRED' };
}

function store(passcode: string, enabled: boolean): boolean {
  const status = saveMultipleSettings(getDataSource(), [
    { key: Queries.SETTING_DELETE_PASSCODE, value: passcode },
    { key: Queries.SETTING_DELETE_PASSCODE_ENABLED, value: enabled },
  ]);
  return status === ErrorCode.ERROR_SETTING_SAVE_SUCCESS;
}

const remove = (): TxnPasscodeReply => (store('', false) ? { ok: true } : NOT_REMOVED);

export async function setTxnPasscode({ passcode, current }: Payload<'TXN_PASSCODE_SET'>): Promise<TxnPasscodeReply> {
  if (!isValidTxnPasscode(passcode)) return WRONG_FORMAT;
  // Hashed first, so that no other request can run between the check and the write.
  const hashed = await hashPasscode(passcode);
  const stored = storedPasscode();
  const refused = stored && verify(stored, current);
  if (refused) return refused;
  return store(hashed, true) ? { ok: true } : NOT_SAVED;
}

export async function clearTxnPasscode({ current }: Payload<'TXN_PASSCODE_CLEAR'>): Promise<TxnPasscodeReply> {
  const stored = storedPasscode();
  return (stored && verify(stored, current)) || remove();
}

/** For a forgotten passcode: the user's own passcode, or that of the program, stands in for it. */
export async function resetTxnPasscode({
  loginPasscode = '',
}: Payload<'TXN_PASSCODE_RESET'>): Promise<TxnPasscodeReply> {
  const rolesOn = isURPEnabled(getDataSource());
  if (!rolesOn && !getAppLock().hasPasscode()) return remove();
  const key = txnPasscodeAttemptKey();
  const locked = lockedOut(key);
  if (locked) return locked;
  // Noted before the wait, so that attempts side by side do not get past the limit.
  attempts.noteFailure(key);
  const userId = currentUserId();
  const isProven = rolesOn
    ? userId !== undefined && (await verifyUrpLoginPasscode(getRequiredDataSource(), userId, loginPasscode))
    : getAppLock().matches(loginPasscode);
  if (!isProven) {
    return failure(
      TXN_PASSCODE_CODE.loginWrong,
      rolesOn ? 'Incorrect login passcode.' : 'Incorrect application passcode.',
    );
  }
  attempts.forget(key);
  return remove();
}
