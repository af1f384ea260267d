// biome-ignore-all lint/performance/useDomNodeTextContent: a name ends with its line
import { type Random, seededRandom } from '@main/testing/seeded-random';
import { ItemType } from '@shared/items/item-types';
import { expect, test } from 'vitest';
import { screen, startProgram, switchedOn } from '../own-program';
import type { Program } from '../program';

/** For a long run: `TYPISTS=300 FIRST_TYPIST=1 npm test -- begun-names`. */
const TYPISTS = Number(process.env.TYPISTS ?? 8);
const FIRST = Number(process.env.FIRST_TYPIST ?? 1);

const PARTY = {
  input: 'main input[role="combobox"]',
  names: ['Ahmed', 'Ahmed Khan', 'Bilal Ahmed', 'Nobody Traders', 'Noble House', 'Zara Stores'],
  strangers: ['Umbrella', 'Zara Stores 2'],
};
const ITEM = {
  input: '[data-line="0"] input',
  names: ['Towel', 'Towel Large', 'Towel Small', 'Soap', 'Bath Soap', 'Comb'],
  strangers: [],
};
type Field = typeof PARTY;

const STORED = `SELECT full_name || '|' || coalesce(item_name, '') FROM kb_transactions
  JOIN kb_names ON name_id = txn_name_id
  LEFT JOIN kb_lineitems ON lineitem_txn_id = txn_id LEFT JOIN kb_items USING (item_id) ORDER BY txn_id DESC`;

const FORMS = [
  { route: '/payments/receive/new', fields: [PARTY] },
  { route: '/payments/make/new', fields: [PARTY] },
  { route: '/sale/invoices/new', fields: [PARTY, ITEM] },
  { route: '/purchase/bills/new', fields: [PARTY, ITEM] },
];

/** Runs in the page. Whom or what the screen names. */
function look(field: string) {
  const input = document.querySelector<HTMLInputElement>(field)!;
  const options = input.ariaExpanded === 'true' ? [...document.querySelectorAll<HTMLElement>('[role="option"]')] : [];
  const marked = options.find(({ ariaSelected }) => ariaSelected === 'true')?.innerText;
  const note = document.body.innerText;
  return {
    text: input.value.trim(),
    isAsked: input === document.activeElement,
    options: options.map(({ innerText }) => innerText.split(/[\n(]/)[0]!.trim()),
    newParty: /New party: "(.*)" is/.exec(note)?.[1] ?? /Add "(.*)" as a new party/.exec(marked ?? '')?.[1],
  };
}

/** Runs in the page. What a save is answered with: a toast, or the question who or what is meant. */
const saveAnswer = () =>
  document.querySelector<HTMLElement>('.MuiSnackbar-root [role="alert"], .MuiPopper-root p[role="alert"]')?.innerText;

/** What somebody types who looks for a name. */
function beginning({ names, strangers }: Field, { pick, oneIn, below }: Random): string {
  const name = pick([...names, ...strangers]);
  const start = oneIn(3) ? name.lastIndexOf(' ') + 1 : 0;
  const text = oneIn(4) ? name : name.slice(start, start + 2 + below(name.length));
  return oneIn(2) ? text.toLowerCase() : text;
}

/** Ends the name that is being typed, or leaves that to the save. Answers how he would tell it. */
async function end({ page }: Program, { input }: Field, { pick, below }: Random): Promise<string> {
  const { options } = await page.evaluate(look, input);
  const listed = options.filter((name) => !name.startsWith('Add '));
  const way = pick(['Enter', 'Enter', 'Tab', 'arrows', 'mouse', 'elsewhere', 'save', 'save']);
  if (way === 'Tab') await screen.press('Tab');
  if (way === 'elsewhere') await page.click('[role="group"]');
  // The last row is for what is not listed, and opens a dialog.
  if (listed.length === 0) return way;
  if (way === 'Enter') await screen.press('Enter');
  if (way === 'arrows') {
    const downs = Array.from({ length: below(listed.length) }, () => 'ArrowDown');
    await screen.press(...downs, pick(['Enter', 'Tab']));
    return `${downs.length} arrows`;
  }
  if (way !== 'mouse') return way;
  const place = below(listed.length);
  await page.click(`[role="option"][aria-posinset="${place + 1}"]`);
  return `click on ${listed[place]}`;
}

/** The parties of the shop, with those that the typists have made. */
const listed = new Set(PARTY.names);

/** Whom or what the screen names in full; none while that is open. */
function named(field: Field, { text, newParty }: ReturnType<typeof look>): string | undefined {
  const same = (name: string) => name.toLowerCase() === text.toLowerCase();
  if (field === PARTY) return [...listed].find(same) ?? (newParty === text ? text : undefined);
  const holding = field.names.filter((name) => name.toLowerCase().includes(text.toLowerCase()));
  return field.names.find(same) ?? (holding.length === 1 ? holding[0] : undefined);
}

async function fillAndSave(program: Program, random: Random, story: string[]): Promise<void> {
  const { page } = program;
  const { route, fields } = random.pick(FORMS);
  story.push(route);
  await screen.open('/shortcuts');
  await screen.open(route);
  await screen.shows(`${PARTY.input}:focus`);
  if (fields.length === 1) await screen.fill('Amount (Rs.)', '750');
  for (const field of random.oneIn(2) ? fields : fields.toReversed()) {
    // The list of the parties lies over the first line.
    if (field === ITEM && (await page.$('[role="listbox"]'))) await screen.press('Escape');
    await page.click(field.input);
    await screen.press('Control+KeyA');
    const text = beginning(field, random);
    await screen.type(text);
    story.push(`typed "${text}", ${await end(program, field, random)}`);
  }

  const see = () => Promise.all(fields.map(async (field) => ({ field, ...(await page.evaluate(look, field.input)) })));
  for (;;) {
    await screen.closeToast();
    await screen.closed('.MuiSnackbar-root');
    const meant = (await see()).map(({ field, ...sight }) => named(field, sight));
    const key = random.pick(['Control+KeyS', 'Control+KeyN', 'a click']);
    story.push(key);
    if (key === 'a click') await screen.click('Save');
    else await screen.press(key);
    const said = (await (await page.waitForFunction(saveAnswer)).jsonValue())!;
    story.push(said);
    if (/ saved( successfully)?$/.test(said)) {
      const stored = String(program.inFile(STORED)).split('|', fields.length);
      expect.soft(stored, story.join('\n')).toEqual(meant);
      // From now on he is listed.
      listed.add(stored[0]!);
      return;
    }
    expect(said).toMatch(/^Not saved yet/);
    const asked = (await see()).find(({ isAsked }) => isAsked);
    story.push(await end(program, asked!.field, random));
  }
}

test('whoever and whatever is stored is what the screen named when Save was pressed', {
  timeout: 900_000 + TYPISTS * 20_000,
}, async () => {
  const program = await startProgram({ settings: switchedOn(['BORVIK.DISABLEINVOICEPREVIEW']), route: '/' });
  await program.page.evaluate(async (names) => {
    for (const fullName of names) await window.borvik.parties.save({ fullName });
  }, PARTY.names);
  // Services, which never run out.
  for (const itemName of ITEM.names)
    await program.request('ITEMS_SAVE', { itemName, itemType: ItemType.ITEM_TYPE_SERVICE }, null, null, []);

  for (let seed = FIRST; seed < FIRST + TYPISTS; seed++) {
    const story = [`Typist ${seed}`];
    // The next one goes on with a form of his own.
    await fillAndSave(program, seededRandom(seed * 104_729), story).catch((error) =>
      expect.soft(error, story.join('\n')).toBeUndefined(),
    );
  }
});
