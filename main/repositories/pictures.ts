import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { columnsOf } from '@main/db/table-columns';

/** The pictures of transactions, transfers, bank entries and firms. In older files several records may share one. */

const PNG_FIRST_BYTE = 0x89;

/** The bytes of a data address or of bare Base64 text; none when it is empty. */
function imageBytes(dataUrl: string | null | undefined): Buffer | undefined {
  const bytes = Buffer.from((dataUrl ?? '').replace(/^[\s\S]*?base64,/, ''), 'base64');
  return bytes.length > 0 ? bytes : undefined;
}

/** A stored picture as a data address. */
export function readPicture(db: DataSource, imageId: number | null | undefined): string | null {
  const bytes = db.get<{ bytes: Buffer | null }>(
    'SELECT CAST(image_bitmap AS BLOB) AS bytes FROM kb_images WHERE image_id = ?',
    imageId ?? null,
  )?.bytes;
  if (!bytes?.length) return null;
  return `data:image/${bytes[0] === PNG_FIRST_BYTE ? 'png' : 'jpeg'};base64,${bytes.toString('base64')}`;
}

/** Stores a picture and answers its id; none when there is no picture. */
export function addPicture(db: DataSource, dataUrl: string | null | undefined): number | null {
  const bytes = imageBytes(dataUrl);
  return bytes ? insertRow(db, 'kb_images', { image_bitmap: bytes }) : null;
}

/** Every place that may name a picture. */
const references: readonly (readonly [table: string, column: string])[] = [
  ['kb_transactions', 'txn_image_id'],
  ['kb_firms', 'firm_logo'],
  ['kb_firms', 'firm_signature'],
  ['kb_firms', 'firm_visiting_card'],
  ['kb_bank_adjustments', 'bank_adj_image_id'],
  ['party_to_party_transfer', 'p_txn_image_id'],
  ['loan_transactions', 'txn_desc_image_id'],
];

/** Files of older builds may lack one of the places. */
const referencesOf = (db: DataSource) => references.filter(([table, column]) => columnsOf(db, table).includes(column));

/** How often a picture is in use. */
function countReferences(db: DataSource, imageId: number): number {
  let count = 0;
  for (const [table, column] of referencesOf(db)) {
    count += db.get<{ held: number }>(`SELECT count(*) AS held FROM ${table} WHERE ${column} = ?`, imageId)!.held;
  }
  return count;
}

export function deletePictureUnlessUsed(db: DataSource, imageId: number | null): void {
  if (imageId && countReferences(db, imageId) === 0) db.run('DELETE FROM kb_images WHERE image_id = ?', imageId);
}

export function deleteUnusedImages(db: DataSource): void {
  if (!columnsOf(db, 'kb_images').includes('image_id')) return;
  const used = referencesOf(db).map(([table, column]) => `SELECT ${column} FROM ${table} WHERE ${column} IS NOT NULL`);
  db.run(`DELETE FROM kb_images WHERE image_id NOT IN (${used.join(' UNION ALL ')})`);
}

/**
 * Gives a record a picture in the place of its current one, or none. `attach` writes the picture's id into the record;
 * it is not called when the id stays. A picture that others use too is left to them.
 */
export function changePicture(
  db: DataSource,
  currentId: number | null,
  dataUrl: string | null,
  attach: (imageId: number | null) => void,
): void {
  const bytes = imageBytes(dataUrl);
  if (bytes && currentId && countReferences(db, currentId) === 1) {
    if (updateRow(db, 'kb_images', { image_bitmap: bytes }, { image_id: currentId })) return;
  }
  attach(addPicture(db, dataUrl));
  deletePictureUnlessUsed(db, currentId);
}
