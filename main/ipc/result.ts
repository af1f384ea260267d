import { DatabaseLifecycleError } from '@main/db/data-source';
import { logger } from '@main/logger';
import { Refusal } from '@main/repositories/refusal';
import { errorText } from '@main/support/error-text';
import type { DataReply, FailureKind, HandlerFailure, HandlerSuccess } from '@shared/ipc/answers';

export function ok(): HandlerSuccess<undefined>;
export function ok<Data>(data: Data): HandlerSuccess<Data>;
export function ok(data?: unknown): HandlerSuccess {
  return { ok: true, data };
}

export function fail(kind: FailureKind, message: string, cause?: unknown): HandlerFailure {
  if (cause === undefined) return { ok: false, kind, message };
  return { ok: false, kind, message, cause: errorText(cause) };
}

const CONSTRAINTS: readonly [pattern: RegExp, kind: FailureKind, message: string][] = [
  [/UNIQUE constraint failed/i, 'CONFLICT', 'This already exists. Please use a different name or value.'],
  [/FOREIGN KEY constraint failed/i, 'CONFLICT', 'This record is linked to other data and cannot be saved this way.'],
  [/NOT NULL constraint failed/i, 'VALIDATION', 'A required field is missing.'],
];

/**
 * Turns whatever a repository raised into a failure that can be shown: a refusal in its own words, an error of the
 * database as one of a few messages, with the raw text as its cause.
 */
export function classifyError(
  error: unknown,
  fallbackMessage = 'Something went wrong. Please try again.',
): HandlerFailure {
  if (error instanceof Refusal) return { ...fail(error.kind, error.message), ...error.details };
  const raw = errorText(error);
  for (const [pattern, kind, message] of CONSTRAINTS) if (pattern.test(raw)) return fail(kind, message, raw);
  return fail('DB_FAILURE', fallbackMessage, raw);
}

/** What the work answers, or the failure that it raised. */
export function orFailure<Answer>(work: () => Answer, fallbackMessage?: string): Answer | HandlerFailure {
  try {
    return work();
  } catch (error) {
    return classifyError(error, fallbackMessage);
  }
}

/**
 * What the work answers, marked as a success; or why nothing was done: a refusal in its own words, an error of the
 * database in the given ones.
 */
export function successReply<Answer extends object>(work: () => Answer, fallbackMessage: string) {
  try {
    return { success: true as const, ...work() };
  } catch (error) {
    if (error instanceof Refusal) return { success: false as const, error: error.message, ...error.details };
    if (error instanceof DatabaseLifecycleError) return { success: false as const, error: error.message };
    logger.error(error);
    return { success: false as const, error: fallbackMessage };
  }
}

/** Runs the work; what it raises goes into the log under these words, and on to the caller. */
export function raisingLogged<Answer>(what: string, work: () => Answer): Answer {
  try {
    return work();
  } catch (error) {
    logger.error(what + errorText(error));
    throw error;
  }
}

/** The answer of the operations that carry their data, or the text of what went wrong. */
export async function dataReply<Data>(work: () => Data | Promise<Data>): Promise<DataReply<Data>> {
  try {
    return { data: await work() };
  } catch (error) {
    return { error: errorText(error) };
  }
}

/**
 * What the window is told of an error that no handler dealt with. The database's own texts go with their code in front,
 * by which the window knows them and never shows them.
 */
export function raisedText(error: unknown): string {
  if (!(error instanceof Error)) return `Error: ${error}`;
  const { code } = error as { code?: unknown };
  return typeof code === 'string' && code.startsWith('SQLITE_') ? `${code}: ${error}` : String(error);
}
