/*
 * Opens a fresh shop for each length of invoice, saves a sale with that many lines, opens its form
 * and types the same keys in five rounds. Before each key a listener is set in the page; after it,
 * the promise left on window gives the wait. The figure is the slowest key, judged by the best
 * time of each.
 */
import type { Program } from '../tests/program';
import { openBigShop } from './big-shop';
import type { Report } from './report';

/** Runs in the page: the time from the next key until the frame that shows it is made. */
function timeNextKey(): void {
  // The start is the event's own timeStamp, so the time a key waits for a busy page counts too.
  const waited = new Promise((done) =>
    addEventListener(
      'keydown',
      ({ timeStamp }) => requestAnimationFrame(() => setTimeout(() => done(performance.now() - timeStamp))),
      { capture: true, once: true },
    ),
  );
  // Left on window and not returned: evaluate would wait for a returned promise, while the key
  // that settles it is typed only afterwards.
  Object.assign(window, { waited });
}

async function editLongSale(program: Program, lineCount: number): Promise<void> {
  const lineItems = Array.from({ length: lineCount }, (_, place) => ({
    itemId: place + 1,
    quantity: 1,
    rate: 10,
    total: 10,
    taxAmount: 0,
    discountAmount: 0,
  }));
  const amounts = { cashAmount: 0, balanceAmount: lineCount * 10, discountAmount: 0, taxAmount: 0 };
  const sale = {
    txnType: 1,
    newPartyName: 'Party 1',
    date: new Date().toISOString(),
    refNumber: '',
    ...amounts,
    lineItems,
  };
  const { txnId } = (await program.request('SALE_SAVE', sale)) as { txnId: number };
  await program.screen.open(`/sale/invoices/${txnId}/edit`);
  await program.page.waitForSelector(`[data-line="${lineCount}"] input`);
  await program.page.focus(`[data-line="${lineCount}"] input`);
  await program.screen.settled();
}

/** Adding lines to a long invoice, among 5,000 items. Of five rounds each key's best time counts. */
export default async function measureLineGrid(report: Report): Promise<void> {
  for (const lineCount of [500, 5000]) {
    const program = await openBigShop();
    await editLongSale(program, lineCount);
    // Eleven keys: seven for the text, Enter, two digits and Enter again.
    const keys = [...'item 42\n25\n'];
    const best = keys.map(() => Number.POSITIVE_INFINITY);
    for (let round = 0; round < 5; round++) {
      for (const [place, key] of keys.entries()) {
        await program.page.evaluate(timeNextKey);
        await program.page.keyboard.type(key);
        best[place] = Math.min(best[place]!, (await program.page.evaluate('waited')) as number);
        await program.screen.settled();
      }
    }
    report(
      `the slowest key with ${lineCount.toLocaleString('en')} lines`,
      Math.max(...best),
      lineCount === 500 ? 50 : undefined,
    );
    await program.dispose();
  }
}
