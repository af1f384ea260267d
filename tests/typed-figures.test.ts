/*
 * Checks what becomes of figures typed into sale, purchase, payment and item forms: when a click
 * replaces a figure, what Enter and Ctrl+Z do, what holds a save, and how amounts and percents
 * depend on each other. Each test starts a shop of its own, fills a form through `pick` and
 * `typeInto`, and reads the field, the total or the saved document. Focus is the state that
 * matters throughout, since typed keys go to the field that has it and a first click there acts
 * otherwise than a second.
 */
import { Queries } from '@shared/settings/keys';
import type { Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { answer, saveForm } from './invoice-shop';
import { screen, startProgram, switchedOn } from './own-program';
import { DIALOG } from './screen';

const { press, type, click, fieldValue, says, shows, open, choose, closed } = screen;

const FORMS = [
  ['sale', '/sale/invoices/new'],
  ['purchase', '/purchase/bills/new'],
] as const;

const SWITCHES = ['BORVIK.DISCOUNTENABLED', 'BORVIK.TAXENABLED', 'BORVIK.ITEMWISEDISCOUNTENABLED'];

/** A shop with "Item 1" and so on, and "Plank", which has no price yet. */
async function openShop(settings: Record<string, string> = {}) {
  // Settings passed by a test come after the switches and win over them.
  const program = await startProgram({
    company: { parties: 2, items: 3, documents: 0, lines: 0 },
    settings: { ...switchedOn(SWITCHES), ...settings },
    route: '/',
  });
  await program.request('ITEMS_SAVE', { itemName: 'Plank', stockQuantity: 9 }, null, null, []);
  return program;
}

/** With the mouse alone, as in a shop with a till beside the window. */
async function pick(page: Page, item: string) {
  await click('Search item by name or code...');
  await type(item);
  // The option must be marked before it is clicked, and the quantity must have the focus before
  // this returns, as callers may type a quantity right away.
  await says(item, '[role="option"][aria-selected="true"]');
  await page.click('[role="option"][aria-selected="true"]');
  await shows('[data-cell="quantity"]:focus');
}

/**
 * Replaces the figure if the click brings the focus into the field. In a field that has it
 * already, the click just sets the cursor and the text is added there.
 */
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
    // The field has the focus already, so this click selects nothing, and End and 0 turn 5 into
    // 50.
    await click('Qty');
    await press('End');
    await type('0');
    expect(await fieldValue('Qty')).toBe('50');
    await typeInto('Discount Amt', '100');
    await typeInto('Price/Unit', '22');
    // 50 × 22 = 1,100, less 100 on the line and 5 on the bill makes 995, and the tax of 50 comes
    // on top.
    await says('Total Rs. 1,045.00');

    // The second line makes percents of them.
    await pick(page, 'Plank');
    await typeInto('Price/Unit', '1000', '[data-line="1"]');
    // 5 of 1,000 is 0.5 percent, and 50 of 995 is about 5.025 percent. On 2,000 that is 10 off and
    // 100 of tax: 2,000 - 10 + 100 = 2,090.
    await says('Total Rs. 2,090.00');
  },
);

test('whoever drags over some digits of a figure replaces these, also where it was selected, and a hand that trembles all of them', async () => {
  const { page } = await openShop();
  await open('/sale/invoices/new');
  await pick(page, 'Item 1');
  await typeInto('Price/Unit', '1250');
  const price = '[data-cell="rate"]';
  // Finds the point just behind the last digit and the width of one digit in the field's own font,
  // so that a drag can be measured in digits.
  const { right, y, digit } = await page.$eval(price, (input) => {
    const { right, y, height } = input.getBoundingClientRect();
    const style = getComputedStyle(input);
    const ruler = new OffscreenCanvas(1, 1).getContext('2d')!;
    ruler.font = `${style.fontSize} ${style.fontFamily}`;
    const digit = ruler.measureText('0').width;
    return { right: right - Number.parseFloat(style.paddingRight) - 1, y: y + height / 2, digit };
  });
  // A row tells whether the field keeps its focus, how far and how long the mouse is held, what is
  // typed and what shows then. Two digits dragged in 1250 make 1275, and one in 1299 makes 12980.
  // Without a move, or with one that takes just 80 ms, it counts as a click and the whole figure
  // is replaced.
  for (const [isThere, moved, held, typed, shown] of [
    [false, 2 * digit, 400, '75', '1275'],
    [true, 2 * digit, 400, '99', '1299'],
    [false, digit, 400, '80', '12980'],
    [false, 0, 400, '1250', '1250'],
    [false, 3 * digit, 80, '1250', '1250'],
  ] as const) {
    if (!isThere) await click('Qty');
    await page.mouse.move(right, y);
    await page.mouse.down();
    await page.mouse.move(right - moved, y, { steps: 4 });
    await new Promise((waited) => setTimeout(waited, held));
    await page.mouse.up();
    await type(typed);
    expect(await fieldValue('Price/Unit')).toBe(shown);
  }
  // The second press of a double click falls beside the first.
  await click('Qty');
  // Two presses 4 px apart must still select the whole figure, not just the digits between them.
  for (const slip of [0, 4]) {
    await page.mouse.move(right - slip, y);
    await page.mouse.down();
    await page.mouse.up();
  }
  await type('66');
  expect(await fieldValue('Price/Unit')).toBe('66');
});

