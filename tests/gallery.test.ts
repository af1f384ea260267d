/*
 * Exercises the component gallery in a browser, group by group: accessibility, control heights,
 * dialogs, toasts, failure cards, search and remembered settings. Each test gets a new page and
 * reaches its group through open, which can fill localStorage before the app starts. Uncaught page
 * errors are gathered along the way and fail the test during teardown, even if its own assertions
 * passed. Checks that something stays as it is wait for the screen to settle first, since an
 * immediate look could pass too early.
 */
import type { Page } from 'puppeteer-core';
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { seriousFaults } from './accessibility';
import { type Gallery, openGallery } from './gallery';
import { DIALOG, HELD, screenOf } from './screen';

let gallery: Gallery;
let page: Page;
let address: string;
let faults: string[];

beforeAll(async () => {
  gallery = await openGallery();
  address = gallery.address;
});

afterAll(() => gallery?.close());

beforeEach(async () => {
  const opened = await gallery.newPage();
  page = opened.page;
  faults = [];
  page.on('pageerror', (error) => faults.push(String(error)));
  // Closing comes before the check, so that a failed expectation cannot leave the page open.
  return async () => {
    await opened.close();
    expect(faults).toEqual([]);
  };
});

/**
 * The script that stores the entries runs for every new document of the page, so a reload writes
 * them again; tests that check what the app itself remembers must pass none. A second call on the
 * same page changes only the hash and loads no document, so entries given then would not be stored
 * until a reload.
 */
async function open(group: string, stored: Record<string, string> = {}) {
  await page.evaluateOnNewDocument((entries) => {
    // The frame of a printed report has no storage.
    if (window.top !== window) return;
    for (const [key, value] of Object.entries(entries)) localStorage.setItem(key, value);
  }, stored);
  await page.goto(`${address}#/${group}`);
  await page.waitForSelector(`nav a[href="#/${group}"][aria-selected="true"]`);
}

/** By its name or its text: a button with an icon has a space of no width before its name. */
const button = (name: string) => `::-p-xpath(//button[@aria-label="${name}" or normalize-space()="${name}"])`;
const { press, type, click, says, saysNoMore, shows, closed, settled } = screenOf(() => page);
/**
 * Measures the first match, including padding and border, and throws if there is none.
 */
const heightOf = (selector: string) => page.$eval(selector, (element) => (element as HTMLElement).offsetHeight);

it.each([
  ['light', { borvik_color_mode: 'light' }],
  ['dark', { borvik_color_mode: 'dark' }],
  ['from right to left', { borvik_language: 'ur' }],
])('every piece is accessible: %s', async (_name, stored) => {
  await open('look', stored);
  // The attribute is read as written, so "#/forms" becomes "forms"; the href property would give
  // the full address instead.
  const groups = await page.$$eval('nav a', (links) => links.map((link) => link.getAttribute('href')!.slice(2)));
  const found: string[] = [];
  for (const group of groups) {
    await page.locator(`nav a[href="#/${group}"]`).click();
    await page.waitForSelector(`nav a[href="#/${group}"][aria-selected="true"]`);
    // Faults are collected under their group's name, so one run reports all groups rather than
    // stopping at the first bad one.
    found.push(...(await seriousFaults(page)).map((fault) => `${group} ${fault}`));
  }
  expect(found).toEqual([]);
});

it('controls have the heights that rows and bars are made for', async () => {
  await open('forms');
  const field = '.MuiInputBase-root:not(.MuiInputBase-multiline)';
  const medium = await heightOf(`main ${field}`);
  await page.locator('main [role="combobox"]').click(HELD);
  await page.waitForSelector('[role="option"]');
  const option = await heightOf('[role="option"]');
  await press('Escape');
  await closed('[role="option"]');
  await click('More save actions');
  await page.waitForSelector('[role="menuitem"]');
  const menuItem = await heightOf('[role="menuitem"]');
  await open('dialogs');
  await click('form-s');
  await shows(DIALOG);
  const small = await heightOf(`[role="dialog"] ${field}`);
  // Comparing all four heights in one object shows every deviation at once.
  expect({ medium, small, option, menuItem }).toEqual({ medium: 36, small: 32, option: 32, menuItem: 36 });
});

it('a dialog is filled in and saved with the keyboard alone', async () => {
  await open('dialogs');
  await click('form-s');
  await says('Add Bank Account');
  // Nothing is clicked first: the dialog has to put the focus in its first field by itself.
  await type('Petty cash');
  await press('Tab');
  // Opens the list and chooses from it, which does not save.
  await press('Enter');
  await page.waitForSelector('[role="option"]');
  await press('ArrowDown');
  await press('Enter');
  await closed('[role="option"]');
  await press('Tab');
  await type('First line');
  await press('Enter');
  expect(await page.$eval('[role="dialog"] textarea', (notes) => notes.value)).toBe('First line\n');
  // Enter in the notes only added a line break. Two steps back, past the list, lead to the name
  // field, where Enter saves.
  await press('Shift+Tab', 'Shift+Tab', 'Enter');
  await says('The account was saved.');
  await saysNoMore('Add Bank Account');
});

it('a busy question cannot be closed', async () => {
  await open('dialogs');
  await click('Busy');
  await says('Working…');
  await press('Escape');
  // A point near the left edge, meant to fall outside the dialog.
  await page.mouse.click(5, 400);
  // Unlike a locator, page.click does not wait for the button to become enabled, so the attempt is
  // made in any case.
  await page.click(button('Cancel'));
  // Without this wait, a question that was just closing could still show its text and pass.
  await settled();
  await says('Working…');
});

