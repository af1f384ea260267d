export type ResolvedMode = 'light' | 'dark';

export interface StatusColors {
  main: string;
  light: string;
  dark: string;
  /** Text drawn on `main`. */
  contrastText: string;
  /** A pale or deep surface of the role: chips, selected rows, icon wells. */
  tint: string;
}

export type StatusRole = 'primary' | 'secondary' | 'success' | 'error' | 'warning' | 'info';

export interface ModeColors extends Record<StatusRole, StatusColors> {
  canvas: string;
  paper: string;
  raised: string;
  subtle: string;
  divider: string;
  outline: string;
  textPrimary: string;
  textSecondary: string;
  textDisabled: string;
  brand: string;
  focusRing: string;
  hover: string;
  selected: string;
  tooltipBg: string;
  /** Series colours, in order. */
  chart: readonly [string, string, string, string, string];
  /** One step for each ageing bucket, in order. */
  sequentialBlue: readonly [string, string, string, string, string];
  purchaseTint: string;
}

const BRAND_BLUE = '#1789FC';

export const lightColors: ModeColors = {
  canvas: '#f5f6f8',
  paper: '#ffffff',
  raised: '#ffffff',
  subtle: '#f0f2f5',
  divider: '#e0e3e7',
  outline: '#7d8799',
  textPrimary: '#1a1d23',
  textSecondary: '#5b6779',
  textDisabled: '#94a3b8',
  brand: BRAND_BLUE,
  focusRing: BRAND_BLUE,
  hover: 'rgba(0, 0, 0, 0.04)',
  selected: 'rgba(13, 110, 204, 0.08)',
  tooltipBg: '#2b313c',
  chart: [BRAND_BLUE, '#7c3aed', '#c2700a', '#0a7c59', '#d01733'],
  sequentialBlue: ['#3987e5', '#2a6fc4', '#1f5aa3', '#164682', '#0d3361'],
  purchaseTint: '#ede7f6',
  primary: { main: '#0d6ecc', light: BRAND_BLUE, dark: '#0b5fb0', contrastText: '#ffffff', tint: '#e8f4ff' },
  secondary: { main: '#0044ff', light: '#3366ff', dark: '#002db3', contrastText: '#ffffff', tint: '#e8eeff' },
  success: { main: '#0a7c59', light: '#34d399', dark: '#065f44', contrastText: '#ffffff', tint: '#e8f5e9' },
  error: { main: '#d01733', light: '#f05070', dark: '#a81228', contrastText: '#ffffff', tint: '#ffebee' },
  warning: { main: '#b25108', light: '#f59e0b', dark: '#8c4106', contrastText: '#ffffff', tint: '#fff3e0' },
  info: { main: '#0369a1', light: '#38bdf8', dark: '#024c77', contrastText: '#ffffff', tint: '#e3f2fd' },
};

export const darkColors: ModeColors = {
  canvas: '#0f1117',
  paper: '#1a1d24',
  raised: '#1e2230',
  subtle: '#12151c',
  divider: '#2a2f3d',
  outline: '#7c8598',
  textPrimary: '#e2e8f0',
  textSecondary: '#94a3b8',
  textDisabled: '#6b7487',
  brand: BRAND_BLUE,
  focusRing: '#4da6ff',
  hover: 'rgba(255, 255, 255, 0.08)',
  selected: 'rgba(77, 166, 255, 0.16)',
  tooltipBg: '#3d4457',
  chart: ['#4da6ff', '#a78bfa', '#fbbf24', '#34d399', '#f87171'],
  sequentialBlue: ['#2a6cc0', '#3d84d9', '#5f9ce6', '#8ab8ef', '#b7d3f6'],
  purchaseTint: '#2e1065',
  primary: { main: '#4da6ff', light: '#9acbfe', dark: '#7ab9ff', contrastText: '#0f1117', tint: '#1e293b' },
  secondary: { main: '#7c9cff', light: '#a5bbff', dark: '#5b7fff', contrastText: '#0f1117', tint: '#1e2547' },
  success: { main: '#34d399', light: '#6ee7b7', dark: '#10b981', contrastText: '#0f1117', tint: '#064e3b' },
  error: { main: '#f87171', light: '#fca5a5', dark: '#ef4444', contrastText: '#0f1117', tint: '#450a0a' },
  warning: { main: '#fbbf24', light: '#fcd34d', dark: '#f59e0b', contrastText: '#0f1117', tint: '#451a03' },
  info: { main: '#38bdf8', light: '#7dd3fc', dark: '#0ea5e9', contrastText: '#0f1117', tint: '#0c2d48' },
};

export const modeColors = (mode: string): ModeColors => (mode === 'dark' ? darkColors : lightColors);

/** The left navigation and the business set-up page: dark in both modes. */
export const nav = {
  bg: '#212934',
  activeBg: '#12181F',
  /** An accent, never body text on white. */
  accent: '#08BD7C',
  text: '#ffffff',
  textSoft: 'rgba(255, 255, 255, 0.85)',
  textMuted: 'rgba(255, 255, 255, 0.7)',
  hover: 'rgba(255, 255, 255, 0.06)',
  pressed: 'rgba(255, 255, 255, 0.10)',
  divider: 'rgba(255, 255, 255, 0.08)',
  focusRing: '#4da6ff',
  bannerStart: '#0d6ecc',
  bannerEnd: '#0a5aa3',
} as const;

/** The caption-button colours of a dark full-window strip. */
export const CHROME_PALETTE = { nav: { bg: '#212934', text: '#e2e8f0' } } as const;

/** Documents drawn inside the window: paper stays white in dark mode. */
export const print = {
  paper: '#ffffff',
  ink: '#000000',
  muted: '#555555',
  rule: '#e0e0e0',
  ruleStrong: '#000000',
  sheetOutline: '#999999',
} as const;

export const shadow = {
  light: {
    card: 'none',
    menu: '0 4px 16px rgba(16, 24, 40, 0.12), 0 1px 3px rgba(16, 24, 40, 0.08)',
    dialog: '0 12px 32px rgba(16, 24, 40, 0.18)',
  },
  dark: {
    card: 'none',
    menu: '0 4px 16px rgba(0, 0, 0, 0.5)',
    dialog: '0 12px 32px rgba(0, 0, 0, 0.6)',
  },
} as const;

/** Mixes a "#rrggbb" colour with white, in a proportion from 0 to 1. */
export function mixWithWhite(color: string, proportion: number): string {
  const channels = [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16));
  const mixed = channels.map((channel) => Math.round(channel * (1 - proportion) + 255 * proportion));
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;
}
