import type { NoPromise } from '@main/db/data-source';
import { fileTrouble, fileWords } from '@main/db/file-trouble';
import { logger } from '@main/logger';
import { Refusal } from '@main/repositories/refusal';
import { errorText } from '@main/support/error-text';
import type { DataReply, FailureKind, HandlerFailure, HandlerSuccess } from '@shared/ipc/answers';
import { CONSTRAINT_WORDS } from '@shared/ipc/failure-words';

export function ok(): HandlerSuccess<undefined>;
export function ok<Data>(data: Data): HandlerSuccess<Data>;
export function ok(data?: unknown): HandlerSuccess {
  return { ok: true, data };
}

export function fail(kind: FailureKind, message: string, cause?: unknown): HandlerFailure {
  if (cause === undefined) return { ok: false, kind, message };
  return { ok: false, kind, message, cause: errorText(cause) };
}

const isDatabaseError = (error: unknown): error is Error & { code: string } =>
  error instanceof Error && 'code' in error && String(error.code).startsWith('SQLITE_');

/**
 * Turns whatever was raised into a failure that can be shown. A refusal keeps its words. Anything else is logged and
 * becomes one of a few messages, with the raw text as its cause. Every wrapper below goes through here.
 * `logAs` are the words that lead its line in the log, where the message does not say what failed.
 */
export function classifyError(
  error: unknown,
  fallbackMessage = 'Something went wrong. Please try again.',
  logAs?: string,
): HandlerFailure {
  if (error instanceof Refusal) return { ...fail(error.kind, error.message), ...error.details };
  const raw = errorText(error);
  logger.error(logAs ? logAs + raw : fallbackMessage);
  logger.error(error);
  for (const [pattern, kind, message] of CONSTRAINT_WORDS) if (pattern.test(raw)) return fail(kind, message, raw);
  return fail('DB_FAILURE', fileTrouble(error) ?? fallbackMessage, raw);
}

/** For answers that carry only a text: the error's own words, unless they come from the database or from a bug. */
function failureText(error: unknown, fallbackMessage?: string, logAs?: string): string {
  const { message } = classifyError(error, fallbackMessage, logAs);
  return isDatabaseError(error) || error instanceof TypeError ? message : fileWords(error);
}

const detailsOf = (error: unknown) => (error instanceof Refusal ? error.details : undefined);

/** What the work answers, or `{ ok: false, kind, message }`. */
export function orFailure<Answer>(
  work: () => NoPromise<Answer>,
  fallbackMessage?: string,
  logAs?: string,
): Answer | HandlerFailure {
  try {
    return work();
  } catch (error) {
    return classifyError(error, fallbackMessage, logAs);
  }
}

/**
 * `{ success: true, ...answer }`, or `{ success: false, error }` with a refusal's words or else the given ones.
 * With `inOwnWords`, any failure that has a message answers with it.
 */
export function successReply<Answer extends object>(
  work: () => NoPromise<Answer>,
  fallbackMessage: string,
  logAs?: string,
  { inOwnWords = false } = {},
) {
  try {
    return { success: true as const, ...(work() as Answer) };
  } catch (error) {
    const { message } = classifyError(error, fallbackMessage, logAs);
    const otherwise = fileTrouble(error) ?? ((inOwnWords && errorText(error)) || fallbackMessage);
    return { success: false as const, error: error instanceof Refusal ? message : otherwise, ...detailsOf(error) };
  }
}

/** What the work answers, or what `failed` makes of the failure's text: for any other shape of answer. */
export async function orAnswer<const Answer, const Failed>(
  work: () => Answer | Promise<Answer>,
  failed: (message: string, refusal?: Refusal) => Failed,
  logAs?: string,
): Promise<Answer | Failed> {
  try {
    return await work();
  } catch (error) {
    return failed(failureText(error, undefined, logAs), error instanceof Refusal ? error : undefined);
  }
}

/** `{ data }`, or `{ error }` with the text of what went wrong. */
export const dataReply = <Data>(work: () => Data | Promise<Data>): Promise<DataReply<Data>> =>
  orAnswer(
    async () => ({ data: await work() }),
    (error) => ({ error }),
  );

/** Runs the work; what it raises goes into the log under these words, and on to the caller. */
export function raisingLogged<Answer>(what: string, work: () => NoPromise<Answer>): Answer {
  try {
    return work();
  } catch (error) {
    logger.error(what + errorText(error));
    throw error;
  }
}

/**
 * The text sent to the window for an error that no handler caught. Database errors get their code in front, so that the
 * window recognises them and does not show them.
 */
export function raisedText(error: unknown): string {
  if (!(error instanceof Error)) return `Error: ${error}`;
  const words = error instanceof Refusal ? error.message : fileTrouble(error);
  if (words) return `Error: ${words}`;
  return isDatabaseError(error) ? `${error.code}: ${error}` : String(error);
}
