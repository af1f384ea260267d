import { blank, toNum } from '../format/lenient-numbers';
import type { StoredSetting } from '../settings/stored-settings';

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

/** What the business sells. These are not item types: a service item has the type 3. */
export const ITEM_SETTING_PRODUCT = 1;
export const ITEM_SETTING_SERVICE = 2;
export const ITEM_SETTING_PRODUCT_AND_SERVICE = 3;

export const itemSettingType = (stored: StoredSetting): number => toNum(stored) || ITEM_SETTING_PRODUCT_AND_SERVICE;

/** What a new item becomes when nobody chooses. */
export const newItemType = (settingType: number, lockedType?: number): number =>
  lockedType ?? (settingType === ITEM_SETTING_SERVICE ? ItemType.ITEM_TYPE_SERVICE : ItemType.ITEM_TYPE_INVENTORY);

/** The rows of `kb_item_adjustments`. */
export const AdjustmentType = { OPENING: 10, ADD: 11, REDUCE: 12 } as const;

/** Stands for the price of an adjustment that was given none; 0 is a price. */
export const BLANK_AT_PRICE = -1;

export const atPriceOrBlank = (price: unknown): number =>
  blank(price) ? BLANK_AT_PRICE : toNum(price, BLANK_AT_PRICE);

export const MAX_ITEM_IMAGES = 5;
export const IMAGE_LIMIT_TEXT = `You can add maximum ${MAX_ITEM_IMAGES} images per item.`;
