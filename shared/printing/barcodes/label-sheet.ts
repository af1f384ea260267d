import { escapeHtml } from '../../format/html';
import { htmlPage } from '../html-page';
import { generateCode128SVG } from './code128';
import { type BarcodeLabel, type LabelFormat, type LabelSheetType, labelFormat } from './label-formats';

/** On a sheet, longer codes get thinner bars, so that they take no more room than one of this length. */
const USUAL_CODE_LENGTH = 8;

function barcode(code: string, { bars: [moduleWidth, height] }: LabelFormat, type: LabelSheetType): string {
  if (type === 'label') return generateCode128SVG(code, height, { moduleWidth, margin: 5, fontSize: 14 * moduleWidth });
  const narrowed = moduleWidth * Math.min(1, USUAL_CODE_LENGTH / code.length);
  return generateCode128SVG(code, height, { moduleWidth: narrowed, margin: 4, fontSize: 10 * moduleWidth });
}

const labelFontSizeRem = (text: string, { font: [size, characters] }: LabelFormat): number =>
  size * Math.min(1, characters / text.length);

function labelHtml({ code, header, line1, line2 }: BarcodeLabel, format: LabelFormat, type: LabelSheetType): string {
  const line = (name: string, text: string | undefined) =>
    text
      ? `<div class="${name}" style="font-size:${labelFontSizeRem(text, format).toFixed(4)}rem">${escapeHtml(text)}</div>`
      : '';
  return [
    `<div class="barcodeView${type === 'label' ? ' customClass' : ''}">`,
    line('barcodeHeader', header),
    `<div class="barcodeSvg">${barcode(code, format, type)}</div>`,
    line('barcodeLine1', line1),
    line('barcodeLine2', line2),
    '</div>',
  ].join('');
}

/** A scanner finds no code whose bars come close to the label's border. */
const ROLL_RULES = `@page { margin: 0mm; }
.customClass { border: 1px solid #E3E5EB; border-radius: 5px; }
.customClass .barcodeSvg { max-width: 92%; }`;

/** In millimetres: the margins of an A4 sheet whose labels lie in its middle. */
const regularSheetDimensions = ({ columns, rows, pitch: [across, down] }: NonNullable<LabelFormat['sheet']>) => ({
  top: (297 - rows * down) / 2,
  side: (210 - columns * across) / 2,
});

function pageRules({ sheet }: LabelFormat): string {
  if (!sheet) return ROLL_RULES;
  const { top, side } = regularSheetDimensions(sheet);
  const [across, down] = sheet.pitch;
  // With less room below, a rounded height takes no row to the next sheet.
  return `@page { size: A4; margin: ${top}mm ${side}mm ${top - 2}mm; }
body { print-color-adjust: exact; }
.sheet { display: grid; grid-template-columns: repeat(${sheet.columns}, ${across}mm); grid-auto-rows: ${down}mm;
  place-items: center; }
.sheet + .sheet { break-before: page; }`;
}

/** Under its text a barcode has blank room, which the lines below may use. A full label has its lines closer together. */
function styleSheet(format: LabelFormat): string {
  const [width, height, lineHeight] = format.box;
  return `<style>
* { box-sizing: border-box; }
body, .content { margin: 0; background: #FFFFFF; }
.barcodeView { float: left; display: flex; flex-direction: column; align-items: center; justify-content: center;
  width: ${width}mm; height: ${height}mm; padding: 3px; line-height: ${lineHeight}mm; break-inside: avoid;
  font-family: "Roboto", Arial, Helvetica, sans-serif; white-space: nowrap; overflow: hidden; }
.barcodeHeader, .barcodeLine1, .barcodeLine2 { display: flex; flex: 0 1 ${lineHeight}mm; align-items: center; justify-content: center;
  width: 100%; min-height: 1.1em; line-height: 1.1; overflow: hidden; font-weight: 400; }
.barcodeHeader { font-weight: 600; }
.barcodeSvg { flex: none; max-width: 100%; margin: 2px 0 -2px; line-height: 0; overflow: hidden; }
.barcodeSvg svg { max-width: 100%; height: auto; }
${pageRules(format)}
</style>`;
}

/** The paper has room for a row more than some sheets have labels, so each sheet is filled by itself. */
const inSheets = (cells: string[], count: number): string[] =>
  Array.from(
    { length: Math.ceil(cells.length / count) },
    (_, sheet) => `<div class="sheet">${cells.slice(sheet * count, (sheet + 1) * count).join('\n')}</div>`,
  );

/** The labels of one job, left to right and row by row. The page names no paper: the printer's own decides. */
export function buildBarcodeLabelsHtml(
  labels: readonly BarcodeLabel[],
  formatNumber: number,
  type: LabelSheetType = 'regular',
): string {
  const format = labelFormat(formatNumber, type);
  const cells = labels.map((label) => labelHtml(label, format, type));
  const content = type === 'label' ? cells : inSheets(cells, format.count);
  return htmlPage('Barcode Print Sheet', styleSheet(format), `<div class="content">${content.join('\n')}</div>`);
}
