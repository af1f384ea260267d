/*
 * Defines the additional fields of documents and the transport fields, and saves their settings.
 * Additional fields are handled as numbered slots per document type and firm: txnUdfFields fills
 * the gaps among the stored rows, and saveUdfField looks a slot up there to learn whether it has a
 * row yet. Transport fields are existing rows that are only listed and updated here.
 */
import type { DataSource } from '@main/db/data-source';
import type { TransportField, UdfFieldSlot } from '@shared/ipc/operations/txn-form-extras';
import type { Payload } from '@shared/ipc/schemas';
import { UDFFieldsConstant as Udf } from '@shared/vocabulary/additional-fields';

const UDF_DATA_TYPE_TEXT = 0;
const TRANSPORT_FIELD_TYPE = 1;

/** The last of the fields holds a date. */
const emptySlot = (fieldNo: number): UdfFieldSlot => ({
  fieldId: null,
  fieldNo,
  name: '',
  dataType: fieldNo === Udf.FIELD_FOR_DATE ? Udf.DATA_TYPE_DATE : UDF_DATA_TYPE_TEXT,
  dateFormat: null,
  status: 0,
  printOnInvoice: 0,
});

/**
 * Shared by the query for definitions and the one for stored values, so both give rows of the same
 * shape. A date format is passed on for date fields alone; it is null for the others.
 */
export const UDF_FIELD_COLUMNS = `udf_field_id AS fieldId, udf_field_no AS fieldNo, ifnull(udf_field_name, '') AS name,
  ifnull(udf_field_data_type, 0) AS dataType,
  iif(udf_field_data_type = ${Udf.DATA_TYPE_DATE}, udf_field_data_format, NULL) AS dateFormat,
  ifnull(udf_field_status, 0) AS status, ifnull(udf_print_on_invoice, 0) AS printOnInvoice`;

/** The four additional fields of a type of document, named or not. Those stored without a firm are the first firm's. */
export function txnUdfFields(db: DataSource, txnType: number, firmId: number): UdfFieldSlot[] {
  const stored = db.all<UdfFieldSlot>(
    `SELECT ${UDF_FIELD_COLUMNS} FROM kb_udf_fields
     WHERE udf_field_type = ${Udf.FIELD_TYPE_TRANSACTION} AND udf_txn_type = ? AND ifnull(udf_firm_id, 1) = ?
     ORDER BY udf_field_no, udf_field_id`,
    txnType,
    firmId,
  );
  // The position is the field number less one, and saveUdfField relies on that. With only number 2
  // stored, index 0 and the indexes after 1 hold empty slots. Of two rows with the same number,
  // the one with the lower id wins, through the ORDER BY above.
  return Array.from(
    { length: Udf.TOTAL_EXTRA_FIELDS },
    (_, index) => stored.find(({ fieldNo }) => fieldNo === index + 1) ?? emptySlot(index + 1),
  );
}

export const transportFields = (db: DataSource): TransportField[] =>
  db.all<TransportField>(
    `SELECT custom_field_id AS id, ifnull(custom_field_display_name, '') AS name,
       ifnull(custom_field_visibility, 0) AS visible
     FROM kb_custom_fields WHERE custom_field_type = ${TRANSPORT_FIELD_TYPE} ORDER BY custom_field_id`,
  );

type FormExtrasSettings = Payload<'TXN_FORM_EXTRAS_SAVE'> & { firmId: number };
type UdfFieldSettings = NonNullable<FormExtrasSettings['udfFields']>[number];

/** Names, shows and hides the fields that are sent; the others stay as they are. */
export function saveFormExtrasSettings(db: DataSource, settings: FormExtrasSettings): void {
  // One transaction for both kinds of field: if one write fails, none of the settings change.
  db.transaction(() => {
    for (const field of settings.udfFields ?? []) saveUdfField(db, settings, field);
    for (const { id, name, visible } of settings.transportFields ?? []) {
      // An id that is unknown or belongs to another type of custom field matches no row and
      // changes nothing.
      db.run(
        `UPDATE kb_custom_fields SET custom_field_display_name = ?, custom_field_visibility = ?
         WHERE custom_field_id = ? AND custom_field_type = ${TRANSPORT_FIELD_TYPE}`,
        name,
        visible,
        id,
      );
    }
  });
}

function saveUdfField(db: DataSource, { txnType, firmId }: FormExtrasSettings, field: UdfFieldSettings): void {
  // The field number must lie within the slots, from 1 up; another one finds no slot and throws.
  // The data type is taken from the slot, whatever was sent.
  const { fieldId, dataType } = txnUdfFields(db, txnType, firmId)[field.fieldNo - 1]!;
  // An empty slot has a null id, which conflicts with nothing, so a row is inserted. A stored one
  // is updated in name, status and printing alone: its type, number and firm stay, even where the
  // firm is null.
  db.run(
    `INSERT INTO kb_udf_fields (udf_field_id, udf_field_name, udf_field_status, udf_print_on_invoice, udf_field_type,
       udf_field_data_type, udf_field_data_format, udf_txn_type, udf_field_no, udf_firm_id)
     VALUES (@fieldId, @name, @status, @printOnInvoice, ${Udf.FIELD_TYPE_TRANSACTION},
       @dataType, @dataType, @txnType, @fieldNo, @firmId)
     ON CONFLICT (udf_field_id) DO UPDATE
       SET udf_field_name = @name, udf_field_status = @status, udf_print_on_invoice = @printOnInvoice`,
    { ...field, fieldId, dataType, txnType, firmId },
  );
}
