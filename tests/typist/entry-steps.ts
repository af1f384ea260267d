/*
 * Acts out what a bookkeeper does in the forms for expenses, income and payments. A step draws its
 * choice, works the form through `hands` and makes the same change to the shared `entry`, against
 * which the stored document is checked in the end. `EntryWords` says which fields a form has, and
 * a step that finds its field or line missing returns undefined without a change. `ofSomeLine`
 * turns a change of one line into such a step, and `choose` serves both category and party.
 */
import type { Random } from '@main/testing/seeded-random';
import type { Sought } from '../screen';
import { typeDate } from './bill-steps';
import { type Entry, type EntryLine, leaveTotal, mayNameTotal, reckonEntry } from './entry';
import type { Hands } from './hands';
import { cell } from './line-steps';
import { field, option } from './typist';

/**
 * The steps look fields up by these labels, and `saved` and `changed` are compared word for word.
 */
export interface EntryWords {
  title: string;
  newRoute: string;
  editRoute: (id: number) => string;
  saved: string;
  /** What it says when it was stored before. */
  changed: string;
  /**
   * A form without it gets no lines either: `nextLine` goes by it.
   */
  category?: string;
  party?: string;
  date: string;
  total: string;
  account: string;
  /** It may be entered with tax, and then stay unpaid in part. */
  hasTaxSwitch: boolean;
  /** Only a new one can be switched. */
  isStored?: boolean;
}

export interface Bookkeeper extends Random {
  hands: Hands;
  form: EntryWords;
  entry: Entry;
  /** What the form's items cost last time. */
  prices: ReadonlyMap<string, number>;
}

/**
 * Undefined tells that there was nothing to do; after a refusal that counts as no remedy.
 */
export type EntryStep = (bookkeeper: Bookkeeper) => Promise<string | undefined>;

/**
 * The test saves these first. "Sho" fits two of them, so a click has to tell them apart.
 */
export const CATEGORIES = ['Wages', 'Shop rent', 'Shop repairs'];
const ITEMS = ['Ali', 'Diesel', 'Filter', 'Tea'];

/** Names one that is listed: whole, or begun and then chosen. Only some lists have their first match ready for Enter. */
async function choose(
  { hands, pick }: Bookkeeper,
  sought: Sought,
  name: string,
  { begun, toFirst }: { begun: string; toFirst: string[] },
): Promise<string> {
  await hands.click(sought);
  await hands.press('Control+KeyA');
  const way = pick(['whole', 'by mouse', 'by Enter']);
  if (way === 'whole') {
    await hands.type(name);
    await hands.press('Tab');
    return `typed ${name} and Tab`;
  }
  // For Enter the first letter is left out, "arty 2" for "Party 2", so the list has to find it
  // inside a name.
  await hands.type(way === 'by mouse' ? begun : name.slice(1));
  if (way === 'by mouse') await hands.click(option(name));
  else for (const key of [...toFirst, 'Enter']) await hands.press(key);
  return `began a name and chose ${name} ${way}`;
}

export const category: EntryStep = async (bookkeeper) => {
  const { form, entry, pick } = bookkeeper;
  if (!form.category) return undefined;
  const name = pick(CATEGORIES);
  const told = await choose(bookkeeper, field(form.category), name, {
    begun: name.slice(0, 3),
    toFirst: ['ArrowDown'],
  });
  entry.category = name;
  return told;
};

export const party: EntryStep = async (bookkeeper) => {
  const { form, entry, pick } = bookkeeper;
  // A form with a tax switch has a party only while that is on.
  if (!form.party || (form.hasTaxSwitch && !entry.hasTax)) return undefined;
  const name = pick(['Party 1', 'Party 2', 'Party 3']);
  const told = await choose(bookkeeper, field(form.party), name, { begun: 'part', toFirst: [] });
  entry.party = name;
  return told;
};

export const taxSwitch: EntryStep = async ({ hands, form, entry }) => {
  if (!form.hasTaxSwitch || form.isStored) return undefined;
  await hands.click({ what: 'label', name: 'Tax' });
  entry.hasTax = !entry.hasTax;
  // Party and paid belong to an entry with tax, so a switch either way starts them anew.
  entry.party = undefined;
  entry.paid = 0;
  return `switched tax ${entry.hasTax ? 'on' : 'off'}`;
};

