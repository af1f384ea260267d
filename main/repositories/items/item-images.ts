import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import type { ItemImage, NewItemImage } from '@shared/ipc/operations/items';
import { IMAGE_LIMIT_TEXT, MAX_ITEM_IMAGES } from '@shared/items/item-types';
import { Refusal } from '../refusal';

const base64Of = (image: NewItemImage): string =>
  (typeof image === 'string' ? image : image.imageBase64).replace(/^data:image\/\w+;base64,/, '').trim();

/** Pictures are stored as bytes; older files may hold their text. Browsers look at the bytes, not at the named format. */
function dataAddress(stored: unknown): string {
  const text = Buffer.isBuffer(stored) ? stored.toString('base64') : typeof stored === 'string' ? stored : '';
  return text.startsWith('data:') ? text : `data:image/png;base64,${text}`;
}

export const getItemImages = (db: DataSource, itemId: number): ItemImage[] =>
  db
    .all<{ id: number; bitmap: unknown }>(
      'SELECT item_image_id AS id, item_image_bitmap AS bitmap FROM kb_item_images WHERE item_id = ? ORDER BY 1',
      itemId,
    )
    .map(({ id, bitmap }) => ({ id, itemId, imageBase64: dataAddress(bitmap) }));

function insertImages(db: DataSource, itemId: number, base64Texts: readonly string[]): number[] {
  const { count } = db.get<{ count: number }>(
    'SELECT count(*) AS count FROM kb_item_images WHERE item_id = ?',
    itemId,
  )!;
  if (count + base64Texts.length > MAX_ITEM_IMAGES) throw new Refusal('VALIDATION', IMAGE_LIMIT_TEXT);
  return base64Texts.map((text) =>
    insertRow(db, 'kb_item_images', { item_id: itemId, item_image_bitmap: Buffer.from(text, 'base64') }),
  );
}

/** Adds the pictures that are not empty, within the item's own write. */
export function addItemImages(db: DataSource, itemId: number, images: readonly NewItemImage[]): void {
  const texts = images.map(base64Of).filter((text) => text !== '');
  if (texts.length > 0) insertImages(db, itemId, texts);
}

export function removeItemImages(db: DataSource, itemId: number, imageIds: readonly number[]): void {
  db.run(
    'DELETE FROM kb_item_images WHERE item_id = ? AND item_image_id IN (SELECT value FROM json_each(?))',
    itemId,
    JSON.stringify(imageIds),
  );
}

/** Answers the picture's id. */
export function saveItemImage(db: DataSource, itemId: number, image: string): number {
  if (!itemId) throw new Refusal('VALIDATION', 'Item ID is required for image save');
  if (image === '') throw new Refusal('VALIDATION', 'Image data is required');
  return insertImages(db, itemId, [base64Of(image)])[0]!;
}

export function deleteItemImage(db: DataSource, imageId: number): true {
  if (!imageId) throw new Refusal('VALIDATION', 'Image ID is required for deletion');
  db.run('DELETE FROM kb_item_images WHERE item_image_id = ?', imageId);
  return true;
}
