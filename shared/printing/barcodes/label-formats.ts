/** Sheets of labels in an office printer, or the roll of a label printer. */
export type LabelSheetType = 'regular' | 'label';

/** An item code may be longer, but then it fits no label. */
export const BARCODE_CODE_MAX = 15;
/** A longer text still prints, in smaller type. */
export const BARCODE_TEXT_MAX = 25;

export interface BarcodeLabel {
  code: string;
  header?: string;
  line1?: string;
  line2?: string;
}

export interface LabelFormat {
  /** What the menu calls it. */
  text: string;
  /** Labels on one sheet, or side by side on the roll. */
  count: number;
  /** In millimetres. */
  box: [width: number, height: number, lineHeight: number];
  /** In pixels. */
  bars: [moduleWidth: number, height: number];
  /** The size of a text in rem, up to so many characters. */
  font: [size: number, characters: number];
  /** An A4 sheet of labels, with the way in millimetres from each to the next. A roll has none. */
  sheet?: { columns: number; rows: number; pitch: [across: number, down: number] };
  /** In millimetres: one row of a roll. */
  row?: { width: number; height: number };
}

// biome-ignore format: a table reads best with a row for each format
const REGULAR_LABEL: readonly LabelFormat[] = [
  { text: '65 Labels (38 * 21mm)', count: 65, box: [36.4, 19.6, 3.17], bars: [1, 16], font: [0.625, 25], sheet: { columns: 5, rows: 13, pitch: [40.6, 21.2] } },
  { text: '48 Labels (48 * 24mm)', count: 48, box: [46.2, 22.5, 3.9], bars: [1.26, 18], font: [0.75, 25], sheet: { columns: 4, rows: 12, pitch: [49.2, 24] } },
  { text: '24 Labels (64 * 34mm)', count: 24, box: [63, 33, 5], bars: [1.66, 26], font: [0.9375, 25], sheet: { columns: 3, rows: 8, pitch: [66, 33.9] } },
  { text: '12 Labels (100 * 44mm)', count: 12, box: [97, 44, 8], bars: [2.63, 33], font: [1.5, 25], sheet: { columns: 2, rows: 6, pitch: [100, 44] } },
];

// biome-ignore format: a table reads best with a row for each format
const LABEL_PRINTER_LABEL: readonly LabelFormat[] = [
  { text: '2 Labels (50 * 25mm)', count: 2, box: [50, 22, 4], bars: [0.9, 20], font: [0.7, 25], row: { width: 100, height: 25 } },
  { text: '1 Label (100 * 50mm)', count: 1, box: [100, 48, 7.4], bars: [1.8, 40], font: [1.3, 30], row: { width: 100, height: 50 } },
];

/** A format's number is its place in its list, counted from 1. */
export const BARCODE_FORMATS = { regular: REGULAR_LABEL, label: LABEL_PRINTER_LABEL };

/** The nearest format number that the type has. */
const clampFormat = (format: number, type: LabelSheetType): number =>
  Math.min(Math.max(Math.trunc(format) || 1, 1), BARCODE_FORMATS[type].length);

export const labelFormat = (format: number, type: LabelSheetType): LabelFormat =>
  BARCODE_FORMATS[type][clampFormat(format, type) - 1]!;
