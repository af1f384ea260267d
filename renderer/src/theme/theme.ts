import { createTheme, type Direction, type Shadows, type Theme } from '@mui/material/styles';
import type {} from '@mui/x-data-grid/themeAugmentation';
import type {} from '@mui/x-date-pickers/themeAugmentation';
import type {} from './augment';
import { controls } from './controls';
import { themeTokens } from './named-colors';
import {
  font,
  type ModeColors,
  mixWithWhite,
  modeColors,
  nav,
  print,
  type ResolvedMode,
  radius,
  type StatusRole,
  shadow,
  space,
  type TypeVariant,
  tableHeaderStyle,
  type,
  typeStyle,
  weight,
} from './tokens';

/** The steps of each status role beyond its five colours; step 50 is the role's tint. */
const tones = {
  light: {
    primary: { 100: '#c3dffe', 200: '#9acbfe', 700: '#0d6ecc', 800: '#0a5aa3', 900: '#073f75' },
    secondary: {},
    error: { 100: '#fac5cc', 200: '#f69dab', 700: '#b80d27' },
    success: { 100: '#bdf2e0', 200: '#90e9ca', 700: '#06714f' },
    warning: { 100: '#ffeabc', 200: '#ffda8f', 700: '#a14a08' },
    info: { 100: '#b8e6fd', 200: '#8dd5fb', 700: '#025d8f' },
  },
  dark: {
    primary: { 100: '#1e3a5f', 200: '#274b78', 700: '#9acbfe', 800: '#c3dffe', 900: '#e8f4ff' },
    secondary: {},
    error: { 100: '#7f1d1d', 200: '#991b1b', 700: '#fca5a5' },
    success: { 100: '#065f46', 200: '#047857', 700: '#6ee7b7' },
    warning: { 100: '#78350f', 200: '#92400e', 700: '#fcd34d' },
    info: { 100: '#075985', 200: '#0369a1', 700: '#7dd3fc' },
  },
} as const;

/** Levels 3 to 8 are the shadow of menus, 9 to 24 that of dialogs. */
export function buildShadows(mode: ResolvedMode): Shadows {
  const { menu, dialog } = shadow[mode];
  const low =
    mode === 'dark'
      ? ['0 1px 3px rgba(0, 0, 0, 0.5)', '0 1px 4px rgba(0, 0, 0, 0.45)']
      : ['0 1px 3px rgba(16, 24, 40, 0.25), 0 1px 1px rgba(16, 24, 40, 0.14)', '0 1px 4px rgba(16, 24, 40, 0.08)'];
  return ['none', ...low, ...Array(6).fill(menu), ...Array(16).fill(dialog)] as Shadows;
}

function typography(colors: ModeColors) {
  const variants = Object.fromEntries(
    Object.entries(type).map(([name, entry]) => [name, { fontFamily: font.family, ...typeStyle(entry) }]),
  ) as Record<TypeVariant, ReturnType<typeof typeStyle>>;
  return {
    ...variants,
    pageTitle: { ...variants.pageTitle, color: colors.textPrimary },
    sectionTitle: { ...variants.sectionTitle, color: colors.textPrimary },
    secondary: { ...variants.secondary, color: colors.textSecondary },
    tableHeader: { ...variants.tableHeader, ...tableHeaderStyle(colors) },
    overline: { ...variants.overline, textTransform: 'none' as const },
    button: { ...variants.button, textTransform: 'none' as const },
    fontFamily: font.family,
    fontFamilyMono: font.mono,
    fontSize: 14,
    fontWeightRegular: weight.regular,
    fontWeightMedium: weight.medium,
    fontWeightBold: weight.bold,
  };
}

export function buildTheme(mode: ResolvedMode, direction: Direction = 'ltr'): Theme {
  const colors = modeColors(mode);
  const dark = mode === 'dark';
  const role = (name: StatusRole) => ({ ...colors[name], 50: colors[name].tint, ...tones[mode][name] });
  return createTheme({
    // Or a dialog that is no longer seen would stay in the way for as long as its fading takes.
    motion: { reducedMotion: 'system' },
    direction,
    palette: {
      mode,
      tokens: themeTokens(mode),
      nav,
      print,
      primary: role('primary'),
      secondary: role('secondary'),
      error: role('error'),
      success: role('success'),
      warning: role('warning'),
      info: role('info'),
      background: { default: colors.canvas, paper: colors.paper },
      DataGrid: { bg: dark ? mixWithWhite(colors.paper, 0.05) : colors.paper },
      divider: colors.divider,
      text: { primary: colors.textPrimary, secondary: colors.textSecondary, disabled: colors.textDisabled },
      action: {
        active: colors.textSecondary,
        hover: colors.hover,
        selected: colors.selected,
        hoverOpacity: dark ? 0.08 : 0.04,
        selectedOpacity: dark ? 0.16 : 0.08,
        focusOpacity: 0.12,
      },
    },
    typography: typography(colors),
    focusVisible: { outlineColor: colors.focusRing },
    shape: { borderRadius: radius.control },
    spacing: space.xs,
    shadows: buildShadows(mode),
    // Above the dialogs and below every list, menu and calendar: a toast never covers what the user has just opened.
    zIndex: { snackbar: 1299 },
    components: controls(mode),
  });
}
