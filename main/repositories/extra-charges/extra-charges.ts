import type { DataSource } from '@main/db/data-source';
import { KbExtraCharges } from '@main/db/records/account-records';
import { selectList } from '@main/db/records/record-type';
import { insertRow, updateRow } from '@main/db/rows';
import type { ExtraCharge } from '@shared/ipc/operations/extra-charges';
import { Refusal } from '../refusal';

const NAME_MAX = 1024;

/** The names of the additional charges. Documents hold only the amounts, so a name may go while they have one. */
export const ExtraChargesRepository = {
  getExtraChargesList,
  getChargeNames,
  getExtraChargeById,
  createExtraCharge,
  updateExtraCharge,
  deleteExtraCharge,
};

function getExtraChargesList(db: DataSource): ExtraCharge[] {
  return db.all<ExtraCharge>(
    `SELECT ${selectList(KbExtraCharges)} FROM kb_extra_charges ORDER BY name_key(extra_charges_name)`,
  );
}

/** By id, as the labels that a document shows. */
function getChargeNames(db: DataSource): Record<number, string> {
  return Object.fromEntries(
    getExtraChargesList(db).map(({ extraChargesId, extraChargesName }) => [extraChargesId, extraChargesName ?? '']),
  );
}

function getExtraChargeById(db: DataSource, id: number): ExtraCharge | null {
  return getExtraChargesList(db).find(({ extraChargesId }) => extraChargesId === id) ?? null;
}

/** A deleted id is never given again: older documents would print the new name for what they charged. */
function createExtraCharge(db: DataSource, name: unknown): ExtraCharge {
  const extraChargesName = requiredName(name).trim();
  const extraChargesId = insertRow(db, 'kb_extra_charges', { extra_charges_name: extraChargesName });
  return { extraChargesId, extraChargesName };
}

function updateExtraCharge(db: DataSource, id: number, name: unknown): ExtraCharge | null {
  const extraChargesName = requiredName(name);
  const isThere = updateRow(db, 'kb_extra_charges', { extra_charges_name: extraChargesName }, { extra_charges_id: id });
  return isThere ? { extraChargesId: id, extraChargesName } : null;
}

function deleteExtraCharge(db: DataSource, id: number): void {
  db.run('DELETE FROM kb_extra_charges WHERE extra_charges_id = ?', id);
}

function requiredName(name: unknown): string {
  if (typeof name !== 'string' || name.trim() === '') throw new Refusal('VALIDATION', 'Extra charge name is required');
  if (name.length > NAME_MAX)
    throw new Refusal('VALIDATION', `An extra charge name has at most ${NAME_MAX} characters`);
  return name;
}
