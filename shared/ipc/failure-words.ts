import type { FailureKind } from './answers';

/** Of the notice that the core sends with such a refusal, and of the screen that was refused: so it is read once. */
export const INVALID_PAYLOAD = 'The request contains invalid data and was not saved. Check the entered values.';

/** What the database's own rules say, in the user's words. */
export const CONSTRAINT_WORDS: readonly [pattern: RegExp, kind: FailureKind, message: string][] = [
  [/UNIQUE constraint failed/i, 'CONFLICT', 'This already exists. Please use a different name or value.'],
  [/FOREIGN KEY constraint failed/i, 'CONFLICT', 'This record is linked to other data and cannot be saved this way.'],
  [/NOT NULL constraint failed/i, 'VALIDATION', 'A required field is missing.'],
];
