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

test('keys open screens wherever the focus is, by the physical key, and go back and forward', async () => {
  await open('/');
  await program.press('Alt+KeyN');
  await arriveAt('/parties/new');
  await program.page.waitForSelector('main input:focus');
  await program.press('Shift+KeyP');
  expect(await program.page.$eval('input:focus', (field) => (field as HTMLInputElement).value)).toBe('P');
  await program.press('Alt+KeyB');
  await arriveAt('/cash-bank/bank-accounts/new');
  await program.press('Shift+Digit1');
  await arriveAt('/settings/general');
  await program.press('F12');
  await arriveAt('/shortcuts');
  await program.press('Alt+ArrowLeft');
  await arriveAt('/settings/general');
  await program.press('Alt+ArrowRight');
  await arriveAt('/shortcuts');
  await program.press('Control+KeyH');
  await arriveAt('/');
});
