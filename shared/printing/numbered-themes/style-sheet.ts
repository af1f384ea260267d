/*
 * Builds the style element behind the class names used in the numbered themes' HTML.
 * `v8StyleSheet` makes two scaling functions, one for general sizes and one for the company name,
 * and hands them to the parts that need them. The parts are then joined into one string: shared
 * rules, theme 10, the premium themes and the footer band. No theme number comes in, so the rules
 * of themes that are not being printed are there too. The order of the parts counts, because some
 * theme rules win over the shared ones merely by standing later.
 */
import type { SettingReader } from '../../settings/stored-settings';
import type { PrintPageSize } from '../page';
import { companyNameTextSize, nameRatio } from '../text-settings';

/** The class of the block that holds one copy. */
export const COPY_CLASS = 'pdfTransactionHTMLView';

/**
 * Turns a size in the design's own pixels into a scaled CSS length. Two of these exist, so that
 * the company name can grow without the rest of the text.
 */
type Sized = (size: number) => string;

/**
 * Rules that begin with this reach only inside a copy; those without it hold for the whole page.
 * The extra class also gives them more weight than a lone class has, which is why
 * `.theme10TxnHeaderTextSize` needs `!important` against the font size set for cells.
 */
const IN = `.${COPY_CLASS}`;

/** A page of its own has no document type and a joined one has, so nothing is left to the defaults of either mode. */
const general = (px: Sized, namePx: Sized) => `
${IN} { font-family: Segoe, 'Segoe UI', Calibri, Candara, Optima, Arial, sans-serif; font-size: ${px(16)}; }
${IN} table { border-collapse: collapse; color: inherit; font-weight: normal; text-align: left; }
${IN} td, ${IN} th { box-sizing: border-box; padding: ${px(5)}; font-size: ${px(16)}; }
${IN} p { margin: 0; padding: ${px(2)}; font-size: ${px(16)}; }
${IN} img, ${IN} svg { vertical-align: middle; }
${IN} .marginBottom0 { margin-bottom: 0 !important; }
${IN} .ackPdfMarginBottom7 { margin-bottom: 7px !important; }
${IN} .textUppercase { text-transform: uppercase; }
${IN} .borderBottomForTxn { border-bottom: 1px solid gray; }
${IN} .borderTopForTxn { border-top: 1px solid gray; }
${IN} .borderLeftForTxn { border-left: 1px solid gray; }
${IN} .borderRightForTxn { border-right: 1px solid gray; }
${IN} .borderColorGrey { border-color: gray; }
${IN} .paddingLeft { padding-left: ${px(5)} !important; }
${IN} .boldText { font-weight: bold; }
${IN} .copyPrintNumberClass { padding: ${px(2.5)}; padding-right: 0; font-size: ${px(10)}; }
${IN} .normalTextSize { font-size: ${px(13)}; }
${IN} .bigTextSize { font-size: ${px(15)}; }
${IN} .largerTextSize { font-size: ${px(18)}; }
${IN} .biggerTextSize { font-size: ${px(21)}; }
${IN} .extraLargeTextSize { font-size: ${px(24)}; }
${IN} .companyNameHeaderTextSize { font-size: ${namePx(24)}; }
${IN} .noPadding { padding: 0 !important; }
${IN} .topPadding { padding-top: ${px(5)}; }
${IN} .partyAddressPadding { margin: 0; padding: ${px(3)} ${px(50)}; }
.copyPrintNumberCheckBoxClass { padding: 0 ${px(4)} !important; }
.txnItemTableForPrint tr, .onOnePage { page-break-inside: avoid; }
.txnItemTableForPrint thead { display: table-header-group; }
[data-footer-note] { page-break-before: avoid; }
.withTheRest { page-break-before: avoid; }
.noWrap, .taxDetails td { white-space: nowrap; }
.whole { display: inline-block; }
.longWord { overflow-wrap: anywhere; }
.txnItemTableForPrint p { min-width: 9em; overflow-wrap: break-word; }
.page-break { page-break-after: always; }`;

/**
 * The cell padding here has the same weight as the shared padding for `td` and `th`, one class and
 * one element each, so it wins only while this part follows `general`. Themes 11 and 12 use
 * `theme10amountSection` as well.
 */
const theme10 = (px: Sized) => `
.theme10ItemTablePadding td, .theme10ItemTablePadding th { padding: ${px(8)} ${px(5)}; }
.theme10BoxStyle { background-color: #F7F7F7 !important; color: #747474 !important; }
.theme10BoxHeading { color: #747474 !important; }
.theme10TxnHeaderTextSize { font-size: ${px(27)} !important; }
.theme10SectionPadding { margin-bottom: ${px(18)} !important; }
.theme10amountSection { margin-bottom: ${px(10)} !important; }
.theme10BorderColor { border-color: #DDDDDD !important; }`;

/**
 * Takes only the name scale, since the header is the one size here that changes; borders and
 * corner radii stay fixed.
 */
const premium = (namePx: Sized) => `
.premiumThemeHeader { font-size: ${namePx(32)} !important; }
.theme12ItemTable, .theme12ItemTable th, .theme12ItemTable td { border: 1px solid gainsboro !important; }
.theme12ItemTable tr:first-child > :first-child { border: 0 !important; }
.theme11ItemTable th, .theme11ItemTable td { border: 1px solid gainsboro !important; }
.theme11ItemTable th:first-child { border: 0 !important; border-top-left-radius: 12px; }
.theme11ItemTable th:last-child { border: 0 !important; border-top-right-radius: 12px; }
.theme11lastRow td:first-child { border: 0 !important; border-bottom-left-radius: 12px; }`;

/** Every band is painted on every sheet. With one for each of 500 joined documents the PDF would never be finished. */
const BAND = `
.brandingDummyFooterForSpacing { height: 45px; }
.brandingFooter { position: fixed; bottom: 0; left: 8px; right: 8px; height: 45px; }
.print-center-page + .print-center-page .brandingFooter, ${IN} + ${IN} .brandingFooter { display: none; }
@media screen { .hideOnScreen { display: none; } }`;

export function v8StyleSheet(get: SettingReader, pageSize: PrintPageSize, ratio: number): string {
  // A ratio of 0 or NaN counts as 1; otherwise text would vanish or the lengths would be invalid
  // CSS.
  const r = ratio || 1;
  const px: Sized = (size) => `${size * r}px`;
  const companyNameSizeRatio = nameRatio(companyNameTextSize(get));
  // Both factors apply: with a ratio of 0.8 and a name ratio of 1.25, a size of 24 becomes 24px
  // again, while `px(24)` gives about 19.2px.
  const namePx: Sized = (size) => `${size * r * companyNameSizeRatio}px`;
  // Only A5 gets a page size here. `print-color-adjust: exact` asks the browser to keep coloured
  // bars and boxes that it might otherwise drop to save ink.
  return `<style>${pageSize === 'A5' ? '@page { size: A5; }' : ''}
@media print { body { print-color-adjust: exact; } }${general(px, namePx)}${theme10(px)}${premium(namePx)}${BAND}
</style>`;
}
