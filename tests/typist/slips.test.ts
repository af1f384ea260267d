/*
 * Copies randomly drawn slips into the running program and compares what was stored with what was
 * on them. A Hand hides how a field is reached and how a suggestion is taken, so one test body
 * serves keys, mouse and touch. A slip goes from its seed through the form to a save, and is then
 * read from the reopened document. The last stored sale is carried to later slips, which may copy
 * or correct it, so the order of slips matters. Failures are gathered softly under the slip's
 * number, and the run goes on.
 */
import { type Random, seededRandom } from '@main/testing/seeded-random';
import type { CDPSession, Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { answer } from '../invoice-shop';
import { screen, startProgram, switchedOn } from '../own-program';
import type { Program } from '../program';
import { newestId, PURCHASE, SALE } from './trades';

/** For a long run: `SLIPS=100 FIRST_SLIP=1 npm test -- typist/slips`. */
const SLIPS = Number(process.env.SLIPS ?? 3);
/**
 * Seeds run from here up to FIRST + SLIPS - 1; the defaults give 1, 2 and 3.
 */
const FIRST = Number(process.env.FIRST_SLIP ?? 1);

/**
 * These selectors follow what the form shows, so a changed placeholder or label breaks the hands
 * before anything is compared.
 */
const PARTY = 'input[placeholder="Full name or business name"]';
const EMPTY_GOODS = '[data-line] input[placeholder="Search item by name or code..."]';
const cellOf = (line: number, cell: string) => `[data-line="${line}"] [data-cell="${cell}"]`;
const unitOf = (line: number) => `[data-line="${line}"] [aria-label="Unit"]`;

/** Somebody who copies slips into the program in one way only. He sees where the cursor stands, and guesses nothing. */
interface Hand {
  /** Brings the cursor into a field. */
  enter(field: string): Promise<void>;
  /** Types a text where the cursor is. */
  write(text: string): Promise<void>;
  /** Takes what is marked for a name just typed. */
  take(): Promise<void>;
  /** Goes on from a figure as he does. */
  goOn(): Promise<void>;
  /** Chooses another unit. */
  choose(field: string, entry: string): Promise<void>;
  save(): Promise<void>;
}

/**
 * The selector is matched against the focused element itself, so focus on something inside the
 * field does not count.
 */
const isFocused = (page: Page, field: string) =>
  page.evaluate((field) => document.activeElement?.matches(field), field);

/** By keys alone. */
function byTab(page: Page): Hand {
  const { press, type } = screen;
  const enter = async (field: string) => {
    // The direction is settled once, before the first key: Shift+Tab if the field stands earlier
    // in the document than the cursor, Tab otherwise. With nothing focused the body is the active
    // element, and he goes forward.
    const isBehind = await page.$eval(
      field,
      (field) =>
        document.activeElement!.compareDocumentPosition(field) & Node.DOCUMENT_POSITION_PRECEDING &&
        document.activeElement !== document.body,
    );
    // Focus is looked at before a key is pressed, so a field that already has the cursor costs no
    // Tab. After 61 presses without success it gives up, which keeps a form that traps the cursor
    // from looping for ever.
    for (let tabs = 0; !(await isFocused(page, field)); tabs++) {
      if (tabs > 60) throw new Error(`Tab does not lead to ${field}`);
      await press(isBehind ? 'Shift+Tab' : 'Tab');
    }
  };
  return {
    enter,
    write: type,
    take: () => press('Tab'),
    // Nothing to do here: the Tabs of the next `enter` leave the figure.
    goOn: async () => {},
    choose: async (field, entry) => {
      await enter(field);
      await type(entry.toLowerCase());
    },
    save: () => press('Control+KeyS'),
  };
}

/** With Enter, and the mouse where Enter does not lead. */
function byEnter(page: Page): Hand {
  const { press, type } = screen;
  // A focused field is not clicked again, so it shows whether Enter alone had led there.
  const enter = async (field: string) => void ((await isFocused(page, field)) || (await page.click(field)));
  return {
    enter,
    write: type,
    take: () => press('Enter'),
    goOn: () => press('Enter'),
    choose: async (field, entry) => {
      await page.focus(field);
      await type(entry.toLowerCase());
    },
    save: () => press('Control+KeyS'),
  };
}

/** With a finger, and a keyboard on the screen that names no keys. */
function byTouch(page: Page): Hand {
  // Made at the first touch and kept for the later ones, so touch emulation is switched on once
  // for a hand.
  let session: CDPSession | undefined;
  const touched = async () => {
    if (session) return session;
    session = await page.createCDPSession();
    await session.send('Emulation.setTouchEmulationEnabled', { enabled: true });
    return session;
  };
  const tap = async (field: string) => {
    // The finger goes to a point, not to an element. The layout has to be at rest before the point
    // is measured, or the touch could land on a neighbour.
    await screen.shows(field);
    await screen.settled();
    const point = await page.$eval(field, (field) => {
      field.scrollIntoView({ block: 'nearest', inline: 'nearest' });
      const { x, y, width, height } = field.getBoundingClientRect();
      return { x: x + width / 2, y: y + height / 2 };
    });
    const finger = await touched();
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [point] });
    // The protocol wants an empty list at the end of a touch, as no finger is left on the glass.
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  };
  return {
    enter: async (field) => void ((await isFocused(page, field)) || (await tap(field))),
    write: async (text) => {
      // insertText changes the field without key events, so code that waits for keydown hears
      // nothing. Going character by character lets suggestions narrow as they do in typing.
      for (const key of text) await (await touched()).send('Input.insertText', { text: key });
    },
    take: () => tap('[role="option"][aria-selected="true"]'),
    goOn: async () => {},
    choose: async (field, entry) => {
      await tap(field);
      await page.waitForSelector('[role="listbox"]');
      // CSS cannot select by text, so the wanted option gets an attribute that `tap` can find.
      // Toggling with a condition also clears the mark from options that do not match.
      await page.$$eval(
        '[role="option"]',
        (options, entry) => {
          for (const option of options) option.toggleAttribute('data-wanted', option.textContent.startsWith(entry));
        },
        entry,
      );
      await tap('[role="option"][data-wanted]');
      await screen.closed('[role="listbox"]');
    },
    save: () => tap('[data-shortcut="CTRL_S"]'),
  };
}

