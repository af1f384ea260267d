import type { FailureKind } from '@shared/ipc/answers';

/** A rule says no, and the message tells the user why. Raised within a transaction, it undoes what was written. */
export class Refusal extends Error {
  override name = 'Refusal';
  readonly kind: FailureKind;
  /** Further fields of the answer. */
  readonly details?: Readonly<Record<string, unknown>>;

  constructor(kind: FailureKind, message: string, details?: Readonly<Record<string, unknown>>) {
    super(message);
    this.kind = kind;
    this.details = details;
  }
}
