import { Queries } from '../settings/keys';
import { isOne, raw, type SettingReader, settingNumber } from '../settings/stored-settings';
import { Country } from '../vocabulary/countries';
import { StringConstants } from '../vocabulary/ui-strings';
import { PARTY_DETAILS_KEY } from './print-setting-keys';

const FOOTER_NOTE_SETTING = 'print_thank_you_note';

const MOST_EXTRA_LINES = 50;

export const signatureText = (get: SettingReader): string =>
  raw(get, Queries.SETTING_SIGNATURE_TEXT).trim() ||
  raw(get, 'print_signature_label').trim() ||
  StringConstants.SIGNATURE_TEXT;

export const footerNote = (get: SettingReader): string | undefined => raw(get, FOOTER_NOTE_SETTING).trim() || undefined;

/** Blank lines above the document, for paper with a printed letterhead. */
export const extraSpaceLines = (get: SettingReader): number =>
  Math.min(MOST_EXTRA_LINES, Math.max(0, Math.trunc(settingNumber(get, Queries.SETTING_EXTRA_SPACE_ON_TXN_PDF))));

export const printTimeOn = (get: SettingReader): boolean =>
  isOne(get, Queries.SETTING_TXN_TIME_ENABLED) && isOne(get, Queries.SETTING_PRINT_TXN_TIME_ON_INVOICE_ENABLED);

export const gstOn = (get: SettingReader): boolean => isOne(get, Queries.SETTING_GST_ENABLED);

export const printPartyDetails = (get: SettingReader): boolean => get(PARTY_DETAILS_KEY) !== '0';

/** What a country calls the tax number of a business outside GST. */
export const tinLabel = (country: unknown): string => (Country.isGulfCountryByCountryCode(country) ? 'TRN' : 'NTN');

export const tinText = (get: SettingReader): string => tinLabel(get(Queries.SETTING_USER_COUNTRY));

export const DEFAULT_TEXT_SIZE = 4;

/** The choices for the size of the text and of the company's name. */
export const V8_TEXT_SIZES = ['V. small', 'Small', 'Medium', 'Large', 'V. Large', 'E. Large'].map((label, index) => ({
  value: index + 1,
  label,
}));

export const sizeRatio = (size: number): number => 0.4 + 0.1 * size;
export const nameRatio = (size: number): number => 0.6 + 0.1 * size;

export const printTextSize = (get: SettingReader): number =>
  settingNumber(get, Queries.SETTING_PRINT_TEXT_SIZE) || DEFAULT_TEXT_SIZE;

export const companyNameTextSize = (get: SettingReader): number =>
  settingNumber(get, Queries.SETTING_PRINT_COMPANY_NAME_TEXT_SIZE) || DEFAULT_TEXT_SIZE;
