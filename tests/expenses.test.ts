import { Queries } from '@shared/settings/keys';
import { expect, test } from 'vitest';
import { answer, openShop } from './invoice-shop';
import { screen } from './own-program';
import { DIALOG } from './screen';

const { press, type, click, fill, fieldValue, says, shows, closed, open, choose, rowMenu, arrivesAt } = screen;

const ITEM = 'Search or type an item';
const QUANTITY = '[data-cell="quantity"]:focus';

test('rent is paid with tax, edited and deleted', async () => {
  const { program, partyId } = await openShop(Queries.SETTING_ITEMWISE_TAX_ENABLED);
  const tax = (await answer(program.request('TAX_CODES_GET_LIST'))).find(({ rate }) => rate === 18)!;
  const expenses = () => answer(program.request('EXPENSE_GET_LIST'));

  await open('/expenses/new');
  await fill('Expense Category', 'Premises');
  await click('Tax');
  await fill(ITEM, 'Shop rent');
  await press('Enter');
  await fill('Price', '1180', DIALOG);
  await choose('Tax Type', 'Tax Included');
  await choose('Tax Rate', tax.name);
  await click('Save', DIALOG);
  await shows(QUANTITY);
  await type('2');
  await closed();
  await press('Control+KeyS');
  await says('Please select a party (the TAX switch is on).');
  await fill('Party', 'Party 1');
  await press('Tab');
  await fill('Paid', '2000');
  await says('Balance Rs. 360.00');
  await press('Control+KeyS');
  await says('Expense saved successfully');
  expect(await expenses()).toMatchObject([{ categoryName: 'Premises', partyId, amount: 2000, balanceAmount: 360 }]);

  await fill('Search categories...', 'prem');
  await says('Total : Rs. 2,360.00');
  await rowMenu('Party 1', 'Edit Expense');
  expect(await fieldValue('Price/Unit')).toBe('1000');
  await fill('Qty', '1');
  await press('Control+KeyS');
  await says('The paid amount cannot be more than the total.');
  await fill('Paid', '1180');
  await press('Control+KeyS');
  await arrivesAt('/expenses?q=prem');
  await says('Total : Rs. 1,180.00');
  await says('Party 1', '[role="row"][aria-selected="true"]');

  await rowMenu('Party 1', 'Delete Expense');
  await click('Delete', DIALOG);
  await says('No Expense entries');
  expect(await expenses()).toEqual([]);
});

test('other income creates its category and item; an entry that cannot be read cannot be saved', async () => {
  const { program } = await openShop(Queries.SETTING_OTHER_INCOME_ENABLED);
  await open('/other-income/new');
  await fill('Income Category', 'Scrap');
  await fill(ITEM, 'Cartons');
  await press('Enter');
  await shows(QUANTITY);
  await type('10');
  await press('Tab');
  await type('4.5');
  await press('Control+KeyS');
  await says('Total : Rs. 45.00');
  expect(await answer(program.request('INCOME_ITEM_GET_LIST'))).toMatchObject([{ itemName: 'Cartons' }]);
  await click('All Other Income');
  await choose('Date Range', 'This Month');
  await choose('Date Range', 'Custom Range');
  await screen.row('Scrap');
  expect(await screen.address()).toMatch(/period=custom&from=\d{4}-\d\d-01&to=/);

  await open('/other-income/999');
  await says('This Other Income was not found.');
  await shows('[data-shortcut="CTRL_S"]:disabled');
});
