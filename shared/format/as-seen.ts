import { withoutCopiedSigns } from './invisible-signs';
import { inWesternScript } from './typed-figure';

/** On the screen a blank that was typed twice, or copied from a web page, looks like any other. */
export const withSingleBlanks = (text: string): string => withoutCopiedSigns(text).replace(/\s{2,}|[^\S ]/g, ' ');

export const withPlainBlanks = (text: string): string => withSingleBlanks(text).trim();

/** What telephones, word processors and foreign keyboards write in place of the plain '. */
const APOSTROPHES = /[’‘ʼ`´]/g;

/** For comparing only: what is stored and printed keeps its own. */
export const withPlainApostrophes = (text: string): string => text.replace(APOSTROPHES, "'");

/** Most names are plain, and thousands of them are compared at a time. */
const IS_PLAIN = /^[!-_a-~]+(?: [!-_a-~]+)*$/;

/** What reads the same is the same party, item or category, however it is stored: keyboards write জয় in two ways, too. */
export function plainName(name: unknown): string {
  const text = String(name ?? '');
  return IS_PLAIN.test(text) ? text : withPlainApostrophes(withPlainBlanks(text)).normalize();
}

/** The same in any case. In Turkish, I is the capital of ı, and İ that of i. */
export const asSeen = (text: unknown): string =>
  plainName(text)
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
