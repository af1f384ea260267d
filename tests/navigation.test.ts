/*
 * Moves through the program by keys, mouse, touch, history and the application menu, and checks
 * which screen is reached and in what state. Each test starts its own program with a filled
 * company. Addresses show where a step has led, while scroll positions and field values show
 * whether a screen was opened anew or brought back.
 */
import { NAV_ENTRIES, navLeaves } from '@renderer/shell/navigation/nav-entries';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';

const { press, type, click, fill, says, shows, address, arrivesAt } = screen;

const start = () => startProgram({ company: { parties: 3, items: 2, documents: 8, lines: 8 }, route: '/' });

test('the keyboard alone opens every group and every screen of the navigation', async () => {
  const { page } = await start();
  // Gives nothing once the focus is outside the navigation, which is what ends the walk below.
  const focused = () =>
    page.evaluate(() => {
      const { activeElement } = document;
      if (!activeElement?.closest('nav')) return;
      return {
        label: activeElement.getAttribute('aria-label'),
        kind: activeElement.matches('.nav-add')
          ? 'add'
          : activeElement.hasAttribute('aria-expanded')
            ? 'group'
            : 'entry',
      };
    });
  const reached: string[] = [];
  await page.evaluate(() => window.borvik.app.changeURL('SearchResults.html'));
  await arrivesAt('/search');
  await page.focus('nav [role="button"]');
  for (let at = await focused(); at; at = await focused()) {
    // An open group shows its entries right after itself, and the wait is for these. Tab pressed
    // too early would jump over them.
    if (at.kind === 'group') {
      if (at.label!.endsWith('collapsed')) await press('Enter');
      await page.waitForSelector(
        `nav [aria-label="${at.label!.replace('collapsed', 'expanded')}"] + * [role="button"]`,
      );
    }
    if (at.kind === 'entry') {
      // The screen on show is marked, and the mark goes away only when another element takes its
      // place. The address is read after that, so it belongs to the new screen.
      await page.$eval('main > *', (screen) => screen.classList.add('last-screen'));
      await press('Enter');
      await page.waitForSelector('.last-screen', { hidden: true });
      reached.push(await address());
      // The screen may have taken the focus. The reports' search takes it again, on a timer that ends before this one.
      await screen.settled();
      await page.evaluate(() => new Promise((done) => setTimeout(done, 60)));
      // Tab goes on from where the focus is, so it has to return to the entry just used, or the
      // walk would continue inside the screen.
      await page.focus(`nav [aria-current="page"][aria-label="${at.label}"]`);
    }
    await press('Tab');
  }
  // Entries of a feature that is off in this company are not expected. The routes must come in the
  // order of the list, and an address may hold more than its route.
  const shown = navLeaves(NAV_ENTRIES).filter(({ feature }) => feature !== 'other_income_enabled');
  expect(reached).toEqual(shown.map(({ route }) => expect.stringContaining(route)));
});

test('the menu opens Home and a list anew, and Back leads to both as they were left', async () => {
  // With 90 parties the list is long enough to be scrolled to 900.
  const { page } = await startProgram({ company: { parties: 90, items: 2, documents: 8, lines: 8 }, route: '/' });
  const top = () => page.$eval('.MuiDataGrid-virtualScroller', ({ scrollTop }) => scrollTop);
  await screen.choose('Period', 'This month');
  await click('Parties', 'nav');
  await shows('[data-id]');
  await page.$eval('.MuiDataGrid-virtualScroller', (list) => list.scrollTo({ top: 900 }));
  await expect.poll(top).toBe(900);
  await click('Home', 'nav');
  await says('All time', '[role="combobox"]');
  await click('Parties', 'nav');
  await shows('[data-id]');
  expect(await top()).toBe(0);

  // The history is now Home with 'This month', Parties at 900, Home with 'All time', Parties at 0.
  // Two steps back reach the scrolled list, the third reaches the first Home.
  await press('Alt+ArrowLeft', 'Alt+ArrowLeft');
  await arrivesAt('/parties');
  await expect.poll(top).toBe(900);
  await press('Alt+ArrowLeft');
  await arrivesAt('/');
  await says('This month', '[role="combobox"]');
});

