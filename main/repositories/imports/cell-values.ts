import { isCalendarDay } from '@shared/format/days';
import { ungrouped } from '@shared/format/lenient-numbers';
import { typedFigure } from '@shared/format/typed-figure';
import { StringConstants } from '@shared/vocabulary/ui-strings';

/** Spreadsheets often hold a dash or a dot for "nothing". */
export const quantityText = (text: string): string => (text === '-' || text === '.' ? '' : text);

/** The digits of a price, which lists write as "500/-" too. */
export const priceText = (text: string): string => ungrouped(text.replace(/\/-$/, ''));

/** "500 Dr" is owed by the party, and "500 Cr" to it. */
export function balanceText(text: string): string {
  const [, size = '', side] = /^(.*\d)\s*([dc])r\.?$/i.exec(text) ?? [];
  const digits = typedFigure(size);
  if (!side || !digits || digits.startsWith('-')) return text;
  return side.toLowerCase() === 'c' ? `-${digits}` : digits;
}

/** The number in a cell, 0 in an empty one, and none in one that holds anything else. */
export function parseImportAmount(text: string): number | undefined {
  const amount = Number(ungrouped(quantityText(text)));
  return Number.isFinite(amount) ? amount : undefined;
}

export const importNumber = (text = ''): number => parseImportAmount(text) ?? 0;

/** A day that is written as 1-4-2026, 1.4.2026 or 2026-04-01, with the signs of 01/04/2026. */
export const dateText = (text: string): string =>
  text.replace(/^(\d{4})-(\d\d?)-(\d\d?)$/, '$3/$2/$1').replace(/^(\d\d?)([-.])(\d\d?)\2(\d{4})$/, '$1/$3/$4');

/** dd/mm/yyyy as yyyy-mm-dd; none for any other text, or a day that does not exist. */
export function parseImportDate(text: string): string | undefined {
  if (!StringConstants.dateRegex.test(text)) return undefined;
  const [day, month, year] = text.split('/') as [string, string, string];
  if (!isCalendarDay(Number(year), Number(month), Number(day))) return undefined;
  return `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
}
