/*
 * Times the reports that are not hidden in one open shop, from setting the address to the drawn
 * answer. Each gets three runs over one month, the best is kept, and the five slowest are
 * reported. All sales come last, because the typing that follows is timed on that same screen.
 */
import { REPORT_REGISTRY } from '@shared/reports/registry';
import { openBigShop } from './big-shop';
import type { Report } from './report';

const MONTH = 'from=2025-09-01&to=2025-09-30';
/** For the reports that need a pick. */
const PICKS: Record<string, string> = { 'party-statement': '&nameId=50', 'item-detail': '&itemId=1' };

/** Runs in the page: goes from the hub to the address and waits until the answer is drawn. */
async function timeToAnswer(route: string): Promise<number> {
  const until = async (selector: string) => {
    while (!document.querySelector(selector)) await new Promise(requestAnimationFrame);
  };
  // Each run goes back to the hub, because setting the hash it already has would change nothing in
  // the second and third run.
  location.hash = '/reports';
  await until('main [aria-label="Search reports"]');
  // Lets the hub finish its own work first, so that it does not count towards the report.
  await new Promise((idle) => requestIdleCallback(idle));
  const start = performance.now();
  location.hash = route;
  await until('[data-testid="report-content"][data-up-to-date="true"]');
  await new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
  return performance.now() - start;
}

/** The reports of a shop with 100,000 documents, from the address to the screen. */
export default async function measureReportScreens(report: Report): Promise<void> {
  const program = await openBigShop();
  const { page } = program;
  await page.setViewport({ width: 1366, height: 768 });
  await program.request('SETTINGS_SAVE', [{ key: 'BORVIK.TAXENABLED', value: '1' }]);
  await program.reload();
  await page.waitForSelector('nav');
  const best = async (route: string) => {
    const times: number[] = [];
    for (let run = 0; run < 3; run++) times.push(await page.evaluate(timeToAnswer, route));
    return Math.min(...times);
  };

  const months: { title: string; time: number }[] = [];
  for (const { id, title, route, hidden } of REPORT_REGISTRY) {
    // A report without an entry in PICKS gets the month alone; party-statement gets the month
    // followed by &nameId=50.
    if (!hidden) months.push({ title, time: await best(`${route}?${MONTH}${PICKS[id] ?? ''}`) });
  }
  const slowest = months.sort((one, other) => other.time - one.time).slice(0, 5);
  for (const { title, time } of slowest) report(`A month on screen: ${title}`, time, 700);
  report('All sales on the screen', await best('/reports/sale?period=allTime'), 2500);

  const typed = 'Party 1234';
  await page.click('[aria-label="Filter rows"]');
  const start = performance.now();
  await page.keyboard.type(typed);
  // Ten characters are typed, so 300 milliseconds in all are reported as 30 for a key.
  report('A key in the search over all sales', (performance.now() - start) / typed.length, 50);
  // Outside the timing: the typed text must have reached the address, with its space as a plus,
  // before the shop is disposed of.
  await page.waitForFunction(() => location.hash.endsWith('search=Party+1234'));
  await program.dispose();
}
