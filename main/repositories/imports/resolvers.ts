import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { asSeen } from '@shared/format/as-seen';
import { ItemType } from '@shared/items/item-types';
import { NameType } from '@shared/vocabulary/statuses';

/** Finds records by their names in any letter case, and adds those that are missing, spelled as they first come. */
export interface Resolver {
  find(name: string): number | undefined;
  resolve(name: string): number;
  created: string[];
}

/** The names that a text may mean, the likeliest first. */
type NamesOf = (text: string) => string[];

/** Of several stored records with one name, the first counts. */
function resolver(
  db: DataSource,
  storedSql: string,
  add: (name: string) => number,
  { unnamedId, namesOf = (text) => [text] }: { unnamedId?: number; namesOf?: NamesOf } = {},
): Resolver {
  const stored = db.values<[id: number, name: string | null]>(storedSql).reverse();
  const ids = new Map(stored.map(([id, name]) => [asSeen(name), id]));
  const created: string[] = [];
  const find = (text: string) => {
    if (!text) return unnamedId;
    const known = namesOf(text).find((name) => ids.has(asSeen(name)));
    return known === undefined ? undefined : ids.get(asSeen(known));
  };
  function create(text: string): number {
    const id = add(text);
    for (const name of namesOf(text)) ids.set(asSeen(name), id);
    created.push(text);
    return id;
  }
  return { find, resolve: (name) => find(name) ?? create(name), created };
}

export const groupResolver = (db: DataSource): Resolver =>
  resolver(
    db,
    'SELECT party_group_id, party_group_name FROM kb_party_groups ORDER BY party_group_id',
    (name) => insertRow(db, 'kb_party_groups', { party_group_name: name }),
    { unnamedId: NameType.DEFAULT_GROUPID },
  );

export const categoryResolver = (db: DataSource): Resolver =>
  resolver(
    db,
    'SELECT item_category_id, item_category_name FROM kb_item_categories ORDER BY item_category_id',
    (name) => insertRow(db, 'kb_item_categories', { item_category_name: name }),
    { unnamedId: ItemType.DEFAULT_CATEGORYID },
  );

/** "Maunds (Md)" is a unit with its short name, as lists of items are exported. */
const unitNames: NamesOf = (text) => [text, ...(/^(.*\S)\s*\((.+)\)$/.exec(text)?.slice(1) ?? [])];

/** A unit is known by its name, or else by its short name. */
export const unitResolver = (db: DataSource): Resolver =>
  resolver(
    db,
    `SELECT unit_id, name FROM (
       SELECT unit_id, unit_name AS name, 1 AS choice FROM kb_item_units
       UNION ALL SELECT unit_id, unit_short_name, 2 FROM kb_item_units
     ) ORDER BY choice, unit_id`,
    (text) => {
      const [, name = text, shortName = text] = unitNames(text);
      return insertRow(db, 'kb_item_units', { unit_name: name, unit_short_name: shortName });
    },
    { namesOf: unitNames },
  );
