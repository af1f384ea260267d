import { blank } from '../format/lenient-numbers';
import { SALE_SIDE } from './stock-directions';

/** A lower price of one base unit, from a quantity on. Both are above 0. */
export interface WholesaleEntry {
  price: number;
  minQty: number;
}

const WHOLESALE_MAX_PRICE = 1e12;
const WHOLESALE_MAX_QTY = 1e9;

const WHOLESALE_TXN_TYPES = SALE_SIDE;

export const isWholesaleTxn = (txnType: number | string): boolean => WHOLESALE_TXN_TYPES.includes(Number(txnType));

export const WHOLESALE_ERROR_TEXT = {
  priceInvalid: 'The wholesale price must be a number of 0 or more.',
  minQtyInvalid: 'The minimum wholesale quantity must be a number of 0 or more.',
  minQtyMissing: 'Enter the minimum wholesale quantity for the wholesale price.',
  priceMissing: 'Enter the wholesale price for the minimum wholesale quantity.',
} as const;
type WholesaleError = keyof typeof WHOLESALE_ERROR_TEXT;

/** An item has both values or neither; an empty one counts as 0. */
export function wholesaleInputError(priceInput: unknown, minQtyInput: unknown): WholesaleError | null {
  const price = blank(priceInput) ? 0 : Number(priceInput);
  const minQty = blank(minQtyInput) ? 0 : Number(minQtyInput);
  if (!(price >= 0 && price <= WHOLESALE_MAX_PRICE)) return 'priceInvalid';
  if (!(minQty >= 0 && minQty <= WHOLESALE_MAX_QTY)) return 'minQtyInvalid';
  if (price > 0 && minQty === 0) return 'minQtyMissing';
  return minQty > 0 && price === 0 ? 'priceMissing' : null;
}
