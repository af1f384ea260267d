import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import {
  EMPTY_UNIT_CATALOG,
  type LineUnitState,
  priceInUnit,
  savedLineUnit,
  type UnitCatalog,
} from '@renderer/foundation/transactions/line-units';
import { exclusiveRate, num } from '@renderer/foundation/transactions/pricing-basics';
import type { StoredLine } from '@shared/ipc/operations/documents';
import { hasBatchData, storedDay } from '@shared/items/tracking';
import type { BatchValues } from '@shared/items/tracking-schemas';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { grossOfLine } from '../amounts/line-amounts';
import { isPricedWithTax } from '../amounts/line-pricing';
import type { BaseValues, TxnLineRow } from '../amounts/line-row';
import { fourPlaces, roundAmount, roundQuantity } from '../amounts/rounding';
import { baseValuesOf } from './line-payload';

function savedLineBatch(line: StoredLine): BatchValues | undefined {
  const batch = {
    mrp: num(line.lineitemMrp) > 0 ? line.lineitemMrp : null,
    batchNumber: line.lineitemBatchNumber ?? '',
    expiryDate: storedDay(line.lineitemExpiryDate),
    mfgDate: storedDay(line.lineitemManufacturingDate),
    modelNumber: line.lineitemSerialNumber ?? '',
    size: line.lineitemSize ?? '',
  };
  return hasBatchData(batch) ? batch : undefined;
}

/** Where the stored price came from a round one, that is shown again: 100, not 100.0001. */
function priceWithTax(price: number, taxRate: number): number {
  const exact = fourPlaces((price * (100 + taxRate)) / 100);
  return fourPlaces(exclusiveRate(roundAmount(exact), taxRate, true)) === price ? roundAmount(exact) : exact;
}

function inLineUnit(values: BaseValues, unit: LineUnitState, unitRate: number): BaseValues {
  if (unitRate === 1) return values;
  return {
    quantity: roundQuantity(values.quantity * unitRate),
    freeQuantity: roundQuantity(values.freeQuantity * unitRate),
    rate: priceInUnit(unit, values.rate),
  };
}

/** What a percent comes to on one gram may have been rounded to nothing; it still holds for more of them. */
function savedDiscountPercent(line: StoredLine): number {
  const [amount, percent] = [num(line.lineitemDiscountAmount), num(line.lineitemDiscountPercent)];
  const gross = num(line.quantity) * num(line.priceperunit);
  if (amount <= 0) return (gross * percent) / 100 < 0.5 ? percent : 0;
  if (percent > 0) return percent;
  return gross > 0 ? fourPlaces((amount / gross) * 100) : 0;
}

/** Some of the goods have that part of the cess, also of a typed one, and whatever their item's has become. */
function savedCessPerUnit(line: StoredLine): number | undefined {
  const [cess, quantity] = [num(line.lineitemAdditionalCess), num(line.quantity)];
  return cess > 0 && quantity > 0 ? cess / quantity : undefined;
}

interface SavedLineOptions {
  taxCodes: readonly { id: number; rate: number }[];
  items: readonly ItemOption[];
  /** Whether the rows are to show their prices with tax. */
  taxInclusive: boolean;
  unitCatalog?: UnitCatalog;
  txnType?: number;
  unitColumn?: boolean;
}

/** Stored lines as rows of the form. Their amounts stay as stored. */
export function savedLineRows(lines: readonly StoredLine[], options: SavedLineOptions): TxnLineRow[] {
  const { taxCodes, taxInclusive, unitCatalog = EMPTY_UNIT_CATALOG, txnType = TxnTypeConstant.TXN_TYPE_SALE } = options;
  const items = new Map(options.items.map((item) => [item.id, item]));
  let unitColumn = options.unitColumn ?? false;

  return lines.map((line, index) => {
    const item = items.get(num(line.itemId));
    const taxRate = num(taxCodes.find(({ id }) => id === line.lineitemTaxId)?.rate);
    const storedUnit = { unitId: line.lineitemUnitId, unitMappingId: line.lineitemUnitMappingId };
    const { unit, rate: unitRate } = savedLineUnit(storedUnit, item, txnType, unitCatalog, unitColumn);
    unitColumn ||= unit.unitId !== null;
    const stored = {
      quantity: num(line.quantity),
      freeQuantity: num(line.lineitemFreeQuantity),
      rate: num(line.priceperunit),
    };
    const rate = taxInclusive && taxRate > 0 ? priceWithTax(stored.rate, taxRate) : stored.rate;
    const row: TxnLineRow = {
      id: -(index + 1),
      lineItemId: line.lineitemId,
      itemId: num(line.itemId),
      itemName: item?.itemName ?? '',
      ...inLineUnit({ ...stored, rate }, unit, unitRate),
      ...unit,
      taxId: line.lineitemTaxId || null,
      taxRate,
      taxInclusive,
      ...(item && isPricedWithTax(item, txnType) && { pricedWithTax: true }),
      discountPercent: savedDiscountPercent(line),
      discountAmount: num(line.lineitemDiscountAmount),
      taxAmount: num(line.lineitemTaxAmount),
      total: num(line.totalAmount),
      description: line.lineitemDescription ?? '',
      count: line.lineitemCount,
      cess: line.lineitemAdditionalCess,
      cessPerUnit: savedCessPerUnit(line),
      itcApplicable: num(line.lineitemItcApplicable),
      batch: savedLineBatch(line),
    };
    const { discountAmount: amount, discountPercent: storedPercent } = row;
    return {
      ...row,
      // Another tax, say, must not work it out anew from a rounded percent.
      givenDiscount: amount > 0 ? { amount, of: grossOfLine(row), storedPercent } : undefined,
      loaded: { stored, shown: baseValuesOf(row, taxInclusive) },
    };
  });
}

/** By item id, in base units: what the saved lines took, free pieces included. */
export type SavedStock = ReadonlyMap<number, number>;

export function savedStockByItem(
  lines: readonly Pick<StoredLine, 'itemId' | 'quantity' | 'lineitemFreeQuantity'>[],
): SavedStock {
  const taken = new Map<number, number>();
  for (const { itemId, quantity, lineitemFreeQuantity } of lines) {
    if (itemId) taken.set(itemId, (taken.get(itemId) ?? 0) + num(quantity) + num(lineitemFreeQuantity));
  }
  return taken;
}
