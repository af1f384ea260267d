import type { TypographyVariant } from '@mui/material/styles';
import type { CSSProperties } from 'react';
import type { StatusColors } from './colors';
import type { ThemeTokens } from './named-colors';
import type { nav, print, TypeVariant } from './tokens';

/** What the window's theme holds beyond the toolkit's own, so that screens can name it. */
type OwnVariant = Exclude<TypeVariant, TypographyVariant>;
type OwnVariantStyles = Record<OwnVariant, CSSProperties>;
type OwnVariantFlags = Record<OwnVariant, true>;

type Tones = Partial<Record<50 | 100 | 200 | 700 | 800 | 900, string>>;

interface OwnPalette {
  tokens: ThemeTokens;
  nav: typeof nav;
  print: typeof print;
}

declare module '@mui/material/styles' {
  interface Palette extends OwnPalette {
    /** The surface of a data grid. */
    DataGrid: { bg: string };
  }
  interface PaletteOptions extends OwnPalette {}
  interface PaletteColor extends Tones, Pick<StatusColors, 'tint'> {}
  interface SimplePaletteColorOptions extends Tones, Pick<StatusColors, 'tint'> {}
  interface TypographyVariants extends OwnVariantStyles {
    fontFamilyMono: string;
  }
  interface TypographyVariantsOptions extends OwnVariantStyles {
    fontFamilyMono: string;
  }
}

declare module '@mui/material/Typography' {
  interface TypographyPropsVariantOverrides extends OwnVariantFlags {}
}

declare module '@mui/material/Button' {
  interface ButtonPropsVariantOverrides {
    destructive: true;
  }
}
