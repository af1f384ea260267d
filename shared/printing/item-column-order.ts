import { Queries } from '../settings/keys';
import { type SettingReader, v8Value } from '../settings/stored-settings';
import { ITEM_COLUMNS, type ItemColumnId } from './item-columns';

const ALL_COLUMNS = ITEM_COLUMNS.map(({ id }) => id);

const numberOf = (id: ItemColumnId): number => ALL_COLUMNS.indexOf(id) + 1;

/** An order of columns as it is saved: 3_1_2. */
export const headersOrderValue = (ids: readonly ItemColumnId[]): string => ids.map(numberOf).join('_');

export const DEFAULT_ITEM_HEADERS_ORDER = headersOrderValue(ALL_COLUMNS);

const headersOrderNumbers = (get: SettingReader): number[] =>
  v8Value(get, Queries.SETTING_PRINT_ITEM_HEADERS_ORDER, DEFAULT_ITEM_HEADERS_ORDER).split('_').map(Number);

/** Puts a column beside the one whose number is nearest to its own; of two equally near, after the lower. */
function updatedOrder(placed: readonly ItemColumnId[], id: ItemColumnId): ItemColumnId[] {
  const distance = (other: ItemColumnId) => Math.abs(numberOf(other) - numberOf(id));
  const [nearest] = placed.toSorted((a, b) => distance(a) - distance(b) || numberOf(a) - numberOf(b));
  if (!nearest) return [id];
  return placed.toSpliced(placed.indexOf(nearest) + (numberOf(nearest) < numberOf(id) ? 1 : 0), 0, id);
}

/** The given columns in the company's order, also those that the saved order does not name. */
export function itemHeadersOrder(get: SettingReader, ids: readonly ItemColumnId[]): ItemColumnId[] {
  const saved = headersOrderNumbers(get);
  const place = (id: ItemColumnId) => saved.indexOf(numberOf(id));
  const named = ids.filter((id) => place(id) >= 0).sort((a, b) => place(a) - place(b));
  return ids.filter((id) => place(id) < 0).reduce(updatedOrder, named);
}

export const fullColumnOrder = (get: SettingReader): ItemColumnId[] => itemHeadersOrder(get, ALL_COLUMNS);
