/*
 * Lists, adds, renames and deletes the units that items are counted in, and tells whether they are
 * in use. Adding and renaming share one path: the names are trimmed, compared with all units just
 * read from the database, and refused with an error that carries the reason. Deleting first looks
 * for conversions, items, lines and default settings that name the unit, in the same transaction
 * as the delete itself.
 */
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { logger } from '@main/logger';
import { asSeen } from '@shared/format/as-seen';
import { rateText } from '@shared/format/plain-numbers';
import type { ItemUnitListRow } from '@shared/ipc/operations/items';
import type { Payload } from '@shared/ipc/schemas';
import { Queries } from '@shared/settings/keys';
import { isOne } from '@shared/settings/stored-settings';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { Refusal } from '../refusal';
import { getSettingByKey, settingsOf, writeSettings } from '../settings/settings-store';
import { listItemUnitMappings } from './unit-conversions';

const PRIMARY_UNIT_KEY = Queries.SETTING_ITEM_DEFAULT_UNIT_PRIMARY_UNIT_ID;
const SECONDARY_UNIT_KEY = Queries.SETTING_ITEM_DEFAULT_UNIT_SECONDARY_UNIT_ID;

type UnitNames = Payload<'UNIT_SAVE'>;

interface Unit {
  id: number;
  unitName: string;
  shortName: string;
  /** Both 0 for a built-in unit. */
  deletable: number | null;
  /**
   * Only 0 locks the name; null leaves it editable, just as a null deletable counts as a custom
   * unit in the list.
   */
  nameEditable: number | null;
}

type UnitLabels = Pick<Unit, 'unitName' | 'shortName'>;

const readUnits = (db: DataSource): Unit[] =>
  db.all<Unit>(
    `SELECT unit_id AS id, ifnull(unit_name, '') AS unitName, ifnull(unit_short_name, '') AS shortName,
       unit_deletable AS deletable, unit_full_name_editable AS nameEditable
     FROM kb_item_units ORDER BY name_key(unit_name)`,
  );

export function listItemUnits(db: DataSource): ItemUnitListRow[] {
  const units = readUnits(db);
  // A unit without a short name is shown by its full one. The map also serves to drop conversions
  // that name a unit which no longer exists.
  const labels = new Map(units.map(({ id, unitName, shortName }) => [id, shortName || unitName]));
  const conversions = listItemUnitMappings(db)
    .filter(({ baseUnitId, secondaryUnitId }) => labels.has(baseUnitId) && labels.has(secondaryUnitId))
    .map(({ baseUnitId, secondaryUnitId, conversionRate }) => ({
      unitIds: [baseUnitId, secondaryUnitId],
      text: `1 ${labels.get(baseUnitId)} = ${rateText(conversionRate)} ${labels.get(secondaryUnitId)}`,
    }));
  // An item counts for its base unit and for its secondary one, but once if both are the same. IS
  // NOT, unlike <>, also holds when the base unit is null, so the secondary unit of such an item
  // is still counted.
  const usage = db.all<{ id: number | null; items: number }>(
    `SELECT id, count(*) AS items FROM (
       SELECT base_unit_id AS id FROM kb_items
       UNION ALL SELECT secondary_unit_id FROM kb_items WHERE secondary_unit_id IS NOT base_unit_id)
     GROUP BY id`,
  );
  const counts = new Map(usage.map(({ id, items }) => [id, items]));
  return units.map(({ id, unitName, shortName, deletable }) => ({
    id,
    unitName,
    shortName,
    itemsCount: counts.get(id) ?? 0,
    conversions: conversions.flatMap(({ unitIds, text }) => (unitIds.includes(id) ? [text] : [])).join(', '),
    isCustom: deletable !== 0,
  }));
}

const trimmedNames = ({ unitName, shortName }: UnitNames) => ({
  unitName: unitName?.trim() ?? '',
  shortName: shortName?.trim() ?? '',
});

/**
 * Both names are needed, and none of the other units may have either in any letter case. Older files may hold two that
 * read the same, and each unit keeps its own.
 */
function unitNameRefusal(wanted: UnitLabels, units: readonly Unit[], stored?: Unit): Refusal | undefined {
  // A name that stays as it was is not checked, so a unit that shares its short name with another
  // can still get a new full name. The unit itself is left out by object identity, so stored has
  // to come from the same units array.
  const isTaken = (name: keyof UnitLabels) =>
    wanted[name] !== stored?.[name].trim() &&
    units.some((other) => other !== stored && asSeen(other[name]) === asSeen(wanted[name]));
  if (!wanted.unitName) return new Refusal('VALIDATION', ErrorCode.ERROR_UNIT_FULL_NAME_EMPTY_FAILED);
  if (!wanted.shortName) return new Refusal('VALIDATION', ErrorCode.ERROR_UNIT_SHORT_NAME_EMPTY_FAILED);
  // The first reason found is the one reported: missing names before taken ones, and the short
  // name before the full one when both are taken.
  if (isTaken('shortName')) return new Refusal('CONFLICT', ErrorCode.ERROR_UNIT_WITH_SAME_SHORT_NAME_EXISTS);
  if (isTaken('unitName')) return new Refusal('CONFLICT', ErrorCode.ERROR_UNIT_WITH_SAME_FULL_NAME_EXISTS);
  return undefined;
}

