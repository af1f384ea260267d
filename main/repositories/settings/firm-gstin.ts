import { StateCode } from '@shared/vocabulary/state-codes';
import { StringConstants } from '@shared/vocabulary/ui-strings';

/**
 * Checks a firm's GSTIN and answers the state that it implies, or undefined when it is invalid. Outside India, or with
 * GST off, any text is accepted and implies no state.
 */
export function firmGstinRule(
  gstin: string,
  { gstOn, country }: { gstOn: boolean; country?: string },
): { state?: string } | undefined {
  const text = gstin.trim();
  if (!text || !gstOn || country !== 'IN') return {};
  if (!new RegExp(StringConstants.GSTINregex).test(text)) return undefined;
  return { state: StateCode.getStateName(Number(text.slice(0, 2))) ?? '' };
}
