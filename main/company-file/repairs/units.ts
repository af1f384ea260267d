/*
 * Compares the standard units with those stored, ignoring the case of stored ASCII letters, and
 * inserts the absent ones in one transaction.
 */
import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { GSTRUnits } from '@shared/vocabulary/gst-units';

/** Adds the standard units that the file has under neither their name nor their code; answers how many. */
export function ensureGstrUnits(ds: DataSource): number {
  const names = new Set<string | null>();
  const codes = new Set<string | null>();
  for (const { name, code } of ds.all<{ name: string | null; code: string | null }>(
    'select upper(unit_name) as name, upper(unit_short_name) as code from kb_item_units',
  )) {
    names.add(name);
    codes.add(code);
  }
  // One match, by name or by code, is enough to leave a unit out, so a unit the user renamed but
  // whose code remains is not doubled.
  const missing = [...GSTRUnits.getUnitMappingForDBMigrationFor28().values()].filter(
    ([code, name]) => !names.has(name) && !codes.has(code),
  );
  ds.transaction(() => {
    for (const [code, name] of missing) {
      const builtIn = { unit_full_name_editable: 0, unit_deletable: 0 };
      insertRow(ds, 'kb_item_units', { unit_name: name, unit_short_name: code, ...builtIn });
    }
  });
  return missing.length;
}
