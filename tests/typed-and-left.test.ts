/*
 * Checks that a name typed into a sale form but not yet confirmed is taken over when the user goes
 * elsewhere, and that the click or key which leaves it still does its own work. The tests leave a
 * customer's or an item's field in different ways and then read the figures or the total.
 */
import { expect, test } from 'vitest';
import { openShop } from './invoice-shop';
import { screen } from './own-program';

const { press, type, click, fill, fieldValue, says, shows, open } = screen;

const SEARCH = 'Search item by name or code...';

test('a click that leaves a typed name does its work, though the form moves under it', async () => {
  const { program } = await openShop('BORVIK.DISCOUNTENABLED');
  const { page } = program;
  // Here the address of a customer takes a line of its own.
  await page.setViewport({ width: 1024, height: 768 });
  await open('/sale/invoices/new');
  await click(SEARCH);
  await type('Item 2\n');
  await click('Customer');
  await type('Party 1');
  // Leaving the customer's field lets the address appear and pushes the lines down during this
  // very click, which must open the list of units all the same.
  await page.click('[data-line="0"] [aria-label="Unit"]');
  await shows('[role="listbox"][aria-label="Unit"]');
  await press('Escape');
  expect(await fieldValue('Customer')).toBe('Party 1');

  await click('Discount, tax, charges and round off');
  await fill('Discount percent', '10');
  await click(SEARCH);
  await type('Item 3');
  await click('Discount amount');
  await type('5');
  expect(await fieldValue('Discount amount')).toBe('5');
  // The two items come to 25, less the 5 typed last. If the 10 percent still counted, the total
  // would be 22.50.
  await says('Total Rs. 20.00');
});

test('a double click that leaves a typed name stays in the figure that it has met', async () => {
  const { program } = await openShop();
  const { page } = program;
  await page.setViewport({ width: 1024, height: 768 });
  await open('/sale/invoices/new');
  for (const item of ['Item 2\n', 'Item 3\n']) {
    await click(SEARCH);
    await type(item);
  }
  await click('Customer');
  await type('Party 1');
  await page.click('[data-line="1"] [data-cell="quantity"]', { count: 2 });
  await type('5');
  expect(
    await page.$$eval('[data-cell="quantity"]', (cells) => cells.map((cell) => (cell as HTMLInputElement).value)),
  ).toEqual(['1', '5']);
});

test('goods typed in two blank lines, one after the other, become two lines', async () => {
  const { program } = await openShop();
  await open('/sale/invoices/new');
  await click(SEARCH);
  await type('Item 3');
  // The list covers the next row.
  await press('Shift+Tab');
  await program.page.click('[data-line="1"] input');
  await type('Item 4\n2');
  expect(await program.page.$$eval('[data-cell="quantity"]', (cells) => cells.length)).toBe(2);
  // One of Item 3 and two of Item 4: the 2 typed after Enter went into the quantity of the second
  // line.
  await says('Total Rs. 41.00');
});

test('what is typed on a line before its item has a name stays', async () => {
  const { program } = await openShop('BORVIK.ITEMWISEDISCOUNTENABLED');
  await open('/sale/invoices/new');
  await click(SEARCH);
  await type('Umbrella');
  await press('Tab');
  await fill('Price/Unit', '450');
  await fill('Discount Amt', '50');
  await program.page.click('[data-line="0"] [data-cell="item"]');
  await press('Control+KeyA');
  await type('Item 2\n');
  // 450 less 50: the price and discount typed for the unknown name outlive the change to Item 2,
  // whose own price does not replace them.
  await says('Total Rs. 400.00');
});
