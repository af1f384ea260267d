/*
 * Drives the cash and bank screens through the real window and compares what they show with what
 * the core holds. Each test begins with startShop, which fills a new program with the same known
 * balances, then works the forms by keyboard and mouse. The helpers from own-program act on a
 * shared screen object, so a test handles the program itself just for requests, files and page
 * scripts. Most tests end a step with balancesAre, which also moves the window to City Bank's
 * page; the next step must navigate or carry on from there.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { fmtNumber } from '@shared/format/plain-numbers';
import { expect, test } from 'vitest';
import { screen, startProgram } from './own-program';
import { newDataFolder, type Program } from './program';
import { DIALOG, MENU } from './screen';

const { open, press, type, click, fill, choose, says, saysNoMore, shows, closed, column, row, rowMenu } = screen;

const BANKS = '/cash-bank/bank-accounts';
const CASH = '/cash-bank/cash-in-hand';
const CHEQUES = '/cash-bank/cheques';
const LOANS = '/cash-bank/loan-accounts';
const TRANSFERS = '/cash-bank/party-to-party-transfers';
/**
 * The ids of the two accounts that startShop saves, in the order it saves them. Saving another
 * account before them would shift these ids.
 */
const [CITY, RIVER] = [3, 4];
const DOT = 'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

/**
 * Polls until the column holds exactly these texts in this order, so a missing, extra or reordered
 * row fails.
 */
const lists = (field: string, ...texts: string[]) => expect.poll(() => column(field)).toEqual(texts);

/** A shop with 5,000 in the till, 1,000 in City Bank and nothing in River Bank. */
async function startShop(): Promise<Program> {
  const program = await startProgram({ route: '/' });
  const openingDate = '2024-01-01';
  await program.request('BANK_ACCOUNT_SAVE', { accountName: 'City Bank', openingBalance: 1000, openingDate });
  await program.request('BANK_ACCOUNT_SAVE', { accountName: 'River Bank', openingBalance: 0, openingDate });
  // Type 19 adds cash and type 20, used in the paging test, takes it away.
  await program.request('CASH_ADJUSTMENT_SAVE', { type: 19, amount: 5000, date: openingDate, description: 'Till' });
  return program;
}

/** The core holds these figures, and the two screens show them. */
async function balancesAre(program: Program, cash: number, city: number) {
  // A save is still running when its key press returns, so this waits for the form to close and
  // then polls the core before it reads the screens.
  await closed();
  await expect.poll(() => program.request('CASH_IN_HAND_GET')).toBe(cash);
  await expect.poll(() => program.request('BANK_ACCOUNT_GET_BY_ID', CITY)).toMatchObject({ currentBalance: city });
  await open(CASH);
  // The leading space keeps 1,000.00 from being found inside 11,000.00 or -1,000.00.
  await says(` ${fmtNumber(cash)}`, 'header');
  await open(`${BANKS}/${CITY}`);
  await says(` ${fmtNumber(city)}`, 'header');
  await row(fmtNumber(city));
}

/**
 * Does not wait for the outcome, so tests use it for refused amounts as well as for accepted ones.
 */
async function save(amountLabel: string, amount: string) {
  await fill(amountLabel, amount, DIALOG);
  await press('Control+KeyS');
}

