import { type DataSource, getRequiredDataSource } from '@main/db/data-source';
import { Refusal } from '../refusal';
import { findPartyIdByName } from './party-names';
import { createTypedParty } from './party-records';
import { withPartyWriteLock } from './write-queue';

/** The party of a document: picked from the list, or typed by name. */
interface TxnParty {
  nameId?: number | null;
  newPartyName?: string | null;
}

/**
 * Writes a document together with its party: a typed name is that of a known party or becomes a new one, which goes
 * again when the document is refused.
 */
export async function withTxnParty<Result>(
  { nameId, newPartyName }: TxnParty,
  write: (db: DataSource, nameId: number) => Result extends Promise<unknown> ? never : Result,
): Promise<{ result: Result; nameId: number; created: boolean }> {
  if (nameId) {
    const db = getRequiredDataSource();
    return { result: db.transaction(() => write(db, nameId)), nameId, created: false };
  }
  if (!newPartyName?.trim()) throw new Refusal('VALIDATION', 'Party is required');
  return withPartyWriteLock(() => {
    const db = getRequiredDataSource();
    return db.transaction(() => {
      const knownId = findPartyIdByName(db, newPartyName);
      const partyId = knownId ?? createTypedParty(db, newPartyName);
      return { result: write(db, partyId), nameId: partyId, created: knownId === undefined };
    });
  });
}
