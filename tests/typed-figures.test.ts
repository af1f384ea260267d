import type { Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { screen, startProgram, switchedOn } from './own-program';

const { press, type, click, fieldValue, says, shows, open } = screen;

const FORMS = [
  ['sale', '/sale/invoices/new'],
  ['purchase', '/purchase/bills/new'],
] as const;

/** A shop with "Item 1" and so on, and "Plank", which has no price yet. */
async function openShop() {
  const program = await startProgram({
    company: { parties: 2, items: 3, documents: 0, lines: 0 },
    settings: switchedOn(['BORVIK.DISCOUNTENABLED', 'BORVIK.TAXENABLED', 'BORVIK.ITEMWISEDISCOUNTENABLED']),
    route: '/',
  });
  await program.request('ITEMS_SAVE', { itemName: 'Plank' }, null, null, []);
  return program;
}

/** With the mouse alone, as in a shop with a till beside the window. */
async function pick(page: Page, item: string) {
  await click('Search item by name or code...');
  await type(item);
  await says(item, '[role="option"][aria-selected="true"]');
  await page.click('[role="option"][aria-selected="true"]');
  await shows('[data-cell="quantity"]:focus');
}

async function typeInto(field: string, text: string, within?: string) {
  await click(field, within);
  await type(text);
}

test.each(FORMS)(
  '%s: a click into a figure replaces it, and amounts typed first stay what they are',
  async (_, route) => {
    const { page } = await openShop();
    await open(route);
    await click('Discount, tax, charges and round off');
    await typeInto('Discount amount', '5');
    await typeInto('Tax amount', '50');

    await pick(page, 'Plank');
    await typeInto('Qty', '5');
    expect(await fieldValue('Qty')).toBe('5');
    await click('Qty');
    await press('End');
    await type('0');
    expect(await fieldValue('Qty')).toBe('50');
    await typeInto('Discount Amt', '100');
    await typeInto('Price/Unit', '22');
    await says('Total Rs. 1,045.00');

    // The second line makes percents of them.
    await pick(page, 'Plank');
    await typeInto('Price/Unit', '1000', '[data-line="1"]');
    await says('Total Rs. 2,090.00');
  },
);

test('the opening quantity of a new item is typed over its 0', async () => {
  await openShop();
  await open('/items/new');
  await click('Stock & Inventory');
  await typeInto('Opening Quantity', '20');
  expect(await fieldValue('Opening Quantity')).toBe('20');
});