test('a cheque is deposited, re-opened and cashed', async () => {
  const program = await startShop();
  // This payment arrives as an open cheque: its 700 counts in neither cash nor bank until the
  // cheque is deposited.
  const payment = { newPartyName: 'Ali Traders', date: '2024-03-05', amount: 700, paymentTypeId: 2 };
  await program.request('PAYMENT_RECEIVE_SAVE', payment);
  await open(CHEQUES);
  await click('Deposit');
  await says('Received From: ALI TRADERS', DIALOG);
  await choose('Deposit To', 'City Bank');
  // Dates are typed as day, month, year. 4 March is one day before the payment, so the deposit is
  // refused and the form stays open for the second date.
  await fill('Date', '04032024', DIALOG);
  await press('Control+KeyS');
  await says('before its transaction date (05/03/2024)');
  await fill('Date', '06032024', DIALOG);
  await press('Control+KeyS');
  await lists('status', 'Deposited to City Bank on 06/03/2024');
  await balancesAre(program, 5000, 1700);

  await screen.open('/');
  // Sets the address by hand, because the list offers no transfer for a cheque that is already
  // deposited. The page must explain this and lead back to the list.
  await program.page.evaluate(() => {
    location.hash = '/cash-bank/cheques/transfer?chequeId=1';
  });
  await says('This cheque is already closed.');
  await screen.arrivesAt(CHEQUES);
  await click('Re-open');
  await click('Re-open', DIALOG);
  await lists('status', 'Open');
  await balancesAre(program, 5000, 1000);

  // The cheque's number is accepted as id here and as chequeId above.
  await open(`${CHEQUES}/transfer?id=1`);
  // Cash is the destination when nothing is chosen, so saving at once puts the 700 in the till:
  // 5,000 + 700 = 5,700.
  await says('Cash', DIALOG);
  await click('Save');
  await says('Added in Cash-in-hand on');
  await balancesAre(program, 5700, 1000);
});

test('cash goes to the bank with its slip, is corrected from the cash ledger, and is deleted', async () => {
  const program = await startShop();
  const slip = join(newDataFolder(), 'slip.png');
  writeFileSync(slip, DOT, 'base64');
  await open(`${BANKS}/${CITY}`);
  await click('Deposit / Withdraw');
  await click('Cash to Bank Transfer', MENU);
  await says('Balance:', DIALOG);
  await program.pickFile('input[type="file"]', slip);
  // The picture has to be loaded into the form before the save, or the transfer could be stored
  // without it.
  await shows('img[alt="Attached image"]');
  await save('Amount', '1200.50');
  await balancesAre(program, 3799.5, 2200.5);

  await open(CASH);
  await rowMenu('Cash Deposit', 'View/Edit');
  await shows('img[alt="Attached image"]');
  // The new amount replaces the old one: 5,000 - 1,000 leaves 4,000 in the till, and the bank has
  // 1,000 + 1,000. The slip was not picked again, yet must still be stored afterwards.
  await save('Amount', '1000');
  await balancesAre(program, 4000, 2000);
  expect(await program.request('BANK_ADJUSTMENT_GET_IMAGE', 1)).toContain(DOT);

  await program.request('TXN_PASSCODE_SET', { passcode: '4321' });
  // balancesAre left the window on City Bank's page, where the same transfer has another label
  // than in the cash ledger.
  await rowMenu('Cash deposited', 'Delete');
  await says('The bank balance changes back by that amount.');
  await press('Enter');
  await fill('Enter Passcode', '4321\n');
  await balancesAre(program, 5000, 1000);
});

test('a transfer between banks is edited from the receiving bank and keeps its direction', async () => {
  const program = await startShop();
  await open(BANKS);
  await rowMenu('City Bank', 'Transfer Money');
  // No receiving account is chosen yet, so this save must be refused and the amount kept for the
  // next try.
  await save('Amount', '300');
  await says('Account name can not be left empty.');
  await choose('To', 'River Bank', DIALOG);
  // Saves and leaves the form open for another transfer, hence the Cancel after the balances
  // behind it have changed.
  await click('Save & New');
  await lists('currentBalance', '700.00', '300.00');
  await click('Cancel');

  await open(`/cash-bank/account-adjustment?accountId=${RIVER}`);
  await rowMenu('From: City Bank', 'Edit Adjustment');
  // Seen from River Bank the money comes in, but saving must still take it out of City Bank: 1,000
  // - 250 = 750. A reversed transfer would give 1,250.
  await save('Amount', '250');
  await closed();
  await choose('Account', 'Cash in hand');
  await lists('typeLabel', 'Add Cash (+)');
  await choose('Adjustment type', 'Reduce Cash (-)');
  await press('Tab');
  await type('40');
  await press('Control+KeyS');
  await lists('typeLabel', 'Reduce Cash (-)', 'Add Cash (+)');
  // Without the opening 5,000 just the reduction of 40 is left, so cash may go below zero.
  await rowMenu('Till', 'Delete Adjustment');
  await click('Delete', DIALOG);
  await says('Adjustment deleted');
  await balancesAre(program, -40, 750);
});

