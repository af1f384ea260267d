import { TITLE_BAR_HEIGHT } from '@shared/title-bar';
import type { CSSProperties } from 'react';
import type { ModeColors } from './colors';

export * from './colors';

/** Every piece of window chrome: the title bar and the navigation's company header. */
const WINDOW_CHROME_HEIGHT = TITLE_BAR_HEIGHT;
const MAC_TRAFFIC_LIGHT_INSET = 76;
const MAC_TRAFFIC_LIGHTS_INSET = `${MAC_TRAFFIC_LIGHT_INSET}px`;
/** What the system's caption buttons cover at the right edge: nothing when the shell reports no title-bar area. */
const CAPTION_BUTTONS_INSET = '(100vw - env(titlebar-area-x, 0px) - env(titlebar-area-width, 100vw))';

/** Pixels. 12 px is reached only through `sp.sm`. */
export const space = { xxs: 4, xs: 8, md: 16, lg: 24, xl: 32 } as const;
/** Units of the theme's 8 px step. */
export const sp = { xxs: 0.5, xs: 1, sm: 1.5, md: 2, lg: 3, xl: 4 } as const;

export const radius = { control: 4, menu: 6, surface: 8, dialog: 12 } as const;
/** The radii as lengths: a bare number in a style would be taken as a multiple of the theme's base radius. */
export const radiusSx = { control: '4px', menu: '6px', surface: '8px', dialog: '12px', pill: '999px' } as const;

export const heights = {
  shell: WINDOW_CHROME_HEIGHT,
  bar: 40,
  control: 32,
  compact: 28,
  row: 36,
  gridHeader: 40,
  pager: 32,
  actionBar: 52,
} as const;

export const titleBar = {
  pillMaxWidth: 480,
  pillMinWidth: 160,
  newButtonCompact: 48,
  gap: 8,
  gapTight: 4,
  padding: 8,
  inactiveOpacity: 0.6,
} as const;

export const fieldWidth = { xs: 96, sm: 130, md: 160, lg: 220 } as const;

export const font = {
  family: "'Roboto Variable', Roboto, 'Segoe UI', system-ui, -apple-system, Arial, 'Noto Sans Arabic', sans-serif",
  mono: "ui-monospace, 'Cascadia Mono', Consolas, 'SF Mono', Menlo, monospace",
} as const;

export const weight = { regular: 400, medium: 500, bold: 600 } as const;

interface TypeEntry {
  size: number;
  weight: number;
  line: number;
  spacing?: string;
  /** Figures of equal width. */
  tabular?: boolean;
  mono?: boolean;
}

const entry = (size: number, fontWeight: number, line: number, flags?: Partial<TypeEntry>): TypeEntry => ({
  size,
  weight: fontWeight,
  line,
  ...flags,
});

export const type = {
  pageTitle: entry(16, 600, 24),
  sectionTitle: entry(14, 600, 20),
  detailTitle: entry(20, 600, 28),
  body1: entry(14, 400, 20),
  body2: entry(13, 400, 18),
  caption: entry(12, 400, 16),
  overline: entry(11, 600, 16, { spacing: '0.02em' }),
  tableHeader: entry(12, 600, 16),
  amount: entry(13, 500, 20, { tabular: true }),
  total: entry(14, 700, 20, { tabular: true }),
  kpi: entry(20, 700, 28, { tabular: true }),
  mono: entry(13, 400, 20, { mono: true }),
  button: entry(13, 500, 20),
  h1: entry(32, 600, 40),
  h2: entry(28, 600, 36),
  h3: entry(24, 600, 32),
  h4: entry(24, 600, 32),
  h5: entry(20, 600, 28),
  h6: entry(16, 600, 24),
  subtitle1: entry(15, 500, 22),
  subtitle2: entry(14, 500, 20),
  label: entry(12, 500, 16, { spacing: '0.01em' }),
  numeric: entry(14, 400, 20, { tabular: true }),
  secondary: entry(13, 400, 18),
} as const satisfies Record<string, TypeEntry>;

export type TypeVariant = keyof typeof type;

/** A font size in pixels as root units. */
export const rem = (px: number): string => `${px / 16}rem`;

/** The text attributes of one entry of `type`, with `extra` laid over them. */
export const typeStyle = (of: TypeEntry, extra?: CSSProperties) => ({
  fontSize: rem(of.size),
  fontWeight: of.weight,
  lineHeight: `${of.line}px`,
  ...(of.spacing && { letterSpacing: of.spacing }),
  ...(of.tabular && { fontVariantNumeric: 'tabular-nums' }),
  ...(of.mono && { fontFamily: font.mono }),
  ...extra,
});

export const tableHeaderStyle = (colors: ModeColors) => typeStyle(type.tableHeader, { color: colors.textSecondary });

/** Marks an element that is part of the window's title bar: it drags the window. */
export const TITLE_BAR_CLASS = 'borvik-titlebar';
/** Marks an element inside the title bar that must stay clickable. */
export const NO_DRAG_CLASS = 'borvik-no-drag';
/** Marks a one-line alert strip. */
export const ALERT_DENSE_CLASS = 'BorvikAlert-dense';
/** The measured height of the application frame's top block, absent without the frame. */
export const SHELL_TOP_VAR = '--borvik-shell-top';
/** The height that the full-window title strip takes from a page, absent without the strip. */
export const CHROME_TOP_VAR = '--borvik-chrome-top';
export const CHROME_TOP_PAD = `var(${CHROME_TOP_VAR}, 0px)`;

/** A high-contrast setting takes away every background, every shadow and the colours of texts. */
export const FORCED_COLORS = '@media (forced-colors: active)';

export type Platform = 'mac' | 'windows' | 'linux';

/** The padding at the left of a title bar. */
export const leadingInset = (platform: Platform, fullScreen: boolean): string =>
  platform === 'mac' && !fullScreen ? MAC_TRAFFIC_LIGHTS_INSET : `${titleBar.padding}px`;

/** The padding at the right of a title bar. */
export const trailingInset = (platform: Platform): string =>
  platform === 'mac' ? `${titleBar.padding}px` : `calc(${titleBar.padding}px + ${CAPTION_BUTTONS_INSET})`;

/** The top padding of a full-window page. */
export const chromeTopPad = (px: number): string => `calc(${CHROME_TOP_PAD} + ${px}px)`;

/** For icons that point along the line of reading, such as an arrow back. */
export const MIRROR_IN_RTL_SX = { '[dir="rtl"] &': { transform: 'scaleX(-1)' } } as const;
