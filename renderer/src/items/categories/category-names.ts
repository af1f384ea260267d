import { borvik } from '@renderer/bridge';

/** By id. Items are shown without their category when the names cannot be read. */
export async function readCategoryNames(): Promise<ReadonlyMap<number | null, string>> {
  const categories = await borvik.db.ITEMS_GET_CATEGORIES().catch(() => null);
  return new Map(Array.isArray(categories) ? categories.map(({ id, name }) => [id, name]) : []);
}
