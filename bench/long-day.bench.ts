import { join } from 'node:path';
import { newDataFolder, Program } from '../tests/program';
import { makeBigCompany } from './big-company';
import type { Report } from './report';

const SHOP = { parties: 500, items: 500, documents: 5_000, lines: 15_000 };
const SCREENS = [
  '/sale/invoices?period=all',
  '/payments/receive?period=all',
  '/reports/sale?period=allTime',
  '/reports/custom?period=allTime',
];

/** Runs in the page: opens each screen, with its rows, and leaves it again. */
async function lookAround(routes: string[]): Promise<void> {
  const row = '[role="row"][data-id]';
  const until = async (isThere: boolean) => {
    while (Boolean(document.querySelector(row)) !== isThere) await new Promise(requestAnimationFrame);
  };
  for (const route of routes) {
    location.hash = route;
    await until(true);
    location.hash = '/shortcuts';
    await until(false);
  }
}

/** A window that is never closed: what two hundred lists and reports leave in its memory. */
export default async function measureLongDay(report: Report): Promise<void> {
  const userData = newDataFolder();
  await makeBigCompany(join(userData, 'borvik.sqlite'), SHOP);
  const program = await Program.start({ userData });
  const { page } = program;
  await page.waitForSelector('nav');
  const inspector = await page.createCDPSession();

  const lookAroundOften = async (rounds: number) => {
    for (let round = 0; round < rounds; round++) await page.evaluate(lookAround, SCREENS);
    // What the last screen still wants to do holds on to it for a moment.
    await new Promise((done) => setTimeout(done, 1000));
    await inspector.send('HeapProfiler.collectGarbage');
    const { JSHeapUsedSize = 0, JSEventListeners = 0 } = await page.metrics();
    return { megabytes: JSHeapUsedSize / 2 ** 20, listeners: JSEventListeners };
  };
  // The first rounds read the code of the screens, and fill what the window keeps of each.
  const before = await lookAroundOften(10);
  const after = await lookAroundOften(50);
  report('Megabytes that 200 lists and reports leave behind', after.megabytes - before.megabytes, 5);
  report('Event listeners that they leave behind', after.listeners - before.listeners, 20);
  await program.dispose();
}
