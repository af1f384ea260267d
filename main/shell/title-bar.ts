/*
 * Gives the window its colours and the place of its buttons, first as options when it is built and
 * later when the page reports a new theme. Both paths pick the background from one palette by
 * colour mode, with the system's preference deciding only for a mode that is neither light nor
 * dark. A change of theme also stores the mode, so that the next start can build the window in it.
 */
import type { DesktopWindow, WindowOptions } from '@desktop/types';
import { getDesktop } from '@main/desktop';
import type { ColorMode, TitleBarTheme } from '@shared/ipc/operations/shell';
import { TITLE_BAR_HEIGHT } from '@shared/title-bar';
import { saveColorMode, WINDOW_MIN_HEIGHT, WINDOW_MIN_WIDTH } from './window-state';

/** The window's background, the strip of its buttons and their symbols. */
const CHROME_PALETTE = {
  light: { canvas: '#f5f6f8', paper: '#ffffff', secondaryText: '#5b6779' },
  dark: { canvas: '#0f1117', paper: '#1a1d24', secondaryText: '#94a3b8' },
};

function paletteOf(mode: ColorMode, prefersDark: boolean) {
  return CHROME_PALETTE[mode === 'dark' || (mode !== 'light' && prefersDark) ? 'dark' : 'light'];
}

/** The first macOS release whose window buttons are 14 pixels high. */
const SMALL_BUTTONS_RELEASE = 25;

/**
 * Centres the buttons in the bar's height. Were the bar 40 high, 14-pixel buttons would get an
 * offset of 13 and sit at x 14, y 13. Only the leading number of the release counts, and one that
 * does not parse gets the 16-pixel layout.
 */
function macButtonPosition(release: string) {
  const buttonHeight = Number.parseInt(release, 10) >= SMALL_BUTTONS_RELEASE ? 14 : 16;
  const offset = Math.floor((TITLE_BAR_HEIGHT - buttonHeight) / 2);
  return { x: offset + 1, y: offset };
}

/** The page draws the title bar itself; only the window's buttons are the system's. */
export function buildChromeOptions(
  platform: NodeJS.Platform,
  release: string,
  colorMode: ColorMode,
  prefersDark: boolean,
): Pick<WindowOptions, 'backgroundColor' | 'minWidth' | 'minHeight' | 'titleBar'> {
  const palette = paletteOf(colorMode, prefersDark);
  return {
    backgroundColor: palette.canvas,
    minWidth: WINDOW_MIN_WIDTH,
    minHeight: WINDOW_MIN_HEIGHT,
    titleBar: {
      height: TITLE_BAR_HEIGHT,
      color: palette.paper,
      symbolColor: palette.secondaryText,
      buttonPosition: platform === 'darwin' ? macButtonPosition(release) : undefined,
    },
  };
}

/**
 * A desktop that cannot answer counts as light, so callers need not handle a rejection.
 */
export const systemPrefersDark = (): Promise<boolean> =>
  getDesktop()
    .prefersDark()
    .catch(() => false);

export async function applyTitleBarTheme(window: DesktopWindow, theme: TitleBarTheme): Promise<void> {
  const prefersDark = await systemPrefersDark();
  // The window may have been closed during the await above; nothing is applied or saved then.
  if (window.destroyed) return;
  if (getDesktop().platform !== 'darwin')
    window.setTitleBar({ height: TITLE_BAR_HEIGHT, color: theme.color, symbolColor: theme.symbolColor });
  // The bar's colours come from the page's theme, but the background comes from the palette here,
  // just as at the next start.
  window.setBackgroundColor(paletteOf(theme.colorMode, prefersDark).canvas);
  saveColorMode(theme.colorMode);
}
