/*
 * Checks that the screens offer each user what the core lets him do, and nothing that it would
 * refuse. The tests start as the owner, who prepares data and rights, and most then log in as a
 * salesman; requests sent after that run under his role. As the page doesn't learn of this by
 * itself, it is reloaded before it is looked at. Two sources tell the result: the names of the
 * controls that `usable` finds, and the program's output, where a refused request leaves a line
 * with "denied".
 */
import { documentOf, lineOf } from '@main/testing/documents';
import { expect, test } from 'vitest';
import { answer } from './invoice-shop';
import { screen, startProgram } from './own-program';
import type { Program } from './program';
import { DIALOG, MENU } from './screen';

const COMPANY = { parties: 2, items: 2, documents: 4, lines: 8, openingStock: 10 };

/** Runs in the page. The names of the controls in the screen and its header that can be used. */
const usable = () =>
  [...document.querySelectorAll<HTMLInputElement>('main :is(button, input), header button')]
    .filter((control) => !control.disabled && control.checkVisibility({ checkVisibilityCSS: true }))
    .map((control) => control.ariaLabel || control.labels?.[0]?.textContent || control.textContent);

/**
 * Users are switched on first, then the first administrator is made. No login follows: the new
 * owner is in right away, and the callers go on with requests that need his rights.
 */
async function startAsOwner(): Promise<Program> {
  const program = await startProgram({ route: '/shortcuts', company: COMPANY });
  await program.request('URP_TOGGLE', true);
  await program.request('URP_FIRST_ADMIN_CREATE', 'Owner', 'first');
  return program;
}

/**
 * Sam has to be saved while the owner is still in. He is the second user after the owner, hence
 * the 2 in the login. The page isn't reloaded here, so callers do that once their data is ready.
 */
async function startAsSalesman(): Promise<Program> {
  const program = await startAsOwner();
  await program.request('URP_USER_SAVE', { userName: 'Sam', passcode: '2222', userRoleId: 3 });
  await program.request('URP_LOGIN', 2, '2222');
  return program;
}

test('a salesman is offered what his role may do, and nothing that the core would refuse', async () => {
  const program = await startAsSalesman();
  const [party] = (await program.request('PARTIES_GET_LIST')) as { id: number }[];
  // Stored after the login, so the payment and the sale below are the salesman's own. Even these
  // he may not edit, as the cases show.
  const saved = await program.request('PAYMENT_RECEIVE_SAVE', {
    nameId: party!.id,
    date: '2025-01-05',
    amount: 50,
  } as never);
  const { txnId } = saved as { txnId: number };
  const sale = await answer(program.request('SALE_SAVE', documentOf(party!.id, [lineOf(1, 1, 100)])));
  await program.reload();
  await screen.shows('nav');

  // `offered` must be among the usable controls, while none of `kept` may be. Adding and editing
  // are separate rights: the form for a new payment has "Save", but the same form for a stored one
  // hasn't.
  const cases: [address: string, offered: string[], kept: string[]][] = [
    ['/payments/receive', ['New Payment In'], []],
    [`/payments/receive/${txnId}`, ['Print', 'Link Payment'], ['Edit']],
    ['/payments/receive/new', ['Save', 'Save & New'], []],
    [`/transactions/${sale.txnId}/preview`, ['Print'], ['Edit']],
    [`/sale/invoices/${sale.txnId}/edit`, ['Print'], ['Edit', 'Save']],
    [`/payments/receive/${txnId}/edit`, ['Cancel'], ['Save', 'Save & New']],
    ['/payments/make/new', ['Cancel'], ['Save', 'Save & New']],
    ['/parties/new', ['Save'], []],
    [`/parties/${party!.id}?tab=statement`, ['Outstanding'], ['Statement & Ledger', 'Open Party Statement report']],
    ['/items/new', ['Save'], []],
    ['/items/1/edit', ['Save'], []],
    ['/print-center', ['Refresh'], []],
    ['/settings/print/thermal', ['Use Text Styling (Bold)'], []],
    ['/settings/firms', [], ['Multi Firm', 'Add Firm']],
    ['/settings/parties', [], ['Party Grouping']],
  ];
  for (const [address, offered, kept] of cases) {
    // The output grows through the whole test. The count taken before opening a screen cuts off
    // the older refusals, so a failure names the address that caused it.
    const refusals = () => program.output.match(/IPC .* denied/g) ?? [];
    const before = refusals().length;
    await screen.open(address);
    await expect
      .poll(() => program.page.evaluate(usable), { message: address })
      .toEqual(expect.arrayContaining(offered));
    // Read again after the poll, when the offered controls are there, so the forbidden ones are
    // looked for in a screen that has been drawn.
    const names = await program.page.evaluate(usable);
    expect(
      names.filter((name) => kept.includes(name ?? '')),
      address,
    ).toEqual([]);
    expect(refusals().slice(before), address).toEqual([]);
  }
});

