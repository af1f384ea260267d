/** A line is stored in its item's base unit and remembers the unit it was entered in. */

import { toNum } from '@shared/format/lenient-numbers';
import { MyDouble } from '@shared/format/my-double';
import { shownUnitPrice, withoutTail } from '@shared/format/unit-price';
import type { LineUnits } from '@shared/ipc/operations/txn-form-extras';
import { DOCUMENT_TYPES } from '@shared/transactions/document-types';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';

export type UnitCatalog = LineUnits;

export const EMPTY_UNIT_CATALOG: UnitCatalog = { units: [], mappings: [] };

/** Only a line in a secondary unit has a mapping and a rate: how many of its units make one base unit. */
export interface LineUnitState {
  unitId: number | null;
  unitMappingId: number | null;
  unitRate: number | null;
}

interface UnitOption {
  /** The unit's id, 0 for none. */
  value: number;
  label: string;
  sname: string;
  /** Only for the item's own units. */
  type?: 'base' | 'secondary';
  mappingId?: number | null;
}

type Id = number | null | undefined;
type Figure = number | null | undefined;
type LineUnit = Partial<LineUnitState>;

export interface ItemUnits {
  baseUnitId?: Id;
  secondaryUnitId?: Id;
  unitMappingId?: Id;
}

const NO_UNIT_OPTION: UnitOption = { value: 0, label: 'NONE', sname: 'NONE' };
export const NO_UNIT: LineUnitState = { unitId: null, unitMappingId: null, unitRate: null };

/** Where a line whose item has no unit may take any. */
const ALL_UNITS_TXN_TYPES: readonly number[] = [...DOCUMENT_TYPES, TxnTypeConstant.TXN_TYPE_EXPENSE];

export function unitCatalogFrom(answer: unknown): UnitCatalog | null {
  const { units, mappings } = (answer ?? {}) as Partial<UnitCatalog>;
  return Array.isArray(units) && Array.isArray(mappings) ? { units, mappings } : null;
}

const mappingOf = (catalog: UnitCatalog, mappingId: Id) => catalog.mappings.find(({ id }) => id === mappingId);
const mappingRate = (catalog: UnitCatalog, mappingId: Id): number =>
  toNum(mappingOf(catalog, mappingId)?.conversionRate);

export const unitOf = (catalog: UnitCatalog, unitId: Id) => catalog.units.find(({ id }) => id === unitId);
export const unitShortName = (catalog: UnitCatalog, unitId: Id): string => unitOf(catalog, unitId)?.shortName ?? '';

function optionOf(value: number, { name = '', shortName = '' } = {}): UnitOption {
  return { value, label: `${name} (${shortName})`, sname: shortName };
}

/** The units a line may take. A mapping stored with the line holds over the one its item has today. */
export function unitOptions(
  item: ItemUnits | null | undefined,
  storedMappingId: Id,
  txnType: number | undefined,
  catalog: UnitCatalog,
): UnitOption[] {
  const own = item && storedMappingId ? mappingOf(catalog, storedMappingId) : item;
  if (!own?.baseUnitId) {
    const units = ALL_UNITS_TXN_TYPES.includes(toNum(txnType)) ? catalog.units : [];
    return [NO_UNIT_OPTION, ...units.map((unit) => optionOf(unit.id, unit))];
  }
  const mappingId = storedMappingId || item?.unitMappingId || null;
  const option = (id: number, type: UnitOption['type']) => ({ ...optionOf(id, unitOf(catalog, id)), type, mappingId });
  const base = option(own.baseUnitId, 'base');
  return own.secondaryUnitId ? [base, option(own.secondaryUnitId, 'secondary')] : [base];
}

export function unitStateOf(option: UnitOption | null | undefined, catalog: UnitCatalog): LineUnitState {
  if (!option?.value) return NO_UNIT;
  if (option.type !== 'secondary') return { ...NO_UNIT, unitId: option.value };
  const unitRate = mappingRate(catalog, option.mappingId) || null;
  return { unitId: option.value, unitMappingId: option.mappingId || null, unitRate };
}

/**
 * The price and cess of a line that moves to the option's unit. The price stays exact: a gram may cost a small part of
 * the smallest amount, and 500 of them do not.
 */
export function changeUnitPrice(line: { rate: number; cess?: Figure }, option: UnitOption, catalog: UnitCatalog) {
  const rate = mappingRate(catalog, option.mappingId) || 1;
  const moved = (value: Figure) => withoutTail(option.type === 'base' ? toNum(value) * rate : toNum(value) / rate);
  return { rate: moved(line.rate), cess: MyDouble.getBalanceAmountWithDecimal(moved(line.cess)) };
}

export const lineUnitRate = ({ unitMappingId, unitRate }: LineUnit): number =>
  toNum(unitMappingId) > 0 && toNum(unitRate) > 0 ? toNum(unitRate) : 1;

export const lineBaseQty = (line: LineUnit, quantity: Figure): number => toNum(quantity) / lineUnitRate(line);

/** The price of the line's unit, from that of the base unit. */
export const priceInUnit = (line: LineUnit, basePrice: number): number => withoutTail(basePrice / lineUnitRate(line));

export const unitUnresolved = ({ unitMappingId, unitRate }: LineUnit): boolean =>
  toNum(unitMappingId) > 0 && toNum(unitRate) <= 0;

export function storedLineValues(line: LineUnit & { quantity: number; freeQuantity?: Figure }, priceBeforeTax: number) {
  return {
    quantity: lineBaseQty(line, line.quantity),
    freeQuantity: lineBaseQty(line, Math.max(toNum(line.freeQuantity), 0)),
    rate: withoutTail(toNum(priceBeforeTax) * lineUnitRate(line)),
  };
}

interface SavedLineUnit {
  option?: UnitOption;
  unit: LineUnitState;
  /** Stored quantities are multiplied by it, stored prices divided. */
  rate: number;
  unresolved?: true;
}

export function savedLineUnit(
  stored: LineUnit,
  item: ItemUnits | null | undefined,
  txnType: number,
  catalog: UnitCatalog,
  unitColumn: boolean,
): SavedLineUnit {
  const unitId = stored.unitId || (unitColumn && item?.baseUnitId);
  if (!unitId) return { unit: NO_UNIT, rate: 1 };
  const mappingId = (stored.unitId && stored.unitMappingId) || null;
  if (mappingId && mappingRate(catalog, mappingId) <= 0) {
    return { unit: { unitId, unitMappingId: mappingId, unitRate: null }, rate: 1, unresolved: true };
  }
  const option = unitOptions(item, mappingId, txnType, catalog).find(({ value }) => value === unitId);
  const unit = unitStateOf(option, catalog);
  const rate = toNum(unit.unitRate);
  return rate > 0 ? { option, unit, rate } : { option, unit: { ...NO_UNIT, unitId }, rate: 1 };
}

/** A stored line as it is printed: in the unit it was entered in. */
export function printedLineUnit(
  stored: LineUnit & { quantity: Figure; freeQuantity: Figure; pricePerUnit: Figure },
  catalog: UnitCatalog,
) {
  const rate = mappingRate(catalog, stored.unitMappingId);
  const unit = unitOf(catalog, stored.unitId);
  const counted = (quantity: number) =>
    rate > 0 ? MyDouble.getQuantityWithDecimalWithoutColor(quantity * rate) : quantity;
  return {
    quantity: counted(toNum(stored.quantity)),
    freeQuantity: counted(toNum(stored.freeQuantity)),
    ...shownUnitPrice(toNum(stored.pricePerUnit), rate || 1),
    unit: unit?.shortName ?? '',
    unitName: unit?.name ?? '',
  };
}
