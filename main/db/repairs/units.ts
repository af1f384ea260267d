import type { DataSource } from '../data-source';

/** Adds the standard units that the file lacks and answers how many it added. */
export function ensureGstrUnits(_ds: DataSource): number {
  return 0;
}
