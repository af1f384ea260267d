import type { DataSource } from '@main/db/data-source';
import { visibleCreator } from '../users/own-records';

/** Whether the party is among those that the lists show the signed-in user. */
export function isPartyVisible(db: DataSource, partyId: number): boolean {
  const creator = visibleCreator(db, 'PARTY');
  return (
    creator === null ||
    db.get('SELECT 1 FROM kb_names WHERE name_id = ? AND created_by = ?', partyId, creator) !== undefined
  );
}
