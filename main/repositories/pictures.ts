import type { DataSource } from '@main/db/data-source';

/** The pictures that belong to one record each: a transaction, a transfer, a bank entry. */

const PNG_FIRST_BYTE = 0x89;

/** The bytes of a data address or of bare Base64 text; none when it is empty. */
function pictureBytes(dataUrl: string | null | undefined): Buffer | undefined {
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
  const bytes = pictureBytes(dataUrl);
  return bytes ? Number(db.run('INSERT INTO kb_images (image_bitmap) VALUES (?)', bytes).lastInsertRowid) : null;
}

export function deletePicture(db: DataSource, imageId: number | null): void {
  if (imageId) db.run('DELETE FROM kb_images WHERE image_id = ?', imageId);
}

/**
 * Gives a record a picture in the place of its current one, or none. `attach` writes the picture's id into the record;
 * it is not called when the id stays.
 */
export function changePicture(
  db: DataSource,
  currentId: number | null,
  dataUrl: string | null,
  attach: (imageId: number | null) => void,
): void {
  const bytes = pictureBytes(dataUrl);
  if (!bytes) {
    attach(null);
    deletePicture(db, currentId);
  } else if (db.run('UPDATE kb_images SET image_bitmap = ? WHERE image_id = ?', bytes, currentId).changes === 0) {
    attach(addPicture(db, dataUrl));
  }
}
