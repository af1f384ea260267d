import { keepState, readKeptState } from './kept-state';

const MAX_FAILED_ATTEMPTS = 5;
const LOCKOUT_MS = 30_000;

/** After five wrong passcodes in a row, further attempts are refused for half a minute; then five more are free. */
const afterEachFive = (failures: number): number =>
  failures > 0 && failures % MAX_FAILED_ATTEMPTS === 0 ? LOCKOUT_MS : 0;

/**
 * Counts wrong passcodes per key, and says how long to wait after them. Time is that of this process, which nobody can
 * set: it runs from 0 at its start, so after a restart the last wait begins again, and ends.
 */
export class FailedAttempts<Key extends string | number> {
  readonly #name: string;
  readonly #waitAfter: (failures: number) => number;
  readonly #byKey = new Map<Key, { failures: number; lockedUntil: number }>();

  /** The name tells its counts from those of the others where they are kept. */
  constructor(name: string, waitAfter = afterEachFive) {
    this.#name = name;
    this.#waitAfter = waitAfter;
  }

  #nameOf(key: Key): string {
    return `${this.#name} ${key}`;
  }

  #stateOf(key: Key) {
    const state = this.#byKey.get(key);
    if (state) return state;
    const failures = readKeptState().failures[this.#nameOf(key)] ?? 0;
    return { failures, lockedUntil: this.#waitAfter(failures) };
  }

  /** The milliseconds that are left of a wait, or 0. */
  waitOf(key: Key): number {
    return Math.max(0, Math.ceil(this.#stateOf(key).lockedUntil - performance.now()));
  }

  /** The seconds that are left of a wait, or 0. */
  lockedFor(key: Key): number {
    return Math.ceil(this.waitOf(key) / 1000);
  }

  /** Notes a wrong passcode, and answers the milliseconds to wait after it. */
  noteFailure(key: Key): number {
    const failures = this.#stateOf(key).failures + 1;
    const wait = this.#waitAfter(failures);
    this.#byKey.set(key, { failures, lockedUntil: performance.now() + wait });
    keepState((kept) => {
      kept.failures[this.#nameOf(key)] = failures;
    });
    return wait;
  }

  forget(key: Key): void {
    this.#byKey.delete(key);
    keepState((kept) => {
      delete kept.failures[this.#nameOf(key)];
    });
  }
}
