import { readStored, writeStored } from '@renderer/local-storage';

export interface Language {
  /** Also the name of the language's folder of texts. */
  code: string;
  label: string;
  dir: 'ltr' | 'rtl';
}

export const DEFAULT_LANGUAGE = 'en';

export const SUPPORTED_LANGUAGES: readonly Language[] = [
  { code: DEFAULT_LANGUAGE, label: 'English', dir: 'ltr' },
  { code: 'ur', label: 'اردو', dir: 'rtl' },
];

const STORAGE_KEY = 'borvik_language';

export const getSavedLanguage = (): string => readStored(STORAGE_KEY) ?? DEFAULT_LANGUAGE;

export const saveLanguage = (code: string): void => writeStored(STORAGE_KEY, code);

/** The language with this code, or the first of the list. */
export const languageOf = (code: string): Language =>
  SUPPORTED_LANGUAGES.find((language) => language.code === code) ?? SUPPORTED_LANGUAGES[0]!;
