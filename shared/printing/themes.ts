import { Queries } from '../settings/keys';
import { raw, type SettingReader, settingNumber } from '../settings/stored-settings';

export const MODERN_LAYOUTS = ['modern', 'classic', 'stylish', 'compact'] as const;
export type ModernLayout = (typeof MODERN_LAYOUTS)[number];

/** A numbered theme, drawn in one colour or in a pair, or a standard layout with colours of its own. */
export type InvoiceTheme = {
  id: string;
  label: string;
} & (
  | { family: 'v8'; v8Id: number; colour: 'single' | 'double' }
  | { family: 'modern'; layout: ModernLayout; colour: 'none' }
);

const numbered = (v8Id: number, label: string, colour: 'single' | 'double' = 'single'): InvoiceTheme => ({
  id: `v8:${v8Id}`,
  family: 'v8',
  v8Id,
  label,
  colour,
});

const standard = (layout: ModernLayout, label: string): InvoiceTheme => ({
  id: `modern:${layout}`,
  family: 'modern',
  layout,
  label,
  colour: 'none',
});

/** In the order of every theme menu. */
export const INVOICE_THEMES: readonly InvoiceTheme[] = [
  numbered(10, 'GST Theme 1'),
  numbered(7, 'GST Theme 2'),
  numbered(9, 'GST Theme 3'),
  numbered(5, 'GST Theme 4'),
  numbered(6, 'GST Theme 5'),
  numbered(8, 'GST Theme 6'),
  numbered(11, 'Double Divine', 'double'),
  numbered(12, 'French Elite'),
  numbered(1, 'Theme 1'),
  numbered(2, 'Theme 2'),
  numbered(3, 'Theme 3'),
  numbered(4, 'Theme 4'),
  standard('modern', 'Dazero Corporate'),
  standard('classic', 'Classic Standard'),
  standard('stylish', 'Stylish Dual-Tone'),
  standard('compact', 'Compact Minimal'),
];

/** For settings that name no usable theme. A new company has one stored. */
const DEFAULT_THEME_ID = 'v8:1';

export const THEME_SETTING = 'invoice_theme';
export const V8_THEME_SETTING = Queries.SETTING_TXN_PDF_THEME;

/** What an older settings screen called the layouts. */
const LEGACY_TEMPLATE = new Map<string, ModernLayout>([
  ['theme1', 'classic'],
  ['theme2', 'modern'],
  ['theme3', 'compact'],
  ['theme4', 'stylish'],
]);

export const themeEntry = (id: string | null | undefined): InvoiceTheme | undefined =>
  INVOICE_THEMES.find((theme) => theme.id === id);

const v8ThemeEntry = (number: number): InvoiceTheme | undefined => themeEntry(`v8:${number}`);

/** A request may name a theme by its id or by its layout. */
export const asThemeId = (value: string | null | undefined): string | undefined =>
  (themeEntry(value) ?? themeEntry(`modern:${value}`))?.id;

export function themeFromSettings(get: SettingReader): string {
  const chosen = raw(get, THEME_SETTING).trim();
  const layout = themeEntry(`modern:${LEGACY_TEMPLATE.get(chosen) ?? chosen}`);
  return (layout ?? v8ThemeEntry(settingNumber(get, V8_THEME_SETTING)))?.id ?? DEFAULT_THEME_ID;
}

/** The settings that choose a theme. A layout leaves the last numbered theme stored, to come back to. */
export function themeRows(id: string): Record<string, string> {
  const theme = themeEntry(id);
  if (!theme) return {};
  return theme.family === 'v8'
    ? { [V8_THEME_SETTING]: String(theme.v8Id), [THEME_SETTING]: 'v8' }
    : { [THEME_SETTING]: theme.layout };
}

type Translate = (key: string, options: { defaultValue: string }) => string;

/** A theme's name in the language in force; `translate` looks into the texts of the settings. */
export const themeLabel = (translate: Translate, theme: InvoiceTheme | undefined): string =>
  theme ? translate(`themes.${theme.id.replace(/[^a-z\d]/gi, '_')}`, { defaultValue: theme.label }) : '';
