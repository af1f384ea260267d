import { isItcEligible, isItcIneligible } from '@shared/vocabulary/input-tax-credit';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';

/** One arrival of stock: a line of a purchase, added stock or opening stock. */
export interface StockLine {
  txnType: number;
  /** Midnight UTC of its day; good only for comparing days. */
  dateMs: number;
  quantity: number;
  freeQuantity: number;
  /** Of a purchase, the cost of the whole line; of an adjustment, the price of one unit, below 0 without one. */
  amount: number;
  /** What of a purchase went back to the supplier. */
  returned: number;
  /** What of that had been paid for. */
  returnedPaid: number;
}

/** What a line of a purchase and its bill say about its cost. */
interface PurchaseLineRow {
  total: number;
  lineTax: number;
  lineCess: number;
  lineItc: number;
  /** The tax that the buyer pays to the state himself. No discount is taken off it. */
  withheldTax: number;
  billDiscountPercent: number;
  billTaxPercent: number;
  billItc: number;
}

export const isPurchase = (line: Pick<StockLine, 'txnType'>): boolean =>
  line.txnType === TxnTypeConstant.TXN_TYPE_PURCHASE;

export const totalQty = (line: StockLine): number => line.quantity + line.freeQuantity;

/** What stock and sales were made up from. */
export const keptQty = (line: StockLine): number => totalQty(line) - line.returned;

/** What of it surely has a price of its own. Added stock without one is passed over when no purchase lends it any. */
export const pricedQty = (line: StockLine): number => (isPurchase(line) || line.amount >= 0 ? keptQty(line) : 0);

/**
 * Of all lines, newest first, those that cover the quantity, if they do. When an adjustment completes it, the purchase
 * before comes along: it may have to lend its price.
 */
export function latestLines(lines: readonly StockLine[], quantity: number): readonly StockLine[] | undefined {
  let remaining = quantity;
  const last = lines.findIndex((line) => {
    remaining -= pricedQty(line);
    return remaining <= 0 && isPurchase(line);
  });
  return last < 0 ? undefined : lines.slice(0, last + 1);
}

/** Free units carry their share of the cost. Old files hold lines without any quantity. */
export const unitCost = (purchase: StockLine): number =>
  totalQty(purchase) === 0 ? 0 : purchase.amount / totalQty(purchase);

/** What went back took the price along that was paid for it. Free units went for nothing, and share what is left. */
export function keptUnitCost(purchase: StockLine): number {
  const kept = keptQty(purchase);
  if (purchase.returned === 0 || kept <= 0) return unitCost(purchase);
  const shareBack = purchase.returnedPaid > 0 ? purchase.returnedPaid / purchase.quantity : 0;
  return (purchase.amount * (1 - shareBack)) / kept;
}

export const purchaseCost = (row: PurchaseLineRow, useTax: boolean): number =>
  useTax ? purchaseLineAmount(row) : row.total;

/** With the tax costing, tax that can be claimed back is no cost, and tax that cannot be is. */
function purchaseLineAmount(row: PurchaseLineRow): number {
  const discounted = (row.total - row.withheldTax) * (1 - row.billDiscountPercent / 100);
  const billTax = isItcIneligible(row.billItc) ? (discounted * row.billTaxPercent) / 100 : 0;
  const credit = isItcEligible(row.lineItc) ? row.lineTax + row.lineCess : 0;
  return discounted + row.withheldTax + billTax - credit;
}

/** What this quantity is worth when it consists of the latest arrivals. The lines come newest first. */
export function fifoStockValue(lines: readonly StockLine[], quantity: number, fallbackPrice: () => number): number {
  if (!(quantity > 0)) return 0;
  const purchases = lines.filter(isPurchase);
  /** The last purchase of the latest day with one, up to this day. */
  const purchaseUpTo = (dateMs: number) => purchases.find((purchase) => purchase.dateMs <= dateMs);

  function adjustmentPrice(line: StockLine): number | undefined {
    if (line.amount >= 0) return line.amount;
    const purchase = purchaseUpTo(line.dateMs);
    return purchase && purchase.quantity > 0 ? unitCost(purchase) : undefined;
  }

  let value = 0;
  let remaining = quantity;
  for (const line of lines) {
    if (remaining <= 0) break;
    const taken = Math.min(remaining, keptQty(line));
    if (isPurchase(line)) {
      value += taken === totalQty(line) ? line.amount : keptUnitCost(line) * taken;
    } else {
      const price = adjustmentPrice(line);
      if (price === undefined) continue;
      value += price * taken;
    }
    remaining -= taken;
  }
  if (remaining <= 0) return value;

  const oldest = purchases.at(-1);
  return value + remaining * (oldest ? unitCost(purchaseUpTo(oldest.dateMs) ?? oldest) : fallbackPrice());
}