/**
 * A missing unit or price means that the slip names none; the form then fills in its own, and the
 * comparison leaves it out.
 */
interface Line {
  item: string;
  quantity: number;
  unit?: string;
  price?: number;
}

/**
 * No two names share their first four letters, so a shortened name still means one item. The place
 * also gives code and price: "7 Up" at place 3 has code 14 and costs 400.
 */
const ITEMS = ['Almonds', 'Basmati Rice', 'Cooking Oil', '7 Up', 'Salt', 'Sugar', 'Tea'];
/** Also sold by the kilogram. */
const IN_BAGS = ['Basmati Rice', 'Sugar'];

/**
 * The order of the draws is part of a seed's meaning; another draw in between changes what the
 * later ones give. A price is a multiple of 5: 19 from below(100) makes 5 * 20 = 100.
 */
function someLine({ pick, below, oneIn }: Random): Line {
  const item = pick(ITEMS);
  return {
    item,
    quantity: oneIn(5) ? 2.5 : 1 + below(40),
    unit: IN_BAGS.includes(item) && oneIn(2) ? 'KILOGRAMS' : undefined,
    price: oneIn(4) ? 5 * (1 + below(100)) : undefined,
  };
}

/**
 * `index` must be the place that the new line will get in the form, because the cells are sought
 * by it once the item is taken. The price is typed after the unit, so it is meant for the unit
 * chosen.
 */
