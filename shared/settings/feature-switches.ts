import type { SettingKey } from './keys';
import type { SettingsMap } from './stored-settings';

/** The one such key that the previous generation did not have. */
export const WHOLESALE_PRICE_KEY = 'BORVIK.WHOLESALEPRICEENABLED';

export interface FeatureSetting {
  /** Where the value lives; a switch without one is stored under its own name. */
  v8Key?: SettingKey | typeof WHOLESALE_PRICE_KEY;
  /**
   * The value while no row holds one. A company has a row for most switches from its first day, with the value in
   * `defaults.ts`; for some that is the other one, on purpose: a file that lacks the row is not a new company.
   */
  defaultOn: boolean;
}

const on = (v8Key?: FeatureSetting['v8Key']): FeatureSetting => ({ v8Key, defaultOn: true });
const off = (v8Key?: FeatureSetting['v8Key']): FeatureSetting => ({ v8Key, defaultOn: false });

/** The on/off choices of the application, by the name they go by on both sides. */
export const FEATURE_SETTINGS = {
  // Utility switches
  gst_enabled: off('BORVIK.GSTENABLED'),
  round_off_enabled: off('BORVIK.ISROUNDOFFENABLED'),
  is_composition_scheme: off('BORVIK.COMPOSITESCHEMEENABLED'),

  // Security and system
  passcode_enabled: off('BORVIK.PASSCODEENABLED'),
  app_lock_ask_on_launch: off(),
  multi_firm_enabled: off('BORVIK.MULTIFIRMENABLED'),
  auto_launch: on(),
  auto_backup_enabled: off('BORVIK.AUTOBACKUPENABLED'),

  // Modules
  estimate_enabled: on('BORVIK.ESTIMATEENABLED'),
  order_form_enabled: on('BORVIK.ORDERFORMENABLED'),
  delivery_challan_enabled: on('BORVIK.DELIVERYCHALLANENABLED'),
  delivery_challan_return_enabled: on('BORVIK.DELIVERYCHALLANRETURNENABLED'),
  print_amounts_in_delivery_challan: on('BORVIK.PRINTAMOUNTSINDELIVERYCHALLAN'),
  other_income_enabled: off('BORVIK.OTHERINCOMEENABLED'),

  // Tax
  hsn_sac_mandatory: off(),
  hsn_sac_enabled: off('BORVIK.HSNSACENABLED'),
  generate_eway_bill_enabled: off('BORVIK.ENABLEGENERATEEWAYBILLNUMBER'),
  inclusive_exclusive_tax_enabled: off('BORVIK.INCLUSIVEEXCLUSIVETAXONTRANSACTION'),
  is_rcm_enabled: off('BORVIK.ENABLEREVERSECHARGE'),

  // Items and stock
  stock_tracking_enabled: off('BORVIK.STOCKENABLED'),
  low_stock_alert_enabled: on(),
  show_inactive_items: off(),
  item_enabled: off('BORVIK.ITEMENABLED'),
  barcode_scan_enabled: off('BORVIK.BARCODESCANNINGENABLED'),
  direct_barcode_scan_enabled: off('BORVIK.DIRECTBARCODESCANNINGMODEENABLED'),
  show_low_stock_dialog: on('BORVIK.SETTING_SHOW_LOW_STOCK_DIALOG'),
  item_category_enabled: off('BORVIK.ITEMCATEGORY'),
  item_description_enabled: off('BORVIK.ITEMDESCRIPTIONENABLED'),
  unit_conversion_enabled: off('BORVIK.ITEMUNITENABLED'),
  default_unit_enabled: off('BORVIK.ITEMDEFAULTUNITACTIVE'),
  item_wise_tax_enabled: off('BORVIK.ITEMWISETAXENABLED'),
  update_sale_price_from_txn_enabled: off('BORVIK.UPDATESALEPRICEFROMTXNENABLED'),
  additional_cess_enabled: off('BORVIK.ADDITIONALCESSONITEMENABLED'),
  batch_enabled: off('BORVIK.ITEMBATCHNUMBERENABLED'),
  expiry_date_enabled: off('BORVIK.ITEMEXPIRYDATEENABLED'),
  serial_no_enabled: off('BORVIK.ITEMSERIALNUMBERENABLED'),
  mrp_enabled: off('BORVIK.ITEMMRPENABLED'),
  mfg_date_enabled: off('BORVIK.ITEMMANUFACTURINGDATEENABLED'),
  item_size_enabled: off('BORVIK.ITEMSIZEENABLED'),
  serial_tracking_enabled: off('BORVIK.ITEM_SERIAL_TRACKING_ENABLED'),
  item_images_enabled: on(),
  party_wise_item_rate_enabled: off('BORVIK.PARTYWISEITEMRATE'),
  wholesale_price_enabled: off(WHOLESALE_PRICE_KEY),

  // Parties
  party_numbering_enabled: off(),
  party_group_enabled: on('BORVIK.PARTYGROUP'),
  party_shipping_address_enabled: on('BORVIK.PARTYSHIPPINGADDRESSENABLED'),
  print_party_shipping_address: off('BORVIK.PRINTPARTYSHIPPINGADDRESS'),
  tin_number_enabled: off('BORVIK.TINNUMBERENABLED'),
  payment_terms_enabled: on('BORVIK.PAYMENTTERMENABLED'),
  party_credit_limit_enabled: off(),
  payment_reminder_enabled: on('BORVIK.PAYMENTREMINDERENABLED'),

  // Transactions
  auto_numbering_enabled: on(),
  tax_invoice_enabled: off('BORVIK.TAXINVOICEENABLED'),
  default_cash_sale_enabled: off('BORVIK.ENABLEDEFAULTCASHSALE'),
  transaction_tax_enabled: off('BORVIK.TAXENABLED'),
  print_txn_time_enabled: off('BORVIK.PRINTTXNTIMEONINVOICEENABLED'),
  disable_invoice_preview: off('BORVIK.DISABLEINVOICEPREVIEW'),
  discount_in_payments_enabled: off('BORVIK.DISCOUNTINMONEYTXN'),
  txn_ref_no_enabled: off('BORVIK.TXNREFNOENABLED'),
  txn_time_enabled: off('BORVIK.TXNTIMEENABLED'),
  display_name_enabled: off('BORVIK.DISPLAYNAMEENABLED'),
  po_details_enabled: off('BORVIK.PODATEENABLED'),
  last_five_sale_price_enabled: off('BORVIK.SHOWLASTFIVESALEPRICE'),
  free_qty_enabled: off('BORVIK.FREEQTYENABLED'),
  item_count_enabled: off('BORVIK.ITEMCOUNTENABLED'),
  quick_entry_enabled: off('BORVIK.QUICKENTRYENABLED'),
  bill_to_bill_enabled: off('BORVIK.BILLTOBILLENABLED'),
  txn_passcode_enabled: off('BORVIK.DELETEAUTHENABLED'),
  line_item_discount_enabled: off('BORVIK.ITEMWISEDISCOUNTENABLED'),
  show_purchase_price_in_picker: off('BORVIK.SHOWPURCHASEPRICE'),
  transaction_discount_enabled: on('BORVIK.DISCOUNTENABLED'),
  additional_charges_enabled: off('BORVIK.ACENABLED'),
  additional_charge_1_enabled: off('BORVIK.AC1ENABLED'),
  additional_charge_2_enabled: off('BORVIK.AC2ENABLED'),
  additional_charge_3_enabled: off('BORVIK.AC3ENABLED'),
  auto_link_payment: off(),
  credit_note_enabled: on(),
  debit_note_enabled: on(),
  eway_bill_enabled: off('BORVIK.ENABLEEWAYBILLNUMBER'),
  vehicle_no_enabled: on(),

  // Printing
  print_company_logo: off('BORVIK.PRINTLOGOONTXNPDF'),
  print_signature: off('BORVIK.SIGNATUREENABLED'),
  print_bill_of_supply_non_tax: off('BORVIK.PRINTBILLOFSUPPLYFORNONTAXTXN'),
  print_copy_titles_enabled: off('BORVIK.PRINTCOPYNUMBER'),
  print_show_hsn: on('BORVIK.PRINTHSNCODEENABLED'),
  print_show_item_desc: on('BORVIK.PRINTITEMDESCRIPTIONENABLED'),
  print_show_qty: on('BORVIK.PRINTITEMQUANTITYENABLED'),
  print_show_free_qty: on(),
  print_show_rate: on('BORVIK.PRINTITEMPRICEENABLED'),
  print_show_discount: on('BORVIK.PRINTITEMDISCOUNTAMOUNTENABLED'),
  print_show_tax: on('BORVIK.PRINTITEMTAXAMOUNTENABLED'),
  print_show_mrp: on('BORVIK.PRINTITEMMRPENABLED'),
  print_show_batch: on('BORVIK.PRINTBATCHNOENABLED'),
  print_show_serial_no: on('BORVIK.PRINTITEMSERIALNUMBERENABLED'),
  print_show_tracking_serials: on('BORVIK.PRINT_IST_SERIAL_TRACKING_SERIAL_NUMBER'),
  print_show_si_no: on('BORVIK.PRINTSINNUMBERENABLED'),
  print_show_item_code: off('BORVIK.PRINTITEMCODE'),
  print_show_count: on('BORVIK.PRINTITEMCOUNTENABLED'),
  print_show_expiry: on('BORVIK.PRINTITEMEXPIRYDATEENABLED'),
  print_show_mfg_date: on('BORVIK.PRINTITEMMANUFACTURINGDATEENABLED'),
  print_show_size: on('BORVIK.PRINTITEMSIZEENABLED'),
  print_show_unit: on('BORVIK.PRINTITEMUNITENABLED'),
  print_show_taxable_price: off('BORVIK.TAXABLEITEMPRICEENABLED'),
  print_show_discount_pct: on('BORVIK.PRINTITEMDISCOUNTPERCENTAGEENABLED'),
  print_show_tax_pct: on('BORVIK.PRINTITEMTAXPERCENTENABLED'),
  print_show_taxable_amount: off('BORVIK.PRINTTAXABLEAMOUNTENABLED'),
  print_show_final_rate: off('BORVIK.PRINTFINALITEMPRICEENABLED'),
  print_show_total_amount: on('BORVIK.PRINTITEMTOTALAMOUNT'),
  print_payment_mode: off('BORVIK.PRINTPAYMENTMODE'),
  print_upi_qr: off(),
  print_show_payment_status: off(),
  print_show_total_items_count: off('BORVIK.PRINTITEMQUANTITYTOTALONTXNPDF'),
  print_show_received_amount: off('BORVIK.SHOWRECEIVEDAMOUNTOFTRANSACTION'),
  print_show_balance_amount: off('BORVIK.SHOWBALANCEAMOUNTOFTRANSACTION'),
  print_show_party_balance: off('BORVIK.SHOWRETURNBALANCEOFPARTY'),
  print_company_name: off('BORVIK.PRINTCOMPANYNAMEONTXNPDF'),
  print_company_address: off('BORVIK.PRINTCOMPANYADDRESSONTXNPDF'),
  print_company_email: off('BORVIK.PRINTCOMPANYEMAILONPDF'),
  print_company_phone: off('BORVIK.COMPANYNUMBERONTXNPDF'),
  print_company_tin: off('BORVIK.PRINT.TINNUMBER'),
  print_txn_description: off('BORVIK.PRINTDESCRIPTIONONTXNPDF'),
  print_tax_details: off('BORVIK.SETTINGPRINTTAXDETAILS'),
  print_acknowledgement: off('BORVIK.PRINTACKNOWLEDGMENT'),
  print_terms_enabled: on('BORVIK.PRINTTERMANDCONDITIONONTXNPDF'),
  print_amount_grouping: on('BORVIK.PRINTAMOUNTGROUPING'),
  print_amount_with_decimal: off('BORVIK.PRINTAMOUNTTILLSPECIFIEDPLACES'),

  // Thermal receipt
  thermal_text_styling: off('BORVIK.USEESCPOSCODESINTHERMALPRINTER'),
  thermal_auto_cutter: off('BORVIK.SETTINGENABLEAUTOCUTPAPER'),
  thermal_cash_drawer: off('BORVIK.ENABLEOPENDRAWERCOMMAND'),
} satisfies Record<string, FeatureSetting>;

