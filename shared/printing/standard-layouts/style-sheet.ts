/*
 * Assembles the CSS of a page from the shared rules, the rules of the chosen layout and the
 * settings. The first style tag holds the shared rules, then those of the layout, then the fitting
 * rules for narrow paper, and this order lets later ones override earlier ones of equal weight. A
 * second tag carries the zooms and the letterhead space, and is left out when there is nothing to
 * change. The text scale feeds both tags: it enlarges the page and also shrinks the room the
 * fitting rules reckon with.
 */
import type { SettingReader } from '../../settings/stored-settings';
import { PX_PER_MM, pageMm, pageSpecFromSettings } from '../page';
import {
  companyNameTextSize,
  DEFAULT_TEXT_SIZE,
  extraSpaceLines,
  nameRatio,
  printTextSize,
  sizeRatio,
} from '../text-settings';

/** Faded text is grey, not transparent: transparency makes a long PDF a third slower. */
const SHARED_RULES = `
* { box-sizing: border-box; }
body { margin: 0; font: 13px/1.4 'Segoe UI', Roboto, 'Noto Sans', Arial, sans-serif; color: #000000; print-color-adjust: exact; }
table { width: 100%; border-collapse: collapse; }
td { vertical-align: top; }
bdi { white-space: pre-line; overflow-wrap: anywhere; }
tr, header, .sums, .extras > *, [data-acknowledgement] { break-inside: avoid; }
.sheet, .extras, .logo, .copy-title { padding-inline: 40px; }
.sheet { padding-top: 8px; }
.copy + .copy { break-before: page; }
.copy-title { font-size: 11px; font-weight: 700; text-align: right; }
.logo { padding-top: 8px; }
.logo img { max-width: 240px; max-height: 70px; }
.split { display: flex; justify-content: space-between; gap: 16px; }
.split > * { min-width: 0; overflow-wrap: anywhere; }
.end { flex: none; max-width: 48%; text-align: right; }
[data-company-name], .title { font-weight: 700; line-height: 1.25; }
.parties { margin: 14px 0; overflow-wrap: anywhere; }
.heading { margin-bottom: 2px; color: #475569; font-size: 0.82em; font-weight: 700; letter-spacing: 0.5px; text-transform: uppercase; }
* + .heading, .ship-to { margin-top: 8px; font-weight: 700; }
.items { font-size: 0.92em; }
.items th, .items td { padding: 0.35em 0.5em; text-align: right; }
.items small { font-size: 0.85em; color: #555555; }
.items .idx { width: 40px; text-align: center; }
.items .name { width: 40%; min-width: 8em; text-align: left; overflow-wrap: anywhere; }
.items th.mrp, .items th.qty { width: 80px; }
.items th.unit { width: 60px; }
.items th.rate { width: 110px; }
.items th.disc, .items th.tax { width: 90px; }
.items th.amount { width: 120px; }
.items td.mrp, .items td.qty, .items td.rate, .items td.amount, .row > :last-child { white-space: nowrap; }
[data-totals] { float: right; width: 320px; max-width: 100%; margin: 8px 0 8px 16px; }
.row { display: flex; justify-content: space-between; gap: 12px; padding: 2px 0; overflow-wrap: anywhere; }
.grand { font-weight: 700; }
.note { display: flow-root; margin: 8px 0; }
.sums { display: flow-root; }
[data-tax-details] { margin: 8px 0; break-inside: avoid; }
[data-tax-details] td { padding: 1px 8px; border-bottom: 1px solid #E2E8F0; }
[data-footer-note] { margin-top: 12px; color: #475569; text-align: center; }
.extras { display: flex; flex-direction: column; gap: 8px; padding-top: 10px; font-size: 12px; overflow-wrap: anywhere; }
[data-payment-status] { align-self: flex-start; padding: 2px 10px; border: 2px solid; border-radius: 4px; font-weight: 700; letter-spacing: 1px; }
.paid { color: #166534; }
.partial { color: #92400E; }
.unpaid { color: #991B1B; }
.counts, [data-settled] { display: flex; gap: 24px; }
.counts { padding: 4px 10px; border: 1px solid #CBD5E1; }
[data-settled] { justify-content: flex-end; }
[data-payment-qr] > div { width: 110px; margin-top: 6px; }
.closing { display: flex; gap: 24px; break-before: avoid; }
.signature { align-self: flex-end; margin-left: auto; text-align: center; }
.signature img { max-width: 240px; max-height: 60px; }
.signature .blank { height: 50px; }
.signature .caption { min-width: 180px; padding-top: 4px; border-top: 1px solid; }
[data-acknowledgement] { margin: 18px 40px 0; padding-top: 10px; border-top: 1px dashed #475569; font-size: 12px; text-align: center; }
[data-acknowledgement] .issuer { margin-bottom: 6px; color: #0F172A; font-size: 15px; font-weight: 700; text-transform: uppercase; }
[data-acknowledgement] table { table-layout: fixed; text-align: left; overflow-wrap: anywhere; }
[data-acknowledgement] td + td { text-align: right; }
.seal { margin-top: 28px; }`;