test('Tab leads from the kind of a correction to its amount', async () => {
  const program = await startShop();
  await program.request('ITEMS_SAVE', { itemName: 'Plank', stockQuantity: 9 }, null, null, []);
  // An empty button name means that the form is already on the page. The two cash forms each take
  // 7 from 5,000, leaving 4,986, and the stock form takes 7 from 9, leaving 2.
  for (const [route, button, kind, option] of [
    [CASH, 'Adjust Cash', 'Adjustment', 'Reduce Cash'],
    ['/cash-bank/account-adjustment', '', 'Adjustment type', 'Reduce Cash (-)'],
    ['/items/1', 'Adjust Stock', 'Adjustment Type', 'Reduce Stock'],
  ] as const) {
    await open(route);
    if (button) await click(button);
    await choose(kind, option);
    // Tab is pressed once the list of options is gone, so that it moves on from the field and the
    // 7 lands in the amount.
    await closed('[role="listbox"]');
    await press('Tab');
    await type('7');
    await press('Control+KeyS');
    await closed();
  }
  await expect.poll(() => program.inFile('SELECT item_stock_quantity FROM kb_items')).toBe(2);
  expect(await program.request('CASH_IN_HAND_GET')).toBe(4986);
});

test('the cash ledger is paged, sorted and searched by the core', async () => {
  const program = await startShop();
  // These 101 rows, the till's opening entry and the 7 added below make 103. A page holds 100, so
  // the second one shows rows 101–103, with the older opening entry among them.
  for (let amount = 1; amount <= 101; amount++) {
    await program.request('CASH_ADJUSTMENT_SAVE', { type: 20, amount, date: '2024-02-01' });
  }
  await program.page.evaluate((route) => {
    location.hash = route;
  }, `${CASH}?adjust=1`);
  await fill('Enter Amount', '7');
  // Saves the entry and starts the next one, with an empty amount that has the focus.
  await press('Control+KeyN');
  await says('of 103');
  await shows(`${DIALOG} input[value=""]:focus`);
  await press('Escape');
  expect(await screen.address()).toBe(CASH);

  await click('Go to next page');
  await says('101–103');
  await row('Till');
  await open('/items');
  // Going back must restore the page of the ledger that was left, not the first one.
  await press('Alt+ArrowLeft');
  await says('101–103');
  await row('Till');
  // Sorting returns to the first page and covers all 103 rows, so the largest reduction leads.
  await click('Amount');
  await says('1–100');
  await expect.poll(async () => (await column('amount'))[0]).toMatch(/-101\.00$/);
  await fill('Search type, name, date, amount or description', 'till');
  await lists('description', 'Till');
  await rowMenu('Till', 'View/Edit');
  await save('Enter Amount', '6000');
  // 6,000 + 7 - 5,151, the sum of 1 to 101, is 856.
  await balancesAre(program, 856, 1000);
});

test('a bank account takes over the invoices after a question, and is deleted', async () => {
  const program = await startShop();
  const printed = { accountName: 'City Bank', accountNumber: '11', openingBalance: 1000, printOnInvoices: true };
  await program.request('BANK_ACCOUNT_UPDATE', CITY, printed);
  await open(`${BANKS}/new`);
  await fill('Account Display Name', 'Hill Bank');
  await fill('Opening Balance', '-20');
  await click('Print this bank account details on invoices');
  await says('City Bank (11) is printed on your invoices now. Print Hill Bank instead?');
  await click('Yes, print this one');
  await click('Save');
  await says('Account Number Cannot Be Empty');
  await fill('Account Number', '22');
  await press('Control+KeyS');
  // The column gives a cell's whole text, so the printing badge follows the name without a space.
  // City Bank has lost its badge, as one account at a time is printed.
  await lists('accountName', 'City Bank', 'Hill BankInvoice Printing', 'River Bank');
  await lists('currentBalance', '1,000.00', '-20.00', '0.00');

  await rowMenu('Hill Bank', 'Edit Account');
  await shows('input[type="checkbox"]:checked');
  await click('Delete');
  await click('Delete Account', DIALOG);
  await lists('accountName', 'City Bank', 'River Bank');
});

