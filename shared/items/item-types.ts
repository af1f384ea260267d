/** What a row of `kb_items` is. */
export const ItemType = { INVENTORY: 1, EXPENSE: 2, SERVICE: 3, OTHER_INCOME: 4 } as const;
export type ItemType = (typeof ItemType)[keyof typeof ItemType];

/** Whether a price of an item holds its tax. */
export const ItemTaxType = { INCLUSIVE: 1, EXCLUSIVE: 2 } as const;

export const ItemDiscountType = { PERCENT: 1, AMOUNT: 2 } as const;

/** The rows of `kb_item_adjustments`. */
export const AdjustmentType = { OPENING: 10, ADD: 11, REDUCE: 12 } as const;

/** Stands for the price of an adjustment that was given none; 0 is a price. */
export const NO_PRICE = -1;
