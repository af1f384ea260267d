import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { isItemActive } from '@renderer/items/item-rows';
import { asSeen, asSought } from '@shared/format/as-seen';
import { compareTexts } from '@shared/format/compare-texts';

const ITEM_PICKER_MAX_ROWS = 100;

const ADD_ITEM_ROW: Readonly<ItemOption> = Object.freeze({ id: 0, itemName: '', salePrice: 0, addRow: true });

type Options = readonly ItemOption[];

/** Made once for each item, not on every key. */
const searchKeys = new WeakMap<ItemOption, { name: string; code: string; sought: string; both: string }>();

function keysOf(option: ItemOption) {
  let keys = searchKeys.get(option);
  if (!keys) {
    const { itemName, itemCode = '' } = option;
    keys = {
      name: asSeen(itemName),
      code: asSeen(itemCode),
      sought: asSought(itemName),
      both: asSought(`${itemName} ${itemCode}`),
    };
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

/**
 * Whether a word of the name begins with the text. One may begin behind a sign, as in "V-Belt", but no number does: the
 * "1/2" of "1-1/2 inch" is no size.
 */
function holdsWord(name: string, sought: string): boolean {
  const sign = /^\p{L}/u.test(sought) ? /[\s\-/(]/ : /\s/;
  for (let at = name.indexOf(sought); at >= 0; at = name.indexOf(sought, at + 1))
    if (at === 0 || sign.test(name[at - 1]!)) return true;
  return false;
}

/** Whether a word of some goods' name begins with the text, or their code is that. */
export function meansItem(options: Options, text: string): boolean {
  const [code, sought] = [asSeen(text), asSought(text)];
  const isMeant = (option: ItemOption) => holdsWord(keysOf(option).sought, sought) || keysOf(option).code === code;
  return options.some((option) => isItemActive(option) && isMeant(option));
}

/**
 * Whether the text means some goods rather than a party in whose name it was found: "jeera" is the beginning of "Jeera
 * Whole" and a later word of "Unjha Jeera Bhandar", and "oil" a word of "Mustard Oil" and none of "Coil Traders".
 */
export function meansItemRather(options: Options, text: string, partyName: string): boolean {
  const [sought, name] = [asSought(text), asSought(partyName)];
  if (name.startsWith(sought)) return false;
  if (!holdsWord(name, sought)) return meansItem(options, text);
  return options.some((option) => isItemActive(option) && keysOf(option).sought.startsWith(sought));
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
 * first with a word that does, and only then one whose code goes on with it. Who types "5 inch" means the 5 inch nail, and
 * not that of 1.5 inch, who comes before it. A number is meant whole: "black 3" is no belt of size 32.
 */
export function firstMeantItem(rows: readonly ItemOption[], typed: string): number {
  const [text, sought] = [asSeen(typed), asSought(typed)];
  const first = rows[0] && keysOf(rows[0]);
  if (!first || first.name === text || first.code === text) return 0;
  const nameOf = (row: ItemOption) => keysOf(row).sought;
  const wholeNumber = (row: ItemOption) => /\p{Nd}$/u.test(sought) && holdsWord(`${nameOf(row)} `, `${sought} `);
  const tests = [
    (row: ItemOption) => wholeNumber(row) && nameOf(row).startsWith(sought),
    wholeNumber,
    (row: ItemOption) => nameOf(row).startsWith(sought),
    (row: ItemOption) => holdsWord(nameOf(row), sought),
    (row: ItemOption) => holdsWord(keysOf(row).both, sought),
  ];
  for (const isMeant of tests) {
    const found = rows.findIndex((row) => !row.addRow && isMeant(row));
    if (found >= 0) return found;
  }
  // A size that ends like another one names none that is here.
  const isSize = /^\p{Nd}.*\p{L}/u.test(text) && rows.at(-1)!.addRow;
  return isSize ? rows.length - 1 : 0;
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
