import type { FailureKind, HandlerFailure, HandlerSuccess } from '@shared/ipc/answers';

export function ok(): HandlerSuccess<undefined>;
export function ok<Data>(data: Data): HandlerSuccess<Data>;
export function ok(data?: unknown): HandlerSuccess {
  return { ok: true, data };
}

export function fail(kind: FailureKind, message: string, cause?: unknown): HandlerFailure {
  if (cause === undefined) return { ok: false, kind, message };
  return { ok: false, kind, message, cause: cause instanceof Error ? cause.message : String(cause) };
}

const CONSTRAINTS: readonly [pattern: RegExp, kind: FailureKind, message: string][] = [
  [/UNIQUE constraint failed/i, 'CONFLICT', 'This already exists. Please use a different name or value.'],
  [/FOREIGN KEY constraint failed/i, 'CONFLICT', 'This record is linked to other data and cannot be saved this way.'],
  [/NOT NULL constraint failed/i, 'VALIDATION', 'A required field is missing.'],
];

/** Turns whatever a database call raised into a failure that can be shown; the raw text travels as its cause. */
export function classifyError(
  error: unknown,
  fallbackMessage = 'Something went wrong. Please try again.',
): HandlerFailure {
  const raw = error instanceof Error ? error.message : String(error);
  for (const [pattern, kind, message] of CONSTRAINTS) if (pattern.test(raw)) return fail(kind, message, raw);
  return fail('DB_FAILURE', fallbackMessage, raw);
}
