import { UI_SETTING_V8_KEY } from '@renderer/foundation/settings/save-settings';
import type { SettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { FEATURE_SETTINGS, type FeatureName, type FeatureSetting } from '@shared/settings/feature-switches';
import { Queries, type SettingKey } from '@shared/settings/keys';
import { Country } from '@shared/vocabulary/countries';
import { Currency } from '@shared/vocabulary/currencies';
import type { SettingTexts } from './autosave';
import { isFirmKey } from './firm-fields';

/** What the controls show. An absent key was never stored, and its control shows its own default. */
export type PageValues = Readonly<Record<string, string | undefined>>;

/** Print texts of an earlier layout, and where they are kept now. */
const RETIRED_TITLE_KEYS = {
  print_header_sale: Queries.SETTING_CUSTOM_NAME_FOR_SALE,
  print_header_sale_return: Queries.SETTING_CUSTOM_NAME_FOR_SALE_RETURN,
  print_header_purchase: Queries.SETTING_CUSTOM_NAME_FOR_PURCHASE,
  print_header_estimate: Queries.SETTING_CUSTOM_NAME_FOR_ESTIMATE,
  print_header_order: Queries.SETTING_CUSTOM_NAME_FOR_SALE_ORDER,
  print_header_challan: Queries.SETTING_CUSTOM_NAME_FOR_DELIVERY_CHALLAN,
  print_terms_and_conditions: Queries.SETTING_TERMS_AND_CONDITIONS,
  print_signature_label: Queries.SETTING_SIGNATURE_TEXT,
};
const RETIRED_PREFIX_KEYS = ['invoice_prefix', 'sale_return_prefix', 'credit_note_prefix', 'estimate_prefix'];
const RETIRED_KEYS = [...Object.keys(RETIRED_TITLE_KEYS), ...RETIRED_PREFIX_KEYS];

const ALIASES = Object.entries(UI_SETTING_V8_KEY) as [uiKey: string, v8Key: string][];

export const rowsWhere = (rows: SettingTexts, wanted: (key: string, value: string) => boolean): SettingTexts =>
  Object.fromEntries(Object.entries(rows).filter(([key, value]) => wanted(key, value)));

/** The keys, and the second key of each that is stored under two. */
export const withAliases = (keys: ReadonlySet<string>): Set<string> =>
  new Set([...keys, ...ALIASES.filter((pair) => pair.some((key) => keys.has(key))).flat()]);

function retireDeadSettingKeys(settings: SettingTexts): { settings: SettingTexts; migrated: SettingTexts } {
  const migrated: Record<string, string> = {};
  for (const [retired, target] of Object.entries(RETIRED_TITLE_KEYS)) {
    const text = settings[retired]?.trim();
    if (text && !(target in settings)) migrated[target] = text;
  }
  return { settings: rowsWhere({ ...settings, ...migrated }, (key) => !RETIRED_KEYS.includes(key)), migrated };
}

/** The stored rows as the page shows them, and the moved texts that are still to be written. */
export function pageSettingsFromRows(stored: SettingsSnapshot): { settings: SettingTexts; migrated: SettingTexts } {
  const settings = Object.fromEntries(
    Object.entries(stored).flatMap(([key, value]) => (isFirmKey(key) ? [] : [[key, value ?? '']])),
  );
  for (const [uiKey, v8Key] of ALIASES) if (v8Key in settings) settings[uiKey] = settings[v8Key]!;
  return retireDeadSettingKeys(settings);
}

/** Answers the page values themselves when nothing differs. */
export function mergeStoredIntoPage(page: PageValues, stored: SettingTexts, busy: ReadonlySet<string>): PageValues {
  const kept = withAliases(busy);
  const newer = rowsWhere(stored, (key, value) => !kept.has(key) && page[key] !== value);
  return Object.keys(newer).length > 0 ? { ...page, ...newer } : page;
}

export const switchText = (on: boolean): string => (on ? '1' : '0');

/** What a switch of the page stores: a feature switch, or a setting that the printouts or one form read for themselves. */
export type SwitchKey = FeatureName | SettingKey | 'enable_previous_balance' | 'print_compact_mode';

const SWITCHES: Readonly<Record<string, FeatureSetting | undefined>> = FEATURE_SETTINGS;

/** An empty value reads as off; only an absent one takes the default. */
export const isFeature = (values: PageValues, key: SwitchKey): boolean =>
  values[key] === undefined ? (SWITCHES[key]?.defaultOn ?? true) : values[key] === '1';

export const countryCodeOf = (values: PageValues): string =>
  (values[Queries.SETTING_USER_COUNTRY] || Country.getDefaultCountry().countryCode).toUpperCase();

type StoredTexts = Readonly<Record<string, string | null | undefined>>;

/** Where no sign is shown, those of the country's own currency. */
function decimalsOf(stored: StoredTexts): number {
  const country = stored[Queries.SETTING_USER_COUNTRY] ?? '';
  const symbol = stored[Queries.SETTING_CURRENCY_SYMBOL] || Country.getCurrencySymbol(country);
  return Currency.getCurrencyFromSymbol(symbol, country)?.decimals ?? 2;
}

/** A currency brings its decimals with it; to show no sign changes nothing else. */
export function currencyRowsFor(picked: SettingTexts, before: StoredTexts): SettingTexts {
  const decimals = decimalsOf({ ...before, ...picked });
  if (picked[Queries.SETTING_CURRENCY_SYMBOL] === '' || decimals === decimalsOf(before)) return picked;
  return { ...picked, [Queries.SETTING_AMOUNT_DECIMAL]: String(decimals) };
}

/** A country brings its currency with it. */
export const countryRowsFor = (code: string, before: StoredTexts): SettingTexts =>
  currencyRowsFor(
    { [Queries.SETTING_USER_COUNTRY]: code, [Queries.SETTING_CURRENCY_SYMBOL]: Country.getCurrencySymbol(code) },
    before,
  );