/** The name of a switch. */
export type FeatureName = keyof typeof FEATURE_SETTINGS;

const switches: Readonly<Record<string, FeatureSetting | undefined>> = FEATURE_SETTINGS;

/** The stored key of each switch that has one: a switch is written under both names with the same value. */
export const UI_SETTING_V8_KEYS: Readonly<Record<string, FeatureSetting['v8Key']>> = Object.fromEntries(
  Object.entries(FEATURE_SETTINGS).flatMap(([name, { v8Key }]) => (v8Key ? [[name, v8Key]] : [])),
);

/** The keys under which the value of a switch may stand. */
export const featureKeys = (name: FeatureName): string[] => [name, UI_SETTING_V8_KEYS[name] ?? name];

function storedValue(snapshot: SettingsMap, name: FeatureName) {
  const v8Key = switches[name]?.v8Key;
  return (v8Key && snapshot[v8Key]) ?? snapshot[name];
}

export function isFeatureOn(snapshot: SettingsMap, name: FeatureName): boolean {
  const value = storedValue(snapshot, name) ?? '';
  return value === '' ? (switches[name]?.defaultOn ?? true) : String(value) === '1';
}

/** True only when the switch is stored as on; its default is ignored. */
export const isFeatureStoredOn = (snapshot: SettingsMap, name: FeatureName): boolean =>
  String(storedValue(snapshot, name)) === '1';
