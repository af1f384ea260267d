import { onceForEach } from '@renderer/foundation/state/once-for-each';
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { isItemActive } from '@renderer/items/item-rows';
import { asSeen, asSought } from '@shared/format/as-seen';
import { compareTexts } from '@shared/format/compare-texts';
import { typedFigure } from '@shared/format/typed-figure';

const ITEM_PICKER_MAX_ROWS = 100;

const ADD_ITEM_ROW: Readonly<ItemOption> = Object.freeze({ id: 0, itemName: '', salePrice: 0, addRow: true });

type Options = readonly ItemOption[];

/** Made once for each item, not on every key. */
const keysOf = onceForEach(({ itemName, itemCode = '' }: ItemOption) => ({
  name: asSeen(itemName),
  code: asSeen(itemCode),
  sought: asSought(itemName),
  both: asSought(`${itemName} ${itemCode}`),
}));

export const sameItemOption = (one: ItemOption, other: ItemOption): boolean =>
  Boolean(one.addRow) === Boolean(other.addRow) && one.id === other.id;

/** By lower-cased name, letter for letter. */
function sortItemsAZ(options: Options): ItemOption[] {
  const keyed = options.map((option) => ({ option, key: option.itemName.toLowerCase() }));
  keyed.sort((a, b) => compareTexts(a.key, b.key));
  return keyed.map(({ option }) => option);
}

export const pickerItems = (options: Options, keepInactive = false): ItemOption[] =>
  sortItemsAZ(keepInactive ? options : options.filter(isItemActive));

/** The exact name first, then the exact code, then whatever holds the text. */
export function filterItems(options: Options, typed: string, most = ITEM_PICKER_MAX_ROWS): ItemOption[] {
  const [text, sought] = [asSeen(typed), asSought(typed)];
  const items = options.filter(({ addRow }) => !addRow);
  if (!text) return items.slice(0, most);
  const ranks: [ItemOption[], ItemOption[], ItemOption[]] = [[], [], []];
  for (const item of items) {
    const { name, code, both } = keysOf(item);
    if (both.includes(sought)) ranks[name === text ? 0 : code === text ? 1 : 2].push(item);
  }
  return ranks.flat().slice(0, most);
}

function exactItemByName(options: Options, name: string): ItemOption | undefined {
  const wanted = asSeen(name);
  return wanted ? options.find((option) => keysOf(option).name === wanted) : undefined;
}

export function itemByCode(options: Options, code: string): ItemOption | undefined {
  const wanted = code.trim();
  return wanted ? options.find(({ itemCode }) => itemCode === wanted) : undefined;
}

/** Why no item can be taken for a name: none has it, an inactive one has it, or more than one. */
export type NoItem = 'unknown' | 'inactive' | 'several';

/** The one active item of that name. */
export function itemNamed(options: Options, name: string): ItemOption | NoItem {
  const wanted = asSeen(name);
  const named = options.filter((option) => keysOf(option).name === wanted);
  const [first, second] = named.filter(isItemActive);
  if (second) return 'several';
  return first ?? (named.length > 0 ? 'inactive' : 'unknown');
}

/** Whether the text may mean one item as well as another. */
export function isItemBegun(options: Options, text: string): boolean {
  const [first, second] = asSeen(text) ? filterItems(options, text, 2) : [];
  return second !== undefined && ![keysOf(first!).name, keysOf(first!).code].includes(asSeen(text));
}

/** A product and a service may share a name; the kind that was saved comes first. */
export function savedItemFromList(options: Options, saved: { itemName: string; itemType?: number }) {
  const key = (name: string) => name.trim().toLowerCase();
  const named = options.filter((option) => isItemActive(option) && key(option.itemName) === key(saved.itemName));
  return named.find(({ itemType }) => itemType === saved.itemType) ?? named[0];
}

export function itemPickerRows(
  options: Options,
  typed: string,
  mayAdd: boolean,
  value?: ItemOption | null,
): ItemOption[] {
  const rows = filterItems(options, typed);
  const showsValue = value && !value.addRow && !typed.trim();
  if (showsValue && !rows.some((row) => sameItemOption(row, value))) rows.unshift(value);
  return mayAdd && !exactItemByName(options, typed) ? [...rows, ADD_ITEM_ROW] : rows;
}

/**
 * The row that is marked for a typed text: the item of that name or code, else the first whose name begins so, else the
 * first whose name holds it, else the first. A number alone is more often a quantity that somebody typed too early, so it
 * marks nothing but goods of exactly that name or code; nor does an empty text.
 */
export function markedItem(rows: readonly ItemOption[], typed: string): number {
  const [text, sought] = [asSeen(typed), asSought(typed)];
  const first = rows[0] && keysOf(rows[0]);
  if (!first || !text) return -1;
  if (first.name === text || first.code === text) return 0;
  if (typedFigure(typed) !== undefined) return -1;
  const names = rows.map((row) => (row.addRow ? '' : keysOf(row).sought));
  const begun = names.findIndex((name) => name.startsWith(sought));
  return Math.max(0, begun >= 0 ? begun : names.findIndex((name) => name.includes(sought)));
}

/** What a picker offers of a list; all pickers of that list share it. */
export const offeredItems = onceForEach((items: Options) => {
  const options = pickerItems(items);
  return { options, hasLocations: options.some(({ location }) => location?.trim()) };
});
