import { FailedAttempts } from '@main/access/failed-attempts';
import { hashPasscode, verifyPasscode } from '@main/access/passcodes';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import type { SignInReply, UrpSession } from '@shared/ipc/operations/users';
import { PRIMARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { ActivityLogHelper } from './activity-log';
import { findActiveUser } from './users';

const MIN_PASSCODE_LENGTH = 4;

/** Keyed by the company file and the user. */
const failedAttempts = new FailedAttempts<string>('sign-in');

const refused = (message: string): SignInReply => ({ success: false, message });

const UNKNOWN_USER = refused('User not found or inactive.');

/** The users who can sign in. */
export const getLoginUsers = (db: DataSource): UrpSession[] =>
  db.all<UrpSession>(
    `SELECT user_id AS userId, user_name AS userName, user_role_id AS roleId FROM urp_users
     WHERE user_is_active = 1 AND coalesce(user_is_deleted, 0) = 0 AND user_passcode <> ''
     ORDER BY user_role_id IS NOT ${PRIMARY_ADMIN_ROLE_ID}, name_key(user_name)`,
  );

const storedPasscode = (db: DataSource, userId: number): string | null | undefined =>
  db.get<{ passcode: string | null }>('SELECT user_passcode AS passcode FROM urp_users WHERE user_id = ?', userId)
    ?.passcode;

export async function loginWithPasscode(db: DataSource, userId: number, passcode: string): Promise<SignInReply> {
  const key = `${db.path} ${userId}`;
  const locked = failedAttempts.lockedFor(key);
  if (locked > 0) return refused(`Too many incorrect attempts. Try again in ${locked}s.`);
  if (!findActiveUser(db, userId)) return UNKNOWN_USER;

  // Noted before the wait, so that attempts side by side do not get past the limit.
  const isLastTry = failedAttempts.noteFailure(key) > 0;
  const stored = storedPasscode(db, userId);
  const { ok, needsUpgrade } = await verifyPasscode(stored, passcode);
  if (!ok) {
    ActivityLogHelper.logAuthEvent(db, userId, isLastTry ? 'login_locked' : 'login_failed');
    return refused('Incorrect passcode.');
  }
  failedAttempts.forget(key);
  if (needsUpgrade) {
    db.run(
      'UPDATE urp_users SET user_passcode = ? WHERE user_id = ? AND user_passcode = ?',
      await hashPasscode(passcode),
      userId,
      stored,
    );
  }

  // An administrator may have changed the user in the meantime.
  const user = findActiveUser(db, userId);
  if (!user) return UNKNOWN_USER;
  ActivityLogHelper.logAuthEvent(db, userId, 'login');
  return { success: true, user };
}

/** Checks the passcode without counting a failed attempt. */
export async function verifyUrpLoginPasscode(db: DataSource, userId: number, passcode: string): Promise<boolean> {
  return findActiveUser(db, userId) !== undefined && (await verifyPasscode(storedPasscode(db, userId), passcode)).ok;
}

/** Makes the first user who can sign in. One of that name who is there already becomes the administrator. */
export async function createFirstAdmin(db: DataSource, userName: string, passcode: string): Promise<SignInReply> {
  const name = userName.trim();
  if (!name) return refused('Enter a name for the administrator.');
  if (passcode.length < MIN_PASSCODE_LENGTH) {
    return refused(`The passcode must be at least ${MIN_PASSCODE_LENGTH} characters.`);
  }
  const hashed = await hashPasscode(passcode);
  const userId = db.transaction(() => {
    if (getLoginUsers(db).length > 0) return undefined;
    const known = db.get<{ id: number }>('SELECT user_id AS id FROM urp_users WHERE user_name = ?', name);
    const row = { user_passcode: hashed, user_role_id: PRIMARY_ADMIN_ROLE_ID, user_is_active: 1 };
    if (!known) return insertRow(db, 'urp_users', { user_name: name, ...row });
    updateRow(db, 'urp_users', { ...row, user_is_deleted: 0 }, { user_id: known.id });
    return known.id;
  });
  if (userId === undefined) return refused('Users already exist; sign in instead.');
  ActivityLogHelper.logAuthEvent(db, userId, 'login');
  return { success: true, user: { userId, roleId: PRIMARY_ADMIN_ROLE_ID, userName: name } };
}
