import type { PrintedTaxId } from './print-data';
import { tinLabel } from './text-settings';

interface PartyTaxSource {
  /** The company keeps tax numbers of its parties. */
  tinOn: boolean;
  gstOn: boolean;
  country?: string | null;
  gstin?: string | null;
  tin?: string | null;
}

/** The tax number that is printed under a party's name. */
export function partyTaxPrint({ tinOn, gstOn, country, gstin, tin }: PartyTaxSource): PrintedTaxId | null {
  const value = (gstOn ? gstin : tin)?.trim();
  return tinOn && value ? { label: gstOn ? 'STRN' : tinLabel(country), value } : null;
}
