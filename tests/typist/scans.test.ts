import { type Random, seededRandom } from '@main/testing/seeded-random';
import type { Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { screen, startProgram, switchedOn } from '../own-program';
import type { Program } from '../program';
import { scan, typeByHand } from '../scanner';

/** For a long run: `SCANS=300 FIRST_SCAN=1 npm test -- typist/scans`. */
const SCANS = Number(process.env.SCANS ?? 12);
const FIRST = Number(process.env.FIRST_SCAN ?? 1);
/** So many scans into one form. */
const TIMES = 4;

const SWITCHES = [
  ...['DISCOUNTENABLED', 'TAXENABLED', 'ITEMWISEDISCOUNTENABLED', 'ITEMWISETAXENABLED', 'FREEQTYENABLED'],
  ...['ACENABLED', 'AC1ENABLED', 'PODATEENABLED', 'TXNTIMEENABLED', 'BARCODESCANNINGENABLED'],
].map((key) => `BORVIK.${key}`);

/** What the shop sells, by its code. */
const GOODS = new Map([
  ['8900000000001', 'Item 1'],
  ['8900000000002', 'Item 2'],
  ['RASP-3460', 'Rasp'],
  ['Bolt M8', 'Bolt'],
  ['4711', 'Nut'],
]);
const UNLISTED = ['8900000000099', '96385074', '012345678905'];

/** What somebody may be typing when the scan comes. */
const TEXTS = ['1', '25', '12.5', '-', 'It', 'item', 'pa', 'x'];

/** Runs in the page. What can have the focus, in the topmost dialog or else on the page. */
function controls(): HTMLElement[] {
  const area = [...document.querySelectorAll('[role="dialog"]')].at(-1) ?? document.querySelector('main')!;
  const all = area.querySelectorAll<HTMLElement>('input, textarea, button, [role="combobox"], [role="spinbutton"]');
  return [...all].filter(
    (control) =>
      control.checkVisibility({ checkVisibilityCSS: true }) && !control.matches(':disabled, [aria-hidden="true"]'),
  );
}

/** Runs in the page. All that the user has entered, and what stands open; the lines apart, without their figures' sums. */
function looks() {
  const textOf = (control: Element) => {
    const { type, checked, value, placeholder, ariaLabel, labels } = control as HTMLInputElement;
    const name = ariaLabel || labels?.[0]?.textContent || placeholder;
    return `${name}: ${['checkbox', 'radio'].includes(type) ? checked : (value ?? control.textContent)}`;
  };
  const inputs = [...document.querySelectorAll<HTMLInputElement>('input, textarea, [role="combobox"]:not(input)')];
  const rows = [...document.querySelectorAll('tr[data-line]')].map((row) =>
    [...row.querySelectorAll('input')].map(({ value }) => value).join(' | '),
  );
  const focused = document.activeElement!;
  // The scan of goods closes a note, which keeps what was typed in it.
  const others = inputs.filter((input) => !input.matches('tr[data-line] *, [data-code-field] *, .MuiPopover-root *'));
  const followsTotal = (input: Element) => input.matches('[aria-label$=" amount"], [aria-label$=" percent"]');
  return {
    lines: rows.filter((row) => row.includes('|')),
    unfinished: rows.filter((row) => row && !row.includes('|')),
    // The billing address moves up once somebody types into it.
    entered: others
      .filter((input) => !followsTotal(input))
      .map(textOf)
      .sort(),
    shares: others.filter(followsTotal).map(textOf),
    code: document.querySelector<HTMLInputElement>('[data-code-field] input')?.value,
    isInCode: focused.matches('[data-code-field] input'),
    focus: [
      focused.closest<HTMLElement>('tr')?.dataset.line,
      focused.ariaLabel ?? focused.role,
      focused.matches('body'),
    ],
    selected: getSelection()?.toString().trim(),
    open: document.querySelectorAll('[role="listbox"], [role="dialog"], [role="menu"]').length,
    address: location.hash,
  };
}

const look = (page: Page) => page.evaluate(looks);

async function lookAtRest(program: Program) {
  await program.rests();
  return look(program.page);
}

interface Place {
  name: string;
  open: (program: Program) => Promise<void>;
  takesGoods: boolean;
}

const formAt = (name: string, route: string, takesGoods = true): Place => ({
  name,
  takesGoods,
  open: async ({ page }) => {
    await page.evaluate(() => localStorage.setItem('borvik.saleCashMode', 'credit'));
    await screen.open('/shortcuts');
    await screen.open(route);
    await screen.shows('main input:focus');
  },
});

const PLACES: readonly Place[] = [
  formAt('sale', '/sale/invoices/new'),
  formAt('purchase', '/purchase/bills/new'),
  formAt('sale return', '/sale/returns/new'),
  formAt('purchase return', '/purchase/returns/new'),
  formAt('sale order', '/orders/new?type=sale'),
  formAt('purchase order', '/orders/new?type=purchase'),
  formAt('delivery challan', '/sale/delivery-challan/new'),
  formAt('payment in', '/payments/receive/new', false),
  formAt('payment out', '/payments/make/new', false),
  formAt('item', '/items/new', false),
  {
    name: 'item from a line',
    takesGoods: true,
    async open(program) {
      await PLACES[0]!.open(program);
      await screen.click('Search item by name or code...');
      await screen.type('Chisel');
      await screen.says('Chisel', '[role="option"][aria-selected="true"]');
      await screen.press('Enter');
      await screen.shows('[role="dialog"] input:focus');
    },
  },
  {
    name: 'stock adjustment',
    takesGoods: false,
    async open() {
      await screen.open('/shortcuts');
      await screen.open('/items');
      await screen.rowMenu('Rasp', 'Adjust Stock');
      await screen.shows('[role="dialog"] input:focus');
    },
  },
];

/** Runs in the page. Puts the focus into the control of that place, or into none, and answers where it is. */
function focusOn(controls: () => HTMLElement[], place: number): string {
  (document.activeElement as HTMLElement).blur();
  const control = controls()[place];
  control?.focus();
  return (control?.cloneNode() as HTMLElement | undefined)?.outerHTML ?? 'nothing';
}

/** Runs in the page. Whether a click there leads away from the form, or to a dialog that keeps scans for itself. */
const leadsAway = () =>
  document.activeElement!.matches(
    '[data-shortcut], [aria-label^="Close"], [aria-label="Item settings"], [aria-label$=" Image"], [aria-label="Scan"], [aria-label^="Generate"]',
  ) || /^(Save|Cancel)/.test(document.activeElement!.textContent);

/** Brings the user into the middle of something, and answers what it is. */
async function begin({ page }: Program, { below, oneIn, pick }: Random): Promise<string> {
  const told: string[] = [];
  const dialogs = () => page.$$eval('[role="dialog"]', ({ length }) => length);
  for (let open = -1; open < (await dialogs()); ) {
    open = await dialogs();
    const count = Number(await page.evaluate(`(${controls})().length`));
    told.push(`the focus on ${await page.evaluate(`(${focusOn})(${controls}, ${below(count + 1)})`)}`);
    if (!oneIn(3) || (await page.evaluate(leadsAway))) break;
    const focused = await page.evaluateHandle(() => document.activeElement as HTMLElement);
    await focused.click().catch(() => undefined);
    await screen.settled();
    // A click that slips on a button may mark a word beside it.
    await page.evaluate(() => document.activeElement!.matches('button') && getSelection()!.empty());
    told.push('clicked');
  }
  // A date that is half typed goes with the scan.
  const isInDate = await page.evaluate(() => document.activeElement!.role === 'spinbutton');
  const typed = oneIn(2) && !isInDate ? pick(TEXTS) : '';
  if (typed) {
    await typeByHand(page, typed);
    // A scan names the goods that were begun.
    if (await page.$('[data-cell="item"]:focus')) await screen.press('Escape');
    // It leads on from there, so a name or a date that is only begun counts as when a click leaves it.
    await page.evaluate(() => {
      const field = document.activeElement as HTMLElement;
      field.blur();
      field.focus();
    });
    told.push(`"${typed}" typed`);
  }
  await screen.settled();
  return told.join(', ');
}

async function scanInto(program: Program, { name, takesGoods }: Place, random: Random, seed: number): Promise<void> {
  const { page } = program;
  const { pick, below } = random;
  const { open: openAtFirst } = await look(page);
  const doing = await begin(program, random);
  const before = await lookAtRest(program);
  // The code of goods would save a dialog that is open over their lines.
  const mayBeGoods = !takesGoods || !(await page.$('[role="dialog"]'));
  const codes = [1, 2].map(() => pick([...(mayBeGoods ? GOODS.keys() : []), ...UNLISTED]));
  const pace = 1 + below(40);
  // From a field for codes a Tab leads on, and a number that nobody knows may be a customer's telephone.
  const ends = codes.map((code) =>
    before.isInCode || !GOODS.has(code) ? `${code}\n` : code + pick(['\n', '\n', '\n', '\t']),
  );
  await scan(page, ends, pace);

  const told = `${name}, scan ${seed}: ${JSON.stringify(ends)} at ${pace} ms a key, after ${doing}`;
  const added = takesGoods && !before.isInCode ? codes.flatMap((code) => GOODS.get(code) ?? []) : [];
  const count = async () => (await look(page)).lines.length;
  await expect.poll(count, { message: told }).toBe(before.lines.length + added.length);
  const { lines, ...rest } = await lookAtRest(program);
  const old = lines.splice(0, before.lines.length);
  const [line, , isNowhere] = before.focus;
  // An item that has no code yet takes a new one, wherever the focus is.
  const code = codes.reduce(
    (held, code) => (before.isInCode || (held === '' && !GOODS.has(code)) ? code : held),
    before.code,
  );
  const [newLine, , endsNowhere] = rest.focus;
  // A discount in percent follows the new total, and the user goes on to the new line, unless he is in a dialog or a name.
  const moved = {
    shares: rest.shares,
    selected: rest.selected,
    ...((line || isNowhere || newLine || endsNowhere) && { focus: rest.focus, open: rest.open }),
  };
  // A list of matches or a menu that was open may close.
  const open = Math.min(before.open, rest.open);
  // A dialog takes the focus to itself, a moment after that was nowhere.
  const focus = isNowhere || open < before.open ? rest.focus : before.focus;
  // The goods of an unknown code are chosen next.
  const left = (line || newLine) && { focus: rest.focus, selected: rest.selected, open: rest.open };
  expect
    .soft({ ...rest, lines: old }, told)
    .toEqual({ ...before, code, focus, open, ...left, ...(added.length > 0 && moved) });
  expect.soft(lines, told).toEqual(added.map((item) => expect.stringMatching(`^${item} \\| 1 \\|`)));
  while ((await look(page)).open > openAtFirst) {
    await screen.press('Escape');
    await screen.settled();
  }
}

test('a scan is goods or nothing, in whatever field of whatever form', {
  timeout: 900_000 + SCANS * 20_000,
}, async () => {
  const program = await startProgram({
    company: { parties: 3, items: 2, documents: 0, lines: 0, openingStock: 0 },
    settings: switchedOn(SWITCHES),
    route: '/',
  });
  const { page } = program;
  // Lines out of sight are not drawn.
  await page.setViewport({ width: 1280, height: 6000 });
  await page.evaluate(() => localStorage.setItem('borvik.billAdjustOpen', '1'));
  for (const [itemCode, itemName] of [...GOODS].slice(2)) {
    await program.request('ITEMS_SAVE', { itemName, itemCode, salePricePerUnit: 10 }, null, null, []);
  }
  for (let seed = FIRST; seed < FIRST + SCANS; seed++) {
    const place = PLACES[seed % PLACES.length]!;
    const random = seededRandom(seed * 7919);
    try {
      await place.open(program);
      for (let time = 0; time < TIMES; time++) await scanInto(program, place, random, seed);
    } catch (error) {
      // The next one goes on with a form of its own.
      expect.soft(error, `${place.name}, scan ${seed}`).toBeUndefined();
    }
  }
});
