import { Queries } from './keys';
import type { SettingsMap } from './stored-settings';

export const UTILITY_SETTING_KEYS = {
  amountDecimal: Queries.SETTING_AMOUNT_DECIMAL,
  quantityDecimal: Queries.SETTING_QUANTITY_DECIMAL,
  amountGrouping: Queries.SETTING_PRINT_AMOUNT_GROUPING,
  amountFixedPlaces: Queries.SETTING_PRINT_AMOUNT_TILL_SPECIFIED_PLACES,
  currencySymbol: Queries.SETTING_CURRENCY_SYMBOL,
  amountInWords: Queries.SETTING_AMOUNT_IN_WORD_FORMAT,
  roundOffType: Queries.SETTING_ROUND_OFF_TYPE,
  roundOffUpTo: Queries.SETTING_ROUND_OFF_UPTO,
  roundOffEnabled: Queries.SETTING_IS_ROUND_OFF_ENABLED,
  gstEnabled: Queries.SETTING_GST_ENABLED,
  compositeScheme: Queries.SETTING_IS_COMPOSITE_SCHEME_ENABLED,
  countryCode: Queries.SETTING_USER_COUNTRY,
} as const;

export const CurrencyModeInWords = {
  /** Lakh and crore. */
  INDIAN_MODE: 0,
  /** Million and billion. */
  US_MODE: 1,
} as const;

/**
 * The settings that format every amount, quantity and tax. An instance never changes; it is replaced as a whole.
 * Missing settings take their fallbacks, so a map of the few rows at hand will do.
 */
export function createUtilitySettings(settings: SettingsMap) {
  const value = (name: keyof typeof UTILITY_SETTING_KEYS) => settings[UTILITY_SETTING_KEYS[name]];
  const text = (name: keyof typeof UTILITY_SETTING_KEYS) => String(value(name) ?? '');
  const isOn = (name: keyof typeof UTILITY_SETTING_KEYS) => text(name) === '1';
  const places = (name: 'amountDecimal' | 'quantityDecimal') => {
    const stored = value(name);
    const number = Number(stored);
    return stored !== undefined && Number.isInteger(number) && number >= 0 && number <= 5 ? number : 2;
  };
  const amountInWordsMode = () => Number(text('amountInWords')) || CurrencyModeInWords.INDIAN_MODE;

  return {
    getAmountDecimal: () => places('amountDecimal'),
    getQuantityDecimal: () => places('quantityDecimal'),
    isAmountGroupingEnabled: () => text('amountGrouping') !== '0',
    amountToBeFixedTillSpecifiedDecimalPlaces: () => isOn('amountFixedPlaces'),
    getAmountFormatString: () => (amountInWordsMode() === CurrencyModeInWords.US_MODE ? 'en-US' : 'en-IN'),
    getCurrencySymbol: () => text('currencySymbol') || 'Rs.',
    amountInWordsMode,
    getRoundOffToValue: () => value('roundOffType') || 1,
    getRoundOffToPlace: () => value('roundOffUpTo') || 1,
    getGSTEnabled: () => isOn('gstEnabled'),
    isCompositeSchemeEnabled: () => isOn('compositeScheme'),
    isRoundOffEnabled: () => isOn('roundOffEnabled'),
    getCountryCode: () => text('countryCode').trim().toUpperCase() || undefined,
    /** The symbol as stored, perhaps empty; `getCurrencySymbol` puts "Rs." in its place. */
    getStoredCurrencySymbol: () => value('currencySymbol')?.toString(),
  };
}

type UtilitySettings = ReturnType<typeof createUtilitySettings>;

/** In force until a company's settings are read, and when they cannot be read. */
export const defaultUtilitySettings = createUtilitySettings({});

let current = defaultUtilitySettings;

export function setUtilitySettingsProvider(settings: UtilitySettings): void {
  current = settings;
}

export const getUtilitySettings = (): UtilitySettings => current;
