/*
 * Turns a chosen item and a quantity into a grid line with its rate, tax, discount and total
 * worked out. `pricedLine` leads: it has the line priced, adds the item's cess, then looks for a
 * wholesale rate below the one it got. The result carries a copy of itself in `offered`, by which
 * the line editor later tells what the user has changed. Row ids come from one counter that all
 * forms share.
 */
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { NO_UNIT } from '@renderer/foundation/transactions/line-units';
import { num, type WholesaleTiers } from '@renderer/foundation/transactions/pricing-basics';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import { ITEM_DISCOUNT_AMOUNT } from '@shared/items/discount';
import { isWholesaleTxn } from '@shared/items/wholesale';
import { isPurchasePriceTxn } from '@shared/transactions/price-sides';
import { computeLineAmounts, computeLineAmountsWithDiscount, lineCess, repriceLine } from '../../amounts/line-amounts';
import { isPricedWithTax, type LinePricingSettings, linePricing } from '../../amounts/line-pricing';
import type { TxnLineRow } from '../../amounts/line-row';
import { roundAmount } from '../../amounts/rounding';

/** What all new lines of a form have in common. */
interface FormPricing {
  txnType: number;
  taxInclusive: boolean;
  taxCodes: readonly TaxCodeOption[];
  settings: LinePricingSettings;
}

interface NewLineInput extends FormPricing {
  id: number;
  item: ItemOption;
  quantity: number;
  partyRate?: number;
}

type Fields = Partial<TxnLineRow>;

/**
 * The first id is 1, and the id of a removed line is not given out again.
 */
let lastRowId = 0;

/** Unique in the window, whichever form asks. */
export const nextRowId = (): number => ++lastRowId;

/**
 * An id of null, or one that is not in the list, finds no tax code; `num` keeps that from leaving
 * the rate undefined.
 */
export const taxRateOf = (taxCodes: readonly TaxCodeOption[], taxId: number | null): number =>
  num(taxCodes.find(({ id }) => id === taxId)?.rate);

/**
 * An `itemId` of 0 means that no item is chosen yet. With no `offered` copy, the line is passed by
 * when prices follow the party.
 */
export const newBlankLine = (taxInclusive = false): TxnLineRow => ({
  id: nextRowId(),
  itemId: 0,
  itemName: '',
  quantity: 1,
  rate: 0,
  taxId: null,
  taxRate: 0,
  taxInclusive,
  discountPercent: 0,
  discountAmount: 0,
  taxAmount: 0,
  total: 0,
});

const priceOf = (input: NewLineInput) => linePricing({ ...input, taxRateOf: (id) => taxRateOf(input.taxCodes, id) });

function newPricedLine(input: NewLineInput, extra?: Fields): TxnLineRow {
  const { id, item, quantity, taxInclusive } = input;
  const { rate, taxId, discountPercent, discountAmount } = priceOf(input);
  const taxRate = taxRateOf(input.taxCodes, taxId);
  const amounts = discountAmount
    ? computeLineAmountsWithDiscount(quantity, rate, discountAmount, taxRate, taxInclusive)
    : computeLineAmounts(quantity, rate, 0, taxRate, taxInclusive);
  const { id: itemId, itemName } = item;
  const line = { id, itemId, itemName, quantity, rate, taxId, taxRate, taxInclusive, discountPercent, ...amounts };
  // `extra` is spread last, so its fields win over the computed ones.
  return { ...line, ...(isPricedWithTax(item, input.txnType) && { pricedWithTax: true }), ...extra };
}

/** Priced for one piece; other quantities follow its discount percent, as they do when the user types them. */
function newPickedLine(input: NewLineInput, extra?: Fields): TxnLineRow {
  const line = newPricedLine({ ...input, quantity: 1 }, extra);
  return input.quantity === 1 ? line : repriceLine(line, { quantity: input.quantity }, input.taxInclusive);
}

/**
 * With a normal rate of 100, a wholesale rate of 90 gives tiers, while one of 100 gives null.
 */
function wholesaleTiersFor(input: NewLineInput, normal: number): WholesaleTiers | null {
  const { item, settings } = input;
  const [salePrice, minQty] = [num(item.wholesalePrice), num(item.wholesaleMinQty)];
  if (salePrice <= 0 || minQty <= 0 || !isWholesaleTxn(input.txnType)) return null;
  // Priced the same way as the normal rate, so that the two compare, but without the party's rate.
  const { rate: wholesale } = priceOf({ ...input, item: { ...item, salePrice }, quantity: 1, partyRate: undefined });
  if (wholesale >= normal) return null;
  const isPerUnit = settings.itemwiseDiscount && item.discountType === ITEM_DISCOUNT_AMOUNT && num(item.discount) > 0;
  return { normal, wholesale, minQty, ...(isPerUnit && { discountPerUnit: roundAmount(num(item.discount)) }) };
}

export interface LinePick {
  id: number;
  item: ItemOption;
  quantity: number;
  extra?: Fields;
  fromScanDialog?: boolean;
}

export interface GridPricing extends FormPricing {
  unitColumn: boolean;
  cessColumn: boolean;
  wholesaleOn: boolean;
}

/**
 * Needs a line that has its final quantity and a total without cess. A total of 118 with a cess of
 * 6 becomes 124; a second run would add the cess twice.
 */
function withItemCess(line: TxnLineRow, { cessPerUnit = 0 }: ItemOption): TxnLineRow {
  if (cessPerUnit <= 0) return line;
  const cess = num(lineCess({ ...line, cessPerUnit }));
  return { ...line, cess, cessPerUnit, total: roundAmount(line.total + cess) };
}

/** The line of a pick, in its item's base unit. */
export function pricedLine(pick: LinePick, grid: GridPricing, partyRate?: number): TxnLineRow {
  const input = { ...grid, ...pick, partyRate };
  const extra = { ...NO_UNIT, unitId: (grid.unitColumn && pick.item.baseUnitId) || null, ...pick.extra };
  const priced = (pick.fromScanDialog ? newPricedLine : newPickedLine)(input, extra);
  const line = grid.cessColumn ? withItemCess(priced, pick.item) : priced;
  // A purchase price of 0 counts as a price. A missing one marks the line and rules out wholesale
  // tiers.
  const unpriced = isPurchasePriceTxn(grid.txnType) && pick.item.purchasePrice === undefined;
  const wholesaleTiers = !unpriced && grid.wholesaleOn && wholesaleTiersFor(input, line.rate);
  const offered = {
    ...line,
    ...(unpriced && { unpriced }),
    ...(wholesaleTiers && { wholesaleTiers, wholesaleApplied: false }),
  };
  // `partyRate` and `fromScanDialog` are kept in the copy so that the item can be priced again
  // later in the same way.
  return { ...offered, offered: { ...offered, partyRate, fromScanDialog: pick.fromScanDialog } };
}
