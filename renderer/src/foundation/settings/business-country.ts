import { readStored } from '@renderer/local-storage';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { Country } from '@shared/vocabulary/countries';

const STORAGE_KEY = 'user_country';

/** The country of the business: as the company has it, as this window kept it by code or name, or the default one. */
export function getCountryCode(): string {
  const kept = readStored(STORAGE_KEY);
  const country = kept ? (Country.getCountryFromCountryCode(kept) ?? Country.getCountryFromName(kept)) : undefined;
  const code = getUtilitySettings().getCountryCode() || (country ?? Country.getDefaultCountry()).countryCode;
  return code.toUpperCase();
}

export const isIndia = (): boolean => getCountryCode() === 'IN';