test('every screen opens at its top, and Back leads to where it was left', async () => {
  const { page } = await start();
  // A low window leaves the screens something to scroll.
  await page.setViewport({ width: 1280, height: 500 });
  const top = () => page.$eval('main', ({ scrollTop }) => scrollTop);
  const steps = [
    ['Home', '/'],
    ['Settings', '/settings/general'],
    ['Taxes & GST', '/settings/taxes'],
    ['Transactions', '/settings/transactions'],
    ['Home', '/'],
  ] as const;
  for (const [name, route] of steps) {
    await click(name, name === 'Home' || name === 'Settings' ? 'nav' : 'main');
    await arrivesAt(route);
    expect(await top()).toBe(0);
    await page.$eval('main', (screen) => screen.scrollTo({ top: 150 }));
    // The page hears of it with the next frame.
    await screen.settled();
  }
  // The reversed copy starts with the Home that is on show, so that one is skipped and four steps
  // back remain.
  for (const [, route] of steps.toReversed().slice(1)) {
    await press('Alt+ArrowLeft');
    await arrivesAt(route);
    // The general settings are expected at 0 after the same call to scroll, the other screens at
    // 150.
    await expect.poll(top).toBe(route === '/settings/general' ? 0 : 150);
  }
});

test('a finger opens the list first, and the "+" of its entry once that is to be seen', async () => {
  const { page } = await start();
  const add = await page.waitForSelector('.nav-add[aria-label="New Party"]');
  // The point is taken once and tapped twice. The first tap there opens the list, as the "+" is
  // not yet to be seen, and the second opens the new party.
  const { x, y } = await add!.clickablePoint();
  for (const route of ['/parties', '/parties/new']) {
    await page.touchscreen.tap(x, y);
    await arrivesAt(route);
  }
});

test('the search is opened, walked and left by keys', async () => {
  const { page } = await start();
  await press('Control+k');
  await type('party');
  await page.locator('::-p-aria([role="option"])').wait();
  await press('ArrowUp', 'ArrowDown', 'ArrowDown', 'Enter');
  await expect.poll(address).toMatch(/^\/parties\/\d/);

  await press('Control+k');
  await type('Party 3');
  // Control+Enter opens the search page for the whole text, not the record that is picked.
  await press('Control+Enter');
  await arrivesAt('/search?q=Party+3');
  await page.waitForSelector('main input:focus');
  // This makes it 'Party 30', which is none of the 3 parties. Taking the 0 away must bring back
  // both the hit and the earlier address.
  await type('0');
  await says('No matching records');
  await press('Backspace');
  await says('Party 3', 'main');
  expect(await address()).toBe('/search?q=Party+3');
});

test('the core leads to a screen by its old name; what the business says of itself is there again', async () => {
  const { page } = await start();
  const callUp = () => page.evaluate(() => window.borvik.app.changeURL('UserLogin.html'));
  await callUp();
  await fill('Business name', 'Rahim & Sons');
  // The name alone is not enough: the form stays open and asks for the phone number before it
  // leads on.
  await press('Enter');
  await says('Please enter your phone number.');
  await fill('Phone number', '0300 1234567');
  await press('Enter');
  await shows('nav');
  await callUp();
  await says('Edit business info');
  expect(await screen.fieldValue('Business name')).toBe('Rahim & Sons');
});

test('the application menu leads to the name of the company, and away from a page without the frame', async () => {
  const program = await start();
  await press('Alt');
  await program.click('Company');
  await program.click('Rename Company Name');
  await shows('[role="dialog"] input');
  await press('Escape');
  await screen.closed('[role="dialog"]');

  await screen.open('/debug/db');
  await says('Database debugger console');
  await click('Application menu (Alt)');
  await program.click('Manage Companies');
  await arrivesAt('/switch-company');
});
