import { TRACKING_SETTING } from '@shared/items/tracking';
import type { Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { screen, startProgram, switchedOn } from './own-program';
import { scan, typeByHand } from './scanner';
import { DIALOG } from './screen';

const { press, type, click, fill, says, shows, closed, choose } = screen;

const codeOf = (item: number) => String(8_900_000_000_000 + item);

/** A shop with "Item 1" at 11, "Item 2" at 12, … and these settings switched on. */
const shopWith = (...settings: string[]) =>
  startProgram({
    company: { parties: 3, items: 30, documents: 0, lines: 0 },
    settings: switchedOn(settings.map((key) => `BORVIK.${key}`)),
    route: '/',
  });

async function newSale() {
  await screen.open('/sale/invoices/new');
  await shows('input[placeholder="Full name or business name"]:focus');
  await type('Party 1');
  await says('Party 1', '[role="option"][aria-selected="true"]');
  await press('Enter');
  await click('Search item by name or code...');
  await says('Item 1', '[role="option"]');
}

/** The item, quantity and price of each line that is drawn. */
const linesOf = (page: Page) =>
  page.$$eval('tr:has([data-cell="quantity"])', (rows) =>
    rows.map((row) =>
      ['item', 'quantity', 'rate']
        .map((cell) => row.querySelector<HTMLInputElement>(`[data-cell="${cell}"]`)?.value)
        .join(' | '),
    ),
  );

test('free quantity, discount and tax together leave the item’s name and the button that removes a line in sight on a small laptop', async () => {
  const program = await shopWith(
    ...['FREEQTYENABLED', 'ITEMUNITENABLED', 'ITEMWISEDISCOUNTENABLED', 'ITEMWISETAXENABLED', 'STOCKENABLED'],
  );
  const { page } = program;
  await program.request('ITEMS_SAVE', { itemName: 'Refrigerator 340 l Steel Grey' }, null, null, []);
  const laptop = { width: 1366, height: 768 };
  await page.setViewport(laptop);
  await newSale();
  await type('steel grey\n12000');
  const isCut = ({ scrollWidth, clientWidth }: Element) => scrollWidth > clientWidth;
  expect(await page.$eval('[data-line="0"] [data-cell="item"]', isCut)).toBe(false);
  await says('Stock', '[data-line="0"]');
  await screen.screenshot('line-grid-laptop', laptop);
  const spare = await page.$eval('div:has(> table [data-cell="freeQuantity"])', (box) => ({
    hidden: box.scrollWidth - box.clientWidth,
    room: box.clientWidth - Number.parseFloat(box.querySelector('table')!.style.minWidth),
  }));
  expect(spare.hidden).toBe(0);
  // A long invoice brings a scroll bar.
  expect(spare.room).toBeGreaterThanOrEqual(15);
});

test('a price of thousands with paise is read whole beside the last sale prices on a small laptop', async () => {
  const { page } = await shopWith(
    'ITEMUNITENABLED',
    'ITEMWISEDISCOUNTENABLED',
    'ITEMWISETAXENABLED',
    'SHOWLASTFIVESALEPRICE',
  );
  await page.setViewport({ width: 1366, height: 768 });
  await newSale();
  await type('item 1\n1');
  await page.click('[data-cell="rate"]');
  await type('12449.15');
  await shows('[aria-label="Last five sale prices"]');
  const hidden = await page.$eval('[data-cell="rate"]', ({ scrollWidth, clientWidth }) => scrollWidth - clientWidth);
  expect(hidden).toBe(0);

  // Its button lies on the way back only: a discount typed on it would be lost.
  await press('Tab');
  await type('5');
  await press('Shift+Tab');
  await shows('[aria-label="Last five sale prices"]:focus');
  expect(await linesOf(page)).toEqual(['Item 1 | 1 | 12449.15']);
  expect(await screen.fieldValue('Discount %')).toBe('5');
});

test('keys alone fill the lines, with an item created on the spot and none lost on the way', async () => {
  const { page } = await shopWith();
  await newSale();
  // The buttons of the table's header do not stand between the fields above and the first item.
  await press('Shift+Tab');
  await shows('[role="spinbutton"]:focus');
  await press('Tab');
  await type('item 2\n3\nitem 12');
  await press('Tab');
  await type('1.5');
  await press('Tab', 'Tab');
  await type('20');
  // The button that removes the line lies on the way back only.
  await press('Tab');
  await shows('[data-line="2"] input:focus');
  await press('Shift+Tab');
  await shows('[data-line="1"] [aria-label="Remove line"]:focus');
  await press('Tab');
  expect(await linesOf(page)).toEqual(['Item 2 | 3 | 12', 'Item 12 | 1.5 | 20']);
  await type('Blue soap\n');
  await shows(`${DIALOG} input:focus`);
  await press('Control+KeyS');
  await shows('[data-cell="quantity"]:focus');
  await type('4');
  expect(await linesOf(page)).toEqual(['Item 2 | 3 | 12', 'Item 12 | 1.5 | 20', 'Blue soap | 4 | 0']);

  await closed();
  await choose('Unit', 'Add New Unit');
  await shows(`${DIALOG} input:focus`);
  await type('Crate');
  await press('Tab');
  await type('Cr\n');
  await says('Cr', '[data-line="0"] [aria-label="Unit"]');
  await closed();
  await click('Remove line', '[data-line="1"]');
  expect(await linesOf(page)).toEqual(['Item 2 | 3 | 12', 'Blue soap | 4 | 0']);
});

test('goods that are created in a bill are sold there in their smaller unit, too, also with a new pack size', async () => {
  const { page } = await shopWith();
  const createSacks = async () => {
    await shows(`${DIALOG} input:focus`);
    await choose('Base Unit', 'BAGS (Bag)');
    await choose('Secondary Unit', 'KILOGRAMS (Kg)');
    await fill('Conversion Rate', '25');
    await click('Pricing & Taxes');
    await fill('Sale Price', '2500');
    await press('Control+KeyS');
    await closed();
  };
  await newSale();
  await type('Chokar\n');
  await createSacks();
  await shows('[data-cell="quantity"]:focus');
  await type('5');
  await press('Tab');
  await type('k\n');
  await says('Kg', '[data-line="0"] [aria-label="Unit"]');
  expect(await linesOf(page)).toEqual(['Chokar | 5 | 100']);

  // What was typed beside a name that nothing has stays when that is put right.
  for (const [index, name] of ['Chokra', 'Bhusa'].entries()) {
    await page.click(`[data-line="${index + 1}"] input`);
    await type(name);
    await press('Tab');
    await type('7');
    await press('Tab');
    await type('kil');
    await press('Tab');
    await type('90');
    await press('Tab');
  }
  await page.click('[data-line="1"] [data-cell="item"]');
  await type('chokar\n');
  await page.click('[data-line="2"] [data-cell="item"]');
  await type('Bhusa\n');
  await createSacks();
  expect(await linesOf(page)).toEqual(['Chokar | 5 | 100', 'Chokar | 7 | 90', 'Bhusa | 7 | 90']);
  expect(await page.$$eval('[aria-label="Unit"]', (units) => units.map(({ textContent }) => textContent))).toEqual([
    'Kg',
    'Kg',
    'Kg',
  ]);
});

test('a line that gets another item asks for its quantity: typed into the next line, it would add goods', async () => {
  const { page } = await shopWith();
  await newSale();
  await type('item 3\n');
  await page.click('[data-line="0"] [data-cell="item"]');
  await press('Control+KeyA');
  await type('item 12\n2\n');
  await shows('[data-line="1"] [data-cell="item"]:focus');
  expect(await linesOf(page)).toEqual(['Item 12 | 2 | 22']);

  // The same item is left as it is.
  await page.click('[data-line="0"] [data-cell="item"]');
  await type('item 12\n\nitem 5\n');
  expect(await linesOf(page)).toEqual(['Item 12 | 2 | 22', 'Item 5 | 1 | 15']);

  // The mouse and the dialog for a new item lead there, too.
  await page.click('[data-line="0"] [data-cell="item"]');
  await type('item 3');
  await says('Item 3', '[role="option"][aria-selected="true"]');
  await page.click('[role="option"][aria-selected="true"]');
  await type('4');
  await page.click('[data-line="1"] [data-cell="item"]');
  await type('Blue soap\n');
  await shows(`${DIALOG} input:focus`);
  await press('Control+KeyS');
  await shows('[data-line="1"] [data-cell="quantity"]:focus');
  await type('2\n');
  expect(await linesOf(page)).toEqual(['Item 3 | 4 | 13', 'Blue soap | 2 | 0']);
});

test('Enter goes down a column, and behind the last line to the next goods', async () => {
  const program = await shopWith();
  const { page } = program;
  const sized = ['7 Up', '3/4 GI Elbow', '4" Pipe', '#8 Screw'];
  for (const itemName of sized) await program.request('ITEMS_SAVE', { itemName }, null, null, []);
  await newSale();
  await type('item 3\n2\nitem 5\n4\nitem 7\n6\n');
  await page.click('[data-line="0"] [data-cell="quantity"]');
  await type('1\n2\n13\nitem 9\n8\n');
  await page.click('[data-line="1"] [data-cell="rate"]');
  await type('20\n21\n');
  const lines = ['Item 3 | 1 | 13', 'Item 5 | 2 | 20', 'Item 7 | 13 | 21', 'Item 9 | 8 | 19'];
  expect(await linesOf(page)).toEqual(lines);

  // A name that begins with a figure is a name.
  await page.click('[data-line="3"] [data-cell="quantity"]');
  await press('Enter');
  for (const name of sized) {
    await type(`${name.toLowerCase()}\n2\n`);
    lines.push(`${name} | 2 | 0`);
  }
  expect(await linesOf(page)).toEqual(lines);
  // A figure alone marks no goods, and an empty line leads to what is paid.
  await type('12\n');
  await shows('[data-line="8"] [data-cell="item"]:focus');
  await press('Escape', 'Enter');
  await type('500');
  expect(await screen.fieldValue('Received')).toBe('500');
  expect(await linesOf(page)).toEqual(lines);
});

test('goods that are selected are replaced by what is typed, whoever has selected them, and erased alone', async () => {
  const { page } = await shopWith();
  await newSale();
  await type('item 3\n2\nitem 5\n4\n');
  await press('Shift+Tab', 'Shift+Tab', 'Shift+Tab', 'Shift+Tab');
  await press('Shift+Tab');
  await shows('[data-line="1"] [data-cell="item"]:focus');
  await type('item 7\n');
  expect(await linesOf(page)).toEqual(['Item 3 | 2 | 13', 'Item 7 | 4 | 17']);

  await page.click('[data-line="1"] [data-cell="item"]');
  await press('Backspace', 'Backspace', 'Backspace');
  expect(await linesOf(page)).toEqual(['Item 3 | 2 | 13', ' | 4 | 17']);
  await press('Escape');
  expect(await linesOf(page)).toEqual(['Item 3 | 2 | 13', 'Item 7 | 4 | 17']);
});

test('what is typed behind the customer just chosen is the first goods, also when the customer is new', async () => {
  const { page } = await shopWith();
  await screen.open('/sale/invoices/new');
  const customer = 'input[placeholder="Full name or business name"]';
  await shows(`${customer}:focus`);
  await type('Party 1\n');
  await type('Item 7\n2\n');
  expect(await linesOf(page)).toEqual(['Item 7 | 2 | 17']);
  await page.click(customer);
  await type('Blue Shop\n');
  await shows(`${DIALOG} input:focus`);
  await press('Control+KeyS');
  await closed();
  await shows(`${customer}[value="Blue Shop"]`);
  await type('Item 3\n');
  expect(await linesOf(page)).toEqual(['Item 7 | 2 | 17', 'Item 3 | 1 | 13']);
  expect(await page.$eval(customer, (field) => 'value' in field && field.value)).toBe('Blue Shop');
});

test('a sale on "Cash" begins with its goods, and its customer field holds nobody but a customer', async () => {
  const program = await shopWith('ENABLEDEFAULTCASHSALE');
  const { page } = program;
  await screen.open('/sale/invoices/new');
  await shows('[data-line="0"] [data-cell="item"]:focus');
  await type('item 7\n2\nitem 3\n');
  expect(await linesOf(page)).toEqual(['Item 7 | 2 | 17', 'Item 3 | 1 | 13']);
  // A click on a switch leaves the cursor where it stands.
  await page.click('::-p-xpath(//label/p[text()="Credit"])');
  await type('4');
  expect(await linesOf(page)).toEqual(['Item 7 | 2 | 17', 'Item 3 | 4 | 13']);

  await page.click('input[placeholder="Full name or business name"]');
  await type('item 5\n');
  await shows(`${DIALOG} input[value="item 5"]:focus`);
  await press('Escape');
  await closed();
  expect(await linesOf(page)).toHaveLength(2);
});

test('a hand that slips while it presses carries no quantity into another line', async () => {
  const { page } = await shopWith();
  /** Where a quantity's digits stand. */
  const endOf = async (selector: string) => {
    await shows(selector);
    await screen.settled();
    return page.$eval(selector, (element) => {
      const { right, y, height } = element.getBoundingClientRect();
      return [right - 10, y + height / 2] as const;
    });
  };
  const slip = async (from: string, to: string) => {
    const end = await endOf(to);
    await page.mouse.move(...(await endOf(from)));
    await page.mouse.down();
    await page.mouse.move(...end, { steps: 5 });
    await page.mouse.up();
  };
  await newSale();
  await type('item 12\n7\nitem 5\n4');
  expect(await linesOf(page)).toEqual(['Item 12 | 7 | 22', 'Item 5 | 4 | 15']);

  await page.click('[data-line="1"] [data-cell="quantity"]');
  await slip('[data-line="1"] [data-cell="quantity"]', '[data-line="0"] [data-cell="quantity"]');
  expect(await linesOf(page)).toEqual(['Item 12 | 7 | 22', 'Item 5 | 4 | 15']);
  // It is still selected, so the next figure takes its place.
  await type('6');
  expect(await linesOf(page)).toEqual(['Item 12 | 7 | 22', 'Item 5 | 6 | 15']);
});

test('twenty scanned codes give twenty lines, even when the first meets a quantity field', async () => {
  const { page } = await shopWith('BARCODESCANNINGENABLED');
  await page.setViewport({ width: 1280, height: 1400 });
  await newSale();
  await type('item 30\n2');
  const items = Array.from({ length: 20 }, (_, place) => place + 1);
  await scan(page, items.map(codeOf));
  await screen.settled();
  expect(await linesOf(page)).toEqual(['Item 30 | 2 | 40', ...items.map((item) => `Item ${item} | 1 | ${10 + item}`)]);
});

test('what is typed after a scan is its quantity, and after an unknown code the goods are still to be chosen', async () => {
  const program = await shopWith('BARCODESCANNINGENABLED');
  await program.request('ITEMS_SAVE', { itemName: 'Rope', itemCode: 'RM12' }, null, null, []);
  await program.request('ITEMS_SAVE', { itemName: 'Hose', itemCode: '6X40' }, null, null, []);
  await newSale();
  await scan(program.page, [codeOf(4)]);
  await type('3\n');
  await scan(program.page, [codeOf(5), 'RM12', 'RM12']);
  await type('\nitem 7\n2\nunheard');
  // A name that nothing has makes way for the goods.
  await press('Tab', 'Shift+Tab');
  await scan(program.page, [codeOf(8)]);
  await type('6');
  await scan(program.page, [codeOf(99)]);
  await says(`No item has the code ${codeOf(99)}.`);
  // Its goods are still to be chosen: a quantity typed now is not that of the line above, and means no goods by itself.
  await shows('[data-line="6"] [data-cell="item"]:focus');
  await type('4\n');
  await press('Escape');
  const lines = [
    'Item 4 | 3 | 14',
    'Item 5 | 1 | 15',
    'Rope | 1 | 0',
    'Rope | 1 | 0',
    'Item 7 | 2 | 17',
    'Item 8 | 6 | 18',
  ];
  expect(await linesOf(program.page)).toEqual(lines);

  await program.page.click('[data-line="0"] [data-cell="quantity"]');
  await press('Enter');
  await scan(program.page, ['6X40']);
  await shows('[data-line="6"] [data-cell="quantity"]:focus');
  expect(await linesOf(program.page)).toEqual([...lines, 'Hose | 1 | 0']);
});

test('whoever scans on is through with a dialog: it is saved, and the next goods ask for their quantity', async () => {
  const program = await shopWith('BARCODESCANNINGENABLED', TRACKING_SETTING.serialEnabled.replace('BORVIK.', ''));
  const { page } = program;
  await program.request('ITEMS_SAVE', { itemName: 'Phone', itemCode: codeOf(77) }, null, ['35000000001'], []);
  await newSale();
  await typeByHand(page, 'Umbrella\n');
  await shows(`${DIALOG} input[value="Umbrella"]:focus`);
  await scan(page, [codeOf(98)]);
  // The code that no item has is that of the new one.
  await shows(`${DIALOG} input[value="${codeOf(98)}"]`);
  await shows(`${DIALOG} input[value="Umbrella"]:focus`);
  await scan(page, [codeOf(1), codeOf(98)]);
  await type('4');
  await scan(page, [codeOf(77), '35000000001', codeOf(3)]);
  await type('5');
  await closed();
  await says('1 selected', '[data-line="3"]');
  expect(await linesOf(page)).toEqual([
    'Umbrella | 1 | 0',
    'Item 1 | 1 | 11',
    'Umbrella | 4 | 0',
    'Phone | 1 | 0',
    'Item 3 | 5 | 13',
  ]);
});

test('with scanning off, a code is typed text: it picks its item and asks for the quantity', async () => {
  const { page } = await shopWith();
  await newSale();
  await scan(page, [codeOf(4)]);
  await shows('[data-line="0"] [data-cell="quantity"]:focus');
  await type('3');
  expect(await linesOf(page)).toEqual(['Item 4 | 3 | 14']);
});

test("a line that the save key itself picks is saved at the party's rate", async () => {
  const program = await shopWith('PARTYWISEITEMRATE');
  const party = (await program.request('PARTIES_GET_LIST')) as { id: number; name: string }[];
  const items = (await program.request('ITEMS_GET_LIST')) as { id: number; itemName: string }[];
  await program.request('PARTY_ITEM_RATE_SAVE', {
    partyId: party.find(({ name }) => name === 'Party 1')!.id,
    itemId: items.find(({ itemName }) => itemName === 'Item 2')!.id,
    salePrice: 7,
  });
  await newSale();
  await type('item 2');
  await press('Control+KeyS');
  await expect.poll(() => program.request('SALE_GET_BY_ID', 1)).toMatchObject({ lineItems: [{ priceperunit: 7 }] });
});

test('a line removed from a long bill leaves the others in sight, and what is typed next is new', async () => {
  const { page } = await shopWith();
  await newSale();
  for (let line = 1; line <= 25; line++) await type(`item ${line}\n1\n`);
  const bin = await page.$('[data-line="9"] [aria-label="Remove line"]');
  await bin!.scrollIntoView();
  const place = await bin!.clickablePoint();
  await page.mouse.click(place.x, place.y);
  await says('24', '.number');
  // The second press of a double click would remove nothing more.
  await new Promise((seen) => setTimeout(seen, 600));
  await page.mouse.click(place.x, place.y);
  await expect.poll(() => page.$eval('[data-line="9"] input', ({ value }) => value)).toBe('Item 12');
  await type('item 26\n3\n');
  expect((await linesOf(page)).slice(-2)).toEqual(['Item 25 | 1 | 35', 'Item 26 | 3 | 36']);
});