test('a figure that is half typed when a question comes is typed on behind it', async () => {
  const { page } = await openShop();
  await open('/sale/invoices/new');
  await pick(page, 'Item 1');
  await typeInto('Price/Unit', '12.');
  await press('Escape');
  await click('Keep Editing', DIALOG);
  await closed();
  await type('5');
  // Had the point been dropped while the question was open, this would read 125; had the figure
  // been selected again, it would read 5.
  expect(await fieldValue('Price/Unit')).toBe('12.5');
  // It is replaced once it is clicked, and so is one that nobody has begun to type.
  await press('Escape');
  await click('Keep Editing', DIALOG);
  await closed();
  await typeInto('Price/Unit', '300');
  expect(await fieldValue('Price/Unit')).toBe('300');
  // A look at another window changes nothing: this is the second click, and sets the cursor before the figure.
  await page.$eval('[data-cell="rate"]', (field) => field.dispatchEvent(new FocusEvent('focusout', { bubbles: true })));
  await new Promise((waited) => setTimeout(waited, 600));
  await typeInto('Price/Unit', '9');
  // The cursor stood before 300, so the 9 was put in front. If the event had counted as leaving
  // the field, the click would have replaced the figure and left 9.
  expect(await fieldValue('Price/Unit')).toBe('9300');
  await click('Qty');
  await press('Escape');
  await click('Keep Editing', DIALOG);
  await closed();
  // The quantity was clicked but not typed into before the question came, so it is still replaced
  // as a whole afterwards.
  await type('3');
  expect(await fieldValue('Qty')).toBe('3');
});

test.each([
  ['a sale in a new company', '/sale/invoices/new', false, 45],
  ['a sale that sets prices', '/sale/invoices/new', true, 60],
  ['a purchase', '/purchase/bills/new', false, 60],
])(
  '%s leaves an offered price alone, whatever the unit; a typed one counts as told',
  async (_, route, follows, price) => {
    const program = await openShop(follows ? { 'BORVIK.UPDATESALEPRICEFROMTXNENABLED': '1' } : {});
    const nails = { itemName: 'Nails', salePricePerUnit: 45, purchasePricePerUnit: 45, stockQuantity: 9 };
    await program.request(
      'ITEMS_SAVE',
      { ...nails, baseUnitId: 2, secondaryUnitId: 15, conversionRate: 1000 },
      null,
      null,
      [],
    );
    // Reads the price that belongs to the form under test. Both start at 45, so one expectation
    // fits sales and purchases.
    const listed = async () => {
      const items = await answer(program.request('ITEMS_GET_LIST'));
      const item = items.find(({ itemName }) => itemName === 'Nails');
      return route.startsWith('/sale') ? item?.salePrice : item?.purchasePrice;
    };
    const enter = async (typed: string) => {
      await open(route);
      await shows('main input:focus');
      await type('Party 1');
      await press('Tab');
      await pick(program.page, 'Nails');
      await choose('Unit', 'PIECES (Pcs)');
      await typeInto('Qty', '20');
      // 45 for a unit of 1,000 pieces is 0.045 for one piece.
      expect(await fieldValue('Price/Unit')).toBe('0.045');
      if (typed) await typeInto('Price/Unit', typed);
      await saveForm();
    };
    await enter('');
    expect(await listed()).toBe(45);
    await enter('0.06');
    // 0.06 for a piece is 60 for the unit of 1,000. A purchase stores that as the item's price, a
    // sale does so if the setting is on and otherwise leaves 45.
    expect(await listed()).toBe(price);
  },
);

