import type { DataSource } from '@main/db/data-source';
import { firstValue, ifOpen } from '../operations';
import { type RefreshFlag, refreshFlags } from './refresh-flags';

/** Something read from the company, and read again at the first question after it may have changed. */
export class Cached<Value> {
  readonly #flag: RefreshFlag;
  readonly #load: () => Value;
  #kept?: { value: Value; db?: DataSource; changes?: number };

  constructor(flag: RefreshFlag, load: () => Value) {
    this.#flag = flag;
    this.#load = load;
  }

  get value(): Value {
    this.heedFlag();
    const db = ifOpen();
    // The connection counts the rows that it wrote, so no writer has to tell.
    const changes = db && firstValue(db, 'SELECT total_changes()');
    if (this.#kept && this.#kept.db === db && this.#kept.changes === changes) return this.#kept.value;
    const value = this.#load();
    // An open transaction may yet be undone, and the count would not show it.
    this.#kept = db?.db.inTransaction ? undefined : { value, db, changes };
    return value;
  }

  heedFlag(): void {
    if (refreshFlags[this.#flag]) this.markStale();
  }

  /** Answers what was kept. */
  markStale(): Value | undefined {
    const old = this.#kept?.value;
    this.#kept = undefined;
    refreshFlags[this.#flag] = false;
    return old;
  }
}

/** A record that was put in later stands at the end of its map, whatever its id. */
export const inIdOrder = <Item>(map: ReadonlyMap<number, Item>): Item[] =>
  [...map].sort(([one], [other]) => one - other).map(([, item]) => item);
