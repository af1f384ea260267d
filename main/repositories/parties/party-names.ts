import type { DataSource } from '@main/db/data-source';
import { asSeen } from '@shared/format/as-seen';
import { isWalkIn } from '@shared/parties/walk-in';
import { IS_PARTY } from './party-sql';

/**
 * The oldest party whose name has the same key, or none. Older files may hold both "Ali's" and "Ali’s": there the one
 * that is written so comes first.
 */
export const findPartyIdByName = (db: DataSource, name: unknown): number | undefined =>
  db.get<{ id: number }>(
    `SELECT name_id AS id FROM kb_names WHERE ${IS_PARTY} AND name_key(full_name) = nullif(?, '')
     ORDER BY lower(full_name) = lower(?) DESC, name_id LIMIT 1`,
    asSeen(name),
    String(name ?? '').trim(),
  )?.id;

/** The keys of all parties that have a name. */
export const takenPartyNameKeys = (db: DataSource): Set<string> =>
  new Set(
    db
      .all<{ key: string }>(`SELECT name_key(full_name) AS key FROM kb_names WHERE ${IS_PARTY}`)
      .flatMap(({ key }) => key || []),
  );

export const isWalkInParty = (db: DataSource, partyId: number | null): boolean =>
  isWalkIn(db.get<{ name: string }>('SELECT full_name AS name FROM kb_names WHERE name_id = ?', partyId)?.name);
