import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { formatCurrency } from '@shared/format/currency';
import type { BarcodeQueueRow } from '@shared/printing/barcodes/label-queue';

/** What each line of a label may say; it starts on the first. */
export const LINE_CHOICES = {
  header: ['COMPANY', 'ITEM_NAME', 'PRICE', 'CUSTOM', 'NONE'],
  line1: ['ITEM_NAME', 'PRICE', 'CODE', 'CUSTOM', 'NONE'],
  line2: ['PRICE', 'COMPANY', 'CUSTOM', 'NONE'],
} as const;

export type LabelLine = keyof typeof LINE_CHOICES;
export type LabelTextChoice = (typeof LINE_CHOICES)[LabelLine][number];
export type LabelLayout = Record<LabelLine, { choice: LabelTextChoice; custom: string }>;

const firstOf = (line: LabelLine) => ({ choice: LINE_CHOICES[line][0], custom: '' });

export const FIRST_LAYOUT: LabelLayout = {
  header: firstOf('header'),
  line1: firstOf('line1'),
  line2: firstOf('line2'),
};

/** An item as it waits to be printed, with its texts as the layout has them now. */
export function queueRowOf(
  item: ItemOption,
  labels: number,
  layout: LabelLayout,
  companyName: string,
): BarcodeQueueRow {
  const { id: itemId, itemName, salePrice } = item;
  const itemCode = item.itemCode?.trim() ?? '';
  const texts = {
    COMPANY: companyName,
    ITEM_NAME: itemName,
    PRICE: formatCurrency(salePrice),
    CODE: itemCode,
    NONE: '',
  };
  const textOf = ({ choice, custom }: LabelLayout[LabelLine]) => (choice === 'CUSTOM' ? custom : texts[choice]);
  return {
    id: crypto.randomUUID(),
    itemId,
    itemName,
    itemCode,
    salePrice,
    noOfLabels: labels,
    headerText: textOf(layout.header),
    line1Text: textOf(layout.line1),
    line2Text: textOf(layout.line2),
  };
}
