import { ErrorCode } from '@shared/vocabulary/status-messages';
import { StringConstants } from '@shared/vocabulary/ui-strings';
import i18next, { type Resource } from 'i18next';
import { initReactI18next } from 'react-i18next';
import { DEFAULT_LANGUAGE, getSavedLanguage, languageOf } from './languages';

const files = import.meta.glob<Record<string, unknown>>('../locales/*/*.json', { eager: true, import: 'default' });

/**
 * The sentences that the core says too. An English text takes one as `$t(vocabulary:NAME)`; another language translates
 * that text like any other.
 */
const vocabulary = Object.fromEntries(
  Object.entries({ ...ErrorCode, ...StringConstants }).flatMap(([name, text]) =>
    /^(ERROR|IMPORT)_/.test(name) ? [[name, String(text).trim()]] : [],
  ),
);

const resources: Resource = { [DEFAULT_LANGUAGE]: { vocabulary } };
for (const [path, texts] of Object.entries(files)) {
  const [language, namespace] = path.replace('../locales/', '').replace('.json', '').split('/') as [string, string];
  resources[language] = { ...resources[language], [namespace]: texts as Resource[string][string] };
}

/**
 * The text lookup. Every shipped catalogue is part of the page, so that no screen waits for its texts.
 * Screens look up with `useTranslation` of react-i18next, other code with `texts.t`.
 */
export const texts = i18next.createInstance();

texts.use(initReactI18next).init({
  resources,
  lng: languageOf(getSavedLanguage()).code,
  fallbackLng: DEFAULT_LANGUAGE,
  ns: Object.keys(resources[DEFAULT_LANGUAGE]!),
  defaultNS: 'common',
  initAsync: false,
  // The view shows texts as text, never as markup.
  interpolation: { escapeValue: false },
});
