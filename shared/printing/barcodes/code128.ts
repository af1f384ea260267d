/*
 * Turns a text into a Code 128 barcode, drawn as an SVG string. The text becomes symbol values
 * framed by start, check and stop; each value is looked up as a run of widths, and one pass over
 * all widths places the bars. The readable text goes below them, escaped, since it ends up in
 * markup.
 */
import { escapeHtml } from '../../format/html';
import { roundOffToDecimal } from '../../format/my-double';

/** The widths of each symbol's bars and spaces in modules, by its value (ISO/IEC 15417). A symbol begins with a bar. */
const CODE128_PATTERNS = `
212222 222122 222221 121223 121322 131222 122213 122312 132212 221213
221312 231212 112232 122132 122231 113222 123122 123221 223211 221132
221231 213212 223112 312131 311222 321122 321221 312212 322112 322211
212123 212321 232121 111323 131123 131321 112313 132113 132311 211313
231113 231311 112133 112331 132131 113123 113321 133121 313121 211331
231131 213113 213311 213131 311123 311321 331121 312113 312311 332111
314111 221411 431111 111224 111422 121124 121421 141122 141221 112214
112412 122114 122411 142112 142211 241211 221114 413111 241112 134111
111242 121142 121241 114212 124112 124211 411212 421112 421211 212141
214121 412121 111143 111341 131141 114113 114311 411113 411311 113141
114131 311141 411131 211412 211214 211232 2331112`
  .trim()
  .split(/\s+/);

const START_CODE_B = 104;
const STOP_CODE = 106;

/** Code set B has the characters 32 to 127; any other is drawn as a space. */
function symbolValues(code: string): number[] {
  // Splitting by UTF-16 units turns a character beyond the basic plane into two spaces.
  const data = code
    .split('')
    .map((unit) => unit.charCodeAt(0) - 32)
    .map((value) => (value >= 0 && value <= 95 ? value : 0));
  // The start value counts once and each character by its position from 1. For ABC: 104 + 33 + 2 *
  // 34 + 3 * 35 = 310, and 310 % 103 = 1.
  const check = data.reduce((sum, value, index) => sum + value * (index + 1), START_CODE_B) % 103;
  return [START_CODE_B, ...data, check, STOP_CODE];
}

interface BarcodeLook {
  /** The quiet zone on either side. */
  margin?: number;
  moduleWidth?: number;
  fontSize?: number;
}

/**
 * Zero, negative numbers and NaN fall back too, so no barcode gets bars without width.
 */
const positiveOr = (value: number | undefined, usual: number): number => (value && value > 0 ? value : usual);

/** The barcode of a text, with the text under it; empty for a blank one. */
export function generateCode128SVG(text: string | null | undefined, barHeight = 40, look: BarcodeLook = {}): string {
  const code = text?.trim();
  if (!code) return '';
  // Unlike the other sizes, a margin of 0 is valid and kept.
  const margin = Math.max(0, look.margin ?? 10);
  const moduleWidth = positiveOr(look.moduleWidth, 1.5);
  const fontSize = roundOffToDecimal(positiveOr(look.fontSize, 11), 2);

  const elements = symbolValues(code).flatMap((value) => [...CODE128_PATTERNS[value]!].map(Number));
  const units = (length: number) => roundOffToDecimal(length, 3);
  let x = margin;
  let bars = '';
  // Symbols before the stop have six widths each, an even number, so even indexes stay bars across
  // the joined list. The stop has seven and ends with a bar.
  for (const [index, modules] of elements.entries()) {
    const size = modules * moduleWidth;
    if (index % 2 === 0) bars += `<rect x="${units(x)}" y="0" width="${units(size)}" height="${barHeight}"/>`;
    // The running x stays unrounded, so rounding errors do not add up along the code.
    x += size;
  }

  const width = roundOffToDecimal(x + margin, 2);
  const height = barHeight + Math.ceil(fontSize * 1.6);
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">`,
    `<rect width="${width}" height="${height}" fill="#ffffff"/><g fill="#000">${bars}</g>`,
    `<text x="${width / 2}" y="${barHeight + Math.round(fontSize * 1.25)}" text-anchor="middle" `,
    `font-family="monospace, monospace" font-size="${fontSize}" font-weight="bold" fill="#000">${escapeHtml(code)}</text></svg>`,
  ].join('');
}
