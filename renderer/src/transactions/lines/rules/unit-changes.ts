import {
  changeUnitPrice,
  type ItemUnits,
  lineUnitRate,
  NO_UNIT,
  type UnitCatalog,
  unitOptions,
  unitStateOf,
} from '@renderer/foundation/transactions/line-units';
import type { TxnLineRow } from '../../amounts/line-row';
import { patchLine } from './grid-rows';

/** What decides the units of one line. */
export interface UnitScope {
  item: ItemUnits | undefined;
  txnType?: number;
  catalog: UnitCatalog;
}

export const lineUnitOptions = (row: TxnLineRow, { item, txnType, catalog }: UnitScope) =>
  unitOptions(item, row.unitMappingId, txnType, catalog);

/** The line in another of its units, with its price and cess converted. */
export function withLineUnit(row: TxnLineRow, unitId: number, scope: UnitScope): TxnLineRow {
  const option = lineUnitOptions(row, scope).find(({ value }) => value === unitId);
  if (!option || unitId === (row.unitId ?? 0)) return row;
  const unit = unitStateOf(option, scope.catalog);
  // A line without a unit is priced per base unit already.
  const keepsPrice = option.type !== 'secondary' && lineUnitRate(row) === 1;
  const { rate, cess } = changeUnitPrice(row, option, scope.catalog);
  const typedCess = row.cess && !row.cessPerUnit ? { cess } : {};
  return patchLine(row, keepsPrice ? unit : { ...unit, rate, ...typedCess }, row.taxInclusive);
}

export function inLineBaseUnit(row: TxnLineRow, scope: UnitScope): TxnLineRow {
  const base = lineUnitOptions(row, scope).find(({ type }) => type === 'base');
  return base && lineUnitRate(row) !== 1 ? withLineUnit(row, base.value, scope) : row;
}

/** The line in a unit that was just created, at the price it has. */
export function newUnitPicked(row: TxnLineRow, name: string, catalog: UnitCatalog): TxnLineRow {
  const unit = catalog.units.find((unit) => unit.name === name.trim());
  return unit ? { ...row, ...NO_UNIT, unitId: unit.id } : row;
}
