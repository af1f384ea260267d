import { mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { Program } from './program';

const pictures = fileURLToPath(new URL('../build/screenshots/', import.meta.url));

let program: Program;
beforeAll(async () => {
  program = await Program.start();
  await program.page.locator('nav').wait();
});
afterAll(() => program.dispose());

const pause = (ms = 200) => new Promise((done) => setTimeout(done, ms));

async function arriveAt(route: string) {
  await program.page.waitForFunction((route) => location.hash === `#${route}`, {}, route);
  // The address changes a moment before the page.
  await pause();
}

async function open(route: string) {
  await program.page.evaluate((route) => {
    location.hash = route;
  }, route);
  await arriveAt(route);
}

/** The window's own reload, as the menu does it. */
const reload = () =>
  Promise.all([program.page.waitForNavigation(), program.page.evaluate(() => window.borvik.app.reload())]);

test('the title bar gives up room step by step, and nothing in it overlaps', async () => {
  const { page } = program;
  mkdirSync(pictures, { recursive: true });
  const faults: string[] = [];
  for (const look of ['light', 'dark']) {
    await page.evaluate((look) => localStorage.setItem('borvik_color_mode', look), look);
    await reload();
    await page.locator('header h1').wait();
    for (const width of [1920, 1024, 800, 640, 580]) {
      await page.setViewport({ width, height: 600 });
      for (const route of ['/shortcuts', '/sync', '/parties']) {
        await open(route);
        const covered = await page.evaluate(() => {
          const start = document.querySelector('header')!.children[1]!.getBoundingClientRect();
          const buttons = [...document.querySelectorAll('header button:not(.MuiTab-root)')];
          return buttons.flatMap((button) => {
            const { left, right, top, bottom } = button.getBoundingClientRect();
            // What does not fit into the page's part of the bar is cut there.
            if (right > start.right && left < start.right && left >= start.left) return [];
            const isFree = [left + 2, right - 2].every((x) =>
              button.contains(document.elementFromPoint(x, (top + bottom) / 2)),
            );
            return isFree ? [] : [button.ariaLabel ?? button.textContent];
          });
        });
        faults.push(...covered.map((name) => `${name} on ${route} at ${width}`));
      }
      await page.screenshot({ path: `${pictures}title-bar-${width}-${look}.png` as `${string}.png` });
    }
  }
  expect(faults).toEqual([]);
  await page.setViewport({ width: 1280, height: 800 });
});

test('keys open screens wherever the focus is, by the physical key, and lead back and forward as the mouse does', async () => {
  const { page } = program;
  await open('/');
  // What is open over the page goes with it.
  await program.press('Control+Enter');
  await page.waitForSelector('[role="menuitem"]:focus');
  await program.press('Alt+KeyN');
  await arriveAt('/parties/new');
  await page.waitForSelector('main input:focus');
  await program.press('Shift+KeyP');
  expect(await page.$eval('input:focus', (field) => (field as HTMLInputElement).value)).toBe('P');
  await program.press('Control+KeyK');
  await page.waitForSelector('[role="dialog"] input:focus');
  await program.press('Alt+KeyB');
  // A party that begins with "P" would be lost.
  await page.locator('::-p-text(Current changes will be discarded.)').wait();
  await program.press('Enter');
  await arriveAt('/cash-bank/bank-accounts/new');
  await page.waitForSelector('[role="dialog"]', { hidden: true });
  await program.press('Shift+Digit1');
  await arriveAt('/settings/general');
  await program.press('F12');
  await arriveAt('/shortcuts');
  await program.press('Alt+ArrowLeft');
  await arriveAt('/settings/general');
  await program.press('Alt+ArrowRight');
  await arriveAt('/shortcuts');
  await program.page.mouse.click(600, 500, { button: 'back' });
  await arriveAt('/settings/general');
  await program.press('Control+KeyH');
  await arriveAt('/');
});

test('under the lock nothing is reached, and what was typed is still there after it', async () => {
  const { page } = program;
  const isFocused = (text: string) =>
    page.waitForFunction((text) => (document.activeElement as HTMLInputElement).value === text, {}, text);
  const tryEverything = async () => {
    for (const combo of ['Alt+KeyS', 'Escape', 'Control+KeyS', 'Control+KeyW', 'Control+KeyH', 'Control+KeyK', 'F12'])
      await program.press(combo);
    await program.press('Alt+ArrowLeft');
    for (let tab = 0; tab < 6; tab++) await program.press('Tab');
    await pause();
  };
  const unlock = async (passcode: string) => {
    await page.locator('input[type="password"]').fill(passcode);
    await program.press('Enter');
  };
  await program.request('APP_LOCK_SET', { passcode: 'tulip' });
  await program.request('APP_LOCK_SWITCHES_SET', { enabled: true });
  await program.press('Alt+KeyN');
  await page.waitForSelector('main input:focus');
  await page.keyboard.type('Khan');
  // A dialog over the page keeps the focus to itself, but not from the lock.
  await program.press('Control+KeyK');
  await page.waitForSelector('[role="dialog"] input:focus');
  await page.keyboard.type('Rahim');

  await page.evaluate(() => window.dispatchEvent(new Event('borvik:lock-app')));
  await page.waitForSelector('input[type="password"]:focus');
  await tryEverything();
  await unlock('rose');
  await page.locator('::-p-text(Wrong passcode.)').wait();
  expect(await page.evaluate(() => location.hash)).toBe('#/parties/new');
  await unlock('tulip');
  await page.waitForSelector('input[type="password"]', { hidden: true });
  await isFocused('Rahim');
  await program.press('Escape');
  await isFocused('Khan');
});

test('each role is offered what it may do, and the core refuses the rest', async () => {
  const { page } = program;
  const signOut = async (name: string) => {
    await program.click('More actions menu');
    await program.click(`Sign out ${name}`);
    await page.locator('::-p-text(Choose your user)').wait();
  };
  const signIn = async (name: string) => {
    await program.click('User');
    await program.click(name, 'option');
    await program.press('Tab');
    await page.keyboard.type('2222');
    await program.press('Enter');
    await page.locator('nav').wait();
  };
  const offered = async () => {
    await page.locator('[data-shortcut="CTRL_ENTER"]').wait();
    await program.press('Control+Enter');
    await page.locator('[role="menuitem"]').wait();
    const names = await page.$$eval('[role="menuitem"]', (entries) =>
      entries.map((entry) => entry.firstChild!.textContent),
    );
    await program.press('Escape');
    await page.waitForSelector('[role="menuitem"]', { hidden: true });
    return names;
  };
  const everything = ['Sale Invoice', 'Purchase Bill', 'Payment In', 'Payment Out', 'Expense', 'Party', 'Item'];

  await program.request('URP_TOGGLE', true);
  await reload();
  await page.locator('::-p-aria(Passcode \\(at least 4 characters\\))').fill('first');
  await page.locator('::-p-aria(Confirm passcode)').fill('frist');
  await program.press('Enter');
  await page.locator('::-p-text(The two passcodes do not match.)').wait();
  await page.locator('::-p-aria(Confirm passcode)').fill('first');
  await program.press('Enter');
  await page.locator('nav').wait();
  for (const [userName, userRoleId] of [
    ['Second', 2],
    ['Salesman', 3],
  ] as const)
    await program.request('URP_USER_SAVE', { userName, passcode: '2222', userRoleId });
  expect(await offered()).toEqual(everything);

  await signOut('admin');
  await signIn('Second');
  expect(await offered()).toEqual(everything);

  await signOut('Second');
  await signIn('Salesman');
  expect(await offered()).toEqual(['Sale Invoice', 'Payment In', 'Expense', 'Party', 'Item']);
  await open('/sale/invoices');
  await program.press('Alt+KeyP');
  await pause();
  await arriveAt('/sale/invoices');
  expect(await program.request('PURCHASE_GET_LIST')).toMatchObject({ error: 'PERMISSION_DENIED' });
  await page.locator('::-p-text(Not allowed)').wait();
});
