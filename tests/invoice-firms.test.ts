import { join } from 'node:path';
import { readWorkbook } from '@main/testing/workbooks';
import { expect, test } from 'vitest';
import { answer, openShop, saveForm } from './invoice-shop';
import { screen } from './own-program';
import { typeByHand } from './scanner';
import { DIALOG } from './screen';

const { click, choose, fieldValue, fill, open, press, says } = screen;
const MULTI_FIRM = 'BORVIK.MULTIFIRMENABLED';

/** "Ali & Sons" is the second firm, has the prefixes "A-" and "B-", and has sold "A-7". */
async function shopOfTwoFirms(...settings: string[]) {
  const shop = await openShop(...settings);
  const { program } = shop;
  const firmId = (await answer(program.request('FIRM_SAVE', { firmName: 'Ali & Sons' }))).data!;
  for (const value of ['A-', 'B-']) {
    await program.request('PREFIX_SAVE', { firmId, txnType: 1, value, isDefault: value === 'A-' });
  }
  const [prefix] = await answer(program.request('PREFIX_GET_LIST', { firmId, txnType: 1 }));
  const date = new Date().toISOString();
  const saleId = await shop.storeOne(1, { firmId, txnPrefixId: prefix!.prefixId, date });
  await program.reload();
  await screen.shows('nav');
  return { ...shop, firmId, saleId };
}

const offers = (number: string) => expect.poll(() => fieldValue('Invoice Number')).toBe(number);

test('each firm and prefix numbers by itself, and goods and money go to the firm that sold', async () => {
  const { program, stored, firmId, saleId } = await shopOfTwoFirms(MULTI_FIRM);
  await open(`/sale/invoices/new?duplicateOf=${saleId}`);
  await offers('8');
  await choose('Prefix', 'B-');
  await offers('1');
  await screen.press('Control+KeyP');
  await says('Sent to the printer.');
  expect(program.calls.find(({ name }) => name === 'printHtml')?.args[0]).toContain('B-1');

  await open(`/sale/returns/new?invoiceId=${saleId}`);
  await says('Return against Invoice #A-7');
  await saveForm();
  expect((await stored(saleId + 2)).header).toMatchObject({ txn_type: 21, txn_firm_id: firmId });

  await open(`/payments/receive/new?invoiceId=${saleId + 1}`);
  await says('outstanding');
  await screen.press('Control+KeyS');
  await says('Linked 1000.00 to invoice #B-1.');
  expect(await answer(program.request('PAYMENT_RECEIVE_GET_LIST'))).toMatchObject([{ firmId, refNumber: '1' }]);

  const file = join(program.userData, 'sales.xlsx');
  program.answers.chooseSavePath = () => file;
  await open(`/sale/invoices?firm=${firmId}`);
  await says('B-1');
  await click('Export to Excel');
  await says('2 row(s) exported.');
  const { rows } = await readWorkbook(file);
  expect(rows[0]).toEqual(['Ali & Sons']);
  const sales = rows.slice(-2).map(([, date, number]) => [number, date instanceof Date]);
  expect(sales.sort()).toEqual([
    ['A-7', true],
    ['B-1', true],
  ]);
});

test("a payment that is opened by itself is in the firm of its party's last bill, and numbered there", async () => {
  const { program, firmId, storeOne } = await shopOfTwoFirms(MULTI_FIRM);
  await storeOne(1, { firmId: 1, date: '2024-05-10' });
  for (const ofFirm of [1, firmId])
    await program.request('PREFIX_SAVE', { firmId: ofFirm, txnType: 3, value: `R${ofFirm}-`, isDefault: true });
  await open('/payments/receive/new');
  await fill('Amount (Rs.)', '1000');
  await fill('Party / Customer', 'Party 1');
  // Before the firm is known.
  await press('Enter', 'Control+KeyS');
  await click('Cancel', DIALOG);
  await says(`Payment receipt Preview #R${firmId}-1`);
  expect(await answer(program.request('PAYMENT_RECEIVE_GET_LIST'))).toMatchObject([{ firmId }]);
});

test('an additional field goes along into the one of the same name, by conversion or to another firm', async () => {
  const { program, firmId, storeOne, stored } = await shopOfTwoFirms(MULTI_FIRM);
  const fieldsOf = async (txnType: number, ofFirm: number, ...names: string[]) => {
    const udfFields = names.map((name, at) => ({
      fieldNo: at + 1,
      name,
      status: 1 as const,
      printOnInvoice: 1 as const,
    }));
    await program.request('TXN_FORM_EXTRAS_SAVE', { txnType, firmId: ofFirm, udfFields });
    return (await answer(program.request('TXN_FORM_EXTRAS_GET', { txnType, firmId: ofFirm }))).udfFields;
  };
  const [driver, gate] = await fieldsOf(30, 1, 'Driver', 'Gate');
  await fieldsOf(1, 1, 'Salesman', 'Driver');
  await fieldsOf(1, firmId, 'Driver');
  const challanId = await storeOne(30, {
    udfValues: [
      { fieldId: driver!.fieldId!, value: 'Aslam' },
      { fieldId: gate!.fieldId!, value: 'North' },
    ],
  });

  await open(`/sale/new?convertFrom=${challanId}`);
  await click('More fields (1)');
  expect(await fieldValue('Driver')).toBe('Aslam');
  await fill('Driver', 'Bashir');
  await choose('Firm', 'Ali & Sons');
  await expect.poll(() => fieldValue('Driver')).toBe('Bashir');
  await press('Control+KeyP');
  await says('Sent to the printer.');
  const printed = program.calls.find(({ name }) => name === 'printHtml')?.args[0];
  expect(printed).toContain('Driver: Bashir');
  expect(printed).not.toMatch(/Aslam|North/);
  expect((await stored(challanId + 1)).extras?.udfValues).toMatchObject([{ name: 'Driver', value: 'Bashir' }]);
});

