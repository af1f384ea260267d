/** What the cells of a sheet say that hold a choice, in a template and in an exported list. */
export const DISCOUNT_TYPE_PERCENT = 'Discount %';
export const DISCOUNT_TYPE_AMOUNT = 'Discount Amount';
export const INCLUSIVE = 'Inclusive';
export const EXCLUSIVE = 'Exclusive';
export const INACTIVE = 'Inactive';
