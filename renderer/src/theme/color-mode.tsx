import createCache from '@emotion/cache';
import { CacheProvider } from '@emotion/react';
import CssBaseline from '@mui/material/CssBaseline';
import GlobalStyles from '@mui/material/GlobalStyles';
import { ThemeProvider } from '@mui/material/styles';
import rtlPlugin from '@mui/stylis-plugin-rtl';
import { readStored, writeStored } from '@renderer/local-storage';
import { useLanguage } from '@renderer/texts/language';
import { createContext, type ReactNode, useContext, useEffect, useMemo, useState, useSyncExternalStore } from 'react';
import { buildTheme } from './theme';
import type { ResolvedMode } from './tokens';

export type ColorPreference = 'light' | 'dark' | 'system';

interface ColorMode {
  preference: ColorPreference;
  resolved: ResolvedMode;
  setPreference(preference: ColorPreference): void;
}

const ColorModeContext = createContext<ColorMode>({
  preference: 'light',
  resolved: 'light',
  setPreference: () => {},
});

export const useColorMode = (): ColorMode => useContext(ColorModeContext);

const STORAGE_KEY = 'borvik_color_mode';

function readStoredPreference(): ColorPreference {
  const stored = readStored(STORAGE_KEY);
  return stored === 'dark' || stored === 'system' ? stored : 'light';
}

const desktopDark = window.matchMedia('(prefers-color-scheme: dark)');

function useDesktopMode(): ResolvedMode {
  return useSyncExternalStore(
    (changed) => {
      desktopDark.addEventListener('change', changed);
      return () => desktopDark.removeEventListener('change', changed);
    },
    () => (desktopDark.matches ? 'dark' : 'light'),
  );
}

/** One style cache for each text direction; the right-to-left one mirrors every horizontal property. */
const styleCaches = {
  ltr: createCache({ key: 'css', prepend: true }),
  rtl: createCache({ key: 'cssrtl', prepend: true, stylisPlugins: [rtlPlugin] }),
};

const windowStyles = (
  <GlobalStyles
    styles={(theme) => ({
      ':root': { colorScheme: theme.palette.mode },
      // No specificity, so that a control's own ring and corners win.
      ':where(:focus-visible)': {
        outline: `2px solid ${theme.palette.tokens.focusRing}`,
        outlineOffset: 2,
        borderRadius: 2,
      },
      // A chart shows the focus only on its bars and points, and none of them has it at first.
      '[class*="MuiCharts"] > [role="none"]:focus-visible': {
        outline: `2px solid ${theme.palette.tokens.focusRing} !important`,
        outlineOffset: -2,
      },
      'a:not([class])': { textDecoration: 'underline' },
      '@media (prefers-reduced-motion: reduce)': {
        '*, *::before, *::after': {
          animationDuration: '0.01ms !important',
          animationIterationCount: '1 !important',
          transitionDuration: '0.01ms !important',
          scrollBehavior: 'auto !important',
        },
      },
    })}
  />
);

/** Provides the light or dark theme, in the text direction of the language. */
export function ColorModeProvider({ children }: { children: ReactNode }) {
  const { dir } = useLanguage();
  const desktop = useDesktopMode();
  const [preference, setPreference] = useState(readStoredPreference);
  useEffect(() => {
    const follow = () => setPreference(readStoredPreference());
    window.addEventListener('storage', follow);
    return () => window.removeEventListener('storage', follow);
  }, []);
  const resolved = preference === 'system' ? desktop : preference;
  const theme = useMemo(() => buildTheme(resolved, dir), [resolved, dir]);
  const mode = useMemo<ColorMode>(
    () => ({
      preference,
      resolved,
      setPreference: (next) => {
        writeStored(STORAGE_KEY, next);
        setPreference(next);
      },
    }),
    [preference, resolved],
  );
  return (
    <ColorModeContext value={mode}>
      <CacheProvider value={styleCaches[dir]}>
        <ThemeProvider theme={theme}>
          <CssBaseline />
          {windowStyles}
          {children}
        </ThemeProvider>
      </CacheProvider>
    </ColorModeContext>
  );
}
