/*
 * Drives the tabbed forms at #/tabs in a real browser and checks how they are opened, switched,
 * saved, closed and left, mainly by keyboard. One gallery serves all the tests, while each test
 * works on a page of its own that is closed afterwards. State is read back as a string for the tab
 * row and as the value of the visible field, so a single comparison shows both which tab is active
 * and whose input it holds.
 */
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
// Vitest runs the function returned here after the test, which closes that test's page.
beforeEach(async () => {
  const opened = await gallery.newPage();
  page = opened.page;
  await page.goto(`${gallery.address}#/tabs`);
  await page.waitForSelector('[role="tab"][id]');
  return opened.close;
});

/**
 * The helpers take a getter because page is still unset here and is replaced before every test.
 */
const { press, type, says, closed, address, settled } = screenOf(() => page);

/** The forms' tabs, the active one in brackets. */
const tabs = () =>
  page.$$eval('[role="tab"][id]', (found) =>
    found
      .map(({ ariaSelected, textContent }) => (ariaSelected === 'true' ? `[${textContent}]` : textContent))
      .join(' '),
  );
/**
 * The panels of inactive tabs can stay in the document, so only a visible input counts. Without
 * one the result is undefined.
 */
const party = () =>
  page.$$eval('[role="tabpanel"] input', (fields) => fields.find((field) => field.checkVisibility())?.value);

it('ten forms stay open side by side, each with what was typed in it', async () => {
  await page.locator('[role="tabpanel"] input').fill('Khan');
  // Nine presses add to the tab that is there from the start and make ten, so the next press must
  // be refused.
  for (let tab = 1; tab < 10; tab++) await press('Control+KeyT');
  await press('Control+KeyT');
  await says('You can open a maximum of 10 transactions at a time.');
  await press('Escape');
  await closed();
  expect(await page.$$('[role="tab"][id]')).toHaveLength(10);
  // Going forward from the tenth tab wraps to the first, and going back from there wraps to the
  // tenth.
  await press('Control+Tab');
  expect(await tabs()).toMatch(/^\[Sale #1] Sale #2/);
  expect(await party()).toBe('Khan');
  await press('Control+Shift+Tab');
  expect(await tabs()).toMatch(/\[Sale #10]$/);
});

it('a tab closes after a question, at once after a save, and starts anew with what the form carries over', async () => {
  await page.locator('[role="tabpanel"] input').fill('Ali');
  // Three new tabs make four. Escape closes the empty fourth without a question, which leaves the
  // third active.
  await press('Control+KeyT', 'Control+KeyT', 'Control+KeyT', 'Escape');
  expect(await tabs()).toBe('Sale #1 Sale #2 [Sale #3]');
  await type('Noor');
  await press('Escape');
  await says('Are you sure you want to close this tab?');
  // Enter alone would take the answer that keeps the tab, so Tab moves to the other answer first.
  await press('Tab', 'Enter');
  await closed();
  expect(await tabs()).toBe('Sale #1 [Sale #2]');

  // Sale #2 is active here. Asking about Sale #1 brings that tab to the front, and it stays there
  // when the question is dismissed.
  await page.locator('[aria-label="Close Sale #1"]').click();
  await says('Your sale will not be saved.');
  await press('Escape');
  await closed();
  expect(await tabs()).toBe('[Sale #1] Sale #2');

  await page.locator('[role="tabpanel"] input').fill('Khan');
  await press('Control+KeyN');
  expect([await tabs(), await party()]).toEqual(['[Sale #1] Sale #2', 'Khan']);
  await press('Control+KeyS');
  // The saved tab is gone and the empty Sale #2 has moved up to become Sale #1, hence the empty
  // field.
  expect([await tabs(), await party()]).toEqual(['[Sale #1]', '']);
});

it('a save that ends while its tab is being closed leaves the other tab alone', async () => {
  await page.locator('[role="tabpanel"] input').fill('Ali');
  await press('Control+KeyT');
  await type('Khan');
  await page.locator('[aria-label="Close Sale #1"]').click();
  await says('Are you sure you want to close this tab?');
  // The dialog keeps the user's own clicks from the form.
  await page.$$eval('button[data-shortcut="CTRL_S"]', (buttons) =>
    buttons.find((button) => button.checkVisibility())?.click(),
  );
  await page.waitForFunction(() => document.querySelectorAll('[role="tab"][id]').length === 1);
  await settled();
  // These keys confirm the closing only after the save has already removed the tab. Khan's form,
  // now numbered 1, must not be closed in its place.
  await press('Tab', 'Enter');
  await closed();
  expect([await tabs(), await party(), await address()]).toEqual(['[Sale #1]', 'Khan', '/tabs']);
});

it('a key that leads away asks first, about all tabs together or about the one form', async () => {
  await page.locator('[role="tabpanel"] input').fill('Khan');
  await press('Alt+KeyP');
  await says('Current changes will be discarded.');
  await press('Escape');
  await closed();
  await press('Control+KeyT');
  // Nothing in the second tab would be lost.
  await press('Alt+KeyP');
  await says('Current changes will be discarded.');
  // Enter picks the answer that stays, and the typing below relies on focus returning to the
  // second form.
  await press('Enter');
  await closed();
  await type('Noor');
  await press('Alt+KeyP');
  await says('Changes on all 2 tabs will be discarded.');
  // The form below the question does not hear its keys.
  await press('Control+KeyS');
  await press('Control+KeyT');
  await press('Escape');
  await closed();
  expect([await tabs(), await address()]).toEqual(['Sale #1 [Sale #2]', '/tabs']);
  await press('Alt+KeyP');
  await says('Changes on all 2 tabs will be discarded.');
  await press('Tab', 'Enter');
  await page.waitForFunction(() => location.hash !== '#/tabs');
});

it('each tab gets its focus back, so that typing goes on where it stopped', async () => {
  await page.locator('[role="tabpanel"] input').fill('Khan');
  await press('Control+KeyT');
  await type('Noor');
  await press('Control+Tab', 'Space', 'Shift+KeyP');
  // The caret must come back at the end of the text. Were the text selected instead, the next key
  // would replace it.
  expect(await party()).toBe('Khan P');
  await press('Control+Tab', 'Shift+KeyP');
  expect(await party()).toBe('NoorP');
});
