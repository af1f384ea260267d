import { seededRandom } from '@main/testing/seeded-random';
import type { Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { screen, startProgram, switchedOn } from '../own-program';
import type { Program } from '../program';
import { scan } from '../scanner';

/** For a long run: `SCANS=1000 FIRST_SCAN=1 npm test -- typist/scans` finds every control of every form. */
const SCANS = Number(process.env.SCANS ?? 6);
const FIRST = Number(process.env.FIRST_SCAN ?? 1);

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
  const inputs = [...document.querySelectorAll('input, textarea, [role="combobox"]:not(input)')];
  const lines = [...document.querySelectorAll('tr:has([data-cell="quantity"])')].map((line) =>
    [...line.querySelectorAll('input')].map(({ value }) => value).join(' | '),
  );
  return {
    lines,
    entered: inputs.filter((input) => !input.matches('tr[data-line] *, [aria-label="Round-off amount"]')).map(textOf),
    open: document.querySelectorAll('[role="listbox"], [role="dialog"], [role="menu"]').length,
    address: location.hash,
  };
}

const look = (page: Page) => page.evaluate(looks);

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
  formAt('sale order', '/orders/new?type=sale'),
  formAt('delivery challan', '/sale/delivery-challan/new'),
  formAt('payment', '/payments/receive/new', false),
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

async function scanInto(program: Program, { name, takesGoods }: Place, seed: number, place: number): Promise<void> {
  const { page } = program;
  const { pick, below } = seededRandom(seed * 7919 + place * 104_729);
  const focused = await page.evaluate(`(${focusOn})(${controls}, ${place})`);
  const before = await look(page);
  const codes = [1, 2].map(() => pick([...GOODS.keys(), ...UNLISTED]));
  const pace = 1 + below(40);
  const ends = codes.map((code) => code + pick(['\n', '\n', '\t']));
  await scan(page, ends, pace);

  const told = `${name}, scan ${seed}: ${JSON.stringify(ends)} at ${pace} ms a key, with the focus on ${focused}`;
  const added = takesGoods ? codes.flatMap((code) => GOODS.get(code) ?? []) : [];
  const isThere = async () => (await look(page)).lines.length === before.lines.length + added.length;
  await expect.poll(isThere, { message: told }).toBe(true);
  const { lines, ...rest } = await look(page);
  const old = lines.splice(0, before.lines.length);
  expect.soft({ ...rest, lines: old }, told).toEqual(before);
  expect.soft(lines, told).toEqual(added.map((item) => expect.stringMatching(`^${item} \\| 1 \\|`)));
}

test('a scan is goods or nothing, in whatever field of whatever form', {
  timeout: 180_000 + SCANS * 10_000,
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
  for (const form of PLACES) {
    await form.open(program);
    const count = Number(await page.evaluate(`(${controls})().length`));
    // Far apart in a short run, so that it meets fields of each kind.
    const step = Math.max(1, (count + 1) / SCANS);
    for (let place = FIRST % step; place <= count; place += step)
      await scanInto(program, form, FIRST, Math.floor(place));
  }
});
