import { escapeHtml } from '../../format/html';
import { roundOffToDecimal } from '../../format/my-double';
import { htmlPage } from '../html-page';
import { PX_PER_MM } from '../page';
import type { ThermalPaper } from '../thermal-paper';
import { LARGE, type ReceiptRow } from './v8-thermal-text';

const MARGIN_MM = 2;
/** Both in font sizes. */
const CHARACTER_WIDTH = 0.6;
const LINE_HEIGHT = 1.25;

export function rowText({ text, align, style }: ReceiptRow, columns: number): string {
  if (!align) return text;
  const width = style === LARGE ? Math.floor(columns / 2) : columns;
  const blanks = Math.max(0, width - text.length);
  return ' '.repeat({ left: 0, center: Math.floor(blanks / 2), right: blanks }[align]) + text;
}

const WORDS_IN_OTHER_SCRIPTS = /([^ -\u024f]+(?: [^ -\u024f]+)*)/;

/**
 * A line's parts; every second one is words in other scripts, which get a box as wide as their characters count. Their
 * fonts have no fixed width, and a script that runs from right to left would turn round the quantity, price and amount
 * behind it.
 */
export const partsByScript = (text: string): string[] => text.split(WORDS_IN_OTHER_SCRIPTS);

const inColumns = (text: string): string =>
  partsByScript(text)
    .map((part, index) =>
      index % 2 ? `<bdi style="min-width:${part.length}ch">${escapeHtml(part)}</bdi>` : escapeHtml(part),
    )
    .join('');

function rowHtml(row: ReceiptRow, columns: number): string {
  const { align, style } = row;
  if (align && style === LARGE)
    return `<div data-style="large" style="text-align:${align}"><b style="transform-origin:${align}">${escapeHtml(row.text)}</b></div>`;
  const text = inColumns(rowText(row, columns));
  return align && style ? `<b>${text}</b>` : text;
}

/** The characters of a line on a roll that is known only by its width. */
const COLUMNS: Readonly<Record<number, number>> = { 58: 32, 80: 48 };

/** One page as long as its rows: a page cannot be told to grow, and would be cut into sheets of the usual paper. */
export function thermalReceiptHtml(rows: readonly (ReceiptRow | string)[], paper: ThermalPaper | number = 80): string {
  const { widthMm, columns } = typeof paper === 'number' ? { widthMm: paper, columns: COLUMNS[paper] ?? 48 } : paper;
  const printableMm = widthMm - 2 * MARGIN_MM;
  const fontPx = roundOffToDecimal((printableMm * PX_PER_MM) / (columns * CHARACTER_WIDTH), 2);
  const heightMm = Math.ceil((rows.length * fontPx * LINE_HEIGHT) / PX_PER_MM) + 2 * MARGIN_MM + 1;
  const styles = `<style>
@page { size: ${widthMm}mm ${heightMm}mm; margin: 0; }
html, body { margin: 0; padding: 0; }
pre { margin: 0; padding: ${MARGIN_MM}mm; width: ${printableMm}mm; overflow: hidden; font: ${fontPx}px/${LINE_HEIGHT} 'Courier New', monospace; text-rendering: geometricPrecision; }
bdi, [data-style], [data-style] b { display: inline-block; height: ${LINE_HEIGHT}em; vertical-align: top; }
bdi { text-align: left; }
[data-style] { width: 100%; }
[data-style] b { transform: scaleX(2); }
</style>`;
  const lines = rows.map((row) => rowHtml(typeof row === 'string' ? { text: row } : row, columns));
  return htmlPage('Receipt', styles, `<pre>${lines.join('\n')}</pre>`);
}
