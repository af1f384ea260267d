import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { isItemActive } from '@renderer/items/item-rows';
import { asSeen, asSought } from '@shared/format/as-seen';
import { compareTexts } from '@shared/format/compare-texts';

const ITEM_PICKER_MAX_ROWS = 100;

const ADD_ITEM_ROW: Readonly<ItemOption> = Object.freeze({ id: 0, itemName: '', salePrice: 0, addRow: true });

type Options = readonly ItemOption[];

/** Made once for each item, not on every key. */
const searchKeys = new WeakMap<ItemOption, { name: string; code: string; both: string }>();

function keysOf(option: ItemOption) {
  let keys = searchKeys.get(option);
  if (!keys) {
    const { itemName, itemCode = '' } = option;
    keys = { name: asSeen(itemName), code: asSeen(itemCode), both: asSought(`${itemName} ${itemCode}`) };
    searchKeys.set(option, keys);
  }
  return keys;
}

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

/** The one active item of that name. An inactive one may also be told by its code, if the text means no other goods. */
export function itemNamed(options: Options, name: string): ItemOption | NoItem {
  const wanted = asSeen(name);
  const named = options.filter((option) => keysOf(option).name === wanted);
  const [first, second] = named.filter(isItemActive);
  if (second) return 'several';
  if (first) return first;
  const isCoded = wanted !== '' && options.some((option) => keysOf(option).code === wanted);
  const isInactive = named.length > 0 || (isCoded && filterItems(options.filter(isItemActive), name, 1).length === 0);
  return isInactive ? 'inactive' : 'unknown';
}

/** Whether the text may mean one item as well as another. */
export function isItemBegun(options: Options, text: string): boolean {
  const [first, second] = asSeen(text) ? filterItems(options, text, 2) : [];
  return second !== undefined && ![keysOf(first!).name, keysOf(first!).code].includes(asSeen(text));
}

/** Whether a word of some goods' name begins with the text, or their code is that. */
export function meansItem(options: Options, text: string): boolean {
  const [code, sought] = [asSeen(text), asSought(text)];
  const isMeant = (option: ItemOption) =>
    ` ${asSought(option.itemName)}`.includes(` ${sought}`) || keysOf(option).code === code;
  return options.some((option) => isItemActive(option) && isMeant(option));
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
 * The row that Enter takes for a typed text: the item of that name or code, else the first whose name begins so, else the
 * first with a word that does. Who types "5 inch" means the 5 inch nail, and not that of 1.5 inch, who comes before it.
 */
export function firstMeantItem(rows: readonly ItemOption[], typed: string): number {
  const [text, sought] = [asSeen(typed), asSought(typed)];
  const first = rows[0] && keysOf(rows[0]);
  if (!first || first.name === text || first.code === text) return 0;
  const found = (isMeant: (both: string) => boolean) =>
    rows.findIndex((row) => !row.addRow && isMeant(keysOf(row).both));
  const begun = found((both) => both.startsWith(sought));
  const worded = begun < 0 ? found((both) => ` ${both}`.includes(` ${sought}`)) : begun;
  // A size that ends like another one names none that is here.
  const isSize = /^\p{Nd}.*\p{L}/u.test(text) && rows.at(-1)!.addRow;
  return worded < 0 && isSize ? rows.length - 1 : Math.max(0, worded);
}

const offers = new WeakMap<Options, { options: Options; hasLocations: boolean }>();

/** What a picker offers of a list; all pickers of that list share it. */
export function offeredItems(items: Options) {
  let offer = offers.get(items);
  if (!offer) {
    const options = pickerItems(items);
    offer = { options, hasLocations: options.some(({ location }) => location?.trim()) };
    offers.set(items, offer);
  }
  return offer;
}
