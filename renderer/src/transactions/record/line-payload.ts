import { lineUnitRate, storedLineValues } from '@renderer/foundation/transactions/line-units';
import { exclusiveRate, num } from '@renderer/foundation/transactions/pricing-basics';
import type { TxnLinePayload } from '@shared/ipc/schemas/document-save';
import { hasBatchData } from '@shared/items/tracking';
import { type BaseValues, isFilledRow, type TxnLineRow } from '../amounts/line-row';
import { fourPlaces } from '../amounts/rounding';

export function baseValuesOf(row: TxnLineRow, taxInclusive: boolean): BaseValues {
  const values = storedLineValues(row, exclusiveRate(row.rate, row.taxRate, taxInclusive));
  return lineUnitRate(row) === 1 ? { ...values, rate: fourPlaces(values.rate) } : values;
}

function valuesToStore(row: TxnLineRow, taxInclusive: boolean): BaseValues {
  const values = baseValuesOf(row, taxInclusive);
  const { loaded } = row;
  const kept = (name: keyof BaseValues) => (loaded?.shown[name] === values[name] ? loaded.stored[name] : values[name]);
  return { quantity: kept('quantity'), freeQuantity: kept('freeQuantity'), rate: kept('rate') };
}

function lineTrackingPayload({ batch, serials }: TxnLineRow): Partial<TxnLinePayload> {
  return {
    ...(batch &&
      hasBatchData(batch) && {
        mrp: num(batch.mrp) > 0 ? batch.mrp : null,
        batchNumber: batch.batchNumber ?? '',
        expiryDate: batch.expiryDate || null,
        mfgDate: batch.mfgDate || null,
        modelNumber: batch.modelNumber ?? '',
        size: batch.size ?? '',
      }),
    ...(serials?.length ? { serials } : {}),
  };
}

export const lineSavePayload = (row: TxnLineRow, taxInclusive: boolean): TxnLinePayload => ({
  itemId: row.itemId,
  ...valuesToStore(row, taxInclusive),
  taxId: row.taxId,
  taxAmount: row.taxAmount,
  discountPercent: row.discountPercent,
  discountAmount: row.discountAmount,
  total: row.total,
  unitId: row.unitId || null,
  unitMappingId: row.unitMappingId || null,
  description: row.description ?? '',
  count: row.count ?? null,
  additionalCess: row.cess ?? null,
  itcApplicable: row.itcApplicable ?? 0,
  ...(row.wholesaleApplied && { wholesale: true }),
  ...lineTrackingPayload(row),
});

export const linesSavePayload = (rows: readonly TxnLineRow[], taxInclusive: boolean): TxnLinePayload[] =>
  rows.filter(isFilledRow).map((row) => lineSavePayload(row, taxInclusive));
