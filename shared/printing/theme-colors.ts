import { Queries } from '../settings/keys';
import { raw, type SettingReader, settingNumber } from '../settings/stored-settings';

export const V8_THEME_COLOR_SETTING = Queries.SETTING_TXN_PDF_THEME_COLOR;
export const V8_DOUBLE_COLOR_SETTING = Queries.SETTING_TXN_PDF_DOUBLE_THEME_COLOR;

const DEFAULT_THEME_COLOR = '#948FE3';

/** The swatches of the themes in one colour. Each is saved as it stands here, and compared without regard to case. */
export const V8_THEME_COLORS = [
  ...[DEFAULT_THEME_COLOR, '#097aa8', '#A3A3A3', '#737373', '#999965', '#5387EA', '#00B4F1', '#068708'],
  ...['#8EC430', '#61290E', '#7D1378', '#993365', '#933514', '#A84818', '#A643D1', '#CA0086'],
  ...['#DEAE66', '#D39F53', '#EB90D3', '#F9921C', '#C5060E', '#EB4618', '#4C1E0D', '#ffffff'],
] as const;

export const DOUBLE_THEME_COMBOS = [
  { id: 1, primary: '#232A33', secondary: '#E01B33' },
  { id: 2, primary: '#0B5EB1', secondary: '#FE941E' },
  { id: 3, primary: '#A51502', secondary: '#FE941E' },
  { id: 4, primary: '#2C3F51', secondary: '#2ECC71' },
  { id: 5, primary: '#192B56', secondary: '#9C88FF' },
] as const;

export function themeColorFromSettings(get: SettingReader): string {
  const color = raw(get, V8_THEME_COLOR_SETTING).trim() || raw(get, 'print_header_color').trim();
  return /^#[\da-f]{3,8}$/i.test(color) ? color : DEFAULT_THEME_COLOR;
}

export const doubleThemeColors = (get: SettingReader): (typeof DOUBLE_THEME_COMBOS)[number] =>
  DOUBLE_THEME_COMBOS.find(({ id }) => id === settingNumber(get, V8_DOUBLE_COLOR_SETTING)) ?? DOUBLE_THEME_COMBOS[0];

/** The colour of text on a bar in the theme's colour. */
export const textOnThemeColor = (color: string): string => (color === '#ffffff' ? 'black' : 'white');