test('a salesman who is kept from the parties still sells', async () => {
  const program = await startAsOwner();
  // The name is taken while the owner is in, because the salesman loses the right to see parties
  // in the next step.
  const [party] = await answer(program.request('PARTIES_GET_LIST'));
  program.inFile(`UPDATE urp_permissions SET permission_view = 0, permission_add = 0 WHERE permission_role_id = 3
    AND permission_resource_id = (SELECT resource_id FROM urp_resources WHERE resource_name = 'PARTY')`);
  await program.request('URP_USER_SAVE', { userName: 'Sam', passcode: '2222', userRoleId: 3 });
  await program.request('URP_LOGIN', 2, '2222');
  await program.reload();
  await screen.shows('nav');

  // The empty name stands for a cash sale. In the second round a name is typed that the salesman
  // isn't allowed to look up.
  for (const customer of ['', party!.name!]) {
    await screen.open('/sale/invoices/new');
    if (customer) {
      await screen.click('Customer (Optional)');
      await screen.type(customer);
      await screen.press('Tab');
    } else await screen.click('Cash sale');
    await screen.click('Search item by name or code...');
    await screen.type('Item 1');
    await screen.press('Enter');
    await screen.shows('[data-cell="quantity"]:focus');
    await screen.press('Control+KeyS');
    await screen.says('Sale saved');
    // The message of the first sale has to go, or it would be taken for the success of the second.
    await screen.closeToast();
    await screen.saysNoMore('Sale saved');
  }
  expect(program.output).not.toMatch(/IPC .* denied/);
});

test('a salesman with the right to the statement reads what his customer owes, and locks the program', async () => {
  const program = await startAsOwner();
  const [party] = await answer(program.request('PARTIES_GET_LIST'));
  // The opening balance is set by the owner. It is an amount that is easy to find in the text,
  // first where it must be missing and then where it must appear.
  await program.page.evaluate((id) => window.borvik.parties.update(id, { openingBalance: 7654 }), party!.id);
  await program.request('APP_LOCK_SET', { passcode: '4444' });
  await program.request('APP_LOCK_SWITCHES_SET', { enabled: true });
  program.inFile(`UPDATE urp_permissions SET permission_view = 1 WHERE permission_role_id = 3
    AND permission_resource_id = (SELECT resource_id FROM urp_resources WHERE resource_name = 'PARTY_STATEMENT')`);
  await program.request('URP_USER_SAVE', { userName: 'Sam', passcode: '2222', userRoleId: 3 });
  await program.request('URP_LOGIN', 2, '2222');
  await program.reload();
  await screen.shows('nav');

  await screen.open('/parties');
  // The name shows that the list has loaded. Only then does the missing amount mean that it is
  // withheld.
  await screen.says(party!.name!, 'main');
  await screen.saysNoMore('7,654', 'main');
  await screen.rowMenu(party!.name!, 'View Statement');
  await screen.says('7,654', 'main');
  await screen.click('Open Party Statement report', 'main');
  await screen.arrivesAt(`/reports/party-statement?nameId=${party!.id}`);
  await screen.says('7,654', 'main');

  await screen.click('More actions menu');
  await screen.click('Lock app');
  await screen.shows('input[type="password"]:focus');
  // The lock has its own passcode, set above by the owner. It isn't the one that Sam logs in with.
  await screen.type('4444\n');
  await screen.saysNoMore('Borvik is locked');
  expect(program.output).not.toMatch(/IPC .* denied/);
});

test('the menus of a salesman hold only what he may do', async () => {
  const program = await startAsSalesman();
  const [party] = await answer(program.request('PARTIES_GET_LIST'));
  await answer(program.request('SALE_SAVE', documentOf(party!.id, [lineOf(1, 1, 100)], { refNumber: '77' })));
  await program.reload();
  await screen.shows('nav');
  await screen.saysNoMore('Backup', 'nav');
  await screen.click('Utilities', 'nav');
  // This entry belongs to the opened group, so once it is there, the missing ones are really left
  // out and not just folded away.
  await screen.says('Verify My Data', 'nav');
  for (const refused of ['Purchase Bills', 'Import', 'Close Financial Year', 'Diagnostics'])
    await screen.saysNoMore(refused, 'nav');

  await screen.open('/sale/invoices?period=all');
  await screen.shows('[role="row"][data-id] [aria-haspopup="menu"]');
  await program.page.click('[role="row"][data-id] [aria-haspopup="menu"]');
  // The allowed entries are waited for first, so the check for the refused ones looks into a menu
  // that is open.
  await screen.says('Preview Invoice', MENU);
  await screen.says('Duplicate Invoice', MENU);
  for (const refused of ['Edit Invoice', 'Delete Invoice']) await screen.saysNoMore(refused, MENU);
  await screen.press('Escape');

  await screen.open('/settings/general');
  await screen.says('Firms', 'nav');
  for (const refused of ['Users', 'Activity log', 'Numbering']) await screen.saysNoMore(refused, 'nav');

  await screen.open('/switch-company');
  await screen.shows('[aria-label="Open Company File"]');
  await screen.closed('[aria-label="Restore Backup"]');
  await screen.saysNoMore('New Company');
});