test('a loan is taken; an instalment is paid, changed and deleted', async () => {
  const program = await startShop();
  await open(LOANS);
  await click('New Loan Account', 'header');
  await fill('Account Name', 'Van');
  await choose('Loan received In', 'City Bank');
  await save('Current Balance', '9000');
  await lists('currentBalance', '9,000.00');
  await click('Van');
  await click('Make Payment');
  await fill('Interest Amount', '200');
  // One more than the 9,000 owed is refused. The interest of 200 stays in the form and is paid
  // with the next save, so cash falls by 1,200.
  await save('Principal Amount', '9001');
  await says('Principal amount cannot exceed outstanding balance.');
  await save('Principal Amount', '1000');
  await lists('balance', '8,000.00', '9,000.00');
  await balancesAre(program, 3800, 10_000);

  await open(`${LOANS}/1`);
  await rowMenu('EMI Paid', 'View/Edit');
  await choose('Paid from', '+ Add Bank A/C');
  await shows(`${DIALOG} input[required]:focus`);
  // Enter saves the new account from within the payment form, which stays open and shows it.
  await type('Hill Bank\n');
  await says('Hill Bank', DIALOG);
  await choose('Paid from', 'City Bank');
  // Just 8,000 is still owed, but the instalment's own 1,000 counts as free again while it is
  // edited, so 9,000 fits. Cash gets its 1,200 back and City Bank pays 9,200 out of 10,000.
  await save('Principal Amount', '9000');
  await lists('balance', '0.00', '9,000.00');
  await saysNoMore('Make Payment');
  await balancesAre(program, 5000, 800);

  await open(`${LOANS}/1`);
  await rowMenu('EMI Paid', 'Delete');
  await says('City Bank goes up by Rs. 9,200.00.', DIALOG);
  await click('Delete', DIALOG);
  await lists('balance', '9,000.00');
  await click('Back to Loan Accounts');
  await click('Delete');
  await says('City Bank goes down by Rs. 9,000.00.', DIALOG);
  await click('Delete', DIALOG);
  await says('No loan accounts yet');
  await balancesAre(program, 5000, 1000);
});

test('one party settles for another; the transfer is turned round and deleted', async () => {
  const program = await startShop();
  // The party who pays goes down by the amount and the one who receives goes up. Swapping them
  // therefore flips both signs.
  const partiesOwe = (ali: number, bano: number) =>
    expect
      .poll(() => program.request('PARTIES_GET_LIST'))
      .toMatchObject([
        { name: 'Ali', amount: ali },
        { name: 'Bano', amount: bano },
      ]);
  await open(TRANSFERS);
  await click('New Transfer', 'header');
  await fill('Received From (party who pays)', 'Ali');
  // Names are compared without regard to case, so this is the same party.
  await fill('Paid To (party who receives)', 'ALI');
  await save('Amount', '450');
  await says('Both parties cannot be same');
  await fill('Paid To (party who receives)', 'Bano');
  await press('Control+KeyS');
  await lists('amount', '450.00');
  await partiesOwe(-450, 450);

  await rowMenu('Bano', 'Edit Transfer');
  await click('Swap the two parties');
  await save('Amount', '400');
  await lists('fromNameText', 'Bano');
  await partiesOwe(400, -400);

  await rowMenu('Bano', 'Delete Transfer');
  await click('Yes');
  await says('No transfers recorded');
  await partiesOwe(0, 0);
  // The parties settle between themselves, so neither the till nor the bank has moved.
  await balancesAre(program, 5000, 1000);
});
