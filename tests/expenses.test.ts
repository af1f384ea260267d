/*
 * Works through expenses and other income as a user does, by filling forms, using row menus and
 * reading lists. Each test opens a shop of its own with the settings it needs. Results are checked
 * on the screen and, in several places, also by asking the core or the database file, so that a
 * right text over a wrong record would be noticed. The steps within a test build on each other:
 * the amounts expected late in a test follow from what was entered early.
 */
import { todayYmd } from '@shared/format/days';
import { Queries } from '@shared/settings/keys';
import { expect, test } from 'vitest';
import { answer, openShop } from './invoice-shop';
import { screen } from './own-program';
import { DIALOG, MENU } from './screen';

const { press, type, click, fill, fieldValue, says, shows, closed, open, choose, rowMenu, arrivesAt } = screen;

const ITEM = 'Search or type an item';
/**
 * Typing goes wherever the focus is, so the tests wait for this before they type a quantity.
 */
const QUANTITY = '[data-cell="quantity"]:focus';

test('rent is paid with tax, edited and deleted', async () => {
  const { program, partyId } = await openShop(Queries.SETTING_ITEMWISE_TAX_ENABLED);
  const tax = (await answer(program.request('TAX_CODES_GET_LIST'))).find(({ rate }) => rate === 18)!;
  // A function, because the list is asked for again after each change.
  const expenses = () => answer(program.request('EXPENSE_GET_LIST'));

  await open('/expenses/new');
  await fill('Expense Category', 'Premises');
  await click('Tax');
  await fill(ITEM, 'Shop rent');
  await press('Enter');
  // The price includes 18% tax: 1,180 is 1,000 and 180. Two of them make 2,360, and 2,000 paid
  // leaves the balance of 360.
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
  // "amount" is the part that was paid, not the total; the rest is in balanceAmount.
  expect(await expenses()).toMatchObject([{ categoryName: 'Premises', partyId, amount: 2000, balanceAmount: 360 }]);

  await fill('Search categories...', 'prem');
  await says('Total : Rs. 2,360.00');
  await rowMenu('Party 1', 'Edit Expense');
  // The form shows the price without the tax that was included when it was typed.
  expect(await fieldValue('Price/Unit')).toBe('1000');
  // One piece totals 1,180, less than the 2,000 already entered as paid, so the save has to be
  // refused.
  await fill('Qty', '1');
  await press('Control+KeyS');
  await says('The paid amount cannot be more than the total.');
  const later = await answer(
    program.request('PAYMENT_MAKE_SAVE', { nameId: partyId, date: '2024-05-10', amount: 100 }),
  );
  // The id is read from the core, since the form did not tell it.
  const links = [{ invoiceId: (await expenses())[0]!.txnId, amount: 100 }];
  await answer(program.request('PAYMENT_LINK_INVOICES', { paymentId: later.txnId, links }));
  // The payment was linked by request, behind the window's back. Going by way of the home screen
  // opens the list and the form afresh.
  await screen.open('/');
  await screen.open('/expenses?q=prem');
  await rowMenu('Party 1', 'Edit Expense');
  // 2,360 less 2,000 paid and 100 linked.
  await says('Linked Rs. 100.00 Balance Rs. 260.00');
  await fill('Qty', '1');
  // With 100 linked, at most 1,080 of the 1,180 can be paid here. 1,100 is refused, while 1,080
  // settles the expense exactly and is accepted.
  await fill('Paid', '1100');
  await press('Control+KeyS');
  await says('Later payments have settled Rs. 100.00 of this expense');
  await fill('Paid', '1080');
  await press('Control+KeyS');
  // Saving leads back to the list with its search kept and the edited row selected.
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
  // 10 at 4.50 gives the 45.00 expected below.
  await type('10');
  await press('Tab');
  await type('4.5');
  await press('Control+KeyS');
  await says('Total : Rs. 45.00');
  expect(await answer(program.request('INCOME_ITEM_GET_LIST'))).toMatchObject([{ itemName: 'Cartons' }]);

  // A click elsewhere takes what was typed, not the first match.
  await open('/other-income/new');
  await fill(ITEM, 'Carton');
  await click('Income Category');
  expect(await fieldValue('Item')).toBe('Carton');
  // Equal but for its capitals, the text becomes the existing item. "Carton" above is just the
  // beginning of that name and stays as typed.
  await fill(ITEM, 'CARTONS');
  await click('Income Category');
  expect(await fieldValue('Item')).toBe('Cartons');
  await open('/other-income');
  await click('All Other Income');
  await choose('Date Range', 'This Month');
  // A custom range starts from the range chosen before it, here from the first day of this month.
  await choose('Date Range', 'Custom Range');
  await screen.row('Scrap');
  expect(await screen.address()).toMatch(/period=custom&from=\d{4}-\d\d-01&to=/);
  await choose('Date Range', 'Last Month');
  await click('Other Incomes');
  // The period is kept when the tab changes.
  expect(await screen.address()).toBe('/other-income?tab=category&period=lastMonth');

  // No entry has this id. Saving is switched off, so an empty form cannot be stored in its place.
  await open('/other-income/999');
  await says('This Other Income was not found.');
  await shows('[data-shortcut="CTRL_S"]:disabled');
});

