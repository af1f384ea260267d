import { Queries } from '@shared/settings/keys';
import type { Page } from 'puppeteer-core';
import { expect, test } from 'vitest';
import { answer, saveForm } from './invoice-shop';
import { screen, startProgram, switchedOn } from './own-program';
import { typeByHand } from './scanner';

const { press, type, click, fill, fieldValue, says, shows, open, choose, closed } = screen;

const FORMS = [
  ['sale', '/sale/invoices/new'],
  ['purchase', '/purchase/bills/new'],
] as const;

const SWITCHES = ['BORVIK.DISCOUNTENABLED', 'BORVIK.TAXENABLED', 'BORVIK.ITEMWISEDISCOUNTENABLED'];

/** A shop with "Item 1" and so on, and "Plank", which has no price yet. */
async function openShop(settings: Record<string, string> = {}) {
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
      expect(await fieldValue('Price/Unit')).toBe('0.045');
      if (typed) await typeInto('Price/Unit', typed);
      await saveForm();
    };
    await enter('');
    expect(await listed()).toBe(45);
    await enter('0.06');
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
  await typeInto('Price/Unit', 'Rs. 1,250.50');
  await click('Discount, tax, charges and round off');
  await typeInto('Discount amount', '5000');
  await press('Control+KeyS');
  await says('Not below 0');
  await shows('[data-cell="quantity"][aria-invalid="true"]:focus');
  await type('2');
  await press('Control+KeyS');
  await says('The discount is more than the bill comes to.');
  await typeInto('Discount amount', '1');
  await saveForm();
  expect(await program.request('SALE_GET_BY_ID', 1)).toMatchObject({
    header: { txn_discount_amount: 1 },
    lineItems: [{ quantity: 2, priceperunit: 1250.5 }],
  });
});

