import type { SqliteConnection } from '@main/db/data-source';
import { renameValue } from '../helpers';

/** Renames a state on documents, firms and parties. */
export function renameState(db: SqliteConnection, from: string, to: string): void {
  renameValue(db, 'kb_transactions', 'txn_place_of_supply', from, to);
  renameValue(db, 'kb_firms', 'firm_state', from, to);
  renameValue(db, 'kb_names', 'name_state', from, to);
}
