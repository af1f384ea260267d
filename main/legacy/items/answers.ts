import type { DataSource } from '@main/db/data-source';
import { answering, atomic, orElse } from '../operations';

export const WRITTEN = 1010;
const NOT_WRITTEN = 1011;

export const statusCode = answering(WRITTEN, NOT_WRITTEN);

/** A write that answers the id of its new row, or 0. */
export const newId = <Args extends unknown[]>(write: (db: DataSource, ...args: Args) => number) =>
  orElse(0, atomic(write));