test('a typed number stays when the firm is chosen after it, and a return takes over the firm of its invoice', async () => {
  const { program } = await shopOfTwoFirms(MULTI_FIRM);
  const [first] = (await answer(program.request('FIRM_GET_LIST'))).data!;
  await open('/sale/invoices/new');
  await offers('1');
  await choose('Firm', 'Ali & Sons');
  await offers('8');
  await fill('Invoice Number', 'RY/2041');
  await choose('Firm', first!.firmName!);
  await offers('RY/2041');

  await open('/sale/returns/new');
  await fill('Party', 'Party 1');
  await press('Enter');
  await fill('Invoice Number', 'A-7');
  await expect.poll(() => fieldValue('Firm')).toBe('Ali & Sons');
  await choose('Firm', first!.firmName!);
  await expect.poll(() => fieldValue('Firm')).toBe(first!.firmName!);
});

test('a stored invoice shows the number that it gets in another firm, if its own is taken there', async () => {
  const { program, storeOne, stored } = await shopOfTwoFirms(MULTI_FIRM);
  const saleId = await storeOne(1, { firmId: 1 });
  await storeOne(1, { firmId: 2 });
  const [first] = (await answer(program.request('FIRM_GET_LIST'))).data!;
  await open(`/sale/invoices/${saleId}/edit`);
  await offers('7');
  await choose('Firm', 'Ali & Sons');
  await offers('8');
  await choose('Firm', first!.firmName!);
  await offers('7');
  await choose('Firm', 'Ali & Sons');
  // Before the number is known.
  await saveForm();
  expect((await stored(saleId)).header).toMatchObject({ txn_firm_id: 2, txn_ref_number_char: '8' });
});

test('without the choice of firms, a copy is numbered in the firm that it is saved under', async () => {
  const { stored, storeOne, saleId } = await shopOfTwoFirms();
  await storeOne(1, { refNumber: '40' });
  await open(`/sale/invoices/new?duplicateOf=${saleId}`);
  await says('Duplicate of');
  await offers('41');
  await saveForm();
  expect((await stored(saleId + 2)).header).toMatchObject({
    txn_firm_id: 1,
    txn_prefix_id: null,
    txn_ref_number_char: '41',
  });
});

test('a sale is made a tax invoice and an ordinary one again, and leads on to its e-way bill', async () => {
  const { stored, storeOne } = await openShop(
    'BORVIK.TAXINVOICEENABLED',
    'BORVIK.GSTENABLED',
    'BORVIK.ENABLEEWAYBILLNUMBER',
    'BORVIK.ENABLEGENERATEEWAYBILLNUMBER',
  );
  const saleId = await storeOne(1);
  await open(`/sale/invoices/${saleId}/edit`);
  await offers('7');
  await choose('Invoice Type', 'Tax Invoice');
  await click('More fields');
  await screen.screenshot('tax-invoice-form', { width: 1366, height: 768 });
  await click('Generate E-Way Bill');
  await says('Enter transport information for Invoice #7');
  expect((await stored(saleId)).header?.txn_sub_type).toBe(2);
  await click('Cancel');

  await open(`/sale/invoices/${saleId}/edit`);
  await says('Tax Invoice');
  await choose('Invoice Type', 'Invoice');
  await saveForm();
  expect((await stored(saleId)).header?.txn_sub_type).toBe(1);
});

test.each([
  ['that of his last bill', [MULTI_FIRM], '901'],
  ['that of the bill which is linked with it', [MULTI_FIRM, 'auto_link_payment'], '41'],
  ['the only one that is left', [], '41'],
])("a customer's money goes to a firm, %s, and its form shows the number", async (_, settings, number) => {
  const { program, storeOne } = await openShop(...settings);
  const second = (await answer(program.request('FIRM_SAVE', { firmName: 'Ali & Sons' }))).data!;
  await storeOne(1, { firmId: 1, date: '2024-01-05' });
  await storeOne(1, { firmId: second, date: '2024-06-05' });
  const money = { newPartyName: 'Zara', date: '2024-07-01', amount: 10, paymentTypeId: 1 };
  for (const [firmId, refNumber] of [
    [second, '900'],
    [1, '40'],
  ] as const)
    await program.request('PAYMENT_RECEIVE_SAVE', { ...money, firmId, refNumber });
  await program.reload();
  await screen.shows('nav');
  await open('/payments/receive/new');
  await screen.shows('main input:focus');
  await typeByHand(program.page, 'Party 1\n');
  await expect.poll(() => fieldValue('Receipt No.')).toBe(number);

  // A receipt that was written for the wrong customer goes where his money goes.
  const written = async () =>
    (await answer(program.request('PAYMENT_RECEIVE_GET_LIST'))).find(({ refNumber }) => refNumber === '40')!;
  await open(`/payments/receive/${(await written()).id}/edit`);
  await screen.shows('main input[value="Zara"]');
  await program.page.click('main input[value="Zara"]');
  await typeByHand(program.page, 'Party 1\n');
  await program.rests();
  await press('Control+KeyS');
  const firmId = settings.length > 0 ? second : 1;
  await expect.poll(written).toMatchObject({ partyName: 'Party 1', firmId });
});
