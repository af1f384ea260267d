import { documentOf, lineOf } from '@main/testing/documents';
import { openBigShop } from './big-shop';
import type { Report } from './report';

const PARTY = 'input[placeholder="Full name or business name"]';

/** Runs in the page: from the next key until the element is there and drawn. */
async function timeUntil(selector: string): Promise<number> {
  const { timeStamp } = await new Promise<Event>((pressed) =>
    addEventListener('keydown', pressed, { capture: true, once: true }),
  );
  do await new Promise(requestAnimationFrame);
  while (!document.querySelector(selector));
  await new Promise((drawn) => setTimeout(drawn));
  return performance.now() - timeStamp;
}

/** The invoice form of a shopkeeper who has 5,000 items and parties and 100,000 documents. */
export default async function measureInvoiceForm(report: Report): Promise<void> {
  const program = await openBigShop();
  const { page, screen } = program;
  const rest = (ms: number) => new Promise((done) => setTimeout(done, ms));
  const timeKey = async (key: string, until = 'body') => {
    const time = page.evaluate(timeUntil, until);
    await page.evaluate(() => 0);
    await screen.press(key);
    return time;
  };
  /** Of each key the better of three rounds; of those the worst. */
  const slowestKey = async (selector: string, keys: string[]) => {
    const times = keys.map(() => Number.POSITIVE_INFINITY);
    await page.focus(selector);
    for (let round = 0; round < 3; round++) {
      await screen.press('Control+KeyA');
      for (const [index, key] of keys.entries()) times[index] = Math.min(times[index]!, await timeKey(key));
    }
    return Math.max(...times);
  };

  const openings: number[] = [];
  for (let run = 0; run < 5; run++) {
    await screen.open('/more/rating');
    await rest(500);
    openings.push(await timeKey('Alt+KeyS', `${PARTY}:focus`));
  }
  report('sale form after its key, the first time', openings[0]!, 300);
  report('sale form after its key', Math.min(...openings), 300);
  await rest(500);
  report('a key in the customer field', await slowestKey(PARTY, ['P', 'a', 'r', 't', 'y', 'Space', '4', '2']), 50);

  const lines = Array.from({ length: 500 }, (_, index) => lineOf(index + 1, 2, 50));
  const saved = await program.request('SALE_SAVE', documentOf(undefined, lines, { newPartyName: 'Wholesaler' }));
  await screen.open(`/sale/invoices/${'txnId' in saved && saved.txnId}/edit`);
  await screen.shows('[data-cell="quantity"]');
  report('a key in a quantity, 500 lines', await slowestKey('[data-cell="quantity"]', ['1', '2', '3', '4']), 50);
  report('a key in the amount received, 500 lines', await slowestKey('[placeholder="0.00"]', ['1', '2', '3', '4']), 50);
  await program.dispose();
}
