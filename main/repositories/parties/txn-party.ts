import type { DataSource, NoPromise } from '@main/db/data-source';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';
import { Refusal } from '../refusal';
import { findPartyIdByName } from './party-names';
import { createTypedParty } from './party-records';
import { IS_PARTY } from './party-sql';

/** The party of a document: picked from the list, or typed by name. */
type TxnParty = Pick<TxnSavePayload, 'nameId' | 'newPartyName'>;

/**
 * Writes a document and its party in one transaction. A typed name is matched to an existing party or creates a new
 * one, which is undone if the document is refused.
 */
export function withTxnParty<Result>(
  db: DataSource,
  party: TxnParty,
  write: (partyId: number) => NoPromise<Result>,
): Result {
  return db.transaction<Result>(() => write(partyIdOf(db, party)));
}

function partyIdOf(db: DataSource, { nameId, newPartyName }: TxnParty): number {
  if (nameId) {
    const isParty = db.get(`SELECT 1 FROM kb_names WHERE name_id = ? AND ${IS_PARTY}`, nameId);
    if (!isParty) throw new Refusal('NOT_FOUND', 'Party not found');
    return nameId;
  }
  if (!newPartyName?.trim()) throw new Refusal('VALIDATION', 'Party is required');
  return findPartyIdByName(db, newPartyName) ?? createTypedParty(db, newPartyName);
}
