/*
 * Stores and reads back what a transaction carries outside its plain amounts: a picture, the
 * values of its additional fields and its transport details. On a save, applyHeaderMore hands the
 * picture on and replaces the field values as a whole. On reading, txnExtrasOf starts from the
 * header row, because its type and firm decide which fields count and its own text column holds
 * the transport values.
 */
import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import type { TxnFormExtras, TxnHeaderRow } from '@shared/ipc/operations/documents';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';
import { shownUdfFields } from '@shared/transactions/additional-fields';
import { UDFFieldsConstant as Udf } from '@shared/vocabulary/additional-fields';
import { resolveTxnFirmId } from '../../settings/default-firm';
import { txnUdfFields, UDF_FIELD_COLUMNS } from './field-definitions';
import { setTxnImage, txnImage } from './txn-image';

type HeaderMore = Pick<TxnSavePayload, 'image' | 'udfValues'>;

/** Writes what a transaction has in other tables, within its save. What is absent stays as stored; null clears. */
export function applyHeaderMore(db: DataSource, txnId: number, { image, udfValues }: HeaderMore): void {
  if (image !== undefined) setTxnImage(db, txnId, image);
  if (udfValues !== undefined) replaceUdfValues(db, txnId, udfValues ?? []);
}

/**
 * Keeps only id and value, in the shape that transportValuesOf reads back: one entry 3 with "Road"
 * becomes {"transportation_details":[{"id":3,"value":"Road"}]}. No values give an empty text, not
 * an empty list in JSON.
 */
export const transportText = (values: TxnFormExtras['transport']): string =>
  values.length === 0 ? '' : JSON.stringify({ transportation_details: values.map(({ id, value }) => ({ id, value })) });

export function deleteUdfValues(db: DataSource, txnId: number): void {
  // The type condition matters because udf_ref_id alone does not say which kind of record a value
  // belongs to.
  db.run(
    `DELETE FROM kb_udf_values WHERE udf_ref_id = ? AND udf_value_field_type = ${Udf.FIELD_TYPE_TRANSACTION}`,
    txnId,
  );
}

function replaceUdfValues(db: DataSource, txnId: number, values: NonNullable<HeaderMore['udfValues']>): void {
  // The stored values go first, so a field that is missing from the list or blank in it ends up
  // without a row.
  deleteUdfValues(db, txnId);
  for (const { fieldId, value } of values.filter((filled) => filled.value.trim() !== '')) {
    insertRow(db, 'kb_udf_values', {
      udf_value_field_id: fieldId,
      udf_ref_id: txnId,
      udf_value: value,
      udf_value_field_type: Udf.FIELD_TYPE_TRANSACTION,
    });
  }
}

/** The transport values of a stored text; one that cannot be read holds none. */
function transportValuesOf(stored: string | null): TxnFormExtras['transport'] {
  try {
    // Null and empty text become {}, whose missing list makes the map below throw, so they end in
    // the catch like broken JSON. A null entry gets the id NaN, which the filter drops.
    const entries: ({ id?: unknown; value?: unknown } | null)[] = JSON.parse(stored || '{}').transportation_details;
    return entries
      .map((entry) => ({ id: Number(entry?.id), value: String(entry?.value ?? '') }))
      .filter(({ id }) => id > 0);
  } catch {
    return [];
  }
}

/**
 * Older documents also hold values in the fields of what they were converted from, or of the firm that they had first.
 * Their own count before those.
 */
function txnUdfValues(db: DataSource, { txn_id, txn_type, txn_firm_id }: TxnHeaderRow): TxnFormExtras['udfValues'] {
  const firmId = resolveTxnFirmId(db, txn_firm_id) ?? 1;
  // The condition in ORDER BY is 1 or 0, so descending order puts the rows of this type and firm
  // first.
  const stored = db.all<TxnFormExtras['udfValues'][number]>(
    `SELECT ${UDF_FIELD_COLUMNS}, ifnull(udf_value, '') AS value
     FROM kb_udf_values JOIN kb_udf_fields ON udf_field_id = udf_value_field_id
     WHERE udf_ref_id = ? AND udf_value_field_type = ${Udf.FIELD_TYPE_TRANSACTION}
     ORDER BY udf_txn_type = ? AND ifnull(udf_firm_id, 1) = ? DESC`,
    txn_id,
    txn_type,
    firmId,
  );
  return shownUdfFields(txnUdfFields(db, txn_type, firmId), stored).filter(({ value }) => value);
}

export const txnExtrasOf = (db: DataSource, header: TxnHeaderRow): TxnFormExtras => ({
  udfValues: txnUdfValues(db, header),
  transport: transportValuesOf(header.txn_custom_field),
  image: txnImage(db, header.txn_id),
});
