/*
 * Turns the stored lines of a document into printed lines, and picks out the tax codes they use.
 * The codes must be chosen first, since each line looks up its percentage among them. Item names
 * come with the document, while units come from the shared lookups and serial numbers are read per
 * document. These sources are matched to a line by its item id, unit ids and line id, and a source
 * that has no match leaves a fallback or nothing.
 */
import { printedLineUnit, type UnitCatalog } from '@renderer/foundation/transactions/line-units';
import type { StoredLine } from '@shared/ipc/operations/documents';
import type { DocumentItem, SaleDetail, TaxCodeOption } from '@shared/ipc/operations/sales';
import { ItemType } from '@shared/items/item-types';
import type { InvoicePrintLine, PrintTaxCode } from '@shared/printing/print-data';
import { type Lookups, readSerials } from './lookups';
import { dayOf, idOrNone, shortDateOf, unlessZero, withoutAbsent } from './stored-values';

/** The codes of these ids with the members of their groups, in the order of the list. */
export function usedTaxCodes(codes: readonly TaxCodeOption[], ids: readonly number[]): PrintTaxCode[] {
  // With id 3 used and 3 holding member 1, the result is codes 1 and 3, and code 2 is left out.
  // Members are taken from the used codes alone, so a group inside a group is not opened further.
  const used = new Set(ids);
  const members = new Set(codes.flatMap((code) => (used.has(code.id) && code.members) || []));
  return codes
    .filter(({ id }) => used.has(id) || members.has(id))
    .map(({ id, name, rate, rateType, members }) =>
      withoutAbsent({ id, name, rate: rate || 0, rateType: rateType ?? 0, members }),
    );
}

/** A total of 0 is real on a line with a discount; on any other it was never stored. */
function lineTotal(line: StoredLine): number {
  const discounted = line.lineitemDiscountAmount || line.lineitemDiscountPercent;
  // Any stored total other than 0 is taken as it is. A null total, or a 0 without a discount,
  // falls through to quantity times price, so 2 at 100 gives 200.
  if (line.totalAmount || (line.totalAmount === 0 && discounted)) return line.totalAmount;
  return (line.quantity ?? 0) * (line.priceperunit ?? 0);
}

/**
 * The item is absent when it no longer exists, and the serials when the line has none.
 */
interface LineSources {
  item?: DocumentItem;
  units: UnitCatalog;
  taxCodes: readonly PrintTaxCode[];
  serials?: string[];
}

function printedLine(line: StoredLine, { item, units, taxCodes, serials }: LineSources): InvoicePrintLine {
  const freeQuantity = line.lineitemFreeQuantity ?? 0;
  // Quantity, free quantity and price are converted together so that they stay in step: 2 at 240
  // with a rate of 12 become 24 at 20.
  const inUnit = printedLineUnit(
    {
      // Only a line of free goods has no quantity.
      quantity: line.quantity || (freeQuantity ? 0 : 1),
      freeQuantity,
      pricePerUnit: line.priceperunit ?? 0,
      unitId: line.lineitemUnitId,
      unitMappingId: line.lineitemUnitMappingId,
    },
    units,
  );
  // The total is worked out from the stored quantity and price, not the converted ones. A line
  // stored with quantity 0 and no free goods therefore prints quantity 1 but keeps a total of 0.
  return withoutAbsent({
    itemName: item?.itemName ?? 'Product / Item',
    itemCode: item?.itemCode ?? '',
    quantity: inUnit.quantity,
    pricePerUnit: inUnit.pricePerUnit,
    pricePlaces: inUnit.pricePlaces,
    unit: inUnit.unit || undefined,
    unitName: inUnit.unitName || undefined,
    totalAmount: lineTotal(line),
    description: line.lineitemDescription || undefined,
    hsnCode: item?.hsnSacCode || undefined,
    freeQuantity: unlessZero(inUnit.freeQuantity),
    discountAmount: unlessZero(line.lineitemDiscountAmount),
    discountPercent: unlessZero(line.lineitemDiscountPercent),
    taxAmount: unlessZero(line.lineitemTaxAmount),
    mrp: unlessZero(line.lineitemMrp),
    additionalCess: unlessZero(line.lineitemAdditionalCess),
    count: unlessZero(line.lineitemCount),
    batchNumber: line.lineitemBatchNumber || undefined,
    serialNumber: line.lineitemSerialNumber || undefined,
    size: line.lineitemSize || undefined,
    expiryDate: shortDateOf(line.lineitemExpiryDate),
    expiryDateIso: dayOf(line.lineitemExpiryDate),
    manufacturingDateIso: dayOf(line.lineitemManufacturingDate),
    serials: serials?.length ? serials : undefined,
    taxPercent: unlessZero(taxCodes.find(({ id }) => id === line.lineitemTaxId)?.rate),
    taxId: idOrNone(line.lineitemTaxId),
    isService: item?.itemType === ItemType.ITEM_TYPE_SERVICE || undefined,
  });
}

export async function printedLines(
  txnId: number,
  { lineItems: lines, items = [] }: Pick<SaleDetail, 'lineItems' | 'items'>,
  taxCodes: readonly PrintTaxCode[],
  lookups: Lookups,
): Promise<InvoicePrintLine[]> {
  // A document without lines needs neither serials nor units, so both reads are skipped.
  if (lines.length === 0) return [];
  const [serials, units] = await Promise.all([readSerials(txnId), lookups.units()]);
  // A map spares a search through the items for each line. An item id that is not in it gives
  // undefined, and the line prints under the general name.
  const itemsById = new Map<number | null, DocumentItem>(items.map((item) => [item.itemId, item]));
  return lines.map((line) =>
    printedLine(line, { item: itemsById.get(line.itemId), units, taxCodes, serials: serials[line.lineitemId] }),
  );
}
