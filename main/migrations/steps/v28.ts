/*
 * Adds two flag columns to the units table and then brings a fixed list of units into it. For each
 * entry the code first looks for a row under the earlier pair of names and renames it in place, so
 * its unit_id and whatever refers to it stay valid. Failing that, it adds the unit, unless one of
 * its present names is already in use.
 */
import type { SqliteConnection } from '@main/db/data-source';
import { exec, fetchAll, insertRowOnce } from '../helpers';
import { step } from '../step';

type Names = readonly [short: string, full: string];

/**
 * An entry without a third element has no earlier name and can only be added. Litre lists the same
 * pair twice, so that an existing row is still found and gets its two flags set to 0.
 */
const units: readonly (readonly [...Names, earlier?: Names])[] = [
  ['kg', 'Kilograms', ['kg', 'Kilogram']],
  ['gm', 'Grammes', ['gm', 'Gram']],
  ['ltr', 'Litre', ['ltr', 'Litre']],
  ['ml', 'Mililitre', ['ml', 'Millilitre']],
  ['m', 'Meters', ['m', 'Meter']],
  ['cm', 'Centimeters', ['cm', 'Centimeter']],
  ['box', 'Boxes'],
  ['bag', 'Bags'],
  ['bale', 'Bales'],
  ['bun', 'Bundles'],
  ['can', 'Cans'],
  ['ctn', 'Cartons'],
  ['dzn', 'Dozens'],
  ['drs', 'Drums'],
  ['ggk', 'Great Gross'],
  ['gms', 'Gross'],
  ['pac', 'Packets'],
  ['pcs', 'Pieces'],
  ['prs', 'Pairs'],
  ['qtl', 'Quintal'],
  ['rol', 'Rolls'],
  ['sqf', 'Square Feet'],
  ['sqm', 'Square Meters'],
  ['sqy', 'Square Yards'],
  ['tbs', 'Tablets'],
  ['tno', 'Ten Gross'],
  ['thd', 'Thousands'],
  ['ton', 'Tonne'],
  ['tub', 'Tubes'],
  ['ugs', 'US Gallons'],
  ['unt', 'Units'],
  ['yds', 'Yards'],
  ['oth', 'Others'],
];

/**
 * Compares without regard to case and returns the lowest unit_id when several rows match, or
 * undefined when none does.
 */
function unitNamed(db: SqliteConnection, [short, full]: Names, both: 'and' | 'or'): number | undefined {
  return fetchAll<{ id: number }>(
    db,
    `select unit_id as id from kb_item_units
    where upper(unit_short_name) = upper(?) ${both} upper(unit_name) = upper(?) order by unit_id limit 1`,
    short,
    full,
  )[0]?.id;
}

/** The standard units. One that the file knows under an earlier name is renamed, one that it lacks is added. */
export const V28Migration1752000000028 = step(28, (db) => {
  exec(db, 'alter table kb_item_units add column unit_full_name_editable integer default 1');
  exec(db, 'alter table kb_item_units add column unit_deletable integer default 1');
  for (const [short, full, earlier] of units) {
    // Both names must match here, so a user's own unit that merely shares the short name "kg" is
    // not renamed.
    const known = earlier && unitNamed(db, earlier, 'and');
    if (known) {
      exec(
        db,
        `update kb_item_units
        set unit_short_name = ?, unit_name = ?, unit_full_name_editable = 0, unit_deletable = 0 where unit_id = ?`,
        short,
        full,
        known,
      );
    } else if (!unitNamed(db, [short, full], 'or')) {
      // Reached only when neither name is in use: an existing "BOX" with another full name keeps
      // its row, and no second one is added.
      insertRowOnce(db, 'kb_item_units', {
        unit_name: full,
        unit_short_name: short,
        unit_full_name_editable: 0,
        unit_deletable: 0,
      });
    }
  }
});
