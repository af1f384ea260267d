import { openBigShop } from './big-shop';
import type { Report } from './report';

/** Runs in the page: goes to the list from the start screen and waits until its rows are shown, then all are read. */
async function openList(route: string): Promise<{ shown: number; whole: number }> {
  const until = async (selector: string, isThere: boolean) => {
    while (Boolean(document.querySelector(selector)) !== isThere) await new Promise(requestAnimationFrame);
  };
  const row = '[role="row"][data-id] [data-field="refNumber"]';
  location.hash = '/shortcuts';
  await until(row, false);
  await new Promise((done) => setTimeout(done, 500));
  const start = performance.now();
  location.hash = route;
  await until(row, true);
  // After the frame with the row.
  await new Promise((drawn) => setTimeout(drawn));
  const shown = performance.now() - start;
  await until('[aria-busy="true"]', false);
  return { shown, whole: performance.now() - start };
}

const LISTS = [
  { name: 'the sale list', route: '/sale/invoices', limit: 1000 },
  { name: 'the payment list', route: '/payments/receive', limit: 700 },
];
/** The company's last month. */
const MONTH = '?period=custom&from=2026-03-01&to=2026-03-31';

/** The lists of a shop with 100,000 documents. */
export default async function measureTxnLists(report: Report): Promise<void> {
  const program = await openBigShop();
  for (const { name, route, limit } of LISTS) {
    const times = [];
    for (let run = 0; run < 5; run++) times.push(await program.page.evaluate(openList, route + MONTH));
    report(`${name} on the screen, the first time`, times[0]!.shown, limit);
    report('  all its years read behind that', times[0]!.whole);
    report(`${name} on coming back`, Math.min(...times.slice(1).map(({ shown }) => shown)), 300);
  }
  await program.dispose();
}