export const date: EntryStep = async ({ hands, form, entry, below }) => {
  const [day, month] = [28, 12].map((most) => String(1 + below(most)).padStart(2, '0'));
  entry.date = `2025-${month}-${day}`;
  // With tax on, the date has another label.
  return typeDate({ hands, form: { date: entry.hasTax ? 'Bill Date' : form.date } }, `${day}${month}2025`);
};

export const account: EntryStep = async ({ hands, form, entry, pick }) => {
  const name = pick(['Cash', 'HBL', 'Meezan']);
  entry.account = name;
  return hands.choose({ what: '[role="combobox"]', name: form.account }, name);
};

export const total: EntryStep = async ({ hands, form, entry, amount }) => {
  if (!mayNameTotal(entry)) return undefined;
  const figure = amount(20_000);
  const told = await hands.fill(field(form.total), form.total, figure);
  entry.total = figure;
  // The field may go when he turns to the lines, and he sees that it is marked.
  return told.includes('meaning') ? `${told}, ${await hands.mend()}` : told;
};

export const paid: EntryStep = async ({ hands, entry, below }) => {
  if (!entry.hasTax) return undefined;
  // With nothing paid the balance is the whole total. Of 99.5 he pays whole rupees from 0 to 99.
  const most = reckonEntry({ ...entry, paid: 0 }).balance;
  const figure = below(Math.floor(most) + 1);
  const told = await hands.fill(field('Paid'), 'Paid', figure);
  entry.paid = figure;
  return told;
};

/** An income's items have no price of their own. */
const usualPrice = ({ form, prices }: Bookkeeper, item: string) => (form.hasTaxSwitch ? (prices.get(item) ?? 0) : 0);

export const nextLine: EntryStep = async (bookkeeper) => {
  const { hands, form, entry, pick } = bookkeeper;
  if (!form.category) return undefined;
  const item = pick(ITEMS);
  // The place after the last line is the empty one that waits for the next.
  await hands.click(cell(entry.lines.length, 'item'));
  await hands.type(item);
  const way = pick(['with Tab', 'by leaving']);
  if (way === 'with Tab') await hands.press('Tab');
  else await hands.click(field(form.category));
  // Comes before the push, while the entry still has its old lines; a first line does not call it.
  if (entry.lines.length > 0) leaveTotal(entry);
  entry.lines.push({ item, quantity: 1, price: usualPrice(bookkeeper, item) });
  return `added ${item} ${way}`;
};

const ofSomeLine =
  (change: (bookkeeper: Bookkeeper, line: EntryLine, index: number) => Promise<string>): EntryStep =>
  async (bookkeeper) => {
    const { lines } = bookkeeper.entry;
    // 60 can be divided by 1 to 6, so up to six lines have equal chances. With none the index is
    // NaN, no line is found and `change` is not called.
    const index = bookkeeper.below(60) % lines.length;
    return lines[index] && `line ${index + 1}: ${await change(bookkeeper, lines[index], index)}`;
  };

export const quantity = ofSomeLine(async ({ hands, below }, line, index) => {
  line.quantity = 1 + below(12);
  return hands.fill(cell(index, 'quantity'), 'Qty', line.quantity);
});

export const price = ofSomeLine(async ({ hands, entry, amount }, line, index) => {
  const figure = amount(2000);
  const told = await hands.fill(cell(index, 'rate'), 'Price/Unit', figure);
  leaveTotal(entry);
  line.price = figure;
  return told;
});

export const otherItem = ofSomeLine(async (bookkeeper, line, index) => {
  const { hands, form, pick, prices } = bookkeeper;
  const item = pick(ITEMS);
  await hands.click(cell(index, 'item'));
  await hands.press('Control+KeyA');
  await hands.type(item);
  await hands.press('Tab');
  const isListed = form.hasTaxSwitch && prices.has(item);
  // Only another item with a known price brings that along; otherwise the price that stands there
  // stays.
  if (item !== line.item && isListed) line.price = prices.get(item)!;
  line.item = item;
  return `typed ${item} over its item`;
});

export const removal = ofSomeLine(async ({ hands, entry }, _line, index) => {
  await hands.click({ what: `[data-line="${index}"] [aria-label="Remove line"]` });
  // The lines behind it move up by one, and later steps look for their cells at the new places.
  entry.lines.splice(index, 1);
  return 'removed';
});
