import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { exclusiveRate, num } from '@renderer/foundation/transactions/pricing-basics';
import { ITEM_DISCOUNT_AMOUNT } from '@shared/items/discount';
import { isPurchasePriceTxn, isSalePriceTxn } from '@shared/transactions/price-sides';
import { TAX_EXCLUSIVE, TAX_INCLUSIVE } from './line-row';
import { roundAmount, roundPercent } from './rounding';

export interface LinePricingSettings {
  partyWiseRate: boolean;
  itemwiseTax: boolean;
  itemwiseDiscount: boolean;
}

export interface LinePricingInput {
  txnType: number;
  item: ItemOption;
  /** Per base unit and before tax. */
  partyRate?: number | null;
  quantity?: number;
  /** Whether the form's prices include tax. */
  taxInclusive: boolean;
  taxRateOf: (taxId: number) => number;
  settings: LinePricingSettings;
}

const NO_DISCOUNT = { discountPercent: 0, discountAmount: 0 };

export const isPricedWithTax = (item: ItemOption, txnType: number): boolean =>
  (isSalePriceTxn(txnType) ? item.taxTypeSale : item.taxTypePurchase) === TAX_INCLUSIVE;

/** The price that a line starts from, and whether it holds the tax. */
function startPrice({ txnType, item, partyRate, settings }: LinePricingInput, taxRate: number) {
  const isSaleSide = isSalePriceTxn(txnType);
  if (!isSaleSide && !isPurchasePriceTxn(txnType)) return { price: 0, taxMode: null };
  const own = isSaleSide
    ? { price: num(item.salePrice), taxMode: item.taxTypeSale }
    : { price: num(item.purchasePrice), taxMode: item.taxTypePurchase };
  if (!settings.partyWiseRate || num(partyRate) <= 0) return own;
  const price = num(partyRate);
  // Without a tax on the lines the party pays what it always did, as everybody pays the item's own price.
  return settings.itemwiseTax || own.taxMode !== TAX_INCLUSIVE
    ? { price, taxMode: TAX_EXCLUSIVE }
    : { price: roundAmount(price * (1 + taxRate / 100)), taxMode: TAX_INCLUSIVE };
}

function itemDiscount({ txnType, item, quantity, settings }: LinePricingInput, priceBeforeTax: number) {
  if (!settings.itemwiseDiscount || !isSalePriceTxn(txnType)) return NO_DISCOUNT;
  const count = num(quantity) || 1;
  if (item.discountType === ITEM_DISCOUNT_AMOUNT) {
    const perUnit = roundAmount(num(item.discount));
    if (perUnit > priceBeforeTax) return { discountPercent: 100, discountAmount: roundAmount(count * priceBeforeTax) };
    const discountPercent = num(roundPercent((perUnit * 100) / priceBeforeTax));
    return { discountPercent, discountAmount: roundAmount(count * perUnit) };
  }
  const discountPercent = roundPercent(num(item.discount));
  if (discountPercent > 100) return NO_DISCOUNT;
  return { discountPercent, discountAmount: roundAmount((count * priceBeforeTax * discountPercent) / 100) };
}

/** The price, tax and discount of an item that was just picked; the price is in the form's tax mode. */
export function linePricing(input: LinePricingInput) {
  const taxId = input.item.taxId || null;
  const taxRate = taxId ? roundPercent(num(input.taxRateOf(taxId))) : 0;
  const { price, taxMode } = startPrice(input, taxRate);
  if (!input.settings.itemwiseTax) return { rate: price, taxId: null, taxRate: 0, ...itemDiscount(input, price) };

  const beforeTax = exclusiveRate(price, taxRate, taxMode === TAX_INCLUSIVE);
  const withTax = taxMode === TAX_EXCLUSIVE ? price * (1 + taxRate / 100) : price;
  const rate = roundAmount(input.taxInclusive ? withTax : beforeTax);
  return { rate, taxId, taxRate, ...itemDiscount(input, beforeTax) };
}
