/*
 * Reads the schema version, the integrity state and the record counts of a company's database for
 * its diagnostics.
 */
import type { DataSource } from '@main/db/data-source';
import { errorText } from '@main/support/error-text';
import type { Diagnostics } from '@shared/ipc/operations/diagnostics';

/**
 * SQLite keeps user_version in the file header; it is 0 until something sets it.
 */
export const schemaVersion = (db: DataSource): number => Number(db.db.pragma('user_version', { simple: true }) ?? 0);

/** "ok", or the first problem. The full check would keep a large company waiting. */
export function quickCheck(db: DataSource): string {
  try {
    return String(db.db.pragma('quick_check', { simple: true }) ?? 'unknown');
  } catch (error) {
    // A file too damaged to check is reported as text, so the caller still gets an answer.
    return `error: ${errorText(error)}`;
  }
}

export const countRecords = (db: DataSource): Diagnostics['counts'] =>
  db.get<Diagnostics['counts']>(
    `SELECT (SELECT count(*) FROM kb_names) AS parties, (SELECT count(*) FROM kb_items) AS items,
       (SELECT count(*) FROM kb_transactions) AS transactions, (SELECT count(*) FROM urp_users) AS users`,
  )!;
