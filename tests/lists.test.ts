import type { Page } from 'puppeteer-core';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { type Gallery, openGallery } from './gallery';
import { screenOf } from './screen';

let gallery: Gallery;
let page: Page;

beforeAll(async () => {
  gallery = await openGallery();
});

afterAll(() => gallery?.close());

beforeEach(async () => {
  const opened = await gallery.newPage();
  page = opened.page;
  await page.setViewport({ width: 1400, height: 800 });
  return opened.close;
});

const open = (address: string) => page.goto(`${gallery.address}#/${address}`);
const query = () => decodeURIComponent(page.url().split('?')[1] ?? '');
const header = (field: string) => page.locator(`[role="columnheader"][data-field="${field}"]`);
const { press, click, says } = screenOf(() => page);

/** Waits for the count in the grid's footer. */
const pagerReads = (text: string) =>
  page.waitForFunction(
    (text) => document.querySelector('.MuiTablePagination-displayedRows')?.textContent === text,
    {},
    text,
  );
const addressReads = (text: string) => expect.poll(query).toBe(text);
const focused = () =>
  page.evaluate(() => {
    const { activeElement } = document;
    const cell = activeElement?.closest<HTMLElement>('[role="gridcell"]');
    return activeElement?.getAttribute('aria-label') ?? cell?.dataset.field ?? activeElement?.textContent;
  });

it('keeps its view in the address', async () => {
  await open('list?page=4&view=2');
  // The page stays while the rows are on their way, and while they are sorted.
  await pagerReads('101–125 of 10,000');
  await header('partyName').click();
  await addressReads('view=2&sort=partyName:asc&page=4');
  await pagerReads('101–125 of 10,000');
  await page.locator('input[placeholder="Search..."]').fill('noor');
  await pagerReads('1–25 of 1,000 match (10,000 in all)');
  await addressReads('view=2&q=noor&sort=partyName:asc');

  const { page: other, close } = await gallery.newPage();
  await other.goto(page.url());
  await other.waitForSelector('::-p-text(1–25 of 1,000 match)');
  expect(await other.$eval('input[placeholder="Search..."]', ({ value }) => value)).toBe('noor');
  await close();

  await click('Clear');
  await addressReads('view=2&sort=partyName:asc');
  expect(await page.evaluate(() => history.length)).toBeLessThanOrEqual(2);
});

it('turns the default sort round at a click, and clears any other', async () => {
  await open('list');
  await pagerReads('1–25 of 10,000');
  const clicks: [field: string, direction: string, address: string][] = [
    ['date', 'ascending', 'sort=date:asc'],
    ['date', 'descending', ''],
    ['date', 'ascending', 'sort=date:asc'],
    ['number', 'ascending', 'sort=number:asc'],
    ['number', 'descending', 'sort=number:desc'],
    ['number', 'none', ''],
  ];
  for (const [field, direction, address] of clicks) {
    await header(field).click();
    await page.waitForSelector(`[role="columnheader"][data-field="${field}"][aria-sort="${direction}"]`);
    await addressReads(address);
  }
});

it('is used with the keyboard alone', async () => {
  await open('list');
  await pagerReads('1–25 of 10,000');
  await page.focus('input[placeholder="Search..."]');
  // The period, the status, and the grid, which is one stop.
  await press('Tab', 'Tab', 'Tab', 'ArrowDown', 'End');
  expect(await focused()).toBe('Row Options Menu');
  await press('Enter');
  await page.waitForSelector('[role="menuitem"]');
  await press('ArrowDown', 'Escape');
  await page.waitForSelector('[role="menu"]', { hidden: true });
  expect(await focused()).toBe('Row Options Menu');
  expect(await page.$('::-p-text(INV-10000 opens.)')).toBeNull();
  await press('ArrowLeft', 'Enter');
  await says('INV-10000 opens.');
  await press('Home', 'Space');
  await says('1 selected');
});

it('deletes what is selected and shown, and tells what stayed', async () => {
  await open('list?q=noor');
  await pagerReads('1–25 of 1,000 match (10,000 in all)');
  await click('Select all rows');
  await says('1,000 selected');
  await click('Delete', '[role="toolbar"]');
  await click('Yes');
  await says('666 deleted.');
  await says('334 could not be deleted:');
});

it('marks the rows that stand while new ones are read', async () => {
  await open('list');
  await pagerReads('1–25 of 10,000');
  const stale = '[aria-busy="true"] [data-id]';
  const marked = page.waitForSelector(stale);
  await click('Refresh');
  await marked;
  await page.waitForSelector(stale, { hidden: true });
});

it('sends a typed day once, when it is one', async () => {
  await open('inputs');
  const day = () => page.$eval('[data-testid="sample-day-value"]', ({ textContent }) => textContent);
  const typed = () => page.$eval('[data-testid="sample-day"]', (input) => (input as HTMLInputElement).value);
  const firstSection = () => page.locator('section[aria-label="Dates"] [role="spinbutton"]').click();
  await firstSection();
  await press('Control+KeyA', 'Backspace');
  const heard = new Set<string | null>();
  for (const key of '15082024') {
    await page.keyboard.type(key);
    heard.add(await day());
  }
  expect([...heard]).toEqual(['none', '2024-08-15']);
  await press('Tab');
  // A day that does not exist stays and is marked, and the caller keeps the day from before.
  await firstSection();
  await page.keyboard.type('31022024');
  expect(await typed()).toBe('31/02/2024');
  await press('Tab');
  await says('Enter a valid date');
  expect([await typed(), await day()]).toEqual(['31/02/2024', '2024-08-15']);
  // A year of two digits is completed to this century on leaving.
  await firstSection();
  await page.keyboard.type('150825');
  await press('Tab');
  await expect.poll(typed).toBe('15/08/2025');
  expect(await day()).toBe('2025-08-15');
});

it('keeps totals under their columns while the grid scrolls', async () => {
  await open('grids');
  await page.setViewport({ width: 640, height: 800 });
  await page.waitForSelector('[data-testid="grid-totals"]');
  const edges = () =>
    page.evaluate(() => {
      const grid = document.querySelector('.MuiDataGrid-root')!;
      const right = (element?: Element | null) => Math.round(element?.getBoundingClientRect().right ?? 0);
      const total = [...grid.querySelectorAll('[data-testid="grid-totals"] > div > div')].at(-1);
      return [right(grid.querySelector('[role="columnheader"][data-field="balance"]')), right(total)];
    });
  await page.$eval('.MuiDataGrid-virtualScroller', (scroller) => scroller.scrollTo({ left: 10_000 }));
  await page.waitForSelector('[role="columnheader"][data-field="balance"]');
  await expect.poll(async () => new Set(await edges()).size).toBe(1);
});