test('what cannot be taken stays where it was typed, says why and holds the save', async () => {
  const program = await openShop();
  await open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Party 1');
  await press('Tab');
  await pick(program.page, 'Plank');
  await typeInto('Qty', '-2');
  // The currency, the comma and the point are understood: the saved price is 1250.5.
  await typeInto('Price/Unit', 'Rs. 1,250.50');
  await click('Discount, tax, charges and round off');
  await typeInto('Discount amount', '5000');
  await press('Control+KeyS');
  await says('Not below 0');
  await shows('[data-cell="quantity"][aria-invalid="true"]:focus');
  // The refused save has put the focus on the wrong quantity, so typing replaces it without a
  // click.
  await type('2');
  await press('Control+KeyS');
  // Two planks at 1,250.50 come to 2,501, less than the discount of 5,000, so the save is held a
  // second time.
  await says('The discount is more than the bill comes to.');
  await typeInto('Discount amount', '1');
  await saveForm();
  expect(await program.request('SALE_GET_BY_ID', 1)).toMatchObject({
    header: { txn_discount_amount: 1 },
    lineItems: [{ quantity: 2, priceperunit: 1250.5 }],
  });
});

test("a discount's percent and its amount are one: what was typed last counts", async () => {
  const program = await openShop();
  await open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Party 1');
  await press('Tab');
  await pick(program.page, 'Plank');
  await typeInto('Discount Amt', '7');
  // It shows a 0 already.
  await typeInto('Discount %', '0');
  await typeInto('Price/Unit', '100');
  // The 0 percent typed last has done away with the 7 typed before; otherwise this would be 93.
  await says('Total Rs. 100.00');
  await typeInto('Discount %', '5x');
  // Typing the amount also clears away the unreadable percent, which would else hold the save
  // further down.
  await typeInto('Discount Amt', '0');

  await click('Discount, tax, charges and round off');
  await typeInto('Discount percent', '5x');
  await typeInto('Discount amount', '1x0');
  expect(await fieldValue('Discount percent')).toBe('');
  await typeInto('Tax amount', '50');
  // "1x0" is still in the discount's amount and holds the save. The focus goes back there, so the
  // next keys select and replace it.
  await press('Control+KeyS');
  await says('Not a number');
  await press('Control+KeyA');
  await type('10');
  await saveForm();
  expect(await program.request('SALE_GET_BY_ID', 1)).toMatchObject({
    header: { txn_discount_amount: 10, txn_tax_amount: 50 },
    lineItems: [{ lineitemDiscountAmount: 0 }],
  });
});

/** Shows what stands below a bill of 1,000. */
async function openBillWithCharges() {
  const program = await openShop(switchedOn(['BORVIK.ACENABLED', 'BORVIK.AC1ENABLED', 'BORVIK.AC2ENABLED']));
  await open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Party 1');
  await press('Tab');
  await pick(program.page, 'Plank');
  await typeInto('Price/Unit', '1000');
  await click('Discount, tax, charges and round off');
  return program;
}

test("Enter leads from figure to figure below a bill, to a cheque's number and to what is paid, and stays in a payment's amount", async () => {
  const program = await openBillWithCharges();
  await choose('Payment Type', 'Cheque');
  await click('Discount percent');
  // Behind each percent stands its amount.
  await type('5\n\n10\n\n50\n20\n\n');
  // 5 percent off 1,000 is 50, and 10 percent of the remaining 950 is 95. With the charges of 50
  // and 20 that makes 1,115. An Enter with nothing typed passes the amount behind a percent and
  // leaves it as worked out.
  await says('Total Rs. 1,115.00');
  await type('88213\n300');
  await saveForm();
  expect(await program.request('SALE_GET_BY_ID', 1)).toMatchObject({
    header: {
      ...{ txn_discount_amount: 50, txn_tax_amount: 95, txn_ac1_amount: 50, txn_ac2_amount: 20 },
      ...{ txn_payment_reference: '88213', txn_cash_amount: 300 },
    },
  });

  await open('/payments/receive/new');
  await shows('main input:focus');
  await type('Party 1\n500\n');
  await shows('input:focus');
  expect([await fieldValue('Amount (Rs.)'), await fieldValue('Receipt No.')]).toEqual(['500', '1']);
});

