import { lineOf } from '@main/testing/documents';
import { txnFormKind } from '@renderer/transactions/kinds/form-kinds';
import { DOCUMENT_TYPES } from '@shared/transactions/document-types';
import { expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { DIALOG, MENU } from './screen';

const { press, type, click, fill, fieldValue, says, saysNoMore, shows, closed, open, choose } = screen;

const ITEM = '[data-cell="item"]';
const QUANTITY = '[data-cell="quantity"]';
const PARTY = 'input[placeholder="Full name or business name"]';
const ADJUST = 'Discount, tax, charges and round off';

async function addLine(item: string, quantity: string) {
  await fill('Search item by name or code...', item);
  await press('Enter');
  await shows(`${QUANTITY}:focus`);
  await type(quantity);
}

async function typeDocument(party: string, quantity: string) {
  await shows(`${PARTY}:focus`);
  await type(party);
  await press('Tab');
  await addLine('Item 10', quantity);
}

async function choosePicture({ page }: Program) {
  await click('Add Image');
  await (await page.waitForSelector('input[type="file"]'))!.evaluate(async (input) => {
    const picture = new OffscreenCanvas(1600, 400);
    picture.getContext('2d');
    const chosen = new DataTransfer();
    chosen.items.add(new File([await picture.convertToBlob()], 'receipt.png'));
    input.files = chosen.files;
    input.dispatchEvent(new Event('change', { bubbles: true }));
  });
}

test('the first sale of a new shop, by keys alone', async () => {
  const program = await startProgram({ route: '/', unhurried: true });
  for (const [itemName, salePricePerUnit] of [
    ['Rice', 250],
    ['Oil', 520.5],
  ] as const) {
    await program.request('ITEMS_SAVE', { itemName, salePricePerUnit }, null, null, []);
  }
  /** Tabs on until the focus is there. */
  const tabTo = async (selector: string, key = 'Tab') => {
    for (let tabs = 0; !(await program.page.$(`${selector}:focus`)); tabs++) {
      expect(tabs).toBeLessThan(25);
      await press(key);
    }
  };

  await press('Alt+KeyS');
  await shows(`${PARTY}:focus`);
  await tabTo('[aria-label="Settings"]', 'Shift+Tab');
  await press('Enter');
  await says('Transaction Settings');
  await press('Tab', 'Tab', 'Tab', 'Tab', 'Tab', 'Tab', 'Space');
  await shows(`${DIALOG} :checked:focus, ${DIALOG} :has(> :checked:focus)`);
  await press('Escape');
  await closed();
  await tabTo(PARTY);
  await type('Zara Khan');
  await tabTo(ITEM);
  await type('Rice\n2\nOil\n1\nGreen Tea\n');
  await shows(`${DIALOG} input:focus`);
  await press('Control+KeyS');
  await closed();
  await shows(`${QUANTITY}:focus`);
  await type('4');
  await tabTo('[data-cell="rate"]');
  await type('50');
  await tabTo(`[aria-label="${ADJUST}"]`);
  await press('Enter');
  await type('10');
  await says('Total Rs. 1,098.00');
  await tabTo(`[aria-label="${ADJUST}"]`);
  await press('Tab');
  await type('600');
  await press('Control+KeyS');
  await screen.arrivesAt('/sale/invoices/1/preview');

  expect(await program.request('SALE_GET_BY_ID', 1)).toMatchObject({
    header: { txn_discount_amount: 122.05, txn_round_off_amount: -0.45, txn_cash_amount: 600, txn_balance_amount: 498 },
    lineItems: [{ totalAmount: 500 }, { totalAmount: 520.5 }, { totalAmount: 200 }],
  });
  expect(await program.request('PARTIES_GET_LIST')).toContainEqual(
    expect.objectContaining({ name: 'Zara Khan', balance: 498 }),
  );
});

test.each(DOCUMENT_TYPES)('a document of type %d is made, edited and copied', async (txnType) => {
  const { stored } = await openShop();
  const { newRoute, editRoute } = txnFormKind(txnType);
  await open(newRoute);
  await typeDocument('Party 2', '3');
  await fill('Price/Unit', '20');
  await saveForm();
  expect((await stored(1)).header).toMatchObject({
    txn_type: txnType,
    txn_balance_amount: 60,
    txn_ref_number_char: '1',
  });

  await open(editRoute(1));
  await fill('Qty', '5');
  await saveForm();
  await open(`${newRoute}${newRoute.includes('?') ? '&' : '?'}duplicateOf=1`);
  await says('Duplicate of');
  await saveForm();
  for (const id of [1, 2]) {
    expect((await stored(id)).header).toMatchObject({
      txn_type: txnType,
      txn_balance_amount: 100,
      txn_ref_number_char: `${id}`,
    });
  }
});

test('orders, estimates and challans become invoices, on credit; an invoice becomes a return', async () => {
  const { storeOne, stored } = await openShop('BORVIK.ENABLEDEFAULTCASHSALE');
  for (const [from, to, cashAmount] of [
    [24, 1, 500],
    [27, 1, 0],
    [30, 1, 0],
    [28, 2, 200],
  ] as const) {
    const id = await storeOne(from, { cashAmount });
    await open(`${txnFormKind(to).newRoute}?convertFrom=${id}`);
    await says('Converting');
    await saveForm();
    expect((await stored(id + 1)).header).toMatchObject({
      txn_type: to,
      txn_cash_amount: cashAmount,
      txn_balance_amount: 1000 - cashAmount,
    });
  }

  await open('/transactions/7/preview');
  await says('See purchase bill #1');
  await open('/sale/new?convertFrom=1');
  await says('This has already been converted to an invoice.', 'main');

  await open('/sale/returns/new?invoiceId=2');
  await says('Return against Invoice #1');
  await saveForm();
  expect((await stored(9)).header).toMatchObject({ txn_type: 21, txn_cash_amount: 500, txn_return_ref_number: '1' });
  // Half of the invoice was paid, and goes back; the other half was owed.
  expect([(await stored(2)).header, (await stored(9)).header]).toMatchObject([
    { txn_current_balance: 0 },
    { txn_current_balance: 0 },
  ]);
});

test('ten half-typed tabs outlast switching, the lock and a refused save; Save pressed twice saves once', async () => {
  const { program } = await openShop();
  await program.request('APP_LOCK_SET', { passcode: 'tulip' });
  await program.request('APP_LOCK_SWITCHES_SET', { enabled: true });
  await open('/sale/invoices/new');
  for (let tab = 1; tab <= 10; tab++) {
    if (tab > 1) await press('Control+KeyT');
    await typeDocument(`Buyer ${tab}`, `${tab}`);
  }
  await program.page.evaluate(() => window.dispatchEvent(new Event('borvik:lock-app')));
  await shows('input[type="password"]:focus');
  await type('tulip\n');
  await closed('input[type="password"]');

  program.inFile("CREATE TRIGGER refuse BEFORE INSERT ON kb_transactions BEGIN SELECT raise(ABORT, 'no'); END");
  await click('Save');
  await shows('.MuiSnackbar-root');
  program.inFile('DROP TRIGGER refuse');
  for (let tab = 1; tab <= 10; tab++) {
    await press('Control+Tab');
    expect([await fieldValue('Customer'), await fieldValue('Qty')]).toEqual([`Buyer ${tab}`, `${tab}`]);
  }
  await fill('Invoice Number', '10');
  await press('Control+KeyS', 'Control+KeyS');
  await shows('iframe');
  await press('Control+Tab');
  expect(await fieldValue('Customer')).toBe('Buyer 1');
  await expect.poll(() => fieldValue('Invoice Number')).toBe('11');
  expect(await answer(program.request('SALE_GET_LIST'))).toMatchObject([{ partyName: 'Buyer 10', totalAmount: 200 }]);
});

test('a press on "Credit" or "Cash" means that side, also where it holds already', async () => {
  const { program } = await openShop();
  await open('/sale/invoices/new');
  for (const word of ['Credit', 'Cash', 'Cash', 'Credit']) {
    await program.page.click(`::-p-xpath(//label/p[text()="${word}"])`);
    await shows(`[aria-label="Cash sale"]${word === 'Cash' ? ':checked' : ':not(:checked)'}`);
  }
});

test('a counter sale needs no customer, and the next one keeps its mode and its date', async () => {
  const { stored, program } = await openShop();
  await open('/sale/invoices/new');
  await addLine('Item 10', '2');
  await press('Control+KeyS');
  await says('This field is required.');
  await shows(`${PARTY}:focus`);
  await click('More save actions');
  await click('Save & New', MENU);
  await closed(MENU);
  await shows(`${PARTY}:focus`);
  await click('Cash sale');
  await fill('Invoice Date', '15082024');
  await choose('Payment Type', '+ Add Bank A/C');
  await fill('Bank Name', 'Town Bank');
  await press('Enter');
  await fill('Reference No.', 'UTR 5');
  await press('Control+KeyN');
  await closed(QUANTITY);
  await says('Customer (Optional)');
  expect([await fieldValue('Invoice Date'), await fieldValue('Invoice Number')]).toEqual(['15/08/2024', '2']);
  expect((await stored(1)).header).toMatchObject({
    txn_cash_amount: 40,
    txn_balance_amount: 0,
    txn_payment_reference: 'UTR 5',
  });
  expect(await answer(program.request('SALE_GET_LIST'))).toMatchObject([
    { partyName: 'Cash Sale', paymentType: 'Town Bank' },
  ]);

  program.inFile("DELETE FROM kb_paymentTypes WHERE paymentType_type = 'BANK'");
  await open('/sale/invoices/1/edit');
  await shows('input[aria-label="Reference No."]');
  await choose('Payment Type', 'Cash');
  await closed('input[aria-label="Reference No."]');
  await saveForm();
  expect((await stored(1)).header).toMatchObject({
    txn_cash_amount: 40,
    txn_balance_amount: 0,
    txn_payment_type_id: 1,
  });
});

test('an edit counts its own stock and balance once, asks before overselling, and is not saved unloaded', async () => {
  const { program, storeOne, stored, partyId } = await openShop();
  for (const quantity of [2, 2, 1])
    await storeOne(2, { nameId: undefined, newPartyName: 'Mill', lineItems: [lineOf(1, quantity, 5)] });
  const id = await storeOne(1, { lineItems: [lineOf(1, 4, 250, { freeQuantity: 1 })] });
  const payment = { nameId: partyId, date: '2024-05-11', amount: 300 };
  const { txnId: paymentId } = await answer(program.request('PAYMENT_RECEIVE_SAVE', payment));
  await answer(program.request('PAYMENT_LINK_INVOICES', { paymentId, links: [{ invoiceId: id, amount: 300 }] }));
  await open(`/sale/invoices/${id}/edit`);
  await says('Edit Sale 7');
  await click(ADJUST);
  await says('Previous Party Balance: Rs. 0.00');
  await says('Balance Rs. 700.00');
  await saveForm();

  await open(`/sale/invoices/${id}/edit`);
  await fill('Qty', '5');
  await press('Control+KeyW');
  await click('Keep Editing');
  await closed();
  await press('Control+KeyS');
  await says('is not sufficient to fulfil this sale. Item 1');
  await press('Escape');
  await shows('[data-cell="quantity"]:focus');
  await press('Control+KeyS');
  await click('Yes');
  await closed('[data-shortcut="CTRL_T"]');
  expect((await stored(id)).header).toMatchObject({ txn_balance_amount: 1250 });

  await open('/sale/invoices/99/edit');
  await says('The transaction was not found.', 'main');
  await shows('[data-shortcut="CTRL_S"]:disabled');
});

test('who types the next bill at once does not answer the question about stock', async () => {
  const { storeOne, stored } = await openShop();
  // A shop with fewer purchases is not asked.
  for (const refNumber of ['1', '2', '3']) await storeOne(2, { refNumber });
  await open('/sale/invoices/new');
  await typeDocument('Party 1', '5');
  await press('Control+KeyN');
  await type('Party 2\n');
  await says('is not sufficient to fulfil this sale. Item 10', DIALOG);
  await press('Escape');
  await shows(`${QUANTITY}:focus`);
  await press('Control+KeyN');
  await click('Yes', DIALOG);
  await closed(QUANTITY);
  expect((await stored(4)).header).toMatchObject({ txn_balance_amount: 100 });
});

test('the rarer fields, the picture and a link to a return are saved and come back', async () => {
  const { program, storeOne, stored, partyId } = await openShop(
    'BORVIK.PODATEENABLED',
    'BORVIK.TXNTIMEENABLED',
    'BORVIK.BILLTOBILLENABLED',
  );
  await storeOne(21, { lineItems: [lineOf(1, 1, 30)] });
  await open(`/sale/invoices/new?partyId=${partyId}`);
  await addLine('Item 10', '5');
  // What is set in one tab holds in the others too.
  await press('Control+KeyT');
  await click('Settings', 'main');
  await click('Additional Fields & Transport Details');
  await fill('Additional field 1', 'Salesman');
  await click('Show');
  await click('Save', DIALOG);
  await closed();
  await press('Escape', 'Enter');
  await closed();
  await click('More fields');
  await fill('Salesman', 'Omar');
  await fill('Time', '1730');
  // The address moves up while it is typed, and yet Tab leads to what stood behind it.
  await fill('Billing Address', 'Shop 4, Mall Road');
  await press('Tab');
  await type('PO-4');
  await click('Link Payment');
  await shows(`${DIALOG} tbody tr`);
  await screen.settled();
  await program.page.click(`${DIALOG} tbody input[type="checkbox"]`);
  await click('Done');
  // The setting is for the next bills: what this one says is linked stays so.
  await click('Settings', 'main');
  await click('Bill to Bill (Link Payment)');
  await press('Escape');
  await saysNoMore('Transaction Settings');
  await choosePicture(program);
  await says('Remove Image');
  await press('Escape');
  await saysNoMore('Remove Image');
  await saveForm();

  const saved = await stored(2);
  expect(saved).toMatchObject({
    header: {
      txn_po_ref_number: 'PO-4',
      txn_time: 63_000,
      txn_billing_address: 'Shop 4, Mall Road',
      txn_current_balance: 70,
    },
    extras: { udfValues: [{ value: 'Omar' }], image: expect.stringMatching(/^data:image\/jpeg/) },
  });
  await open('/sale/invoices/2/edit');
  await says('More fields (2)');
  await saveForm();
  expect(await stored(2)).toMatchObject({
    extras: saved.extras,
    header: { txn_time: 63_000, txn_current_balance: 70 },
  });
});

test('a bill and an expense keep a picture that is still being read when they are saved', async () => {
  const { program } = await openShop();
  await program.page.evaluate(() => {
    const read = createImageBitmap;
    window.createImageBitmap = async (...picture: unknown[]) => {
      await new Promise((done) => setTimeout(done, 500));
      return (read as (...picture: unknown[]) => Promise<ImageBitmap>)(...picture);
    };
  });
  const storedPictures = () => program.inFile('SELECT count(txn_image_id) FROM kb_transactions');

  await open('/purchase/bills/new');
  await typeDocument('Party 1', '1');
  await choosePicture(program);
  await saveForm();
  expect(storedPictures()).toBe(1);

  await open('/expenses/new');
  await fill('Expense Category', 'Rent');
  await fill('Search or type an item', 'Shop rent');
  await press('Enter');
  await fill('Price', '800', DIALOG);
  await click('Save', DIALOG);
  await closed();
  await choosePicture(program);
  await press('Control+KeyS');
  await says('Expense saved successfully');
  expect(storedPictures()).toBe(2);
});

test('a bill under reverse charge owes no tax, also after an edit behind the passcode', async () => {
  const { program, stored } = await openShop(
    'BORVIK.GSTENABLED',
    'BORVIK.ITEMWISETAXENABLED',
    'BORVIK.ENABLEREVERSECHARGE',
  );
  await program.request('TXN_PASSCODE_SET', { passcode: '1234' });
  await open('/purchase/bills/new');
  await typeDocument('Party 2', '1');
  await fill('Price/Unit', '1000');
  await says('Balance Rs. 1,180.00');
  await click('Tax payable under reverse charge (RCM)');
  await saveForm();

  await open('/purchase/bills/1');
  await shows(QUANTITY);
  await fill('Paid', '400');
  await press('Control+KeyS');
  await fill('Enter Passcode', '1234\n');
  await screen.arrivesAt('/purchase/bills');
  expect(await stored(1)).toMatchObject({
    header: { txn_reverse_charge: 1, txn_cash_amount: 400, txn_balance_amount: 600 },
    lineItems: [{ lineitemTaxAmount: 180 }],
  });
});
