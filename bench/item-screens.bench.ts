/*
 * Opens one shop whose item 1 has been put on many lines, then times two routes in the page, ten
 * runs each. The fastest run of each is reported with its aim.
 */
import { openBigShop } from './big-shop';
import type { Report } from './report';
import { timeToRows } from './time-to-rows';

const BEST_SELLER = 1;

/** The item screens of a shop with 5,000 items and 300,000 lines. */
export default async function measureItemScreens(report: Report): Promise<void> {
  // One line in 30 moves to item 1; of 300,000 lines that makes the 10,000 in the second figure.
  const program = await openBigShop(`UPDATE kb_lineitems SET item_id = ${BEST_SELLER} WHERE lineitem_id % 30 = 0`);
  await program.page.setViewport({ width: 1366, height: 768 });
  const best = async (route: string, field: string) => {
    const times: number[] = [];
    for (let run = 0; run < 10; run++) times.push(await program.page.evaluate(timeToRows, route, field));
    return Math.min(...times);
  };
  report('5,000 items on the screen', await best('/items', 'itemName'), 300);
  report("The best-seller's page with its 10,000 lines", await best(`/items/${BEST_SELLER}`, 'amount'), 500);
  await program.dispose();
}
