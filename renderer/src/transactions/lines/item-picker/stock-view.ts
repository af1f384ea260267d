/*
 * Turns an item's stock into rounded text and a flag for a low figure; a service gets null.
 */
import { type ItemOption, isServiceOption } from '@renderer/foundation/transactions/item-option';
import { roundOffToDecimal } from '@shared/format/my-double';

export interface StockView {
  text: string;
  low: boolean;
}

export const availableStock = (item: ItemOption): number => item.availableQty ?? item.qty ?? 0;

/**
 * The decimals are cut to a whole number from 0 to 5, so 7.9 rounds to five places.
 */
export const roundStock = (quantity: number, decimals: number): number =>
  roundOffToDecimal(quantity, Math.min(5, Math.max(0, Math.trunc(decimals))));

export function itemStockView(item: ItemOption, quantityDecimals = 2): StockView | null {
  if (isServiceOption(item)) return null;
  const stock = roundStock(availableStock(item), quantityDecimals);
  return { text: String(stock), low: stock <= (item.minStock ?? 0) };
}
