import { createContext, type ReactNode, useContext, useLayoutEffect, useMemo, useState } from 'react';
import { getSavedLanguage, type Language, languageOf, SUPPORTED_LANGUAGES, saveLanguage } from './languages';
import { texts } from './texts';

interface LanguageState {
  language: string;
  dir: Language['dir'];
  changeLanguage(code: string): Promise<void>;
  supportedLanguages: readonly Language[];
}

const LanguageContext = createContext<LanguageState>({
  language: 'en',
  dir: 'ltr',
  changeLanguage: async () => {},
  supportedLanguages: SUPPORTED_LANGUAGES,
});

export const useLanguage = (): LanguageState => useContext(LanguageContext);

/** Holds the interface language for the whole window; mounted once, outermost. */
export function LanguageProvider({ children }: { children: ReactNode }) {
  const [current, setCurrent] = useState(() => languageOf(getSavedLanguage()));

  // Before the first drawing as well, so that a window that starts in Urdu starts from the right.
  useLayoutEffect(() => {
    document.documentElement.dir = current.dir;
    document.documentElement.lang = current.code;
  }, [current]);

  const state = useMemo<LanguageState>(
    () => ({
      language: current.code,
      dir: current.dir,
      supportedLanguages: SUPPORTED_LANGUAGES,
      changeLanguage: async (code) => {
        const next = languageOf(code);
        await texts.changeLanguage(next.code);
        saveLanguage(next.code);
        setCurrent(next);
      },
    }),
    [current],
  );
  return <LanguageContext value={state}>{children}</LanguageContext>;
}
