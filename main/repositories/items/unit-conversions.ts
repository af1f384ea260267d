import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { orZero } from '@main/db/sql';
import { roundOffToDecimal } from '@shared/format/my-double';
import { MESSAGE_PLACES, QUANTITY_PLACES } from '@shared/format/plain-numbers';
import type { UnitMappingRow } from '@shared/ipc/operations/items';
import type { Payload } from '@shared/ipc/schemas';
import { MAX_QUANTITY } from '@shared/value-schemas';
import { Refusal } from '../refusal';

type Conversion = Omit<UnitMappingRow, 'id'>;

export const listItemUnitMappings = (db: DataSource): UnitMappingRow[] =>
  db.all<UnitMappingRow>(
    `SELECT unit_mapping_id AS id, ifnull(base_unit_id, 0) AS baseUnitId, ifnull(secondary_unit_id, 0) AS secondaryUnitId,
       ${orZero('conversion_rate')} AS conversionRate
     FROM kb_item_units_mapping ORDER BY unit_mapping_id`,
  );

export const conversionRateOf = (db: DataSource, mappingId: number | null | undefined): number | undefined =>
  db.get<{ rate: number | null }>(
    'SELECT conversion_rate AS rate FROM kb_item_units_mapping WHERE unit_mapping_id = ?',
    mappingId ?? null,
  )?.rate ?? undefined;

/** How finely the smaller unit is counted. */
const PARTS_OF_SMALLER_UNIT = 100;
const SHOWN_PLACES = [QUANTITY_PLACES, MESSAGE_PLACES];

const isShownAs = (exact: number, typed: number): boolean =>
  SHOWN_PLACES.some((places) => roundOffToDecimal(exact, places) === typed);

/**
 * Turns a stock that was typed in an item's base unit into a count of its smaller one. 7 pieces are 0.58333 of a dozen,
 * and otherwise the last of them could not be sold.
 */
export function stockCounter(db: DataSource, mappingId: number | null | undefined): (quantity: number) => number {
  const rate = conversionRateOf(db, mappingId);
  return (quantity) => {
    if (!rate) return quantity;
    const counted = Math.round(quantity * rate * PARTS_OF_SMALLER_UNIT) / PARTS_OF_SMALLER_UNIT / rate;
    return isShownAs(counted, quantity) ? counted : quantity;
  };
}

/** With fewer places a rate may be meant as it is typed: a piece of 45 g is 0.045 kg. */
const PLACES_OF_A_PART = 4;

/** A bag of 30 kg is typed as 0.0333 for each of them, and two such bags would be 60.06 kg. */
function exactRate(typed: number): number {
  const places = String(typed).split('.')[1]?.length ?? 0;
  const count = Math.round(1 / typed);
  const isTypedSo = (count: number) => roundOffToDecimal(1 / count, places) === typed;
  // 0.0022 may stand for several parts.
  const isPart = isTypedSo(count) && !isTypedSo(count - 1) && !isTypedSo(count + 1);
  return places >= PLACES_OF_A_PART && isPart ? 1 / count : typed;
}

/** Older files may hold a conversion twice; an item stays with the one it has. */
const findConversion = (
  db: DataSource,
  conversion: Conversion,
  preferredId: number | null = null,
): number | undefined =>
  db.get<{ id: number }>(
    `SELECT unit_mapping_id AS id FROM kb_item_units_mapping
     WHERE base_unit_id = @baseUnitId AND secondary_unit_id = @secondaryUnitId AND conversion_rate = @conversionRate
     ORDER BY unit_mapping_id IS @preferredId DESC, unit_mapping_id`,
    { ...conversion, preferredId },
  )?.id;

/** Quantities are divided by the rate, and nothing can change or delete a conversion later. */
const isConversionRate = (rate: number): boolean => rate >= 1 / MAX_QUANTITY && rate <= MAX_QUANTITY;

function insertConversion(db: DataSource, conversion: Conversion): number {
  if (!isConversionRate(conversion.conversionRate)) throw new Refusal('VALIDATION', 'Invalid conversion rate.');
  return insertRow(db, 'kb_item_units_mapping', {
    base_unit_id: conversion.baseUnitId,
    secondary_unit_id: conversion.secondaryUnitId,
    conversion_rate: conversion.conversionRate,
  });
}

/** Conversions are shared by all items: answers the id of this one, which is added when it is new. */
export function resolveUnitMapping(db: DataSource, typed: Conversion, currentId: number | null): number {
  // The item's form shows its rate rounded, and sends that back.
  const conversionRate = conversionRateOf(db, currentId);
  const isUntouched = conversionRate !== undefined && isShownAs(conversionRate, typed.conversionRate);
  const untouchedId = isUntouched && findConversion(db, { ...typed, conversionRate }, currentId);
  if (untouchedId) return untouchedId;
  const conversion = { ...typed, conversionRate: exactRate(typed.conversionRate) };
  return findConversion(db, conversion, currentId) ?? insertConversion(db, conversion);
}

/** Answers the new conversion's id. */
export function createItemUnitMapping(db: DataSource, request: Payload<'UNIT_CONVERSION_SAVE'>): number {
  const { baseUnitId, secondaryUnitId } = request;
  if (!baseUnitId || !secondaryUnitId) throw new Refusal('VALIDATION', 'Please select base and secondary Unit.');
  if (baseUnitId === secondaryUnitId) throw new Refusal('VALIDATION', 'Base and secondary unit can not be same.');
  const conversion = { baseUnitId, secondaryUnitId, conversionRate: exactRate(request.conversionRate ?? 0) };
  if (findConversion(db, conversion)) throw new Refusal('CONFLICT', 'Mapping already exists.');
  return insertConversion(db, conversion);
}
