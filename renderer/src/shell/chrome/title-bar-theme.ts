/*
 * Keeps the system's caption buttons in the colours of whatever owns the top of the window. The
 * owner and the palette give a pair of colours, which is sent to the core when the owner, the
 * palette or the colour preference changes.
 */
import { type Palette, useTheme } from '@mui/material/styles';
import type { TitleBarOwner } from '@renderer/foundation/page/title-bar-claims';
import { type ColorPreference, useColorMode } from '@renderer/theme/color-mode';
import { CHROME_PALETTE } from '@renderer/theme/tokens';
import type { TitleBarTheme } from '@shared/ipc/operations/shell';
import { useEffect } from 'react';
import { setTitleBarTheme } from './to-core';

/**
 * Accepts '#1a2b3c', but neither '#fff' nor 'rgba(0, 0, 0, 0.6)'.
 */
const HEX6 = /^#[0-9a-f]{6}$/i;

type Colors = Pick<Palette, 'background' | 'text'>;

function colorsFor(owner: TitleBarOwner, { background, text }: Colors) {
  if (owner.kind === 'shell') return { color: background.paper, symbolColor: text.secondary };
  if (owner.tone === 'dark') return { color: CHROME_PALETTE.nav.bg, symbolColor: CHROME_PALETTE.nav.text };
  return { color: background.default, symbolColor: text.secondary };
}

/** The colours of the system's caption buttons over whatever is drawn at the top of the window. */
export function titleBarThemeFor(
  owner: TitleBarOwner,
  palette: Colors,
  colorMode: ColorPreference,
): TitleBarTheme | undefined {
  const colors = colorsFor(owner, palette);
  // One colour in another notation is enough to give no theme at all.
  return Object.values(colors).every((color) => HEX6.test(color)) ? { ...colors, colorMode } : undefined;
}

export function useTitleBarSurface(owner: TitleBarOwner): void {
  const { palette } = useTheme();
  const { preference } = useColorMode();
  useEffect(() => {
    const theme = titleBarThemeFor(owner, palette, preference);
    // Without a theme nothing is sent, and the caption buttons keep their last colours.
    if (theme) setTitleBarTheme(theme);
  }, [owner, palette, preference]);
}
