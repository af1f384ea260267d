import { MIN_PHONE_DIGITS } from '@shared/messaging-links';
import type { TFunction } from 'i18next';

const MOST_NAMES = 3;

/**
 * A key for comparing numbers, the same for every way of writing a Pakistani mobile number. Empty if the number is too
 * short.
 */
export function phoneKey(phone: unknown): string {
  const digits = String(phone ?? '')
    .replace(/\D/g, '')
    .replace(/^0092/, '92')
    .replace(/^92(3\d{9})$/, '0$1')
    .replace(/^3\d{9}$/, '0$&');
  return digits.length >= MIN_PHONE_DIGITS ? digits : '';
}

export function partiesWithPhone<Party extends { id: number; phone: string }>(
  parties: readonly Party[],
  phone: string,
  leftOutId: number | undefined = 0,
): Party[] {
  const key = phoneKey(phone);
  return key ? parties.filter((party) => party.id !== leftOutId && phoneKey(party.phone) === key) : [];
}

/** Only a new or changed number is checked for duplicates. */
export function phoneCheckNeeded(mode: 'create' | 'edit', phone: string, loadedPhone: string): boolean {
  const key = phoneKey(phone);
  return key !== '' && (mode === 'create' || key !== phoneKey(loadedPhone));
}

interface DuplicatePhoneInfo {
  names: string[];
  /** How many are not named. */
  more: number;
}

export function duplicatePhoneParties(names: readonly (string | null | undefined)[]): DuplicatePhoneInfo | null {
  const known = names.flatMap((name) => name?.trim() || []);
  if (known.length === 0) return null;
  return { names: known.slice(0, MOST_NAMES), more: Math.max(known.length - MOST_NAMES, 0) };
}

export function duplicatePhoneText(t: TFunction, { names, more }: DuplicatePhoneInfo, language = 'en'): string {
  const shown = more > 0 ? [...names, t('parties:form.duplicatePhoneMore', { count: more })] : names;
  const list = new Intl.ListFormat(language, { type: 'conjunction' }).format(shown);
  return t('parties:form.duplicatePhone', { names: list, count: shown.length });
}
