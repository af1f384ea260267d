import { withoutCopiedSigns } from './invisible-signs';
import { inWesternScript } from './typed-figure';

/** On the screen a blank that was typed twice, or copied from a web page, looks like any other. */
export const withPlainBlanks = (text: string): string => withoutCopiedSigns(text).trim().replace(/\s+/g, ' ');

/** What telephones, word processors and foreign keyboards write in place of the plain '. */
export const APOSTROPHES = '’‘ʼ`´';

const ANY_APOSTROPHE = new RegExp(`[${APOSTROPHES}]`, 'g');

/** For comparing only: what is stored and printed keeps its own. */
export const withPlainApostrophes = (text: string): string => text.replace(ANY_APOSTROPHE, "'");

/**
 * What is looked for, and what it is looked for in: as a reader sees it, and ignoring case. In Turkish, I is the capital
 * of ı, and İ that of i.
 */
export const asSeen = (text: string | null | undefined): string =>
  withPlainApostrophes(withPlainBlanks(text ?? ''))
    .toLowerCase()
    .replace(/i\u0307|ı/g, 'i');

/**
 * For searches alone, which find more than the very name: many write "ابو فهد" for "أبو فهد" and "Jose" for "José", and
 * would else open a second account for him. An Arabic, a Persian and an Urdu keyboard write other letters for the same
 * "علی شاہ".
 */
export function asSought(text: string | null | undefined): string {
  const seen = asSeen(text);
  if (/^[ -~]*$/.test(seen)) return seen;
  const letters = inWesternScript(seen)
    .normalize('NFD')
    .replace(/[\u0300-\u036f\u064b-\u0655\u093c]/g, '');
  return letters
    .replace(/[ةۃہھ]/g, 'ه')
    .replace(/[ىی]/g, 'ي')
    .replaceAll('ک', 'ك');
}
