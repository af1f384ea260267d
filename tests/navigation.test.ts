import { join } from 'node:path';
import { NAV_ENTRIES, navLeaves } from '@renderer/shell/navigation/nav-entries';
import type { KeyInput } from 'puppeteer-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { makeBigCompany } from '../bench/big-company';
import { newDataFolder, Program } from './program';

let program: Program;
beforeAll(async () => {
  const userData = newDataFolder();
  await makeBigCompany(join(userData, 'borvik.sqlite'), { parties: 3, items: 2, documents: 8, lines: 8 });
  program = await Program.start({ userData });
  await program.page.setViewport({ width: 1280, height: 800 });
  await program.page.locator('nav').wait();
});
afterAll(() => program.dispose());

const address = () => program.page.evaluate(() => location.hash.slice(1));
const arriveAt = (route: string) =>
  program.page.waitForFunction((route) => location.hash.startsWith(`#${route}`), {}, route);

async function press(...keys: KeyInput[]) {
  for (const key of keys) await program.page.keyboard.press(key);
}

test('the keyboard alone opens every group and every screen of the navigation', async () => {
  const { page } = program;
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
  await arriveAt('/search');
  await page.focus('nav [role="button"]');
  for (let at = await focused(); at; at = await focused()) {
    if (at.kind === 'group') {
      if (at.label!.endsWith('collapsed')) await press('Enter');
      await page.waitForSelector(
        `nav [aria-label="${at.label!.replace('collapsed', 'expanded')}"] + * [role="button"]`,
      );
    }
    if (at.kind === 'entry') {
      await page.$eval('main > *', (screen) => screen.classList.add('last-screen'));
      await press('Enter');
      await page.waitForSelector('.last-screen', { hidden: true });
      reached.push(await address());
      // The screen may have taken the focus.
      await page.focus(`nav [aria-current="page"][aria-label="${at.label}"]`);
    }
    await press('Tab');
  }
  const shown = navLeaves(NAV_ENTRIES).filter(({ feature }) => feature !== 'other_income_enabled');
  expect(reached).toEqual(shown.map(({ route }) => expect.stringContaining(route)));
});

test('the search is opened, walked and left by keys', async () => {
  const { page } = program;
  await program.press('Control+k');
  await page.keyboard.type('party');
  await page.locator('::-p-aria([role="option"])').wait();
  await press('ArrowUp', 'ArrowDown', 'ArrowDown', 'Enter');
  await arriveAt('/parties/');

  await program.press('Control+k');
  await page.keyboard.type('Party 3');
  await program.press('Control+Enter');
  await arriveAt('/search?q=Party+3');
  await page.waitForSelector('main input:focus');
  await page.keyboard.type('0');
  await page.locator('::-p-text(No matching records)').wait();
  await press('Backspace');
  await page.locator('main ::-p-text(Party 3)').wait();
  expect(await address()).toBe('/search?q=Party+3');
});

test('the core leads to a screen by its old name; what the business says of itself is there again', async () => {
  const { page } = program;
  const callUp = () => page.evaluate(() => window.borvik.app.changeURL('UserLogin.html'));
  await callUp();
  await page.locator('::-p-aria([name="Business name"])').fill('Rahim & Sons');
  await press('Enter');
  await page.locator('::-p-text(Please enter your phone number.)').wait();
  await page.locator('::-p-aria([name="Phone number"])').fill('0300 1234567');
  await press('Enter');
  await page.locator('nav').wait();
  await callUp();
  await page.locator('::-p-text(Edit business info)').wait();
  expect(await program.text()).toContain('Rahim & Sons');
});
