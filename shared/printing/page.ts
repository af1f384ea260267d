/*
 * Reads the paper settings and turns them into the page rules of a printed document.
 * `pageSpecFromSettings` makes a `PageSpec` with a usable value for each field, whatever is
 * stored, and `withPageCss` writes that into the document's head. The size lives under two
 * settings, a newer one with names and an older one with codes; `printPageSize` and `pageSizeRows`
 * are the reading and writing sides and must agree on them.
 */
import { Queries } from '../settings/keys';
import { isOne, raw, type SettingReader } from '../settings/stored-settings';
import { appendToHead } from './html-page';

/** Width and height in millimetres, upright. */
const PAGE_MM = {
  A4: [210, 297],
  A5: [148, 210],
  Letter: [215.9, 279.4],
  Legal: [215.9, 355.6],
} as const satisfies Record<string, readonly [width: number, height: number]>;

/**
 * CSS counts 96 pixels to an inch of 25.4 mm, so an A4 width of 210 mm is about 794 pixels.
 */
export const PX_PER_MM = 96 / 25.4;

export type PrintPageSize = keyof typeof PAGE_MM;
/**
 * Taken from the same table as the type, so a new size is added in one place.
 */
export const PRINT_PAGE_SIZES = Object.keys(PAGE_MM) as readonly PrintPageSize[];

const PAGE_SETTING_KEYS = {
  size: 'print_page_size',
  olderSize: Queries.SETTING_PRINT_PAGE_SIZE,
  orientation: 'print_page_orientation',
  margin: 'print_page_margin',
  compact: 'print_compact_mode',
} as const;

const MARGIN_MM = new Map([
  ['narrow', 5],
  ['normal', 10],
  ['wide', 20],
]);

/** The sheet of a printed document. */
export interface PageSpec {
  size: PrintPageSize;
  landscape: boolean;
  /** The same on all four sides. */
  marginMm: number;
  /** Tighter spacing. */
  compact: boolean;
}

export function printPageSize(setting: SettingReader): PrintPageSize {
  // Matches exact names only, so a missing or unknown value falls through to the older setting.
  // There '2' means A5, even with spaces around it, and anything else means A4.
  const size = PRINT_PAGE_SIZES.find((name) => name === setting(PAGE_SETTING_KEYS.size));
  return size ?? (raw(setting, PAGE_SETTING_KEYS.olderSize).trim() === '2' ? 'A5' : 'A4');
}

const OLDER_SIZE_CODES: Partial<Record<PrintPageSize, string>> = { A4: '1', A5: '2' };

/** The settings that choose a paper size. */
export function pageSizeRows(size: PrintPageSize): Record<string, string> {
  // Letter and Legal have no older code. Spreading undefined adds nothing, so for them the older
  // setting is left out of the result; the newer one is read first and still decides.
  const code = OLDER_SIZE_CODES[size];
  return { [PAGE_SETTING_KEYS.size]: size, ...(code && { [PAGE_SETTING_KEYS.olderSize]: code }) };
}

export const pageSpecFromSettings = (setting: SettingReader): PageSpec => ({
  size: printPageSize(setting),
  landscape: setting(PAGE_SETTING_KEYS.orientation) === 'landscape',
  marginMm: MARGIN_MM.get(raw(setting, PAGE_SETTING_KEYS.margin)) ?? 10,
  compact: isOne(setting, PAGE_SETTING_KEYS.compact),
});

/** The page as it lies before the reader. */
export function pageMm({ size, landscape }: PageSpec): { width: number; height: number } {
  // The table holds upright sizes, so landscape swaps them: A5 becomes 210 by 148.
  const [short, long] = PAGE_MM[size];
  return landscape ? { width: long, height: short } : { width: short, height: long };
}

/**
 * The paddings need `!important` to beat those that the themes write inline on their cells.
 */
const COMPACT = `
body { zoom: 0.88; }
td, th { padding-top: 2px !important; padding-bottom: 2px !important; }
p { margin-top: 0 !important; margin-bottom: 0 !important; }`;

/** The page rules of a document: its paper, and on the screen one sheet that looks like it. */
function pageCss(page: PageSpec): string {
  const { size, landscape, marginMm, compact } = page;
  // On the screen the margin becomes padding inside the sheet's width: A4 with 10 mm margins stays
  // 210 mm wide and leaves 190 mm for the content, as on paper.
  const { width, height } = pageMm(page);
  return `<style data-print-page="${size}${landscape ? '-landscape' : ''}">
@page { size: ${size} ${landscape ? 'landscape' : 'portrait'}; margin: ${marginMm}mm; }
@media screen {
  html { box-sizing: border-box; width: ${width}mm; min-height: ${height}mm; margin: 0; padding: ${marginMm}mm; background: #ffffff; }
}${compact ? COMPACT : ''}
</style>`;
}

export const withPageCss = (html: string, page: PageSpec): string => appendToHead(html, pageCss(page));
