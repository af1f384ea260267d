import { escapeHtml } from '../../format/html';
import { MyDouble } from '../../format/my-double';
import type { SettingReader } from '../../settings/stored-settings';
import { documentTotal } from '../document-amounts';
import { printsAsChallan, txnTypeOf } from '../document-kinds';
import { type EscapedPrintData, escapeInvoiceData } from '../escaped-data';
import type { PrintPageSize } from '../page';
import type { InvoicePrintData } from '../print-data';
import { optionsOf, type PrintOptions } from '../print-options';
import { nl2br, printNumber } from '../print-text';
import { printTextSize, sizeRatio } from '../text-settings';
import { doubleThemeColors, textOnThemeColor } from '../theme-colors';

export interface V8ThemeContext {
  theme: number;
  color: string;
  pageSize: PrintPageSize;
  get: SettingReader;
}

const textSizeRatioFor = (get: SettingReader): number => sizeRatio(printTextSize(get));

export function themeTextSizeRatio(get: SettingReader, theme: number): number {
  const ratio = textSizeRatioFor(get);
  if (theme === 10) return ratio * 1.1;
  return theme >= 5 && theme <= 12 ? ratio * 0.8 : ratio;
}

export const money = (amount: unknown): string => MyDouble.getAmountWithDecimalAndCurrency(printNumber(amount));

const LONG_WORD = /\S{30,}/g;

/** A word as long as a link may break, or it pushes what stands beside it off the sheet. */
export const breakable = (html: string): string =>
  html.replace(LONG_WORD, (word) => `<span class="longWord">${word}</span>`);

/** Plain text as HTML, with its line breaks. */
export const multiline = (text: string | undefined): string => nl2br(breakable(escapeHtml(text)));

/** One copy of one document in one numbered theme: all that its sections are drawn from. */
export class V8Theme {
  /** The texts of the document, as HTML. */
  readonly d: EscapedPrintData;
  /** The document as it came: a text taken from here must be escaped. */
  readonly raw: InvoicePrintData;
  readonly options: PrintOptions;
  readonly theme: number;
  readonly color: string;
  /** What every size is multiplied by. */
  readonly r: number;
  readonly get: SettingReader;
  readonly txnType: number;
  readonly printDeliveryChallan: boolean;
  /** The copy whose box is ticked, 1 to 3, or 0. */
  readonly copy: number;
  /** The darker of theme 11's two colours; the other is `color`. */
  readonly primary: string;

  constructor(rawData: InvoicePrintData, { theme, color, get }: V8ThemeContext, copy = 0) {
    const pair = doubleThemeColors(get);
    this.d = escapeInvoiceData(rawData);
    this.raw = rawData;
    this.options = optionsOf(rawData);
    this.theme = theme;
    this.color = theme === 11 ? pair.secondary : color;
    this.r = themeTextSizeRatio(get, theme);
    this.get = get;
    this.txnType = txnTypeOf(rawData);
    this.printDeliveryChallan = printsAsChallan(rawData);
    this.copy = copy;
    this.primary = pair.primary;
  }

  get amountsShown(): boolean {
    return !this.options.hideAmounts;
  }

  get printedTotal(): number {
    return documentTotal(this.raw);
  }

  get isWhite(): boolean {
    return this.color === '#ffffff';
  }

  /** The theme's colour for text on white paper. */
  get ink(): string {
    return this.isWhite ? 'black' : this.color;
  }

  /** The style of a bar in the theme's colour. */
  get bar(): string {
    return `background-color:${this.color};color:${textOnThemeColor(this.color)}`;
  }

  px(size: number): string {
    return `${size * this.r}px`;
  }
}
