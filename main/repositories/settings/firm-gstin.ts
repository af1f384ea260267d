import { StateCode } from '@shared/vocabulary/state-codes';
import { StringConstants } from '@shared/vocabulary/ui-strings';

/**
 * What a firm's GSTIN means for its state. Outside India, or with GST off, any text is accepted and names no state;
 * no answer refuses the text.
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
