/*
 * Checks that input which runs ahead of the screen still lands in the right bill: scanned codes in
 * one test, typing in the other. Each keeps a list of what went in, enters bill after bill mostly
 * without waiting for the last one, then lets the screen catch up and polls the database until it
 * agrees. Bills are matched by their order, so the database must begin without any.
 */
import { setTimeout as wait } from 'node:timers/promises';
import { seededRandom } from '@main/testing/seeded-random';
import { expect, test } from 'vitest';
import { openShop } from '../invoice-shop';
import { screen } from '../own-program';
import { scan, typeByHand } from '../scanner';

/** For a long run: `BILLS=300 FIRST_BILL=1 npm test -- typist/counter`. */
const BILLS = Number(process.env.BILLS ?? 10);
/**
 * Seeds the chances, so the same number brings the same bills again.
 */
const FIRST = Number(process.env.FIRST_BILL ?? 1);

test('each bill holds what was scanned for it, however soon the next one follows', {
  timeout: 900_000 + BILLS * 10_000,
}, async () => {
  const { program, stored } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  const { page } = program;
  const { below, oneIn } = seededRandom(FIRST * 7919);
  await screen.open('/sale/invoices/new');
  await screen.shows('main input:focus');
  const bills: number[][] = [];
  const sell = async () => {
    const items = Array.from({ length: 1 + below(5) }, () => 1 + below(20));
    // Item 7 has the code 8900000000007.
    const codes = items.map((item) => String(8_900_000_000_000 + item));
    await scan(page, codes, 1 + below(40));
    await screen.press('Control+KeyN');
    bills.push(items);
  };
  // `oneIn(4)` is not drawn on Windows, so a seed gives other bills there.
  while (bills.length < BILLS) {
    // Windows cannot hold a process.
    if (process.platform !== 'win32' && oneIn(4)) await program.whileCoreIsBusy(sell);
    else await sell();
  }
  await screen.catchesUp();
  // Only when all are counted can each be looked up by its place.
  await expect
    .poll(() => program.inFile('SELECT count(*) FROM kb_transactions'), { timeout: 60_000 })
    .toBe(bills.length);
  for (const [place, items] of bills.entries()) {
    const { lineItems } = await stored(place + 1);
    const told = `Bill ${place + 1} of those from ${FIRST}`;
    // An item scanned twice stays two lines of one each. Soft, so that one wrong bill does not
    // hide the next.
    expect
      .soft(
        lineItems.map(({ itemId, quantity }) => [itemId, quantity]),
        told,
      )
      .toEqual(items.map((id) => [id, 1]));
  }
});

test('each bill is for whom and what was typed, however far the typing is ahead of the screen', {
  timeout: 900_000 + BILLS * 10_000,
}, async () => {
  const { program } = await openShop();
  const { page } = program;
  const { below, oneIn } = seededRandom(FIRST * 104_729);
  const bills: string[] = [];
  while (bills.length < BILLS) {
    const party = 1 + below(3);
    await page.keyboard.down('Alt');
    // A hand holds it for a while, whatever the program does meanwhile.
    await wait(below(100));
    await page.keyboard.press('KeyS');
    await page.keyboard.up('Alt');
    // Enter leads to the goods, and Tab past the bill's number and its date.
    await typeByHand(page, oneIn(2) ? `party ${party}\n` : `Party ${party}\t\t\t`);
    const lines = Array.from({ length: 1 + below(3) }, () => ({ item: 2 + below(8), quantity: 2 + below(30) }));
    for (const { item, quantity } of lines) await typeByHand(page, `item ${item}\n${quantity}\n`);
    await screen.press('Control+KeyS');
    // The lines are joined by a bare comma, as `group_concat` does by default: "Party 2: 5 of Item
    // 3,12 of Item 9".
    bills.push(`Party ${party}: ${lines.map(({ item, quantity }) => `${quantity} of Item ${item}`)}`);
    // Now and then he looks up.
    if (oneIn(4)) await screen.arrivesAt(`/sale/invoices/${bills.length}/preview`);
  }
  const stored = () =>
    program.inFile(`SELECT group_concat(bill, char(10)) FROM (
      SELECT full_name || ': ' || group_concat(CAST(quantity AS INT) || ' of ' || item_name ORDER BY lineitem_id) AS bill
      FROM kb_transactions JOIN kb_names ON name_id = txn_name_id
      JOIN kb_lineitems ON lineitem_txn_id = txn_id JOIN kb_items USING (item_id) GROUP BY txn_id)`);
  await screen.catchesUp();
  // One text holds the bills in order, so a swapped, lost or doubled one shows.
  await expect.poll(stored, { timeout: 60_000 }).toBe(bills.join('\n'));
});