/** Answers the new unit's id. */
export function createItemUnit(db: DataSource, unit: UnitNames): number {
  const names = trimmedNames(unit);
  // No stored unit is passed, so both names are compared with every unit there is.
  const refusal = unitNameRefusal(names, readUnits(db));
  if (refusal) {
    logger.warn(`items.createItemUnit: refused - ${refusal.message}`);
    throw refusal;
  }
  return insertRow(db, 'kb_item_units', { unit_name: names.unitName, unit_short_name: names.shortName });
}

/** Answers whether there is such a unit. A built-in one may change its short name only. */
export function updateItemUnit(db: DataSource, unit: UnitNames): boolean {
  const units = readUnits(db);
  const stored = units.find(({ id }) => id === unit.id);
  // A missing unit is answered with false, whereas bad names throw.
  if (!stored) {
    logger.warn(`items.updateItemUnit: unit ${unit.id} not found`);
    return false;
  }
  const names = trimmedNames(unit);
  const refusal = unitNameRefusal(names, units, stored);
  if (refusal) throw refusal;
  // Forms may send the full name back along with a new short one. That passes as long as it is the
  // stored name, and spaces around either do not matter.
  if (stored.nameEditable === 0 && names.unitName !== stored.unitName.trim())
    throw new Refusal('VALIDATION', 'Full name cannot be edited for this unit.');
  const row = { unit_name: names.unitName, unit_short_name: names.shortName };
  updateRow(db, 'kb_item_units', row, { unit_id: stored.id });
  return true;
}

export const unitExists = (db: DataSource, unitId: number): boolean =>
  db.get('SELECT 1 FROM kb_item_units WHERE unit_id = ?', unitId) !== undefined;

/**
 * A conversion between units counts as use even if no item has it.
 */
const isItemUnitUsed = (db: DataSource, unitId: number): boolean =>
  db.get(
    `SELECT 1 FROM kb_item_units_mapping WHERE @unitId IN (base_unit_id, secondary_unit_id)
     UNION ALL SELECT 1 FROM kb_items WHERE base_unit_id = @unitId
     UNION ALL SELECT 1 FROM kb_lineitems WHERE lineitem_unit_id = @unitId`,
    { unitId },
  ) !== undefined;

/**
 * Settings are stored as text, hence the conversion to a number. Unit id 0 must not get here, as
 * it would match a default that is set to '0'.
 */
const settingNamesUnit = (db: DataSource, key: string, unitId: number): boolean =>
  Number(getSettingByKey(db, key)) === unitId;

/**
 * A default that is still stored does not protect its unit while default units are switched off.
 */
const isItemUnitSetAsDefault = (db: DataSource, unitId: number): boolean =>
  isOne(settingsOf(db), Queries.SETTING_IS_ITEM_DEFAULT_UNIT_ENABLED) &&
  [PRIMARY_UNIT_KEY, SECONDARY_UNIT_KEY].some((key) => settingNamesUnit(db, key, unitId));

export function deleteItemUnit(db: DataSource, unitId: number): void {
  if (!unitId) throw new Refusal('VALIDATION', 'Unit id is required.');
  // The checks and the delete belong together: a refusal thrown at any step rolls back the whole
  // transaction.
  db.transaction(() => {
    if (!unitExists(db, unitId)) throw new Refusal('NOT_FOUND', 'This unit no longer exists.');
    if (isItemUnitUsed(db, unitId))
      throw new Refusal(
        'CONFLICT',
        'This unit is used by an item, line item, or unit conversion and cannot be deleted.',
      );
    if (isItemUnitSetAsDefault(db, unitId))
      throw new Refusal('CONFLICT', 'This unit is set as the default unit and cannot be deleted.');
    db.run('DELETE FROM kb_item_units WHERE unit_id = ?', unitId);
    // This is reached with a match only while default units are switched off, since the check
    // above refuses otherwise. Without the reset, the setting would name a deleted unit once they
    // are switched on again.
    if (settingNamesUnit(db, PRIMARY_UNIT_KEY, unitId)) writeSettings(db, [{ key: PRIMARY_UNIT_KEY, value: '0' }]);
  });
}

/** While any line or adjustment names a unit, units cannot be switched off. */
export const isItemUnitUsedInLines = (db: DataSource): boolean =>
  db.get(
    `SELECT 1 FROM kb_item_adjustments WHERE item_adj_unit_id > 0
     UNION ALL SELECT 1 FROM kb_lineitems WHERE lineitem_unit_id > 0`,
  ) !== undefined;
