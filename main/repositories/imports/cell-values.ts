import { isCalendarDay } from '@shared/format/days';
import { ungrouped } from '@shared/format/lenient-numbers';
import { StringConstants } from '@shared/vocabulary/ui-strings';

/** A cell's text on one line. */
export const sanitizeForImport = (text: string): string => text.trim().replace(/\r?\n/g, ' ');

/** Names are the same when their keys are. */
export const itemKey = (text: string | null | undefined): string => (text ?? '').trim().toLowerCase();

/** Spreadsheets often hold a dash or a dot for "nothing". */
export const quantityText = (text: string): string => (text === '-' || text === '.' ? '' : text);

/** The number in a cell, 0 in an empty one, and none in one that holds anything else. */
export function parseImportAmount(text: string): number | undefined {
  const amount = Number(ungrouped(quantityText(text)));
  return Number.isFinite(amount) ? amount : undefined;
}

export const importNumber = (text = ''): number => parseImportAmount(text) ?? 0;

/** dd/mm/yyyy as yyyy-mm-dd; none for any other text, or a day that does not exist. */
export function parseImportDate(text: string): string | undefined {
  if (!StringConstants.dateRegex.test(text)) return undefined;
  const [day, month, year] = text.split('/') as [string, string, string];
  if (!isCalendarDay(Number(year), Number(month), Number(day))) return undefined;
  return `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`;
}
