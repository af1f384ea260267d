import { getCountryCode, isPakistan } from '@renderer/foundation/settings/business-country';
import { useFeature, useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import type { Party } from '@shared/ipc/operations/parties';
import { Country } from '@shared/vocabulary/countries';
import { StateCode } from '@shared/vocabulary/state-codes';
import { NameCustomerType } from '@shared/vocabulary/statuses';

/** What decides about the tax fields of parties. */
export interface PartyTaxContext {
  gstOn: boolean;
  tinOn: boolean;
  /** The country code of the business. */
  country: string;
}

export function usePartyTaxContext(): PartyTaxContext {
  useSettingsSnapshot();
  return {
    gstOn: useFeature('gst_enabled'),
    tinOn: useFeature('tin_number_enabled'),
    country: getCountryCode(),
  };
}

/** The tax fields that the form shows, and their names as keys of its tax labels. */
export interface PartyTaxLayout {
  section: 'GST' | 'TAX' | null;
  showGstType: boolean;
  showGstin: boolean;
  showTin: boolean;
  gstinLabel: 'gstin' | 'strn';
  tinLabel: 'trn' | 'ntn';
  deriveStateFromGstin: boolean;
  showState: boolean;
}

const isPakistanCountry = (country: unknown): boolean =>
  String(country).toUpperCase() === Country.Countries.PAKISTAN.countryCode;

/** What the column of the parties' tax numbers is called. */
export const getShortTaxIdLabel = (): string => (isPakistan() ? 'STRN / NTN' : 'GSTIN');

export function partyTaxLayout({ gstOn, tinOn, country }: PartyTaxContext, gstType: number): PartyTaxLayout {
  const inIndia = Country.isCountryIndia(country);
  return {
    section: gstOn ? 'GST' : tinOn ? 'TAX' : null,
    showGstType: gstOn && tinOn,
    showGstin: gstOn && gstType !== NameCustomerType.UNREGISTERED,
    showTin: tinOn && !gstOn,
    gstinLabel: inIndia ? 'gstin' : 'strn',
    tinLabel: Country.isGulfCountryByCountryCode(country) ? 'trn' : 'ntn',
    deriveStateFromGstin: gstOn && inIndia,
    showState: inIndia || isPakistanCountry(country),
  };
}

const PAKISTAN_PROVINCES = [
  'Punjab',
  'Sindh',
  'Khyber Pakhtunkhwa',
  'Balochistan',
  'Islamabad Capital Territory',
  'Azad Jammu and Kashmir',
  'Gilgit-Baltistan',
] as const;

/** The states to choose from, or none in countries whose states do not matter. A stored one always stays among them. */
export function partyStateList({ country }: PartyTaxContext, stored = ''): string[] | null {
  const states = Country.isCountryIndia(country)
    ? StateCode.getStateList()
    : isPakistanCountry(country)
      ? [...PAKISTAN_PROVINCES]
      : null;
  return states && stored && !states.includes(stored) ? [stored, ...states] : states;
}

export const partyStateLabelKey = ({ country }: PartyTaxContext): 'province' | 'state' =>
  isPakistanCountry(country) ? 'province' : 'state';

/** The state that an Indian GST number begins with; nothing where the number does not tell. */
export function stateFromGstin(gstin: string, { country }: PartyTaxContext): string | undefined {
  if (!Country.isCountryIndia(country)) return undefined;
  return StateCode.getStateName(Number(gstin.slice(0, 2))) ?? '';
}

/** The tax number that stands with a party's name. */
export function partyHeaderTax(
  context: PartyTaxContext,
  party: Partial<Pick<Party, 'gstinNumber' | 'tinNumber'>>,
): { labelKey: PartyTaxLayout['gstinLabel' | 'tinLabel']; value: string } | null {
  if (!context.tinOn) return null;
  const { gstinLabel, tinLabel } = partyTaxLayout(context, NameCustomerType.UNREGISTERED);
  return context.gstOn
    ? { labelKey: gstinLabel, value: party.gstinNumber ?? '' }
    : { labelKey: tinLabel, value: party.tinNumber ?? '' };
}