test('the next goods typed over a quantity that was refused stay there: their price became that of the old ones', async () => {
  const { page } = await openShop();
  await open('/sale/invoices/new');
  await pick(page, 'Item 1');
  await type('4.275');
  await press('Tab', 'Tab');
  await press('Control+KeyS');
  await shows('[data-cell="quantity"][aria-invalid="true"]:focus');
  await type('Item 2\n6.2');
  await press('Tab');
  await type('1400');
  expect([await fieldValue('Qty'), await fieldValue('Price/Unit')]).toEqual(['Item 26.21400', '11']);
  // A figure is left as ever, and so is the name, backwards.
  await press('Control+KeyA');
  await type('4.275');
  await press('Tab');
  await shows('[data-cell="quantity"]:not(:focus)');
  await fill('Qty', 'x');
  await press('Shift+Tab');
  await shows('[data-cell="item"]:focus');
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
  await says('Total Rs. 100.00');
  await typeInto('Discount %', '5x');
  await typeInto('Discount Amt', '0');

  await click('Discount, tax, charges and round off');
  await typeInto('Discount percent', '5x');
  await typeInto('Discount amount', '1x0');
  expect(await fieldValue('Discount percent')).toBe('');
  await typeInto('Tax amount', '50');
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

test('Enter on the number pad leads from each figure below a bill, and of a payment, to the next one', async () => {
  const program = await openBillWithCharges();
  await choose('Payment Type', 'Cheque');
  await click('Discount percent');
  // The amount of a discount follows from its percent, and the round-off from the total.
  await type('5\n10\n50\n20\n88213\n300');
  await says('Total Rs. 1,115.00');
  await saveForm();
  expect(await program.request('SALE_GET_BY_ID', 1)).toMatchObject({
    header: {
      ...{ txn_discount_amount: 50, txn_tax_amount: 95, txn_ac1_amount: 50, txn_ac2_amount: 20 },
      ...{ txn_payment_reference: '88213', txn_cash_amount: 300 },
    },
  });

  await open('/payments/receive/new');
  // The account lies between, and a figure is not its name.
  await typeInto('Amount (Rs.)', '500\n12');
  expect([await fieldValue('Amount (Rs.)'), await fieldValue('Receipt No.')]).toEqual(['500', '12']);
  await screen.fill('Payment Date', '05082025\n600\nche');
  await press('Enter');
  await type('88214');
  expect([await fieldValue('Payment Date'), await fieldValue('Amount (Rs.)')]).toEqual(['05/08/2025', '600']);
  expect([await fieldValue('Payment Mode'), await fieldValue('Cheque No.')]).toEqual(['Cheque', '88214']);
  await type('\n13\nRest');
  expect([await fieldValue('Receipt No.'), await fieldValue('Notes')]).toEqual(['13', 'Rest']);
});

test('a figure typed behind the account of a card is what was received: a paid bill was saved as owed', async () => {
  const program = await openBillWithCharges();
  await program.request('BANK_ACCOUNT_SAVE', { accountName: 'Card', openingBalance: 0, openingDate: '2020-01-01' });
  await open('/');
  await open('/sale/invoices/new');
  await shows('main input:focus');
  await type('Party 1');
  await press('Tab');
  await pick(program.page, 'Item 1');
  await choose('Payment Type', 'Card');
  await closed('[role="listbox"]');
  await type('7');
  expect([await fieldValue('Reference No.'), await fieldValue('Received')]).toEqual(['', '7']);
  // From the reference Tab leads to a button.
  await click('Reference No.');
  await type('88214');
  await press('Tab');
  await type('65');
  expect([await fieldValue('Reference No.'), await fieldValue('Received')]).toEqual(['88214', '65']);
  await choose('Payment Type', 'Card');
  await closed('[role="listbox"]');
  await typeByHand(program.page, '১৮০');
  expect([await fieldValue('Reference No.'), await fieldValue('Received')]).toEqual(['88214', '১৮০']);
  // A bill of the cash side asks for no amount.
  await click('Cash sale');
  await choose('Payment Type', 'Card');
  await closed('[role="listbox"]');
  await type('8');
  expect(await fieldValue('Reference No.')).toBe('8');
});

test('a figure typed behind the account of an expense is its total, and then what was paid of it: a paid wage was owed', async () => {
  const program = await openShop();
  await program.request('BANK_ACCOUNT_SAVE', { accountName: 'Card', openingBalance: 0, openingDate: '2020-01-01' });
  await open('/expenses/new');
  await click('Tax');
  const typeBehindCard = async (figure: string) => {
    await choose('Payment Type', 'Card');
    await closed('[role="listbox"]');
    await type(figure);
    return [await fieldValue('Reference No.'), await fieldValue('Total'), await fieldValue('Paid')];
  };
  expect(await typeBehindCard('120')).toEqual(['', '120', '']);
  expect(await typeBehindCard('90')).toEqual(['', '120', '90']);
  // Without a party it is paid in full.
  await click('Tax');
  await choose('Payment Type', 'Card');
  await closed('[role="listbox"]');
  await type('130');
  expect(await fieldValue('Total')).toBe('130');
});

test("a cheque's number typed behind a payment's mode is no discount: it was given to the customer", async () => {
  await openShop(switchedOn([Queries.SETTING_DISCOUNT_IN_MONEY_TXN]));
  await open('/payments/receive/new');
  for (const [mode, field, number] of [
    ['Cheque', 'Cheque No.', '112233'],
    ['Cash', 'Discount (Rs.)', '10'],
  ] as const) {
    await choose('Payment Mode', mode);
    await closed('[role="listbox"]');
    await type(number);
    expect(await fieldValue(field)).toBe(number);
  }
  await choose('Payment Mode', 'Cheque');
  await closed('[role="listbox"]');
  await press('Tab');
  await type('445566');
  await press('Tab');
  await type('20');
  expect([await fieldValue('Cheque No.'), await fieldValue('Discount (Rs.)')]).toEqual(['445566', '20']);
});

test('Enter leads from an empty percent to its amount, and no figure is lost or joined where it is pressed twice', async () => {
  const program = await openBillWithCharges();
  await click('Discount percent');
  // The tax stays empty.
  await type('\n15\n\n\n50\n20\n');
  // The second press opens the list of accounts.
  await press('Enter');
  await shows('[role="listbox"]');
  await type('200\n');
  await type('250');
  await says('Total Rs. 1,055.00');
  await saveForm();
  expect(await program.request('SALE_GET_BY_ID', 1)).toMatchObject({
    header: {
      txn_discount_amount: 15,
      txn_tax_amount: 0,
      txn_ac1_amount: 50,
      txn_ac2_amount: 20,
      txn_cash_amount: 250,
    },
  });
});

test('Ctrl+Z takes back what was typed last, and no figure that nobody means or sees', async () => {
  const { page } = await openShop();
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
  await says('Total Rs. 70.00');

  await open('/parties/new');
  await click('Phone Number');
  await compose('९८७६५');
  await expect.poll(() => fieldValue('Phone Number')).toBe('98765');
});