it('a toast shows below the title bar until it is read, or until the next outcome is there', async () => {
  await open('notices');
  // The same outcome twice in a row must still leave its toast showing.
  for (const name of ['Error', 'Error']) await click(name);
  await says('This party has invoices');
  await settled();
  expect(await page.$eval('.MuiSnackbar-root', (toast) => toast.getBoundingClientRect().top)).toBe(48);
  // A click elsewhere must not dismiss an error; only the next outcome or its own button does.
  await page.mouse.click(5, 400);
  await settled();
  await says('This party has invoices');
  await click('Success');
  await says('The invoice was saved.');
  await saysNoMore('This party has invoices', '.MuiSnackbar-root');
  await click('Close');
  await page.waitForSelector('.MuiSnackbar-root', { hidden: true });
});

it('a success lets the mouse through, and goes although the mouse rests on it', async () => {
  await open('notices');
  await click('Success');
  await says('The invoice was saved.');
  // Snackbar normally pauses its timer under the mouse. Here the pointer must reach what lies
  // beneath, so nothing matches :hover and the toast still goes by itself.
  await page.hover('.MuiSnackbar-root');
  expect(await page.$('.MuiSnackbar-root:hover')).toBeNull();
  await saysNoMore('The invoice was saved.');
});

it('a screen that fails is replaced by a card that tries again', async () => {
  await open('notices');
  const cards = () => page.$$eval('[role="alert"] h1', (titles) => titles.length);
  // The group may already show alerts with headings, so the new card is recognised by the count
  // rising above this number and, after the retry, falling back to it. The check for page errors
  // also requires that the failure does not escape as an uncaught one.
  const before = await cards();
  await click('Break it');
  await page.waitForFunction((count) => document.querySelectorAll('[role="alert"] h1').length > count, {}, before);
  await click('Retry');
  await says('Break it');
  expect(await cards()).toBe(before);
});

it('searches once the user stops typing, and at once when the search is cleared', async () => {
  await open('list');
  await page.locator('[aria-label="Search..."]').click();
  // The handle refers to an array living in the page, which keeps growing after this call returns.
  // Each replaceState adds the q found in the new hash: "#/list?q=ali" adds "ali", and a hash
  // without q adds an empty string.
  const searches = await page.evaluateHandle(() => {
    const seen: string[] = [];
    const { replaceState } = window.history;
    window.history.replaceState = function (...change) {
      // The original has to run first, because the hash is read from the location it updates.
      replaceState.apply(this, change);
      seen.push(new URLSearchParams(window.location.hash.split('?')[1]).get('q') ?? '');
    };
    return seen;
  });
  // All letters go in within one script run, so no timer can fire between them and "a" or "al"
  // would show a search made too early.
  await page.evaluate(() => {
    for (const letter of 'ali') document.execCommand('insertText', false, letter);
  });
  await page.waitForFunction((seen) => seen.length > 0, {}, searches);
  // Typing and clearing share one script run too. The search for "ali traders" is therefore still
  // waiting when the field is cleared, and it must be dropped.
  await page.evaluate(() => {
    document.execCommand('insertText', false, ' traders');
    document.querySelector<HTMLElement>('[aria-label="Clear search"]')!.click();
  });
  // A later search comes after any that was still waiting.
  await page.focus('[aria-label="Search..."]');
  await type('z');
  await page.waitForFunction((seen) => seen.includes('z'), {}, searches);
  expect(await searches.jsonValue()).toEqual(['ali', '', 'z']);
});

it('the way of saving used last is offered first, also after a restart', async () => {
  await open('forms');
  await click('More save actions');
  await page.locator('::-p-aria([name="Save & Print"][role="menuitem"])').click();
  await page.waitForSelector(button('Save & Print'), { visible: true });
  // No entries were passed to open, so the choice can only survive the reload if the app kept it.
  await page.reload();
  await page.waitForSelector(button('Save & Print'), { visible: true });
});

it('language and colour scheme change at once and are kept', async () => {
  await page.emulateMediaFeatures([{ name: 'prefers-color-scheme', value: 'dark' }]);
  await open('look');
  const look = () =>
    page.evaluate(() => {
      const { dir, lang } = document.documentElement;
      return [dir, lang, getComputedStyle(document.body).backgroundColor];
    });
  // The system prefers dark, yet the page starts light: that preference counts only once System
  // mode is chosen.
  expect(await look()).toEqual(['ltr', 'en', 'rgb(245, 246, 248)']);
  await page.locator('::-p-aria([name="System mode"])').click();
  await says('(now Dark)');
  await page.locator('::-p-aria([name="Select Language"])').click(HELD);
  await page.locator('[role="option"]:last-child').click();
  await page.waitForSelector('html[dir="rtl"]');
  expect(await look()).toEqual(['rtl', 'ur', 'rgb(15, 17, 23)']);
  await page.reload();
  await says('(now Dark)');
  expect(await look()).toEqual(['rtl', 'ur', 'rgb(15, 17, 23)']);
  // The system's preference changes while the page is open, and the page must follow without a
  // reload.
  await page.emulateMediaFeatures([{ name: 'prefers-color-scheme', value: 'light' }]);
  await says('(now Light)');
});
