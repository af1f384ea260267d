/*
 * Sends a random but repeatable user through the lists of items and parties and compares the page,
 * after each step, with a model kept in the test. The model is `rows`, `ticked` and `view`: a step
 * acts on the page and updates the model to match, then `agrees` polls until row count, bar count
 * and ticks fit. A deletion or marking is also read back by request, so a row changed by mistake
 * shows up even where a filter hides it. One seeded generator makes the draws, so an extra draw
 * anywhere gives a seed another run.
 */
import { seededRandom } from '@main/testing/seeded-random';
import { accepted } from '@renderer/foundation/requests/failures';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { DIALOG, MENU } from './screen';

/** For a long run: `TIDIERS=200 FIRST_TIDIER=1 npm test -- ticked-rows`. */
const TIDIERS = Number(process.env.TIDIERS ?? 1);
const FIRST = Number(process.env.FIRST_TIDIER ?? 1);
const STEPS = 40;

/**
 * A name takes two of these, perhaps the same one twice. With even draws a word is missing from 9
 * of 16 names, so a search for it hides some rows and leaves others.
 */
const WORDS = ['Old', 'New', 'Red', 'Big'];
const SIDES = ['one', 'other'] as const;
type Side = (typeof SIDES)[number];
/** Each row's name with what the list filters by: whether an item is active, or who owes whom. */
type Rows = Map<string, Side>;

interface List {
  route: string;
  /** The column of names. */
  field: string;
  searchBox: string;
  add(program: Program, name: string, side: Side): Promise<unknown>;
  read(program: Program): Promise<Rows>;
  /**
   * Gets the whole model, not just the shown rows, because a button's label may hold the count of
   * its side.
   */
  filter(side: Side | 'all', rows: Rows): Promise<void>;
  /** The buttons for what is ticked, and the side to which each brings it; without one it is deleted. */
  buttons: readonly (readonly [name: string, makes?: Side])[];
  /** Whether the bar counts also what is ticked and now hidden. */
  countsHidden: boolean;
}

const LISTS: Record<string, List> = {
  items: {
    route: '/items?status=all',
    field: 'itemName',
    searchBox: 'Search by name or item code',
    add: async (program, itemName, side) => {
      await program.request('ITEMS_SAVE', { itemName }, null, null, []);
      if (side === 'one') return;
      // The id is looked up by name, which works because the test gives each row a number of its
      // own.
      const { id } = accepted(await program.request('ITEMS_GET_LIST')).find((item) => item.itemName === itemName)!;
      await program.request('ITEMS_SET_ACTIVE', { itemIds: [id], isActive: 0 });
    },
    read: async (program) => {
      const items = accepted(await program.request('ITEMS_GET_LIST'));
      return new Map(items.map(({ itemName, isActive }) => [itemName, isActive ? 'one' : 'other']));
    },
    filter: (side) => screen.choose('Item status filter', { all: 'All', one: 'Active', other: 'Inactive' }[side]),
    buttons: [['Mark as Active', 'one'], ['Mark as Inactive', 'other'], ['Delete']],
    countsHidden: false,
  },
  parties: {
    route: '/parties',
    field: 'name',
    searchBox: 'Search parties by name, phone, email or tax number...',
    // The opening balance decides the side: `read` takes a balance above 0 for 'one', so 'receive'
    // has to come back positive and 'pay' must not.
    add: ({ page }, fullName, side) =>
      page.evaluate((party) => window.borvik.parties.save(party), {
        fullName,
        openingBalance: 10,
        balanceType: side === 'one' ? ('receive' as const) : ('pay' as const),
      }),
    read: async (program) => {
      const parties = (await program.request('PARTIES_GET_LIST')) as { name: string; balance: number }[];
      return new Map(parties.map(({ name, balance }) => [name, balance > 0 ? 'one' : 'other']));
    },
    // The label counts the parties of a side whatever the search hides: with 25 of 40 to receive,
    // the button is "To Receive (25)".
    filter(side, rows) {
      const count = [...rows.values()].filter((of) => side === 'all' || of === side).length;
      return screen.click(`${{ all: 'All', one: 'To Receive', other: 'To Pay' }[side]} (${count})`);
    },
    buttons: [['Delete']],
    countsHidden: true,
  },
};

