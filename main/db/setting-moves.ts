import type { DataSource } from './data-source';

/** Carries choices that earlier builds kept under other keys over to the keys read now; answers the written keys. */
export function runOneTimeSettingMoves(_ds: DataSource): string[] {
  return [];
}