/** With less room than this, in pixels, nine columns of items fit only without the indent, or in smaller type too. */
const ROOM_FOR_INDENT = 700;
/**
 * Below 700 the indent goes, and below 600 the type shrinks as well. The limits themselves still
 * count as enough room: exactly 600 loses the indent but keeps the type.
 */
const ROOM_FOR_FULL_TYPE = 600;

/**
 * The acknowledgement gets its indent from a margin rather than padding, so it needs a rule of its
 * own.
 */
const WITHOUT_INDENT = `
.sheet, .extras, .logo, .copy-title { padding-inline: 1px; }
[data-acknowledgement] { margin-inline: 0; }`;

/**
 * The table has its own pixel size, as its usual 0.92em of 11px would still be about 10.1px. The
 * totals box may take at most 60% of the width, so in 500px it is 300px wide instead of 320px.
 */
const SMALLER_TYPE = `
body, .extras, [data-acknowledgement] { font-size: 11px; }
.items { font-size: 9.5px; }
.items th, .items td { padding-inline: 3px; }
[data-totals] { max-width: 60%; }`;

/**
 * Five extra lines come to 100px of padding above each copy.
 */
const PIXELS_PER_EXTRA_LINE = 20;

/**
 * A scale within 0.001 of 1 gives no rule, so a rounding difference in the ratios doesn't add a
 * style tag to an ordinary page.
 */
const zoom = (selector: string, scale: number): string =>
  Math.abs(scale - 1) > 0.001 ? `${selector} { zoom: ${scale.toFixed(3)}; }` : '';

/**
 * The scale is relative to the default size, which therefore gives exactly 1 and leaves the page
 * as it is.
 */
const textScale = (get: SettingReader) => sizeRatio(printTextSize(get)) / sizeRatio(DEFAULT_TEXT_SIZE);

/** The text sizes and the room for a letterhead; nothing while they are the usual ones. */
function modernPageRules(get: SettingReader): string {
  // The company name lies inside a copy, so its zoom multiplies with the text scale: 1.2 for the
  // name within 1.25 for the text shows it at 1.5 times its usual size.
  const nameScale = nameRatio(companyNameTextSize(get)) / nameRatio(DEFAULT_TEXT_SIZE);
  // Every copy, and every document of a batch, begins on a sheet with the letterhead.
  const space = extraSpaceLines(get) * PIXELS_PER_EXTRA_LINE;
  const rules =
    // Not on the body, where the zoom of a compact page would take its place.
    zoom('.copy', textScale(get)) +
    zoom('[data-company-name]', nameScale) +
    (space ? `.copy { padding-top: ${space}px; }` : '');
  // An empty rule string is returned as it is, so no empty tag is written.
  return rules && `<style data-modern-print>${rules}</style>`;
}

/** The style of a layout, fitted to the paper, the text sizes and the letterhead of the settings. */
export function styleSheets(layoutRules: string, get: SettingReader): string {
  const page = pageSpecFromSettings(get);
  // Zoomed content has less room in its own pixels, hence the division. A printable width of 720px
  // keeps the full layout at scale 1, but at 1.25 it leaves 720 / 1.25 = 576px, and both fitting
  // rules apply. The margin counts twice, for left and right.
  const room = ((pageMm(page).width - 2 * page.marginMm) * PX_PER_MM) / textScale(get);
  const fitted = (room < ROOM_FOR_INDENT ? WITHOUT_INDENT : '') + (room < ROOM_FOR_FULL_TYPE ? SMALLER_TYPE : '');
  return `<style>${SHARED_RULES}${layoutRules}${fitted}\n</style>${modernPageRules(get)}`;
}
