/*
 * Describes the tables for transactions, their lines, links, images and custom fields in the same
 * form as the other record files. SQL written by hand, such as the tax report's, names columns
 * like `txn_tax_amount` directly and does not go through these properties. Renaming a property
 * thus changes the rows that `selectList` yields, while renaming a column here leaves such SQL as
 * it was.
 */
import { recordType } from './record-type';

export const KbClosedLinkTxnTable = recordType('kb_closed_link_txn_table', {
  closedLinkTxnId: ['closed_link_txn_id', 'number'],
  closedLinkTxnAmount: ['closed_link_txn_amount', 'number?'],
  closedLinkTxnType: ['closed_link_txn_type', 'number?'],
  closedLinkTxnDate: ['closed_link_txn_date', 'text?'],
  closedLinkTxnRefNumber: ['closed_link_txn_ref_number', 'text?'],
});

export const KbCustomFields = recordType('kb_custom_fields', {
  customFieldId: ['custom_field_id', 'number'],
  customFieldDisplayName: ['custom_field_display_name', 'text?'],
  customFieldType: ['custom_field_type', 'number?'],
  customFieldVisibility: ['custom_field_visibility', 'number?'],
});

/**
 * The picture itself arrives as a Buffer, so each row that is read with this column brings the
 * whole image into memory. Leave the column out where the id is enough.
 */
export const KbImages = recordType('kb_images', {
  imageId: ['image_id', 'number'],
  imageBitmap: ['image_bitmap', 'bytes?'],
});

/**
 * `item_id` is also a column of `kb_items`, so a select that joins both needs an alias. Several
 * columns, such as `quantity` and `total_amount`, lack the `lineitem_` prefix that the others
 * carry.
 */
export const KbLineitems = recordType('kb_lineitems', {
  lineitemId: ['lineitem_id', 'number'],
  lineitemTxnId: ['lineitem_txn_id', 'number?'],
  itemId: ['item_id', 'number?'],
  quantity: ['quantity', 'number?'],
  priceperunit: ['priceperunit', 'number?'],
  totalAmount: ['total_amount', 'number?'],
  lineitemTaxId: ['lineitem_tax_id', 'number?'],
  lineitemTaxAmount: ['lineitem_tax_amount', 'number?'],
  lineitemDiscountAmount: ['lineitem_discount_amount', 'number?'],
  lineitemFreeQuantity: ['lineitem_free_quantity', 'number?'],
  lineitemUnitId: ['lineitem_unit_id', 'number?'],
  lineitemUnitMappingId: ['lineitem_unit_mapping_id', 'number?'],
  lineitemDescription: ['lineitem_description', 'text?'],
  lineitemCount: ['lineitem_count', 'number?'],
  lineitemAdditionalCess: ['lineitem_additional_cess', 'number?'],
  lineitemItcApplicable: ['lineitem_itc_applicable', 'number?'],
  lineitemMrp: ['lineitem_mrp', 'number?'],
  lineitemBatchNumber: ['lineitem_batch_number', 'text?'],
  lineitemExpiryDate: ['lineitem_expiry_date', 'text?'],
  lineitemManufacturingDate: ['lineitem_manufacturing_date', 'text?'],
  lineitemSerialNumber: ['lineitem_serial_number', 'text?'],
  lineitemSize: ['lineitem_size', 'text?'],
});

/**
 * All four columns are declared as filled, so code that reads a link can use both ends without a
 * null check.
 */
export const KbLinkedTransactions = recordType('kb_linked_transactions', {
  linkedId: ['linked_id', 'number'],
  txnSourceId: ['txn_source_id', 'number'],
  txnDestinationId: ['txn_destination_id', 'number'],
  txnsLinkedDate: ['txns_linked_date', 'text'],
});

/**
 * Some properties differ from their columns by more than case: `txnCatergoryId` stands for
 * `txn_category_id` and `txnRefNumber` for `txn_ref_number_char`, which is text. `txnTime` is a
 * number that is always filled, while `txnDate` is text that may be null, so the two cannot be
 * compared or joined without conversion.
 */
