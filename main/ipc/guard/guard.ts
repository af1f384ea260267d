import { getAppLock } from '@main/access/app-lock';
import { getDataSource } from '@main/db/data-source';
import { fileTrouble } from '@main/db/file-trouble';
import { logger } from '@main/logger';
import { namesOthersTxn } from '@main/repositories/users/txn-visibility';
import { isCloseBookRunning } from '@main/services/close-book-state';
import { checkTxnPasscode } from '@main/services/txn-passcode';
import { errorText } from '@main/support/error-text';
import { pushNotice } from '@main/support/push-notice';
import { callingWindow } from '@main/support/request-origin';
import type {
  HandlerFailure,
  IpcGuardRefusal,
  PayloadIssue,
  RefusalCode,
  TxnPasscodeRefusal,
} from '@shared/ipc/answers';
import { INVALID_PAYLOAD } from '@shared/ipc/failure-words';
import { validateChannelArgs } from '../payload-check';
import { type Guard, installGuard } from '../registry';
import { fail, orFailure } from '../result';
import { type AccessDecision, evaluateChannelAccess, liveContext } from './access-decision';
import { namedTransactions } from './named-transactions';
import {
  isAllowedWhileAppLocked,
  MEMORY_ONLY_CHANNELS,
  TXN_DELETE_STORED_TYPES,
  TXN_PASSCODE_DELETE_CHANNELS,
  TXN_PASSCODE_EDIT_CHANNELS,
} from './operation-sets';
import { fieldOf, storedTxnType } from './request-resources';

/**
 * Makes every request pass all checks before its handler runs. The checks are synchronous, so no other request can run
 * between them and the handler.
 */
export const installIpcPermissionGuard = (): void => installGuard(refuse);

const refuse: Guard = (name, args) =>
  refuseWhileLocked(name) ??
  refuseWithoutRight(name, args) ??
  refuseWhileClosingBook(name) ??
  refuseInvalidPayload(name, args) ??
  orFailure(
    () => refuseOthersRecords(name, args) ?? txnDeleteTypeRefusal(name, args) ?? txnPasscodeRefusal(name, args),
  );

const refusal = (code: RefusalCode, channel: string, message: string, issues?: PayloadIssue[]): IpcGuardRefusal => ({
  error: code,
  code,
  channel,
  message,
  ...(issues && { issues }),
});

/** Tells the window that asked, which shows the message to the user. */
function notifyRenderer(code: RefusalCode, channel: string, message: string): void {
  try {
    const window = callingWindow();
    if (window) pushNotice(window, 'ipcError', { code, channel, message });
  } catch {
    // The request's answer carries the same message.
  }
}

function refuseWhileLocked(name: string): IpcGuardRefusal | undefined {
  if (!getAppLock().isLocked() || isAllowedWhileAppLocked(name)) return undefined;
  return refusal('APP_LOCKED', name, 'The app is locked. Enter your passcode to continue.');
}

function decide(name: string, args: readonly unknown[]): AccessDecision {
  try {
    return evaluateChannelAccess(name, args, liveContext());
  } catch (error) {
    const reason = `the user roles could not be read: ${errorText(error)}`;
    return { allowed: false, reason, fileTrouble: fileTrouble(error) };
  }
}

function refuseWithoutRight(name: string, args: readonly unknown[]): IpcGuardRefusal | undefined {
  const decision = decide(name, args);
  return decision.allowed ? undefined : deny(name, decision);
}

/** A user who is shown only his own records cannot change, convert or settle the others by their ids either. */
function refuseOthersRecords(name: string, args: readonly unknown[]): IpcGuardRefusal | undefined {
  const txnIds = namedTransactions(name, args);
  const db = getDataSource();
  if (txnIds.length === 0 || !db?.isInitialized || !namesOthersTxn(db, txnIds)) return undefined;
  return deny(name, { allowed: false, reason: 'the user is limited to his own records' });
}

function deny(name: string, decision: AccessDecision): IpcGuardRefusal {
  const { reason, resource, action, message, fileTrouble } = decision;
  logger.warn(`IPC ${name} denied: ${reason}${resource ? ` (${resource}:${action})` : ''}`);
  const code = fileTrouble ? 'NO_COMPANY_FILE' : 'PERMISSION_DENIED';
  const text = fileTrouble ?? message ?? 'You do not have permission to perform this action.';
  notifyRenderer(code, name, text);
  return refusal(code, name, text);
}

function refuseWhileClosingBook(name: string): IpcGuardRefusal | undefined {
  if (!isCloseBookRunning() || MEMORY_ONLY_CHANNELS.has(name)) return undefined;
  const text = 'The book is being closed. Please wait a moment and try again.';
  notifyRenderer('BUSY_CLOSING_BOOK', name, text);
  return refusal('BUSY_CLOSING_BOOK', name, text);
}

function refuseInvalidPayload(name: string, args: readonly unknown[]): IpcGuardRefusal | undefined {
  const check = validateChannelArgs(name, args);
  if (check.ok) return undefined;
  const issues = check.issues.map(({ path, message }) => `${path || '(args)'}: ${message}`).join('; ');
  logger.warn(`IPC ${name} rejected invalid payload: ${issues}`);
  notifyRenderer('INVALID_PAYLOAD', name, INVALID_PAYLOAD);
  return refusal('INVALID_PAYLOAD', name, 'The request contains invalid data and was not processed.', check.issues);
}

/**
 * Refuses a delete aimed at another type of transaction: each delete undoes the balances and stock of its own type
 * only.
 */
function txnDeleteTypeRefusal(name: string, [txnId]: readonly unknown[]): HandlerFailure | undefined {
  const types = TXN_DELETE_STORED_TYPES.get(name);
  const stored = types && storedTxnType(txnId);
  if (stored === undefined || types?.includes(stored)) return undefined;
  return fail('VALIDATION', 'This transaction is not of the type this delete is for, so it was not deleted.');
}

const isStoredRecord = (id: unknown): boolean => id !== undefined && id !== null && id !== 0 && id !== '' && id !== '0';

const passcodeOf = (value: unknown): string | undefined => {
  const passcode = typeof value === 'string' ? value : fieldOf(value, 'passcode');
  return typeof passcode === 'string' ? passcode : undefined;
};

/** Stored transactions are changed and deleted with the company's passcode, when it has one. */
function txnPasscodeApplies(name: string, [record]: readonly unknown[]): boolean {
  const idField = TXN_PASSCODE_EDIT_CHANNELS.get(name);
  return idField ? isStoredRecord(fieldOf(record, idField)) : TXN_PASSCODE_DELETE_CHANNELS.has(name);
}

const txnPasscodeOfArgs = (name: string, [first, second]: readonly unknown[]): unknown =>
  TXN_PASSCODE_DELETE_CHANNELS.has(name) ? second : first;

function txnPasscodeRefusal(name: string, args: readonly unknown[]): TxnPasscodeRefusal | undefined {
  return txnPasscodeApplies(name, args) ? checkTxnPasscode(passcodeOf(txnPasscodeOfArgs(name, args))) : undefined;
}
