import type { DataSource } from '@main/db/data-source';
import { isActionAllowed } from '../users/permission-check';

/** What a party owes, wherever one is picked. */
export const canSeePartyBalance = (db: DataSource): boolean => isActionAllowed(db, 'PARTY_BALANCE', 'view');

/** The same on the screens about parties, which tell the opening balances too. */
export const canSeeBalances = (db: DataSource): boolean =>
  canSeePartyBalance(db) && isActionAllowed(db, 'PARTY_OPENING_BALANCE', 'view');

/** The rows with nothing in these fields, unless the signed-in user may see them. */
export function maskBalances<Field extends string, Row extends Partial<Record<Field, number | null>>>(
  maySee: boolean,
  rows: Row[],
  ...fields: Field[]
): Row[] {
  if (maySee) return rows;
  const nothing = Object.fromEntries(fields.map((field) => [field, null]));
  return rows.map((row) => Object.assign(row, nothing));
}
