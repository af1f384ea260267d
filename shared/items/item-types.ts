import { blank, toNum } from '../format/lenient-numbers';

/** What a row of `kb_items` is, and whether a price holds its tax. */
export const ItemType = {
  ITEM_TYPE_INVENTORY: 1,
  ITEM_TYPE_EXPENSE: 2,
  ITEM_TYPE_SERVICE: 3,
  ITEM_TYPE_INCOME: 4,
  ITEM_TXN_TAX_INCLUSIVE: 1,
  ITEM_TXN_TAX_EXCLUSIVE: 2,
  /** Always there, for every item that was filed nowhere else. */
  DEFAULT_CATEGORYID: 1,
  DEFAULT_CATEGORYNAME: 'General',
} as const;

/** The rows of `kb_item_adjustments`. */
export const AdjustmentType = { OPENING: 10, ADD: 11, REDUCE: 12 } as const;

/** Stands for the price of an adjustment that was given none; 0 is a price. */
export const BLANK_AT_PRICE = -1;

export const atPriceOrBlank = (price: unknown): number =>
  blank(price) ? BLANK_AT_PRICE : toNum(price, BLANK_AT_PRICE);

export const MAX_ITEM_IMAGES = 5;
export const IMAGE_LIMIT_TEXT = `You can add maximum ${MAX_ITEM_IMAGES} images per item.`;