test('a keeper of the stock who may not see purchase prices is asked for one, and none of the old is lost', async () => {
  const program = await startAsSalesman();
  // Gives the role the right to see and add purchases, but leaves the right to purchase prices as
  // it is.
  program.inFile(`UPDATE urp_permissions SET permission_view = 1, permission_add = 1 WHERE permission_role_id = 3
    AND permission_resource_id = (SELECT resource_id FROM urp_resources WHERE resource_name = 'PURCHASE')`);
  const cost = () => program.inFile("SELECT item_purchase_unit_price FROM kb_items WHERE item_name = 'Item 1'");
  const before = cost();
  // With a price of 0 there would be nothing to hide, and the empty field below would prove
  // nothing.
  expect(before).toBeGreaterThan(0);
  await program.reload();
  await screen.shows('nav');

  await screen.open('/purchase/bills/new');
  await screen.shows('main input:focus');
  await screen.type('Party 1');
  await screen.press('Tab');
  await screen.click('Search item by name or code...');
  await screen.type('Item 1');
  await screen.press('Enter');
  await screen.shows('[data-cell="quantity"]:focus');
  // The field has to stay empty. The old price would tell him what he may not see, and a 0 could
  // be saved by mistake.
  expect(await screen.fieldValue('Price/Unit')).toBe('');
  await screen.press('Control+KeyS');
  await screen.says('A line has no price yet.');
  await screen.shows('[data-cell="rate"]:focus');
  await screen.type('12');
  await screen.press('Control+KeyS');
  await screen.says('Purchase saved');
  // `inFile` gives a single value here, so the order puts the newest line first.
  expect(program.inFile('SELECT priceperunit FROM kb_lineitems ORDER BY lineitem_id DESC')).toBe(12);
  // The purchase at 12 must not overwrite the item's own purchase price, which this user never
  // saw.
  expect(cost()).toBe(before);
});

test('what a salesman collects settles the bill that somebody else wrote', async () => {
  const program = await startAsOwner();
  const [party] = await answer(program.request('PARTIES_GET_LIST'));
  // Written by the owner, so the bill isn't among the salesman's own documents when he collects
  // the money.
  const { txnId } = await answer(
    program.request('SALE_SAVE', documentOf(party!.id, [lineOf(1, 1, 700)], { refNumber: '77', date: '2020-01-01' })),
  );
  await program.request('URP_USER_SAVE', { userName: 'Sam', passcode: '2222', userRoleId: 3 });
  await program.request('URP_LOGIN', 2, '2222');
  await program.reload();
  await screen.shows('nav');
  await screen.open(`/payments/receive/new?partyId=${party!.id}`);
  await screen.fill('Amount (Rs.)', '500');
  await screen.press('Control+KeyS');
  await screen.says('700.00', DIALOG);
  await screen.fill('Allocated Amount for 77', '500', DIALOG);
  await screen.press('Control+KeyS');
  await screen.closed();
  // Of the 700 on the bill, 500 were allocated, which leaves 200. The bill itself has to change,
  // not only the new payment.
  expect(program.inFile(`SELECT txn_current_balance FROM kb_transactions WHERE txn_id = ${txnId}`)).toBe(200);
});

test('the owner is offered no prefix, extra charge or message that the core would refuse', async () => {
  const program = await startAsOwner();
  await program.reload();
  await screen.shows('nav');
  // Waits until the screen has settled before it lists the controls, so one that appears late
  // isn't missed.
  const offered = async (address: string) => {
    await screen.open(address);
    await screen.settled();
    return program.page.evaluate(usable);
  };
  // The poll opens the address again until a control that belongs there is usable. The check after
  // it would also pass on an empty screen, so it needs this proof first.
  await expect.poll(() => offered('/settings/taxes')).toContain('Add Tax Rate');
  expect(await offered('/settings/taxes')).not.toContain('Add extra charge');
  await expect.poll(() => offered('/settings/numbering')).toContain('Enable Automatic Invoice Numbering');
  // On a list `toContain` compares whole names, so only a button called exactly "Add" would fail
  // here, not a longer name that begins with it.
  expect(await offered('/settings/numbering')).not.toContain('Add');
  await expect.poll(() => offered('/parties/payment-reminder')).toContain('Set Reminder');
  expect(await offered('/parties/payment-reminder')).not.toContain('WhatsApp');
});
