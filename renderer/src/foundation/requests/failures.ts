import type { IpcGuardRefusal, TxnPasscodeRefusal } from '@shared/ipc/answers';
import { CONSTRAINT_WORDS, INVALID_PAYLOAD } from '@shared/ipc/failure-words';

/** What a failed change says when nothing better is known. */
export const GENERIC_FAILURE = 'The changes were not saved. Please try again.';
const OPERATION_FAILED = 'The operation failed. Please try again.';

const CODE = /^[A-Z][A-Z0-9_]+$/;
const TECHNICAL =
  /SQLITE_|constraint failed|malformed|\.tmp\b|QueryFailedError|EntityNotFound|TypeError|ReferenceError|SyntaxError|RangeError|Cannot read propert|is not a function|is not defined|Database not initialized|\bE[A-Z]{4,}: |ECONN|ENOENT/;
/** What is said in words already, with the technical cause behind it. */
const WORDS_WITH_CAUSE = /^(This file could not be read[^:]*): .*/s;
const REMOTE_PREFIX = /^Error invoking remote method '[^']*':\s*/;
const ERROR_PREFIX = /^(?:[A-Za-z]*Error:\s*)+/;

type Fields = Record<string, unknown>;

function isRecord(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null;
}

function isFailed(answer: Fields): boolean {
  const { ok, success, error } = answer;
  return (
    ok === false || success === false || !(error === undefined || error === null || error === false || error === '')
  );
}

/** A reason as the user reads it; none for a text that only a developer understands. */
export function inWords(text: string | undefined): string | undefined {
  const reason = text?.replace(WORDS_WITH_CAUSE, '$1.');
  if (!reason?.trim()) return undefined;
  const constraint = CONSTRAINT_WORDS.find(([pattern]) => pattern.test(reason));
  if (constraint) return constraint[2];
  return TECHNICAL.test(reason) ? undefined : reason;
}

const wordsOf = (value: unknown) => (typeof value === 'string' ? inWords(value) : undefined);

/** A bare code is no reason that could be shown. */
function ipcFailureReason(answer: unknown): string | null {
  if (!isRecord(answer)) return null;
  const { message, error, code } = answer;
  if (code === 'INVALID_PAYLOAD') return INVALID_PAYLOAD;
  const reason = wordsOf(message) ?? wordsOf(error);
  return reason === undefined || (reason === error && CODE.test(reason.trim())) ? null : reason;
}

function isIpcSaveFailure(answer: unknown): boolean {
  return isRecord(answer)
    ? isFailed(answer)
    : answer === false || answer === -1 || answer === null || answer === undefined;
}

/** The text of a failed answer, for operations where false, -1 and nothing mean failure. */
export function ipcFailure(answer: unknown, fallback = OPERATION_FAILED): string | null {
  return isIpcSaveFailure(answer) ? (ipcFailureReason(answer) ?? fallback) : null;
}

/** The text of a failed answer, for operations where nothing means "not found" rather than failure. */
export function ipcRefusal(answer: unknown, fallback = GENERIC_FAILURE): string | null {
  if (answer === false) return fallback;
  if (!isRecord(answer) || !isFailed(answer)) return null;
  return ipcFailureReason(answer)?.trim() ?? fallback;
}

/** The text of a failed answer, for operations that answer one of the status texts of `ErrorCode`. */
export function statusCodeFailure(answer: unknown, success: string, fallback = OPERATION_FAILED): string | null {
  if (answer === success) return null;
  return wordsOf(answer) ?? ipcFailure(answer, fallback) ?? fallback;
}

function rawText(error: unknown): string {
  if (error instanceof Error) return error.message;
  if (typeof error === 'string') return error;
  return isRecord(error) && typeof error.message === 'string' ? error.message.trim() : '';
}

/** The words of a raised error, without what the bridge has put before them. */
const remoteReason = (raw: string): string => raw.replace(REMOTE_PREFIX, '').replace(ERROR_PREFIX, '').trim();

/** What the user reads when a request, or the screen's own handling of it, raised an error. */
export function ipcErrorMessage(error: unknown, fallback = GENERIC_FAILURE): string {
  return remoteReason(inWords(rawText(error)) ?? '') || fallback;
}

type Unwanted = IpcGuardRefusal | TxnPasscodeRefusal | { success: false } | { ok: false };

/** The core refused a request. If it gave no reason the message is empty, and the screen uses its own text. */
export class Refused extends Error {
  /** The input that has to change. */
  readonly field?: string;

  constructor(answer: unknown) {
    super(ipcRefusal(answer, '') ?? '');
    this.field = (answer as { field?: string }).field;
  }
}

/** Returns a successful answer; throws `Refused` for any other. */
export function accepted<Answer>(answer: Answer): Exclude<Answer, Unwanted> {
  if (ipcRefusal(answer) !== null) throw new Refused(answer);
  return answer as Exclude<Answer, Unwanted>;
}
