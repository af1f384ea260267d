import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { nowDateTime } from '@shared/format/stored-days';
import type { Payload } from '@shared/ipc/schemas';
import { ItemType } from '@shared/items/item-types';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { Refusal } from '../refusal';
import { categoryExists } from './categories';
import { IS_PRODUCT_OR_SERVICE } from './item-columns';
import { settleSoldServices } from './stock/sold-services';
import { listItemUnitMappings } from './unit-conversions';
import { unitExists } from './units';

/** Each of these changes all of its items or none, and answers how many they are. */

const { ITEM_TYPE_INVENTORY, ITEM_TYPE_SERVICE } = ItemType;
const IS_CHOSEN = 'item_id IN (SELECT value FROM json_each(?))';
const NONE_CHOSEN = 'Please select at least one item.';

export const countItemsByType = (db: DataSource) =>
  db.get<{ products: number; services: number }>(
    `SELECT count(*) FILTER (WHERE item_type = ${ITEM_TYPE_INVENTORY}) AS products,
       count(*) FILTER (WHERE item_type = ${ITEM_TYPE_SERVICE}) AS services
     FROM kb_items`,
  )!;

/** Turns every service into a product, or every product into a service. What products have in stock stays as it is. */
export const convertItemType = (db: DataSource, to: Payload<'ITEMS_CONVERT_TYPE'>['to']): number =>
  db.transaction(() => {
    if (to === ITEM_TYPE_INVENTORY) settleSoldServices(db);
    return db.run(
      'UPDATE kb_items SET item_type = ?, item_date_modified = ?, updated_by = ? WHERE item_type = ?',
      to,
      nowDateTime(),
      currentUserId() ?? null,
      to === ITEM_TYPE_SERVICE ? ITEM_TYPE_INVENTORY : ITEM_TYPE_SERVICE,
    ).changes;
  });

const cleanIds = (itemIds: readonly number[]): number[] => [...new Set(itemIds)];

const missingOf = (db: DataSource, itemIds: readonly number[]): number[] =>
  db
    .all<{ id: number }>(
      'SELECT value AS id FROM json_each(?) WHERE value NOT IN (SELECT item_id FROM kb_items)',
      JSON.stringify(cleanIds(itemIds)),
    )
    .map(({ id }) => id);

function refuseMissingItems(db: DataSource, itemIds: readonly number[], outcome: string): void {
  const missingIds = missingOf(db, itemIds);
  if (missingIds.length > 0)
    throw new Refusal('NOT_FOUND', `Item not found (id ${missingIds.join(', ')}). ${outcome}`, { missingIds });
}

export function setItemsActive(db: DataSource, { itemIds, isActive }: Payload<'ITEMS_SET_ACTIVE'>): number {
  if (itemIds.length === 0) throw new Refusal('VALIDATION', NONE_CHOSEN);
  refuseMissingItems(db, itemIds, 'Nothing was changed.');
  const update = `UPDATE kb_items SET item_is_active = ? WHERE ${IS_CHOSEN}`;
  return db.run(update, Number(isActive), JSON.stringify(itemIds)).changes;
}

export function moveItemsToCategory(
  db: DataSource,
  { categoryId, itemIds }: Payload<'ITEMS_MOVE_TO_CATEGORY'>,
): number {
  if (itemIds.length === 0) throw new Refusal('VALIDATION', 'select at least one item.');
  if (!categoryExists(db, categoryId)) throw new Refusal('NOT_FOUND', 'This category does not exist.');
  refuseMissingItems(db, itemIds, 'Nothing was moved.');
  return db.run(`UPDATE kb_items SET category_id = ? WHERE ${IS_CHOSEN}`, categoryId, JSON.stringify(itemIds)).changes;
}

/** A conversion brings both of its units; without one the items get a base unit alone. */
export function assignUnitsToItems(db: DataSource, request: Payload<'ITEMS_ASSIGN_UNITS'>): number {
  const { itemIds, mappingId } = request;
  if (itemIds.length === 0) throw new Refusal('VALIDATION', NONE_CHOSEN);
  const conversion = listItemUnitMappings(db).find(({ id }) => id === mappingId);
  const baseUnitId = mappingId ? conversion?.baseUnitId : request.baseUnitId;
  if (!baseUnitId || !unitExists(db, baseUnitId)) throw new Refusal('VALIDATION', ErrorCode.ERROR_SELECT_BASE_UNIT);
  return db.transaction(() => {
    const { changes } = db.run(
      `UPDATE kb_items SET base_unit_id = ?, secondary_unit_id = ?, unit_mapping_id = ?
       WHERE ${IS_CHOSEN} AND ${IS_PRODUCT_OR_SERVICE} AND ifnull(base_unit_id, 0) = 0`,
      baseUnitId,
      conversion?.secondaryUnitId || null,
      conversion?.id ?? null,
      JSON.stringify(itemIds),
    );
    if (changes < cleanIds(itemIds).length)
      throw new Refusal('CONFLICT', 'Units can be assigned only to items that have no unit yet.');
    return changes;
  });
}
