import {
  BARCODE_CODE_MAX,
  BARCODE_FORMATS,
  BARCODE_TEXT_MAX,
  type BarcodeLabel,
  type LabelSheetType,
} from './label-formats';

/** One item that waits to be printed. Its texts are fixed when it is queued; an empty one leaves its line out. */
export interface BarcodeQueueRow {
  id: string;
  itemId: number;
  itemName: string;
  itemCode: string;
  salePrice: number;
  noOfLabels: number;
  headerText: string;
  line1Text: string;
  line2Text: string;
}

type Queue = readonly BarcodeQueueRow[];

/** Each is also the key of its message. */
type BarcodeProblem = 'noItem' | 'noCode' | 'codeTooLong' | 'noLabels';

export function barcodeCodeProblem(code: string | null | undefined): 'noCode' | 'codeTooLong' | null {
  const length = code?.trim().length;
  if (!length) return 'noCode';
  return length > BARCODE_CODE_MAX ? 'codeTooLong' : null;
}

export const barcodeTextTooLong = (...texts: (string | null | undefined)[]): boolean =>
  texts.some((text) => (text ?? '').length > BARCODE_TEXT_MAX);

/** Why an item cannot be queued, if it cannot. */
export function barcodeAddProblem(
  item: { itemCode?: string | null } | null | undefined,
  labelCount: string | number,
): BarcodeProblem | null {
  if (!item) return 'noItem';
  const count = Math.floor(Number(labelCount));
  return barcodeCodeProblem(item.itemCode) ?? (Number.isFinite(count) && count > 0 ? null : 'noLabels');
}

/** The way out that is offered for a problem with an item's code. */
export function barcodeCodeChoice(problem: BarcodeProblem | null, mayModifyItems: boolean) {
  if (problem === 'noCode') return mayModifyItems ? 'generate' : 'noRight';
  return problem === 'codeTooLong' && mayModifyItems ? 'setCode' : null;
}

export const withSavedCode = <Item extends { id: number }>(items: readonly Item[], itemId: number, itemCode: string) =>
  items.map((item): Item => (item.id === itemId ? { ...item, itemCode } : item));

/** A code that is queued again takes the place of its earlier row, at the end. */
export const addToBarcodeQueue = (queue: Queue, row: BarcodeQueueRow): BarcodeQueueRow[] => [
  ...queue.filter(({ itemCode }) => itemCode !== row.itemCode),
  row,
];

export const queueRowTextWarning = (row: BarcodeQueueRow): boolean =>
  barcodeTextTooLong(row.headerText, row.line1Text, row.line2Text);

export const queueLabels = (queue: Queue): BarcodeLabel[] =>
  queue.flatMap(({ itemCode, noOfLabels, headerText, line1Text, line2Text }) =>
    Array<BarcodeLabel>(noOfLabels).fill({
      code: itemCode,
      ...(headerText && { header: headerText }),
      ...(line1Text && { line1: line1Text }),
      ...(line2Text && { line2: line2Text }),
    }),
  );

/** Sheets, or rows of the roll. */
function barcodePages(labels: number, type: LabelSheetType, format: number): number {
  const formats = BARCODE_FORMATS[type];
  return Math.ceil(labels / (formats[format - 1] ?? formats[0]!).count);
}

/** Sheets go to the saved printer; a label printer is named, or asked for. */
export const barcodePrintRequest = (
  labels: BarcodeLabel[],
  type: LabelSheetType,
  format: number,
  labelPrinter = '',
) => ({
  labels,
  format,
  type,
  ...(type === 'label' && { printerName: labelPrinter.trim() || null }),
});

export function barcodeCounts(queue: Queue, type: LabelSheetType, format: number) {
  const labels = queue.reduce((sum, row) => sum + row.noOfLabels, 0);
  const unit = type === 'label' ? 'rows' : 'pages';
  return { items: queue.length, labels, sheets: barcodePages(labels, type, format), unit } as const;
}

/** "3 items · 40 labels · 1 page" */
export const barcodeCountText = (
  { items, labels, sheets, unit }: ReturnType<typeof barcodeCounts>,
  counted: (what: 'items' | 'labels' | 'pages' | 'rows', count: number) => string,
): string => [counted('items', items), counted('labels', labels), counted(unit, sheets)].join(' · ');
