import { openBigShop } from './big-shop';
import type { Report } from './report';
import { timeToRows } from './time-to-rows';

const WALK_IN = 100;

/** Runs in the page from its start: the time from the frame to the figures, and the longest that a click would wait. */
function watchFilling(): void {
  const filling = async () => {
    while (!document.querySelector('nav')) await new Promise(requestAnimationFrame);
    const start = performance.now();
    let [last, longestFrame] = [start, 0];
    while (!document.querySelector('[aria-label="Key figures"] [title]')) {
      await new Promise(requestAnimationFrame);
      longestFrame = Math.max(longestFrame, performance.now() - last);
      last = performance.now();
    }
    return { filled: last - start, longestFrame };
  };
  Object.assign(window, { filling: filling() });
}

/** The dashboard and a party's page in a shop with 100,000 documents. */
export default async function measureHome(report: Report): Promise<void> {
  const program = await openBigShop(`UPDATE kb_transactions SET txn_name_id = ${WALK_IN} WHERE txn_id % 10 < 3`);
  const { page } = program;
  await page.setViewport({ width: 1366, height: 768 });
  await page.evaluateOnNewDocument(watchFilling);
  const fillings: { filled: number; longestFrame: number }[] = [];
  for (let run = 0; run < 5; run++) {
    await program.reload();
    fillings.push(await page.evaluate(() => Reflect.get(window, 'filling')));
  }
  report('The dashboard filled, after the frame', Math.min(...fillings.map(({ filled }) => filled)), 500);
  report('The longest frame meanwhile', Math.min(...fillings.map(({ longestFrame }) => longestFrame)), 200);

  const times: number[] = [];
  for (let run = 0; run < 5; run++) times.push(await page.evaluate(timeToRows, `/parties/${WALK_IN}`, 'totalAmount'));
  report('The page of a customer with 30,000 documents', Math.min(...times), 1000);
  await program.dispose();
}