async function writeLine(hand: Hand, line: Line, index: number, random: Random): Promise<void> {
  await hand.enter(EMPTY_GOODS);
  // The beginning of a name is enough.
  await hand.write(line.item.toLowerCase().slice(0, random.oneIn(2) ? 4 : undefined));
  await hand.take();
  await hand.enter(cellOf(index, 'quantity'));
  await hand.write(String(line.quantity));
  if (line.unit) await hand.choose(unitOf(index), line.unit);
  if (line.price !== undefined) {
    await hand.enter(cellOf(index, 'rate'));
    await hand.write(String(line.price));
  }
  await hand.goOn();
}

/** What the lines of the open form say. */
const linesOf = (page: Page) =>
  page.$$eval('tr:has([data-cell="quantity"])', (rows) =>
    rows.map((row) => {
      const [item, quantity, price] = ['item', 'quantity', 'rate'].map(
        (cell) => row.querySelector<HTMLInputElement>(`[data-cell="${cell}"]`)!.value,
      );
      // The unit is the text on its button, such as "Kg", and undefined in a row without one. An
      // empty price reads as 0.
      return {
        item,
        quantity: Number(quantity),
        unit: row.querySelector('[aria-label="Unit"]')?.textContent,
        price: Number(price),
      };
    }),
  );

async function saved(program: Program, hand: Hand): Promise<void> {
  // A message left from an earlier save would answer the wait for "saved" too early.
  await screen.closeToast();
  await hand.save();
  await screen.says('saved', '.MuiSnackbar-root');
  await screen.closed('[data-shortcut="CTRL_T"]');
  await screen.closeToast();
  await program.screen.settled();
}

