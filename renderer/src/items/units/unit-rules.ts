import { rateText } from '@shared/format/plain-numbers';
import { inWesternScript } from '@shared/format/typed-figure';
import type { ItemListRow, ItemUnitListRow, UnitMappingRow } from '@shared/ipc/operations/items';
import { byName, isService } from '../item-rows';

export interface UnitConversionLine {
  id: number;
  /** "1 Box = 12 Pieces". */
  text: string;
}

const mappingsForBase = (mappings: readonly UnitMappingRow[], unitId: number | undefined) =>
  mappings.filter(({ baseUnitId }) => baseUnitId === unitId);

/** For a `ChoiceField`. */
export const unitChoices = (units: readonly ItemUnitListRow[]) =>
  units.map(({ id, unitName, shortName }) => ({ id, name: `${unitName} (${shortName})` }));

/** The conversions that have the unit as their base. */
export function unitConversionsFor(
  mappings: readonly UnitMappingRow[],
  units: readonly ItemUnitListRow[],
  unitId: number | undefined,
): UnitConversionLine[] {
  const nameOf = (wanted: number) => units.find(({ id }) => id === wanted)?.unitName ?? '';
  return mappingsForBase(mappings, unitId).map(({ id, baseUnitId, secondaryUnitId, conversionRate }) => ({
    id,
    text: `1 ${nameOf(baseUnitId)} = ${rateText(conversionRate)} ${nameOf(secondaryUnitId)}`,
  }));
}

/** What the company knows of two units: none, or several that differ from item to item, tell nothing of this one. */
export function knownRate(mappings: readonly UnitMappingRow[], baseUnitId: number, secondaryUnitId: number): number {
  const rates = mappingsForBase(mappings, baseUnitId).filter((mapping) => mapping.secondaryUnitId === secondaryUnitId);
  return rates.length === 1 ? rates[0]!.conversionRate : 1;
}

type Units = Record<'baseUnitId' | 'secondaryUnitId', number>;

/** The rate once other units are chosen. A typed one stays, unless it was for two units and more is known of the new ones. */
export function rateForUnits(
  mappings: readonly UnitMappingRow[],
  { baseUnitId, secondaryUnitId, conversionRate }: Units & { conversionRate: string },
  chosen: Units,
): string {
  const known = knownRate(mappings, chosen.baseUnitId, chosen.secondaryUnitId);
  const isTyped = conversionRate !== rateText(knownRate(mappings, baseUnitId, secondaryUnitId));
  const stays = isTyped && chosen.secondaryUnitId > 0 && (baseUnitId === 0 || known === 1);
  return stays ? conversionRate : rateText(known);
}

/** Products first, then services. */
export const itemsWithoutUnits = (items: readonly ItemListRow[]): ItemListRow[] =>
  items
    .filter(({ baseUnitId }) => !baseUnitId)
    .sort((one, other) => Number(isService(one)) - Number(isService(other)) || byName(one, other));

/** A number, and after it nothing or a word: "12 pieces" is 12, but "1,000" and "1 000" are not 1. */
const RATE = /^\s*(\+?(?:\d+\.?\d*|\.\d+)(?:e[+-]?\d+)?)[^\p{L}\d,]*(?:\p{L}.*)?$/iu;

/** The typed conversion rate, if it is one. */
export function readConversionRate(text: string): number | null {
  const rate = Number(RATE.exec(inWesternScript(text))?.[1]);
  return Number.isFinite(rate) && rate > 0 ? rate : null;
}