test('a bill with discount and tax is saved, copied, and deleted from its form', async () => {
  const { program } = await openShop(Queries.SETTING_DISCOUNT_ENABLED, Queries.SETTING_TAX_ENABLED);
  const expenses = () => answer(program.request('EXPENSE_GET_LIST'));
  await open('/expenses/new');
  await fill('Expense Category', 'Power');
  await click('Tax');
  await fill(ITEM, 'Diesel');
  await press('Enter');
  await fill('Price', '200', DIALOG);
  await click('Save', DIALOG);
  await closed();
  await fill('Party', 'Party 1');
  await press('Tab');
  await click('Discount, tax, charges and round off');
  // The focus is in the discount percent, and two Tabs further on is the tax. 200 less 10% is 180,
  // and 5% tax on that makes 189.
  await type('10');
  await press('Tab', 'Tab');
  await type('5');
  await fill('Paid', '100');
  // Saves the bill and begins an empty one, which the two checks below wait for.
  await press('Control+KeyN');
  await closed('[data-cell="quantity"]');
  expect(await fieldValue('Expense Category')).toBe('');
  const taxName = 'SELECT tax_code_name FROM kb_transactions JOIN kb_tax_code ON tax_code_id = txn_tax_id';
  // Read from the file, because it shows that the tax chosen by typing "5" was stored with the
  // bill.
  expect(program.inFile(taxName)).toBe('GST@5%');

  await open('/expenses?q=power');
  // A copy takes over the lines but not the payment, so the whole 189 is owed. The bill it came
  // from had 100 paid and owes 89.
  await rowMenu('Party 1', 'Duplicate');
  await says('Balance Rs. 189.00');
  await press('Control+KeyS');
  await says('Total : Rs. 378.00');
  expect(await expenses()).toMatchObject([
    { amount: 0, balanceAmount: 189 },
    { amount: 100, balanceAmount: 89 },
  ]);

  await program.request('TXN_PASSCODE_SET', { passcode: '4321' });
  await rowMenu('Party 1', 'Edit Expense');
  // The form now has unsaved changes, which must not raise a question of their own once the bill
  // is deleted.
  await fill('Description', 'A change that must not hold the form open');
  await click('Delete');
  await click('Delete', DIALOG);
  // The line break presses Enter. One of the two bills of 189 is left.
  await fill('Enter Passcode', '4321\n');
  await says('Total : Rs. 189.00');
});

test('categories and items are added, renamed and deleted on their tabs', async () => {
  await openShop();
  await open('/expenses');
  await click('Add Expense Category');
  // The shop already has this category, so the dialog stays open and the next name is entered in
  // it.
  await fill('Expense Category', 'tea\n', DIALOG);
  await says('Expense Category name already exists.', DIALOG);
  await fill('Expense Category', 'Freight', DIALOG);
  await choose('Expense Type', 'Direct Expense');
  await click('Save', DIALOG);
  await says('Freight Total : Rs. 0.00 Direct Expense');
  await rowMenu('Freight', 'Delete Category');
  await click('Delete', DIALOG);
  await arrivesAt('/expenses');
  await screen.saysNoMore('Freight');

  // Looked for among the tabs, so that the same word elsewhere is not clicked.
  await click('Items', '[role="tablist"]');
  await click('Add Expense Item');
  await fill('Item Name', 'Tape');
  await click('Save', DIALOG);
  await rowMenu('Tape', 'View/Edit');
  await fill('Item Name', 'Twine');
  await click('Save', DIALOG);
  await rowMenu('Twine', 'Delete Item');
  await click('Delete', DIALOG);
  await says('No expense items yet');
});

test("a column's filter stays while expenses are corrected, and hides no new one", async () => {
  const { program } = await openShop();
  const categoryId = (await answer(program.request('EXPENSE_CATEGORY_SAVE', { name: 'Workshop', expenseType: 2 })))
    .data!;
  // Two numbers contain a 7 and one does not, so the filter has something to keep and something to
  // hide.
  for (const refNumber of ['71', '72', '8']) {
    await answer(program.request('EXPENSE_SAVE', { date: todayYmd(), categoryId, amount: 100, refNumber }));
  }
  // Polls, because the grid is redrawn some time after the action that changes it.
  const shown = (numbers: string[]) => expect.poll(() => screen.column('refNumber')).toEqual(numbers);
  await open('/expenses?tab=all');
  await shown(['8', '72', '71']);
  // Clicked from within the page, which works without the mouse resting on the column header.
  await program.page.$eval('[data-field="refNumber"] [aria-haspopup="menu"]', (menu) => (menu as HTMLElement).click());
  await click('Filter', MENU);
  await fill('Value', '7');
  await shown(['72', '71']);
  await press('Escape');

  await rowMenu('71', 'Edit Expense');
  await fill('Total', '250');
  await press('Control+KeyS');
  await says('250.00', '[role="grid"]');
  // The corrected expense stays in its place and the filter still holds.
  await shown(['72', '71']);

  await click('Add Expense');
  await fill('Expense Category', 'Workshop');
  // The amount that is typed on belongs to no name.
  await press('Enter');
  await type('30');
  await press('Control+KeyS');
  await says('30.00', '[role="grid"]');
  // The new expense was given no number, which the filter "7" would hide. Four rows mean that the
  // filter was lifted: the three from the start and this one.
  await expect.poll(() => screen.column('refNumber')).toHaveLength(4);
});