// Each way of copying starts a program of its own. With 3 slips the limit is 900,000 + 120,000 ms,
// or 17 minutes.
test.each([
  ['Tab alone', byTab],
  ['Enter alone', byEnter],
  ['a finger', byTouch],
])('slips copied with %s are stored as they are', { timeout: 900_000 + SLIPS * 40_000 }, async (_way, handOf) => {
  const program = await startProgram({
    company: { parties: 3, items: 0, documents: 0, lines: 0 },
    settings: switchedOn(['BORVIK.ITEMUNITENABLED', 'BORVIK.DISABLEINVOICEPREVIEW']),
    route: '/',
  });
  const { page } = program;
  const unitId = (shortName: string) =>
    program.inFile(`SELECT unit_id FROM kb_item_units WHERE unit_short_name = '${shortName}'`) as number;
  // One bag holds 50 kilograms. The ids are looked up in the data file by short name.
  const inBags = { baseUnitId: unitId('Bag'), secondaryUnitId: unitId('Kg'), conversionRate: 50 };
  for (const [place, itemName] of ITEMS.entries()) {
    const units = IN_BAGS.includes(itemName) ? inBags : {};
    const sold = { salePricePerUnit: 100 * (place + 1), stockQuantity: 1_000_000 };
    const item = { itemName, itemCode: String(11 + place), ...sold, ...units };
    await answer(program.request('ITEMS_SAVE', item, null, null, []));
  }
  const hand = handOf(page);
  // The id 0 means that no sale is stored yet, which keeps "copy" and "correction" out of the
  // choice below.
  let bill = { id: 0, lines: [] as Awaited<ReturnType<typeof linesOf>> };
  for (let seed = FIRST; seed < FIRST + SLIPS; seed++) {
    const random = seededRandom(seed * 7919);
    const { pick, below, oneIn } = random;
    // The choice depends on earlier slips too: a seed that is run alone has three kinds to pick
    // from, and after a stored sale five.
    const kind = pick(['credit', 'cash', 'purchase', ...(bill.id ? ['copy', 'correction'] : [])]);
    const trade = kind === 'purchase' ? PURCHASE : SALE;
    const told = `Slip ${seed}, ${kind}`;
    await page.evaluate(
      (mode) => localStorage.setItem('borvik.saleCashMode', mode),
      kind === 'cash' ? 'cash' : 'credit',
    );
    // Leaves the last form, so that the next one is opened afresh even at the same address.
    await screen.open('/shortcuts');
    try {
      const before = kind === 'copy' || kind === 'correction' ? bill.lines : [];
      if (kind === 'copy') await screen.open(`${SALE.newRoute}?duplicateOf=${bill.id}`);
      else if (kind === 'correction') await screen.open(SALE.editRoute(bill.id));
      else await screen.open(trade.newRoute);
      // Waits for the lines that a copy or correction brings, or else for the cursor in the new
      // form, from which Tab sets out.
      await screen.shows(before.length > 0 ? cellOf(0, 'quantity') : 'main input:focus');
      const party = `Party ${1 + below(3)}`;
      if (kind === 'credit' || kind === 'purchase') {
        await hand.enter(PARTY);
        await hand.write(party.toLowerCase());
        await hand.take();
      }
      const number = kind === 'purchase' ? `A-${800 + seed}` : undefined;
      if (number) {
        const label = await page.waitForSelector('::-p-xpath(//main//label[text()="Bill Number"])');
        // An id may hold characters that mean something in a selector; ":r1:" has to become
        // "#\:r1\:".
        const field = await label!.evaluate((label) => `#${CSS.escape((label as HTMLLabelElement).htmlFor)}`);
        await hand.enter(field);
        // Marks what the field holds, so that the number replaces it and is not added to it.
        await page.$eval(field, (field) => (field as HTMLInputElement).select());
        await hand.write(number);
        await hand.goOn();
      }

      // Whoever corrects a bill goes down its quantities.
      const lines: Line[] = before.map(({ item, quantity }) => ({ item: item!, quantity }));
      for (const [index, line] of lines.entries()) {
        line.quantity = 1 + below(40);
        await hand.enter(cellOf(index, 'quantity'));
        await hand.write(String(line.quantity));
        await hand.goOn();
      }
      // A form that brought lines gets one more or none, as Number turns the answer into 1 or 0.
      // An empty form gets at least one.
      const added = Array.from({ length: before.length > 0 ? Number(oneIn(2)) : 1 + below(4) }, () => someLine(random));
      // push answers the new length, so with two lines present the first added one gets index 2.
      for (const line of added) await writeLine(hand, line, lines.push(line) - 1, random);
      await saved(program, hand);

      const id = kind === 'correction' ? bill.id : await newestId(program, trade);
      // Opening the document again makes the form show what was stored, not what was left on the
      // screen.
      await screen.open(trade.editRoute(id));
      await screen.shows(cellOf(0, 'quantity'));
      const stored = await linesOf(page);
      // Unit and price are compared only where the slip names them. The trip through JSON drops
      // undefined keys: 3 KILOGRAMS of Sugar without a price is expected as item "Sugar", quantity
      // 3, unit "Kg". A surplus stored line stays in the list and fails the comparison.
      expect
        .soft(
          stored.map(({ item, quantity, price, unit }, index) => ({
            item,
            quantity,
            ...(lines[index]?.unit && { unit }),
            ...(lines[index]?.price !== undefined && { price }),
          })),
          told,
        )
        .toEqual(lines.map((line) => JSON.parse(JSON.stringify({ ...line, unit: line.unit && 'Kg' }))));
      const { header } = await answer(program.request(trade.read, id));
      if (number) expect.soft(header?.txn_ref_number_char, told).toBe(number);
      if (kind === 'credit')
        expect.soft(await page.$eval(PARTY, (field) => (field as HTMLInputElement).value), told).toBe(party);
      // A purchase leaves the remembered sale as it is, and so does a slip that failed earlier.
      if (trade === SALE) bill = { id, lines: stored };
    } catch (error) {
      // The next slip begins with a form of its own.
      expect.soft(error, told).toBeUndefined();
    }
  }
});
