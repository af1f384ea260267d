import { type FeatureName, UI_SETTING_V8_KEYS } from '../settings/feature-switches';
import { Queries, type SettingKey } from '../settings/keys';
import { type ResourceName, UrpResourceConstants } from './resources';

const keysLike = (pattern: RegExp): SettingKey[] => Object.values(Queries).filter((key) => pattern.test(key));

/** The resources that carry no settings key, and the settings that their names speak of. */
const NAMED_SETTINGS = {
  SETTING_DELIVERY_CHALLAN_GOODS_RETURN: [Queries.SETTING_DELIVERY_CHALLAN_RETURN_ENABLED],
  SETTING_MULTI_FIRM: [Queries.SETTING_MULTIFIRM_ENABLED],
  SETTING_BACKUP: [Queries.SETTING_AUTO_BACKUP_ENABLED, Queries.SETTING_AUTO_BACKUP_DURATION_DAYS],
  SETTING_DUE_DATE_AND_PAYMENT_TERM_ENABLED: [Queries.SETTING_PAYMENT_TERM_ENABLED],
  SETTING_ENABLE_INCLUSIVE_TAX_ON_TXN: [Queries.SETTING_ENABLE_INCLUSIVE_EXCLUSIVE_TAX_ON_TRANSACTION],
  SETTING_ITEM_RATE_TAX_ON_INWARD_TXN_INCLUSIVE: [Queries.SETTING_INCLUSIVE_TAX_ON_INWARD_TXN],
  SETTING_ITEM_RATE_TAX_ON_OUTWARD_TXN_INCLUSIVE: [Queries.SETTING_INCLUSIVE_TAX_ON_OUTWARD_TXN],
  SETTING_PO_DATE_ENABLED: [Queries.SETTING_PO_DETAILS_ENABLED],
  SETTING_ITEM_DEFAULT_UNIT: keysLike(/^BORVIK\.ITEMDEFAULTUNIT/),
  SETTING_PRINT_ACKNOWLEDGEMENT: [Queries.SETTING_PRINT_ACKNOWLEDGMENT],
  SETTING_TXN_THERMAL_THEME: [Queries.SETTING_THERMAL_PRINTER_THEME],
  SETTING_DEFAULT_THERMAL_PRINTER: [Queries.SETTING_DEFAULT_THERMAL_PRINTER_ADDRESS],
  SETTING_TERMS_AND_CONDITION: keysLike(/TERMSANDCONDITIONS$/),
  SETTING_CHANGE_TRANSACTION_NAMES: keysLike(/^BORVIK\.CUSTOMNAMEFOR/),
  SETTING_COMPOSITE_SCHEME_ENABLED: [Queries.SETTING_IS_COMPOSITE_SCHEME_ENABLED, Queries.SETTING_COMPOSITE_USER_TYPE],
} satisfies Partial<Record<ResourceName, SettingKey[]>>;

/**
 * Switches that no resource names ask the right of their settings page. Those that only spare the user a dialog are
 * not among them: whoever sees the dialog is offered to turn it off.
 */
const PAGE_SWITCHES = {
  TAXES_AND_GST_SETTINGS: ['hsn_sac_mandatory'],
  PARTY_SETTINGS: ['party_numbering_enabled', 'party_credit_limit_enabled'],
  ITEM_SETTINGS: [
    'low_stock_alert_enabled',
    'show_inactive_items',
    'item_images_enabled',
    'direct_barcode_scan_enabled',
    'update_sale_price_from_txn_enabled',
    'wholesale_price_enabled',
    'batch_enabled',
    'expiry_date_enabled',
    'mfg_date_enabled',
    'mrp_enabled',
    'item_size_enabled',
    'serial_no_enabled',
    'serial_tracking_enabled',
  ],
  TRANSACTION_SETTINGS: [
    'auto_numbering_enabled',
    'txn_time_enabled',
    'print_txn_time_enabled',
    'last_five_sale_price_enabled',
    'quick_entry_enabled',
    'auto_link_payment',
    'additional_charges_enabled',
    'additional_charge_1_enabled',
    'additional_charge_2_enabled',
    'additional_charge_3_enabled',
    'generate_eway_bill_enabled',
    'vehicle_no_enabled',
    'credit_note_enabled',
    'debit_note_enabled',
    // The warning of a credit limit goes with it.
    'enable_previous_balance',
  ],
  // Whoever sets the passcode decides who can delete at all, the owner included.
  USER_MANAGEMENT_SETTINGS: ['txn_passcode_enabled'],
} satisfies Partial<Record<ResourceName, (FeatureName | 'enable_previous_balance')[]>>;

const storedKey = (key: string): string => UI_SETTING_V8_KEYS[key] ?? key;

const RESOURCE_OF_KEY = new Map<string, ResourceName>([
  ...Object.entries({ ...NAMED_SETTINGS, ...PAGE_SWITCHES }).flatMap(([name, keys]) =>
    keys.map((key) => [storedKey(key), name as ResourceName] as const),
  ),
  ...UrpResourceConstants.getList().flatMap(({ settingsKey, name }) =>
    settingsKey ? [[settingsKey, name] as const] : [],
  ),
]);

/**
 * What the right to modify must be held on to change these settings, under whichever of their two names each is
 * written: some have a right of their own beside the general one.
 */
export function resourcesOfSettings(keys: readonly string[]): readonly ResourceName[] {
  const own = keys.map((key) => RESOURCE_OF_KEY.get(storedKey(key))).filter((resource) => resource !== undefined);
  return [...new Set<ResourceName>(['GENERAL_SETTINGS', ...own])];
}

/** Every resource that a change of settings can ask for. */
export const SETTING_RESOURCES: ReadonlySet<ResourceName> = new Set(['GENERAL_SETTINGS', ...RESOURCE_OF_KEY.values()]);
