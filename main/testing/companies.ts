import { readFileSync } from 'node:fs';
import { DataSource } from '@main/db/data-source';
import { setUserVersion } from '@main/migrations/helpers';
import { runMigrations } from '@main/migrations/runner';

/** What each version brought, as "table" or "table: columns". */
const broughtBy: readonly (readonly [version: number, ...things: string[]])[] = [
  [
    17,
    'kb_items: item_tax_id item_tax_type',
    'kb_transactions: txn_tax_id',
    'kb_lineitems: lineitem_tax_id',
    'kb_tax_mapping',
    'kb_tax_code',
  ],
  [
    19,
    'kb_names: name_shipping_address',
    'kb_firms: firm_bank_name firm_bank_account_number firm_bank_ifsc_code',
    'kb_custom_fields',
    'kb_transactions: txn_custom_field',
  ],
  [
    20,
    'kb_transactions: txn_display_name txn_reverse_charge',
    'kb_lineitems: lineitem_mrp lineitem_batch_number lineitem_expiry_date lineitem_manufacturing_date',
    'kb_lineitems: lineitem_serial_number lineitem_count lineitem_description lineitem_additional_cess',
    'kb_items: item_additional_cess_per_unit',
  ],
  [21, 'kb_log', 'kb_lineitems: lineitem_total_amount_edited', 'kb_transactions: txn_place_of_supply'],
  [22, 'kb_transactions: txn_round_off_amount', 'kb_firms: firm_estimate_prefix firm_estimate_number'],
  [23, 'kb_transactions: txn_itc_applicable', 'kb_lineitems: lineitem_itc_applicable', 'kb_names: name_customer_type'],
  [24, 'kb_transactions: txn_po_date txn_po_ref_number'],
  [26, 'kb_transactions: txn_return_date txn_return_ref_number', 'kb_names: is_party_details_sent'],
  [28, 'kb_item_units: unit_full_name_editable unit_deletable'],
  [
    29,
    'kb_items: item_description',
    'kb_lineitems: lineitem_size lineitem_ist_id',
    'kb_item_adjustments: item_adj_ist_id',
    'kb_item_stock_tracking',
  ],
  [31, 'kb_lineitems: lineitem_free_quantity', 'kb_transactions: txn_eway_bill_number'],
  [33, 'kb_transactions: txn_current_balance txn_payment_status', 'kb_firms: firm_cash_in_prefix', 'kb_txn_links'],
  [34, 'kb_txn_links: txn_links_closed_txn_ref_id', 'kb_closed_link_txn_table'],
  [41, 'kb_firms: firm_delivery_challan_prefix', 'kb_linked_transactions'],
  [42, 'kb_udf_values', 'kb_udf_fields'],
  [43, 'kb_transactions: txn_payment_term_id', 'kb_payment_terms'],
  [44, 'kb_items: item_is_active'],
  [
    46,
    'kb_cheque_status: cheque_closed_txn_ref_id',
    'kb_closed_link_txn_table: closed_link_txn_name_id txn_links_closed_txn_name_id',
    'kb_transactions: txn_prefix_id',
    'kb_prefix',
  ],
  [49, 'kb_firms: firm_upi_bank_account_number firm_upi_bank_ifsc_code'],
  [50, 'kb_names: name_last_txn_date'],
  [
    51,
    'kb_transactions: txn_tax_inclusive',
    'kb_items: item_tax_type_purchase',
    'kb_lineitems: lineitem_discount_percent',
  ],
  [52, 'kb_transactions: txn_billing_address txn_shipping_address'],
  [53, 'kb_item_images'],
  [54, 'loan_transactions', 'loan_accounts'],
  [55, 'kb_item_images: catalogue_item_id', 'kb_catalogue_items'],
  [56, 'kb_firms: firm_business_type firm_business_category'],
  [57, 'kb_firms: firm_description', 'kb_transactions: txn_eway_bill_api_generated txn_eway_bill_generated_date'],
  [
    58,
    'kb_paymentTypes: pt_bank_ifsc_code pt_bank_account_holder_name pt_bank_upi_id',
    'kb_items: item_catalogue_status item_catalogue_sale_unit_price item_catalogue_description',
    'kb_item_images: item_image_catalogue_sync_status item_image_is_dirty',
    'kb_firms: firm_visiting_card',
  ],
  [
    60,
    'kb_transactions: txn_category_id',
    'kb_names: name_expense_type',
    'kb_closed_link_txn_table: txn_links_closed_txn_category_id',
  ],
  [61, 'kb_names: name_verified_gstin', 'kb_bank_adjustments: bank_adj_image_id'],
  [
    62,
    'kb_item_adjustments: item_adj_unit_id item_adj_unit_mapping_id item_adj_is_serialized',
    'kb_lineitems: lineitem_is_serialized',
    'kb_items: item_ist_type',
    'kb_serial_mapping',
    'kb_serial_details',
    'kb_adjustment_ist_mapping',
  ],
  [64, 'kb_firms: firm_invoice_printing_bank_id firm_collect_payment_bank_id', 'party_to_party_transfer'],
  [65, 'kb_items: item_discount_type item_discount'],
  [66, 'kb_transactions: txn_time'],
  [67, 'kb_transactions: txn_online_order_id'],
  [
    68,
    'kb_names: created_by updated_by',
    'kb_items: created_by updated_by',
    'kb_transactions: created_by updated_by',
    'loan_accounts: created_by updated_by',
    'loan_transactions: created_by updated_by',
    'urp_activity',
    'urp_permissions',
    'urp_users',
    'urp_resources',
    'urp_role',
  ],
];

export function newCompany(path = ':memory:'): DataSource {
  const ds = new DataSource(path);
  runMigrations(ds.db);
  return ds;
}

const RELEASED_68 = new URL('../migrations/released-v68.sql', import.meta.url);

/**
 * A company file as the program of that version left it. It begins as the one that version 68 released, never as one of
 * today: what a new company has and no step brings would otherwise seem to lie in the old files as well.
 */
export function oldCompany(version: number, path = ':memory:'): DataSource {
  const ds = new DataSource(path);
  ds.db.exec(readFileSync(RELEASED_68, 'utf8'));
  if (version === 68) return ds;
  ds.db.pragma('foreign_keys = OFF');
  for (const index of ds.values<[string]>("select name from sqlite_schema where type = 'index' and sql is not null")) {
    ds.db.exec(`drop index ${index}`);
  }
  for (const [since, ...things] of broughtBy.toReversed()) {
    if (since <= version) break;
    for (const thing of things) {
      const [table, columns] = thing.split(': ');
      if (!columns) ds.db.exec(`drop table ${table}`);
      else for (const column of columns.split(' ')) ds.db.exec(`alter table ${table} drop column ${column}`);
    }
  }
  ds.db.exec('drop table migrations');
  ds.db.pragma('foreign_keys = ON');
  setUserVersion(ds.db, version);
  return ds;
}
