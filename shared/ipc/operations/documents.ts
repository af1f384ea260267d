/** What invoices, bills, their returns, orders, estimates and challans have in common. */

import type { UdfFieldSlot } from './txn-form-extras';

export interface TxnSaveAnswer {
  txnId: number;
  /** The document's party, which may have been created with it. */
  nameId: number;
}

export type TxnDeleteArguments = [txnId: number, options?: { passcode?: string | null } | null];

/** Narrows a list to these days, YYYY-MM-DD, and those between them. */
export type ListedPeriod = { fromDate: string; toDate: string };

export interface TxnListRow {
  id: number;
  partyName: string;
  date: string;
  /** With its prefix; purchases and their returns have none. */
  refNumber: string;
  cashAmount: number | null;
  /** What was left on credit when the document was saved. */
  balanceAmount: number | null;
  /** What is open now, after everything that was linked to it. */
  currentBalance: number;
  totalAmount: number;
  paymentStatus: number | null;
  nameId: number | null;
  firmId: number | null;
  dueDate: string | null;
  paymentTypeId: number | null;
  /** The name of the payment account. */
  paymentType: string;
}

/** A row of the lists of orders, estimates and challans. */
export interface OrderListRow extends TxnListRow {
  txnType: number;
  /** 2 while it is open, 4 once it was converted. */
  status: number | null;
}

/** A stored transaction with its number prefix, under the names of the columns. */
export interface TxnRow {
  txn_id: number;
  txn_type: number;
  txn_sub_type: number | null;
  txn_status: number | null;
  txn_firm_id: number | null;
  txn_name_id: number | null;
  txn_category_id: number | null;
  txn_display_name: string | null;
  txn_billing_address: string | null;
  txn_shipping_address: string | null;
  txn_place_of_supply: string | null;

  txn_date: string;
  /** Seconds since midnight. */
  txn_time: number;
  txn_due_date: string | null;
  txn_payment_term_id: number | null;
  txn_ref_number_char: string | null;
  txn_prefix_id: number | null;
  /** The prefix as older files hold it. */
  txn_invoice_prefix: string | null;
  txn_po_ref_number: string | null;
  txn_po_date: string | null;
  txn_return_ref_number: string | null;
  txn_return_date: string | null;

  txn_cash_amount: number | null;
  txn_balance_amount: number | null;
  /** What is still open for links. */
  txn_current_balance: number | null;
  txn_payment_status: number | null;
  txn_payment_type_id: number | null;
  txn_payment_reference: string | null;
  txn_discount_percent: number | null;
  txn_discount_amount: number | null;
  txn_tax_id: number | null;
  txn_tax_percent: number | null;
  txn_tax_amount: number | null;
  /** 1 when the prices include tax, 2 when not. */
  txn_tax_inclusive: number | null;
  txn_reverse_charge: number | null;
  txn_itc_applicable: number | null;
  txn_ac1_amount: number | null;
  txn_ac2_amount: number | null;
  txn_ac3_amount: number | null;
  txn_round_off_amount: number | null;

  txn_description: string | null;
  /** The transport values, as JSON. */
  txn_custom_field: string | null;
  txn_image_id: number | null;
  txn_image_path: string | null;
  txn_eway_bill_number: string | null;
  txn_eway_bill_api_generated: number | null;
  txn_eway_bill_generated_date: string | null;
  txn_online_order_id: string | null;

  txn_date_created: string | null;
  txn_date_modified: string | null;
  created_by: number | null;
  updated_by: number | null;

  prefix_id: number | null;
  prefix_firm_id: number | null;
  prefix_txn_type: number | null;
  prefix_value: string | null;
  prefix_is_default: number | null;
}

export interface UdfValueRow {
  udf_value_id: number;
  udf_value_field_id: number;
  udf_ref_id: number;
  udf_value: string | null;
  udf_value_field_type: number;
}

export interface TxnHeaderRow extends TxnRow {
  udf_values: UdfValueRow[];
}

/** A stored line. Quantities and the price are those of the item's base unit, the price before tax. */
export interface StoredLine {
  lineitemId: number;
  lineitemTxnId: number | null;
  itemId: number | null;
  quantity: number | null;
  priceperunit: number | null;
  totalAmount: number | null;
  lineitemTaxId: number | null;
  lineitemTaxAmount: number | null;
  lineitemDiscountAmount: number | null;
  lineitemDiscountPercent: number | null;
  lineitemFreeQuantity: number | null;
  lineitemUnitId: number | null;
  lineitemUnitMappingId: number | null;
  lineitemDescription: string | null;
  lineitemCount: number | null;
  lineitemAdditionalCess: number | null;
  lineitemItcApplicable: number | null;
  lineitemMrp: number | null;
  lineitemBatchNumber: string | null;
  lineitemExpiryDate: string | null;
  lineitemManufacturingDate: string | null;
  /** The model number. */
  lineitemSerialNumber: string | null;
  lineitemSize: string | null;
}

/** An additional field with what stands in it. */
export interface UdfValue extends UdfFieldSlot {
  fieldId: number;
  value: string;
}

export interface TxnFormExtras {
  /** Only of fields that the document's form has. */
  udfValues: UdfValue[];
  transport: { id: number; value: string }[];
  /** A data address. */
  image: string | null;
}

/** What can still come back of an invoice or bill. */
export interface LeftToReturn {
  /** By the line's id, in base units. */
  lines: Record<number, { quantity: number; freeQuantity: number }>;
  /** The rest of its total, and the rest of what was rounded off that. */
  total: number;
  roundOff: number;
  /** Of the money that was paid with it. */
  paid: number;
  charges: [number, number, number];
}

/** A stored document for its form. One that does not exist, or that the user may not see, has no header. */
export interface TxnDetail {
  header: TxnHeaderRow | null;
  lineItems: StoredLine[];
  extras: TxnFormExtras | null;
  /** Only once something has come back. */
  leftToReturn?: LeftToReturn;
}

/** The document that an order, estimate or challan became. */
export interface ConvertedTo {
  txnId: number;
  txnType: number;
  refNumber: string;
  date: string | null;
}
