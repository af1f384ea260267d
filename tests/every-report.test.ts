/*
 * Walks through the report registry in a running program and checks what a user would meet there.
 * `checkEveryReport` opens the reports at laptop size, looks for broken texts and hidden columns,
 * and compares the totals row on the screen with figures requested from the core. It runs on a new
 * company and on one with a year of trade. The last test opens the filters, menus and dialogs of
 * the reports and asks the browser whether a click on their controls would arrive.
 */
import { accepted } from '@renderer/foundation/requests/failures';
import { REPORT_REGISTRY, type ReportId } from '@shared/reports/registry';
import type { Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { screen, startProgram, switchedOn } from './own-program';
import type { Program } from './program';
import { HELD } from './screen';
import { playShopYearIn } from './shop-year';

const { closed, open, shows } = screen;

const CONTENT = '[data-testid="report-content"]';
const LAPTOP = { width: 1366, height: 768 };
const YEAR = { fromDate: '2025-01-01', toDate: '2025-12-31' };
/**
 * Besides error texts and unformatted values, this catches raw keys that reached the screen: a
 * dotted one such as report.title, or one with underscores such as txn_date.
 */
const BROKEN = /Failed to Load|Invalid data|undefined|NaN|\[object|\{\{|\b[a-z]+\.[a-z]\w{2,}\b|\b[a-z]+_[a-z_]+\b/;
const SWITCHES = ['BORVIK.GSTENABLED', 'BORVIK.TAXENABLED', 'BORVIK.BILLTOBILLENABLED', 'BORVIK.PAYMENTTERMENABLED'];

type Figures = Record<string, number>;
type Answer = { rows?: Figures[]; summary: Figures };

const taxTotals = ({ totalTaxIn, totalTaxOut }: Figures) => ({ taxIn: totalTaxIn, taxOut: totalTaxOut });

/** The totals that the core gives itself. Every other total is the sum of the core's rows. */
const GIVEN: Partial<Record<ReportId, (summary: Figures) => Record<string, number | undefined>>> = {
  tax: taxTotals,
  'tax-rate': taxTotals,
  // On the left stand the fields of the grid's columns, on the right the names in the summary. A
  // party statement shows one balance from two sides: 500 is expected as 500 under
  // `receivableBalance` and as -500 under `payableBalance`.
  discount: (sums) => ({ saleDiscount: sums.totalSaleDiscount, purchaseDiscount: sums.totalPurchaseDiscount }),
  'bank-statement': ({ closingBalance }) => ({ balance: closingBalance }),
  'party-statement': ({ closingBalance }) => ({ receivableBalance: closingBalance, payableBalance: -closingBalance! }),
};

/**
 * Takes the innermost elements alone, so no text is read twice. The line breaks keep neighbouring
 * cells from running together into a false match.
 */
const textsOn = (page: Page) =>
  page.$$eval('main *:not(:has(*), style)', (leaves) => leaves.map((leaf) => leaf.textContent).join('\n'));

/** The figures of the totals row, by the field of the column that each stands under. */
const shownTotals = (page: Page): Promise<Figures> =>
  page.evaluate(() => {
    const leftOf = (element: Element) => Math.round(element.getBoundingClientRect().left);
    const cells = [...document.querySelectorAll('[data-testid="grid-totals"] > div > div')];
    return Object.fromEntries(
      [...document.querySelectorAll<HTMLElement>('[role="columnheader"][data-field]')].flatMap((header) => {
        // A totals cell is matched to its header by position: left edges less than 5 pixels apart
        // count as the same column.
        const text = cells.find((cell) => Math.abs(leftOf(cell) - leftOf(header)) < 5)?.textContent ?? '';
        const figure = text.match(/\d[\d,.]*/)?.[0].replaceAll(',', '');
        // A minus anywhere in the cell makes the figure negative, so "-1,234.50" gives -1234.5. A
        // column without digits is left out, not counted as zero.
        return figure ? [[header.dataset.field, text.includes('-') ? -figure : +figure]] : [];
      }),
    );
  });

/** The fields of the columns that a user would have to scroll to. Only a free text may lie there. */
const outOfSight = async (page: Page) => {
  const fields = await page.evaluate(() =>
    [...document.querySelectorAll<HTMLElement>('[role="columnheader"][data-field]')].flatMap((header) => {
      const end = header.closest('[role="grid"]')!.getBoundingClientRect().right;
      // One pixel of tolerance absorbs fractions in the layout. An empty array adds nothing to the
      // result of `flatMap`.
      return header.getBoundingClientRect().right > end + 1 ? header.dataset.field : [];
    }),
  );
  return fields.filter((field) => field !== 'description');
};

/** Opens one report after another, and answers the ids of those that showed totals. */
async function checkEveryReport(program: Program, picks: Partial<Record<ReportId, Figures>> = {}) {
  const { page } = program;
  await page.setViewport(LAPTOP);
  await program.request(
    'SETTINGS_SAVE',
    SWITCHES.map((key) => ({ key, value: '1' })),
  );
  // Starts the page anew with the switches stored, so that the reports are shown with tax, due
  // dates and the like turned on.
  await program.reload();
  await shows('nav');
  // Listening begins after the reload, so what is collected comes from opening the reports.
  const faults: string[] = [];
  page.on('pageerror', (error) => faults.push(String(error)));
  page.on('console', (message) => message.type() === 'error' && faults.push(message.text()));

  const totalled: ReportId[] = [];
  for (const { id, route, channel } of REPORT_REGISTRY) {
    await open('/reports');
    // The previous report must be gone first, or its own up-to-date mark would satisfy the wait
    // for the next one.
    await closed(CONTENT);
    // A pick of `nameId` 3 becomes `&nameId=3` in the address; the same pick goes into the request
    // to the core further down, so both speak of the same party, item or bank.
    const pick = Object.entries(picks[id] ?? {}).map(([key, value]) => `&${key}=${value}`);
    const address = `${route}?from=${YEAR.fromDate}&to=${YEAR.toDate}${pick.join('')}`;
    // Not `open`, which waits for this very address: that of a chart leads on to another.
    await page.evaluate((address) => location.assign(`#${address}`), address);
    await shows(`${CONTENT}[data-up-to-date="true"]`);
    expect.soft(await textsOn(page), id).not.toMatch(BROKEN);
    expect.soft(await outOfSight(page), `${id}: out of sight`).toEqual([]);

    const totals = Object.entries(await shownTotals(page));
    if (totals.length === 0) continue;
    totalled.push(id);
    const { rows = [], summary } = (await program.request(channel, { ...YEAR, ...picks[id] })) as unknown as Answer;
    for (const [field, shown] of totals) {
      // A given total goes first, even when it is zero. Otherwise the column is summed over the
      // core's rows, and a row without the field adds nothing.
      const expected = GIVEN[id]?.(summary)[field] ?? rows.reduce((sum, row) => sum + (row[field] ?? 0), 0);
      expect.soft(shown, `${id}: ${field}`).toBeCloseTo(expected, 2);
    }
  }
  // Checked after the whole round, so an error in one report does not keep the others from being
  // opened.
  expect(faults).toEqual([]);
  return totalled;
}

test('every report of a new company opens', async () => {
  await checkEveryReport(await startProgram({ route: '/reports' }));
});

test("every report of a year of trade opens, with the core's totals", async () => {
  const program = await startProgram({ route: '/reports' });
  await playShopYearIn(program, { steps: 400 });
  // Statements and the item report need someone or something to be about; the first of each that
  // the year of trade left behind will do.
  const [party] = accepted(await program.request('REPORT_PARTY_GET', {})).rows;
  const [item] = accepted(await program.request('REPORT_STOCK_SUMMARY_GET', {})).rows;
  const [bank] = accepted(await program.request('BANK_ACCOUNT_GET_LIST'));
  const totalled = await checkEveryReport(program, {
    'party-statement': { nameId: party!.nameId },
    'item-detail': { itemId: item!.itemId },
    'bank-statement': { bankId: bank!.id },
  });
  // Or a changed totals row would go unread, and nothing be compared.
  expect(totalled.length).toBeGreaterThan(30);
});

/** What opens something: a button, a list, a calendar. Lists of the grid are the toolkit's own. */
const OPENERS = ':is([aria-haspopup], [role="combobox"], [aria-label^="Choose date"])';
/**
 * Narrows the openers to the report's filters and to the even children of a header, so that the
 * rest of the window is not opened for each report.
 */
const REPORT_PARTS = `:is([data-testid="report-filters"], header > :nth-child(2n)) ${OPENERS}`;
const PANEL = ':is([role="listbox"], [role="menu"], [role="dialog"], .MuiPickerPopper-root)';
const CHOICE = ':is([role="option"], .MuiPickerPopper-root [role="gridcell"]):not([aria-disabled="true"], :disabled)';
const OFFERED =
  '[role="option"], [role="menuitem"], [role="gridcell"], [role="combobox"], input:not([aria-hidden]), button';

/** Runs in the page: what the topmost panel offers, and a click on it would not reach. */
function outOfReach(panels: string, offered: string): string[] {
  // The last visible panel in document order is taken as the topmost one.
  const open = [...document.querySelectorAll(panels)].filter((panel) => panel.checkVisibility());
  const controls = [...(open.at(-1)?.querySelectorAll<HTMLElement>(offered) ?? [])];
  return controls.flatMap((control) => {
    const { x, y, width, height } = control.getBoundingClientRect();
    const box = control.closest('[role="listbox"], .MuiPaper-root')!.getBoundingClientRect();
    const [left, top] = [x + width / 2, y + height / 2];
    // The rest of a long list is scrolled to.
    if (width === 0 || top > box.bottom || top < box.top) return [];
    // Asks the browser what lies at the centre of the control. For one at x 100 with a width of 40
    // that is x 120, where a click would land.
    const hit = document.elementFromPoint(left, top);
    // A hit inside the control counts, as does one on an element around it or within a label,
    // which passes the click on to its input.
    const isReached = control.contains(hit) || hit?.contains(control) === true || hit?.closest('label') !== null;
    // The hit must also belong to the topmost panel. A control that fails is returned by its text
    // or label, so that the failure names it.
    return isReached && open.at(-1)!.contains(hit) ? [] : control.textContent || control.ariaLabel || control.outerHTML;
  });
}

test('whatever opens in a report lies on top, and takes the click', async () => {
  const program = await startProgram({
    route: '/reports',
    company: { parties: 5, items: 5, documents: 20, lines: 40 },
    settings: switchedOn(SWITCHES),
  });
  const { page } = program;
  await page.setViewport({ width: 1280, height: 720 });
  await program.request('URP_TOGGLE', true);
  await program.request('URP_FIRST_ADMIN_CREATE', 'Owner', 'first');
  await program.request('URP_USER_SAVE', { userName: 'Imran', passcode: '2222', userRoleId: 3 });
  await program.reload();
  await shows('nav');

  const panelCount = () =>
    page.$$eval(
      PANEL,
      (panels) => panels.filter((panel) => panel.checkVisibility({ checkVisibilityCSS: true })).length,
    );
  /** Opens each of them, and what opens from it in turn. */
  async function tryAll(openers: string, within: string, path: string): Promise<number> {
    let opened = 0;
    const count = (await page.$$(openers)).length;
    for (let at = 0; at < count; at++) {
      // Looked up anew on every turn, because a choice made before may have redrawn the controls
      // and left older handles pointing at nothing.
      const opener = (await page.$$(openers))[at];
      if (!opener || !(await opener.isVisible())) continue;
      const before = await panelCount();
      const [name, isList] = await opener.evaluate(
        (element) =>
          [element.ariaLabel || element.textContent || element.outerHTML, element.role === 'combobox'] as const,
      );
      await opener.click(isList ? HELD : {});
      await screen.settled();
      // An opener that adds no visible panel is passed over and does not count.
      if ((await panelCount()) <= before) continue;
      opened++;
      const place = `${path} > ${name}`;
      expect.soft(await page.evaluate(outOfReach, PANEL, OFFERED), place).toEqual([]);
      if (within === '') opened += await tryAll(`[role="dialog"] ${OPENERS}`, place, place);
      // A choice is made on the inner level alone, where picking a value in a dialog is part of
      // the use. On the outer level the panel is merely closed, so the report keeps its filters.
      const choices = within === '' ? [] : await page.$$(CHOICE);
      await choices.at(-1)?.click();
      await screen.settled();
      // The choice may have closed the panel already. A further Escape would then close the dialog
      // beneath, with openers still to be tried in it.
      if ((await panelCount()) > before) await screen.press('Escape');
      await screen.settled();
    }
    return opened;
  }

  let opened = 0;
  for (const { id, route } of REPORT_REGISTRY) {
    await open('/reports');
    await closed(CONTENT);
    await page.evaluate((address) => location.assign(`#${address}`), route);
    await shows(`${CONTENT}[data-up-to-date="true"]`);
    opened += await tryAll(REPORT_PARTS, '', id);
  }
  // Guards against selectors that no longer match, with which the loops would find nothing to open
  // and the test would pass without a check.
  expect(opened).toBeGreaterThan(100);
});