test('Ctrl+Z takes back what was typed into the field with the focus, and no other figure', async () => {
  const { page } = await openShop();
  // `commands` names the editing command that the browser is to run along with the key, so its own
  // undo takes part as well.
  const undo = async () => {
    await page.keyboard.down('Control');
    await page.keyboard.press('KeyZ', { commands: ['Undo'] });
    await page.keyboard.up('Control');
  };
  const quantities = async () => [
    await fieldValue('Qty', '[data-line="0"]'),
    await fieldValue('Qty', '[data-line="1"]'),
  ];
  await open('/sale/invoices/new');
  await pick(page, 'Item 1');
  await type('3');
  await pick(page, 'Plank');
  // Nothing has been typed into the second quantity yet, so there is nothing to take back, and the
  // 3 in the line above must not be undone instead.
  await undo();
  await shows('[data-line="1"] [data-cell="quantity"]:focus');
  expect(await quantities()).toEqual(['3', '1']);

  await type('7');
  await press('Control+KeyK');
  await shows('[role="dialog"] input:focus');
  await undo();
  await press('Escape');
  await closed();
  expect(await quantities()).toEqual(['3', '7']);

  await typeInto('Qty', '8', '[data-line="1"]');
  await press('Tab');
  // Tab has moved the focus to another field, so the 8 stays. Back in the quantity, the same keys
  // turn it into the 7 that it replaced.
  await undo();
  expect(await quantities()).toEqual(['3', '8']);
  await press('Shift+Tab');
  await undo();
  expect(await quantities()).toEqual(['3', '7']);
});

test('the opening quantity of a new item is typed over its 0', async () => {
  await openShop();
  await open('/items/new');
  await click('Stock & Inventory');
  await typeInto('Opening Quantity', '20');
  expect(await fieldValue('Opening Quantity')).toBe('20');
});

test('in a company with three decimals, what is typed is what is owed and paid', async () => {
  const program = await openShop({
    [Queries.SETTING_AMOUNT_DECIMAL]: '3',
    [Queries.SETTING_QUANTITY_DECIMAL]: '3',
    [Queries.SETTING_IS_ROUND_OFF_ENABLED]: '0',
  });
  await open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Party 1');
  await press('Tab');
  await pick(program.page, 'Plank');
  await typeInto('Qty', '1.234');
  await typeInto('Price/Unit', '11.81');
  // 1.234 × 11.81 = 14.57354, rounded to three decimals. With two it would be 14.57, and the
  // payment below would not match what is owed.
  await says('Total Rs. 14.574');
  await saveForm();
  await open('/payments/receive/new?invoiceId=1');
  await expect.poll(() => fieldValue('Amount (Rs.)')).toBe('14.574');
  await press('Control+KeyS');
  await expect.poll(() => program.request('SALE_GET_LIST')).toMatchObject([{ paymentStatus: 3 }]);
  await open('/sale/invoices');
  await says('Rs. 14.574');
});

test('a figure that an input method writes is there once', async () => {
  const { page } = await openShop();
  const keys = await page.createCDPSession();
  // Acts like an input method: it shows the text growing by one character at a time, sends an
  // Enter with 229, the code for keys that an input method handles, and then inserts the finished
  // text. That Enter must not lead on to the next field.
  async function compose(text: string) {
    for (let end = 1; end <= text.length; end++)
      await keys.send('Input.imeSetComposition', { text: text.slice(0, end), selectionStart: end, selectionEnd: end });
    await keys.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', key: 'Enter', windowsVirtualKeyCode: 229 });
    await keys.send('Input.insertText', { text });
  }
  await open('/sale/invoices/new');
  await pick(page, 'Plank');
  await compose('३५');
  await typeInto('Price/Unit', '2');
  // ३५ is 35, and 35 × 2 = 70. Were the text taken both while it was composed and when it was
  // inserted, the quantity would be far larger.
  await says('Total Rs. 70.00');

  await open('/parties/new');
  await click('Phone Number');
  await compose('९८७६५');
  // The digits of the other script are turned into 0 to 9 in a phone number too, though it is text
  // and not an amount.
  await expect.poll(() => fieldValue('Phone Number')).toBe('98765');
});