/**
 * One test for each list and seed: TIDIERS=3 with FIRST_TIDIER=5 runs both lists with the seeds 5,
 * 6 and 7.
 */
const tidiers = Object.keys(LISTS).flatMap((name) =>
  Array.from({ length: TIDIERS }, (_, index) => [name, FIRST + index] as const),
);

test.each(tidiers)(
  'in the list of %s only what was ticked is changed, whatever was shown since (seed %i)',
  async (name, seed) => {
    const list = LISTS[name]!;
    const { oneIn, pick } = seededRandom(seed);
    const program = await startProgram({ route: '/shortcuts' });
    const { page } = program;
    // The numbers 10 to 49 make 40 distinct names of equal length, so none is part of another. The
    // model needs that, as it knows a row by its name alone.
    for (let number = 10; number < 50; number++)
      await list.add(program, `${pick(WORDS)} ${pick(WORDS)} ${number}`, pick(SIDES));
    await screen.open(list.route);

    let rows = await list.read(program);
    const ticked = new Set<string>();
    const view = { search: '', column: '', side: 'all' as Side | 'all' };
    const told: string[] = [];
    // `flatMap` takes a string as one entry and an empty array as none, so this filters the rows
    // and keeps their names in one go.
    const shown = () =>
      [...rows].flatMap(([row, side]) =>
        row.includes(view.search) && row.includes(view.column) && (view.side === 'all' || side === view.side)
          ? row
          : [],
      );
    // What a button is expected to act on. Of three ticked rows with one hidden, it changes two,
    // while the bar says 3 for parties and 2 for items.
    const chosen = () => shown().filter((row) => ticked.has(row));

    /** The rows on this page, each with its tick, and what the bar counts. */
    const seen = () =>
      page.evaluate((field) => {
        const drawn = [...document.querySelectorAll('[role="row"][data-id]')].map((row) => {
          const box = row.querySelector<HTMLInputElement>('[type="checkbox"]')!;
          const { x, y, width, height } = box.getBoundingClientRect();
          // The word "Inactive" is cut from the cell's text, or the name would not match the
          // model. A box is in reach if the element at its middle is the box itself, which fails
          // where something covers it or it lies outside the window.
          return {
            row: row.querySelector(`[data-field="${field}"]`)!.textContent!.replace('Inactive', ''),
            isTicked: box.checked,
            inReach: document.elementFromPoint(x + width / 2, y + height / 2) === box,
          };
        });
        const bar = document.querySelector('[aria-label="Bulk actions"] span')?.textContent;
        // The header counts as a row, hence the 1 taken off. Without a grid this is NaN, which
        // equals no expected count, so the poll goes on.
        const count = Number(document.querySelector('[role="grid"]')?.ariaRowCount) - 1;
        return { drawn, count, selected: Number.parseInt(bar ?? '0', 10) };
      }, list.field);

    // Polls because the page may still be drawing when a step returns. `wrong` holds drawn rows
    // that should be hidden or have the wrong tick; rows that are missing show in the count.
    async function agrees() {
      await expect
        .poll(
          async () => {
            const { drawn, ...counts } = await seen();
            return {
              ...counts,
              wrong: drawn.filter(({ row, isTicked }) => !shown().includes(row) || isTicked !== ticked.has(row)),
            };
          },
          { message: told.join('\n') },
        )
        .toEqual({ count: shown().length, selected: (list.countsHidden ? ticked : new Set(chosen())).size, wrong: [] });
    }

    const steps = {
      async tick() {
        const inReach = (await seen()).drawn.filter(({ inReach }) => inReach);
        if (inReach.length === 0) return;
        const { row, isTicked } = pick(inReach);
        told.push(row);
        const gridTop = () => page.$eval('[role="grid"]', (grid) => grid.getBoundingClientRect().y);
        // Measured before the click and again once the page has settled, so a bar that comes with
        // the first tick cannot push the rows down unnoticed.
        const before = await gridTop();
        await page.click(`${await screen.row(row)} [type="checkbox"]`);
        await screen.settled();
        expect(await gridTop(), 'the rows moved under the pointer').toBe(before);
        if (isTicked) ticked.delete(row);
        else ticked.add(row);
      },
      // Works on the shown rows of every page. With 3 of 5 ticked, all 5 end up ticked, and a
      // second press clears them; ticks on hidden rows stay as they are.
      async tickAll() {
        if (shown().length === 0) return;
        const wereAll = chosen().length === shown().length;
        await page.click('[role="columnheader"] [type="checkbox"]');
        for (const row of shown()) wereAll ? ticked.delete(row) : ticked.add(row);
      },
      async search() {
        view.search = oneIn(3) ? '' : pick(WORDS);
        told.push(view.search);
        await screen.fill(list.searchBox, view.search);
      },
      /** By the filter in the menu of the names' column. */
      async filterColumn() {
        view.column = oneIn(2) ? '' : pick(WORDS);
        told.push(view.column);
        const menu = `[role="columnheader"][data-field="${list.field}"] [aria-haspopup="menu"]`;
        // Clicked by script, which needs no pointer over the header and works even if the button
        // is not visible.
        await page.$eval(menu, (button) => (button as HTMLElement).click());
        await screen.click('Filter', MENU);
        await screen.fill('Value', view.column);
        // The panel forgets what it has not applied yet.
        await expect.poll(async () => (await seen()).count).toBe(shown().length);
        await screen.press('Escape');
      },
      async filter() {
        view.side = pick(['all', ...SIDES]);
        told.push(view.side);
        await list.filter(view.side, rows);
      },
      // The model stays as it is, since `agrees` compares rows and ticks but not their order.
      sort: () => page.click(`[role="columnheader"][data-field="${list.field}"]`),
      async turnPage() {
        const button = `[aria-label="Go to ${pick(['next', 'previous'])} page"]`;
        if (await page.$(`${button}:enabled`)) await page.click(button);
      },
      async act() {
        const [button, makes] = pick(list.buttons);
        // For a deletion `makes` is undefined and equals no side, so each chosen row counts. For a
        // marking, rows already on that side drop out, and if none is left the step does nothing.
        const changed = chosen().filter((row) => rows.get(row) !== makes);
        if (changed.length === 0) return;
        told.push(`${button}: ${changed}`);
        await screen.click(button, '[role="toolbar"]');
        if (!makes) {
          await screen.click('Yes');
          await screen.click('OK', DIALOG);
          await screen.closed();
        }
        const kept = [...rows].filter(([row]) => makes || !changed.includes(row));
        rows = new Map(kept.map(([row, side]) => [row, makes && changed.includes(row) ? makes : side]));
        // An action is expected to drop hidden ticks as well, though it did not touch their rows.
        ticked.clear();
        await screen.closeToast();
        await expect.poll(() => list.read(program), { message: told.join('\n') }).toEqual(rows);
      },
    };
    // Repeated names weigh the draw: a single tick has 3 chances in 12 and an action 1, so ticks
    // and filters pile up between actions.
    const lots = [
      'tick',
      'tick',
      'tick',
      'tickAll',
      'tickAll',
      'search',
      'search',
      'filter',
      'filterColumn',
      'sort',
      'turnPage',
      'act',
    ] as const;
    for (let step = 0; step < STEPS; step++) {
      const next = pick(lots);
      told.push(next);
      await steps[next]();
      await agrees();
    }
  },
);
