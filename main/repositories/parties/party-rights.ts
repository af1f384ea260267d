import type { DataSource } from '@main/db/data-source';
import { isActionAllowed } from '../users/permission-check';

export const canSeePartyBalance = (db: DataSource): boolean => isActionAllowed(db, 'PARTY_BALANCE', 'view');

/** The rows with nothing in the fields that tell what parties owe, where the signed-in user may not see that. */
export function maskBalances<Field extends string, Row extends Partial<Record<Field, number | null>>>(
  db: DataSource,
  rows: Row[],
  ...fields: Field[]
): Row[] {
  if (canSeePartyBalance(db)) return rows;
  const nothing = Object.fromEntries(fields.map((field) => [field, null]));
  return rows.map((row) => Object.assign(row, nothing));
}
