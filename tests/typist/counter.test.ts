import { seededRandom } from '@main/testing/seeded-random';
import { expect, test } from 'vitest';
import { openShop } from '../invoice-shop';
import { screen } from '../own-program';
import { scan } from '../scanner';

/** For a long run: `BILLS=300 FIRST_BILL=1 npm test -- typist/counter`. */
const BILLS = Number(process.env.BILLS ?? 10);
const FIRST = Number(process.env.FIRST_BILL ?? 1);

test('each bill holds what was scanned for it, however soon the next one follows', {
  timeout: 180_000 + BILLS * 10_000,
}, async () => {
  const { program, stored } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  const { page } = program;
  const { below, oneIn } = seededRandom(FIRST * 7919);
  await screen.open('/sale/invoices/new');
  await screen.shows('main input:focus');
  const bills: number[][] = [];
  const sell = async () => {
    const items = Array.from({ length: 1 + below(5) }, () => 1 + below(20));
    const codes = items.map((item) => String(8_900_000_000_000 + item));
    await scan(page, codes, 1 + below(40));
    await screen.press('Control+KeyN');
    bills.push(items);
  };
  while (bills.length < BILLS) {
    // Windows cannot hold a process.
    if (process.platform !== 'win32' && oneIn(4)) await program.whileCoreIsBusy(sell);
    else await sell();
  }
  await expect.poll(() => program.inFile('SELECT count(*) FROM kb_transactions')).toBe(bills.length);
  for (const [place, items] of bills.entries()) {
    const { lineItems } = await stored(place + 1);
    const told = `Bill ${place + 1} of those from ${FIRST}`;
    expect
      .soft(
        lineItems.map(({ itemId, quantity }) => [itemId, quantity]),
        told,
      )
      .toEqual(items.map((id) => [id, 1]));
  }
});