export const KbTransactions = recordType('kb_transactions', {
  txnId: ['txn_id', 'number'],
  txnDateCreated: ['txn_date_created', 'text?'],
  txnDateModified: ['txn_date_modified', 'text?'],
  txnNameId: ['txn_name_id', 'number?'],
  txnCatergoryId: ['txn_category_id', 'number?'],
  txnCashAmount: ['txn_cash_amount', 'number?'],
  txnBalanceAmount: ['txn_balance_amount', 'number?'],
  txnType: ['txn_type', 'number?'],
  txnDate: ['txn_date', 'text?'],
  txnTime: ['txn_time', 'number'],
  txnDiscountPercent: ['txn_discount_percent', 'number?'],
  txnTaxPercent: ['txn_tax_percent', 'number?'],
  txnDiscountAmount: ['txn_discount_amount', 'number?'],
  txnTaxAmount: ['txn_tax_amount', 'number?'],
  txnDueDate: ['txn_due_date', 'text?'],
  txnDescription: ['txn_description', 'text?'],
  txnImagePath: ['txn_image_path', 'text?'],
  txnPaymentTypeId: ['txn_payment_type_id', 'number?'],
  txnPaymentReference: ['txn_payment_reference', 'text?'],
  txnRefNumber: ['txn_ref_number_char', 'text?'],
  txnStatus: ['txn_status', 'number?'],
  txnAc1Amount: ['txn_ac1_amount', 'number?'],
  txnAc2Amount: ['txn_ac2_amount', 'number?'],
  txnAc3Amount: ['txn_ac3_amount', 'number?'],
  txnFirmId: ['txn_firm_id', 'number?'],
  txnSubType: ['txn_sub_type', 'number?'],
  txnInvoicePrefix: ['txn_invoice_prefix', 'text?'],
  txnPrefixId: ['txn_prefix_id', 'number?'],
  txnImageId: ['txn_image_id', 'number?'],
  txnTaxId: ['txn_tax_id', 'number?'],
  txnCustomField: ['txn_custom_field', 'text?'],
  txnDisplayName: ['txn_display_name', 'text?'],
  txnReverseCharge: ['txn_reverse_charge', 'number?'],
  txnPlaceOfSupply: ['txn_place_of_supply', 'text?'],
  txnRoundOffAmount: ['txn_round_off_amount', 'number?'],
  txnItcApplicable: ['txn_itc_applicable', 'number?'],
  txnPoDate: ['txn_po_date', 'text?'],
  txnPoRefNumber: ['txn_po_ref_number', 'text?'],
  txnReturnDate: ['txn_return_date', 'text?'],
  txnReturnRefNumber: ['txn_return_ref_number', 'text?'],
  txnEwayBillNumber: ['txn_eway_bill_number', 'text?'],
  txnCurrentBalance: ['txn_current_balance', 'number?'],
  txnPaymentStatus: ['txn_payment_status', 'number?'],
  txnPaymentTermId: ['txn_payment_term_id', 'number?'],
  createdBy: ['created_by', 'number?'],
  updatedBy: ['updated_by', 'number?'],
});

/**
 * Unlike in `kb_linked_transactions`, either end may be null here. An inner join on such an end
 * drops the row, because NULL equals nothing in SQL; a left join keeps it.
 */
export const KbTxnLinks = recordType('kb_txn_links', {
  txnLinksId: ['txn_links_id', 'number'],
  txnLinksTxn1Id: ['txn_links_txn_1_id', 'number?'],
  txnLinksTxn2Id: ['txn_links_txn_2_id', 'number?'],
  txnLinksAmount: ['txn_links_amount', 'number?'],
  txnLinksTxn1Type: ['txn_links_txn_1_type', 'number?'],
  txnLinksTxn2Type: ['txn_links_txn_2_type', 'number?'],
  txnLinksClosedTxnRefId: ['txn_links_closed_txn_ref_id', 'number?'],
});

/**
 * The type, format and status are plain numbers, and `RecordOf` does not narrow them to a set of
 * known values, so the compiler accepts any number.
 */
export const KbUdfFields = recordType('kb_udf_fields', {
  udfFieldId: ['udf_field_id', 'number'],
  udfFieldName: ['udf_field_name', 'text?'],
  udfFieldType: ['udf_field_type', 'number?'],
  udfFieldDataType: ['udf_field_data_type', 'number?'],
  udfFieldDataFormat: ['udf_field_data_format', 'number?'],
  udfPrintOnInvoice: ['udf_print_on_invoice', 'number?'],
  udfTxnType: ['udf_txn_type', 'number?'],
  udfFieldNo: ['udf_field_no', 'number?'],
  udfFieldStatus: ['udf_field_status', 'number?'],
  udfFirmId: ['udf_firm_id', 'number?'],
});

/**
 * The value is text whatever the field's data type says. Convert it before sorting or adding up:
 * as text, "10" comes before "9".
 */
export const KbUdfValues = recordType('kb_udf_values', {
  udfValueId: ['udf_value_id', 'number'],
  udfValueFieldId: ['udf_value_field_id', 'number?'],
  udfRefId: ['udf_ref_id', 'number?'],
  udfValue: ['udf_value', 'text?'],
});
