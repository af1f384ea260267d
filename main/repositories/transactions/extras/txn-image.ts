import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { changePicture, readPicture } from '../../pictures';

const imageIdOf = (db: DataSource, txnId: number): number | null =>
  db.get<{ id: number | null }>('SELECT txn_image_id AS id FROM kb_transactions WHERE txn_id = ?', txnId)?.id ?? null;

/** The picture of a transaction, as a data address. */
export const txnImage = (db: DataSource, txnId: number): string | null => readPicture(db, imageIdOf(db, txnId));

/** Attaches, replaces or removes the picture of a transaction. */
export function setTxnImage(db: DataSource, txnId: number, dataUrl: string | null): void {
  changePicture(db, imageIdOf(db, txnId), dataUrl, (imageId) =>
    updateRow(db, 'kb_transactions', { txn_image_id: imageId }, { txn_id: txnId }),
  );
}
