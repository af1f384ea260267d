import type { DataSource } from '@main/db/data-source';

const PNG_FIRST_BYTE = 0x89;

/** The bytes of a data address; none when nothing follows its header. */
export function imageBytes(dataUrl: string): Buffer | undefined {
  const bytes = Buffer.from(dataUrl.replace(/^data:image\/\w+;base64,/, '').trim(), 'base64');
  return bytes.length > 0 ? bytes : undefined;
}

/** The picture of a transaction, as a data address. */
export function txnImage(db: DataSource, txnId: number): string | null {
  const bytes = db.get<{ bytes: Buffer | null }>(
    `SELECT CAST(image_bitmap AS BLOB) AS bytes FROM kb_transactions JOIN kb_images ON image_id = txn_image_id
     WHERE txn_id = ?`,
    txnId,
  )?.bytes;
  if (!bytes?.length) return null;
  return `data:image/${bytes[0] === PNG_FIRST_BYTE ? 'png' : 'jpeg'};base64,${bytes.toString('base64')}`;
}

/** Attaches, replaces or removes the picture of a transaction. A new picture takes the place of the old one. */
export function setTxnImage(db: DataSource, txnId: number, dataUrl: string | null): void {
  const bytes = imageBytes(dataUrl ?? '');
  const current = db.get<{ id: number }>(
    'SELECT image_id AS id FROM kb_transactions JOIN kb_images ON image_id = txn_image_id WHERE txn_id = ?',
    txnId,
  );
  if (bytes && current) {
    db.run('UPDATE kb_images SET image_bitmap = ? WHERE image_id = ?', bytes, current.id);
    return;
  }
  if (current) db.run('DELETE FROM kb_images WHERE image_id = ?', current.id);
  const imageId = bytes ? db.run('INSERT INTO kb_images (image_bitmap) VALUES (?)', bytes).lastInsertRowid : null;
  db.run('UPDATE kb_transactions SET txn_image_id = ? WHERE txn_id = ?', imageId, txnId);
}
