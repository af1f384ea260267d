import { Country } from '@shared/vocabulary/countries';
import type { Choice } from '../rows/choice-row';

/** Those that are shown with their flag. */
const COUNTRIES = ['PK', 'IN', 'AE', 'SA', 'US', 'GB', 'CA', 'AU', 'BD', 'NP', 'LK', 'OM', 'QA', 'KW', 'BH'];

/** A flag is its country's code, written in letters of their own. */
const FLAG_LETTER_OFFSET = 0x1f1e6 - 'A'.charCodeAt(0);

function flagOf(code: string): string | undefined {
  if (!COUNTRIES.includes(code)) return undefined;
  return String.fromCodePoint(...[...code].map((letter) => letter.charCodeAt(0) + FLAG_LETTER_OFFSET));
}

/** The text, behind the country's flag where it has one. */
export const withFlag = (code: string, text: string): string => [flagOf(code), text].filter(Boolean).join(' ');

export const companyCountryOptions: readonly Choice[] = Country.getCountryList().map(
  ({ countryCode, countryName }) => ({
    value: countryCode,
    label: countryName,
    sign: flagOf(countryCode),
  }),
);
