import type { LineUnitState } from '@renderer/foundation/transactions/line-units';
import type { WholesaleTiers } from '@renderer/foundation/transactions/pricing-basics';
import { ItemType } from '@shared/items/item-types';
import type { BatchValues } from '@shared/items/tracking-schemas';

export const TAX_INCLUSIVE: number = ItemType.ITEM_TXN_TAX_INCLUSIVE;
export const TAX_EXCLUSIVE: number = ItemType.ITEM_TXN_TAX_EXCLUSIVE;

/** A line as the form shows it: in its own unit, and with tax in its price while the form's prices include tax. */
export interface TxnLineRow extends Partial<LineUnitState> {
  /** Above 0 for a new row, below for one that was loaded. */
  id: number;
  lineItemId?: number;
  /** 0 while only a name was typed. */
  itemId: number;
  itemName: string;
  /** What stands in the item's field in place of the item, and names none. */
  typedItem?: string;
  quantity: number;
  freeQuantity?: number;
  rate: number;
  /** The user may not see the item's price and has not typed one; until then he is asked for it. */
  unpriced?: boolean;
  taxId: number | null;
  taxRate: number;
  /** The mode in which the amounts were last computed. */
  taxInclusive: boolean;
  /** Its item's price holds the tax, which was taken out for the line. */
  pricedWithTax?: boolean;
  discountPercent: number;
  discountAmount: number;
  /** The discount as an amount that was typed or stored, and what the goods then came to; 0 while they had no price. */
  givenDiscount?: { amount: number; of: number; storedPercent?: number };
  taxAmount: number;
  /** Of the whole line. */
  cess?: number | null;
  /** The item's own, in its base unit, for as long as the line's cess comes from it. */
  cessPerUnit?: number;
  /** After the discount, with tax and cess. */
  total: number;
  description?: string;
  count?: number | null;
  itcApplicable?: number;
  batch?: BatchValues;
  /** There were batches of these goods when its dialog was saved. */
  hasBatches?: boolean;
  serials?: string[];
  /** Those that an edited line was saved with. */
  savedSerials?: string[];
  /** The user has gone on from it once it had an amount. */
  finished?: boolean;
  wholesaleTiers?: WholesaleTiers | null;
  wholesaleApplied?: boolean;
  /** The line as its item came, until the user sets its price: that one follows the customer and the tax mode. */
  offered?: OfferedLine;
  /**
   * What stands in cells for a number and cannot be taken, by the cell's name. It counts as nothing. Once mended, the
   * line holds an empty record until it is left, for the amount that it comes to is still being typed.
   */
  wrong?: Readonly<Record<string, string>>;
  /** Of a loaded row. Showing it in its unit rounds; what the user leaves alone is saved as it was stored. */
  loaded?: { shown: BaseValues; stored: BaseValues };
}

export interface OfferedLine extends Omit<TxnLineRow, 'offered'> {
  /** The customer's own price of the item. */
  partyRate?: number;
  fromScanDialog?: boolean;
}

/** In the base unit and before tax. */
export interface BaseValues {
  quantity: number;
  freeQuantity: number;
  rate: number;
}

/** Two cells show one discount: what is typed into either takes the place of what the other holds. */
const OTHER_CELL: Readonly<Record<string, string>> = {
  discountPercent: 'discountAmount',
  discountAmount: 'discountPercent',
};

/** The change of a line whose cell was typed in; without a text, nothing is wrong with that. */
export function withWrong(
  { wrong }: Pick<TxnLineRow, 'wrong'>,
  cell: string,
  text?: string,
): Pick<TxnLineRow, 'wrong'> {
  if (!wrong && text === undefined) return {};
  const { [cell]: _before, [OTHER_CELL[cell] ?? cell]: _other, ...others } = wrong ?? {};
  return { wrong: text === undefined ? others : { ...others, [cell]: text } };
}

/** Whether a cell shows what cannot be taken. The program may have put a number in its place since. */
export const hasWrong = (row: Partial<TxnLineRow>): boolean =>
  Object.keys(row.wrong ?? {}).some((cell) => !row[cell as keyof TxnLineRow]);

const isMended = ({ wrong }: Partial<TxnLineRow>): boolean => wrong !== undefined && Object.keys(wrong).length === 0;

/** Whether the amount that the line comes to is still unknown, or being mended. */
export const isUnsettled = (row: Partial<TxnLineRow>): boolean => hasWrong(row) || isMended(row);

export const withoutMended = (row: TxnLineRow): TxnLineRow => (isMended(row) ? { ...row, wrong: undefined } : row);

/** The quantity that a line takes along to another item: one piece, unless the user means something else. */
export const keptQuantity = ({ quantity, wrong }: Pick<TxnLineRow, 'quantity' | 'wrong'>): number =>
  quantity || (wrong?.quantity === undefined ? 1 : 0);

type Named = Partial<Pick<TxnLineRow, 'itemId' | 'typedItem' | 'total'>>;

export const hasItem = ({ itemId = 0, typedItem }: Named): boolean => itemId > 0 && !typedItem;

/** Whether the line holds anything that the user would miss. */
export const isFilledRow = (row: Named): boolean => hasItem(row) || Boolean(row.typedItem || row.total);
