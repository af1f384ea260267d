import { FEATURE_SETTINGS, type FeatureName, isFeatureOn } from '../settings/feature-switches';
import { Queries } from '../settings/keys';
import { serialNumberHeader } from '../settings/serial-number-header';
import type { SettingsMap } from '../settings/stored-settings';
import { StringConstants } from '../vocabulary/ui-strings';

/** Each option with the switch that it follows. */
const SWITCHES = {
  logo: 'print_company_logo',
  signature: 'print_signature',
  billOfSupplyNonTax: 'print_bill_of_supply_non_tax',
  copyTitles: 'print_copy_titles_enabled',
  showFreeQty: 'print_show_free_qty',
  paymentMode: 'print_payment_mode',
  paymentQr: 'print_upi_qr',
  paymentStatus: 'print_show_payment_status',
  totalsSummary: 'print_show_total_items_count',
  receivedAmount: 'print_show_received_amount',
  balanceAmount: 'print_show_balance_amount',
  partyBalance: 'print_show_party_balance',
  companyName: 'print_company_name',
  companyAddress: 'print_company_address',
  companyEmail: 'print_company_email',
  companyPhone: 'print_company_phone',
  companyTin: 'print_company_tin',
  description: 'print_txn_description',
  taxDetails: 'print_tax_details',
  acknowledgement: 'print_acknowledgement',
  thermalAddress: 'print_company_address',
  thermalContact: 'print_company_phone',
  thermalGstin: 'print_company_tin',
  thermalPartyBalance: 'print_show_party_balance',
  thermalAutoCutter: 'thermal_auto_cutter',
  thermalCashDrawer: 'thermal_cash_drawer',
} as const satisfies Record<string, FeatureName>;

const COLUMN_SWITCHES = {
  showHsn: 'print_show_hsn',
  showItemDesc: 'print_show_item_desc',
  showQty: 'print_show_qty',
  showRate: 'print_show_rate',
  showDiscount: 'print_show_discount',
  showTax: 'print_show_tax',
  showMrp: 'print_show_mrp',
  showBatch: 'print_show_batch',
  showSerial: 'print_show_serial_no',
  showTrackingSerials: 'print_show_tracking_serials',
  showSiNo: 'print_show_si_no',
  showItemCode: 'print_show_item_code',
  showUnit: 'print_show_unit',
  showExpiry: 'print_show_expiry',
  showDiscountPct: 'print_show_discount_pct',
  showTaxPct: 'print_show_tax_pct',
  showTotalAmount: 'print_show_total_amount',
} as const satisfies Record<string, FeatureName>;

/** What a printed document shows. */
export interface PrintOptions extends Record<keyof typeof SWITCHES | keyof typeof COLUMN_SWITCHES, boolean> {
  logoAlign: 'left' | 'center' | 'right';
  signatureLabel: string;
  serialHeader: string;
  /** "1" prints the dates of items with their day. */
  expiryDateType?: string;
  /** A delivery challan without prices and totals. */
  hideAmounts: boolean;
  /** 1 to 3 prints only that one of the `COPY_TITLES`. */
  copyNumber?: number;
}

export const COPY_TITLES = ['ORIGINAL FOR RECIPIENT', 'DUPLICATE FOR TRANSPORTER', 'TRIPLICATE FOR SUPPLIER'] as const;

function readAll<Option extends string>(switches: Record<Option, FeatureName>, isOn: (name: FeatureName) => boolean) {
  const entries = Object.entries<FeatureName>(switches).map(([option, name]) => [option, isOn(name)]);
  return Object.fromEntries(entries) as Record<Option, boolean>;
}

/** Unlike other switches, a column is off when its older key is stored empty. */
function isColumnOn(settings: SettingsMap, name: FeatureName): boolean {
  const older = settings[FEATURE_SETTINGS[name].v8Key ?? name];
  return older == null ? isFeatureOn(settings, name) : String(older) === '1';
}

export function printOptionsFromSettings(settings: SettingsMap): PrintOptions {
  const align = settings.print_logo_align;
  const expiryDateType = String(settings[Queries.SETTING_EXPIRY_DATE_TYPE] ?? '');
  return {
    ...readAll(SWITCHES, (name) => isFeatureOn(settings, name)),
    ...readAll(COLUMN_SWITCHES, (name) => isColumnOn(settings, name)),
    logoAlign: align === 'center' || align === 'right' ? align : 'left',
    signatureLabel: String(settings.print_signature_label || StringConstants.SIGNATURE_TEXT),
    serialHeader: serialNumberHeader(settings),
    ...(expiryDateType && { expiryDateType }),
    hideAmounts: false,
  };
}

/** For a document that brings no options. It shows more than a company without any print settings does. */
const DEFAULT_PRINT_OPTIONS: Readonly<PrintOptions> = {
  ...printOptionsFromSettings({}),
  receivedAmount: true,
  balanceAmount: true,
  companyName: true,
  companyAddress: true,
  companyEmail: true,
  companyPhone: true,
  companyTin: true,
  description: true,
  thermalAddress: true,
  thermalContact: true,
  thermalGstin: true,
};

export const optionsOf = (document: { options?: Partial<PrintOptions> }): PrintOptions => ({
  ...DEFAULT_PRINT_OPTIONS,
  ...document.options,
});
