import { errorText } from './error-text';

/** How SQLite and the system say that a write found no room. */
export const DISK_FULL = /disk is full|ENOSPC|EDQUOT/i;

/** For a write that can wait for another day: a full disk is no failure of it. */
export function unlessDiskIsFull(write: () => unknown): void {
  try {
    write();
  } catch (error) {
    if (!DISK_FULL.test(errorText(error))) throw error;
  }
}
