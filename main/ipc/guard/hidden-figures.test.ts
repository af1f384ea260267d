import { saveParty } from '@main/repositories/parties/party-records';
import { documentOf, lineOf } from '@main/testing/documents';
import { ownDataFolder, startFakeDesktop } from '@main/testing/fake-desktop';
import { ask, openCompanyForTests, signInAs } from '@main/testing/open-company';
import { PRIMARY_ADMIN_ROLE_ID, SALESMAN_ROLE_ID, SECONDARY_ADMIN_ROLE_ID } from '@shared/permissions/rights';
import { beforeAll, expect, it } from 'vitest';
import { registerIpcHandlers } from '../register';
import { IPC_PERMISSION_POLICY } from './access-policy';

ownDataFolder();
startFakeDesktop();
beforeAll(registerIpcHandlers);
const company = openCompanyForTests();

/** Whatever reads the company's figures. */
const READS = Object.keys(IPC_PERMISSION_POLICY).filter((name) => /GET|SEARCH|VERIFY$|:get|CANDIDATES/.test(name));

/** The reports, the totals on Home, the payment reminders, and the ledgers of cash and banks. */
const RIGHT_OF_ITS_OWN =
  /^(REPORT_.*|GET_(RECEIVABLE|PAYABLE)_AMOUNT|PAYMENT_REMINDER_GET_LIST|CASH_IN_HAND_GET_TXNS|BANK_TRANSACTIONS_GET_LIST)$/;

/** Which requests tell one of these amounts, whatever they are asked. */
async function tellers(amounts: readonly number[], questions: readonly unknown[][]): Promise<string[]> {
  const found = new Set<string>();
  for (const name of READS)
    for (const args of questions) {
      const answer = JSON.stringify(await ask(name as never, ...(args as never)).catch(String)) ?? '';
      const told = answer.replaceAll(',"', ';"').replaceAll(/(?<=\d),(?=\d{3})/g, '');
      if (amounts.some((amount) => new RegExp(`(?<!\\d)${amount}(?!\\d)`).test(told))) found.add(name);
    }
  return [...found];
}

it('a salesman is sent neither what a party owes nor what an item costs, whatever he asks', async () => {
  const [owed, cost] = [98_765, 87_654];
  const { nameId } = saveParty(company(), { name: 'Ali', openingBalance: owed });
  await ask('ITEMS_SAVE', { itemName: 'Alarm', purchasePricePerUnit: cost, stockQuantity: 1 }, null, null, []);
  const links = [1, 3, 21].map((txnType) => [{ nameId, partyId: nameId, itemId: 1, txnType }]);
  const questions = [[], [nameId], [{}], ...links, ['al'], [1]];
  signInAs(company(), SALESMAN_ROLE_ID);
  expect(await tellers([owed, cost], questions)).toEqual([]);
  signInAs(company(), PRIMARY_ADMIN_ROLE_ID);
  expect(await tellers([owed], questions)).toEqual(
    expect.arrayContaining(['PARTIES_GET_LIST', 'SEARCH_GLOBAL', 'TXN_LINK_CANDIDATES']),
  );
  expect(await tellers([cost], questions)).toContain('ITEMS_GET_LIST');
});

it.each([
  ['ITEM_PURCHASE_PRICE', [87_654, 175_308], 'REPORT_STOCK_SUMMARY_GET'],
  ['PARTY_BALANCE', [99_966, 64_643], 'REPORT_PARTY_GET'],
  ['PARTY_OPENING_BALANCE', [98_765], 'REPORT_PARTY_STATEMENT_GET'],
  ['PURCHASE', [76_543, 77_543], 'REPORT_SALE_PURCHASE_BY_PARTY_GET'],
  ['SALE', [1111, 3211], 'REPORT_CUSTOM_GET'],
  ['EXPENSES', [54_321], 'REPORT_CASHFLOW_GET'],
  ['PAYMENT_IN', [4321], 'CASH_IN_HAND_GET_TXNS'],
  ['LOAN_ACCOUNTS', [32_100], 'REPORT_DAYBOOK_GET'],
] as const)(
  'without the right to view %s, only what has a right of its own still tells %j',
  async (resource, amounts, usualTeller) => {
    const date = '2024-05-10';
    const { nameId: ali } = saveParty(company(), { name: 'Ali', openingBalance: 98_765 });
    const { nameId: bina } = saveParty(company(), { name: 'Bina' });
    const { nameId: carl } = saveParty(company(), { name: 'Carl', openingBalance: 10 });
    await ask('ITEMS_SAVE', { itemName: 'Alarm', purchasePricePerUnit: 87_654, stockQuantity: 2 }, null, null, []);
    await ask('ITEMS_SAVE', { itemName: 'Bell' }, null, null, []);
    const bill = (nameId: number | undefined, price: number, cashAmount: number, ac1Amount = 0) =>
      documentOf(nameId!, [lineOf(2, 1, price)], {
        date,
        cashAmount,
        balanceAmount: price + ac1Amount - cashAmount,
        ac1Amount,
      });
    await ask('PURCHASE_SAVE', bill(bina, 76_500, 12_000, 43));
    await ask('PURCHASE_SAVE', bill(bina, 1000, 900));
    await ask('PURCHASE_SAVE', bill(carl, 500, 500));
    await ask('SALE_SAVE', bill(ali, 1100, 0, 11));
    await ask('SALE_SAVE', bill(ali, 2100, 2000));
    await ask('SALE_SAVE', bill(carl, 300, 300));
    await ask('PAYMENT_RECEIVE_SAVE', { nameId: carl!, date, amount: 4321 });
    await ask('PAYMENT_RECEIVE_SAVE', { nameId: ali!, date, amount: 10 });
    await ask('FIRM_SAVE', { firmName: 'Shop' });
    await ask('EXPENSE_CATEGORY_SAVE', { name: 'Rent', expenseType: 1 });
    const [rent] = await ask('EXPENSE_CATEGORY_GET_LIST');
    for (const amount of [54_321, 100])
      await ask('EXPENSE_SAVE', { categoryId: rent!.nameId, date, amount, balanceAmount: 0, lines: [] });
    const loan = { openingBalance: 32_100, openingBalanceDate: date, loanReceivedIn: 1 };
    await ask('LOAN_ACCOUNT_SAVE', { accountName: 'Van', ...loan });

    signInAs(company(), SECONDARY_ADMIN_ROLE_ID);
    const filters = { nameId: ali, partyId: ali, itemId: 1, txnType: 1, bankId: 1, loanAccountId: 1 };
    const questions = [
      ...[
        [],
        [1],
        [2],
        ['al'],
        [ali],
        [bina],
        [carl],
        [{}],
        [filters],
        [{ ...filters, nameId: bina, partyId: bina, txnType: 2 }],
      ],
      ...[{ nameId: bina }, { nameId: ali }, { itemId: 2 }, { itemId: 1, day: date }, { itemId: 2, day: date }].map(
        (one) => [one],
      ),
    ];
    expect(await tellers(amounts, questions)).toContain(usualTeller);
    company().run(
      `UPDATE urp_permissions SET permission_view = 0 WHERE permission_role_id = ?
       AND permission_resource_id = (SELECT resource_id FROM urp_resources WHERE resource_name = ?)`,
      SECONDARY_ADMIN_ROLE_ID,
      resource,
    );
    const left = await tellers(amounts, questions);
    expect(left).toContain(usualTeller);
    expect(left.filter((name) => !RIGHT_OF_ITS_OWN.test(name))).toEqual([]);
  },
);

it('a report asks for no right but its own', async () => {
  signInAs(company(), SECONDARY_ADMIN_ROLE_ID);
  company().run(`UPDATE urp_permissions SET permission_view = 0 WHERE permission_resource_id NOT IN (
    SELECT resource_id FROM urp_resources WHERE resource_category = 'Reports')`);
  const refused: string[] = [];
  for (const name of READS.filter((name) => name.startsWith('REPORT_')))
    if (JSON.stringify(await ask(name as never, ...([{}] as never)))?.includes('PERMISSION_DENIED')) refused.push(name);
  expect(refused).toEqual([]);
});

it('a right that is taken away takes the figures along that are shown beside others', async () => {
  const { nameId } = saveParty(company(), { name: 'Ali' });
  const date = '2024-05-10';
  await ask('ITEMS_SAVE', { itemName: 'Alarm' }, null, null, []);
  await ask('SALE_SAVE', documentOf(nameId, [lineOf(1, 1, 500)], { date }));
  await ask('PURCHASE_SAVE', documentOf(nameId, [lineOf(1, 1, 300)], { date }));
  signInAs(company(), SECONDARY_ADMIN_ROLE_ID);
  const told = async () => ({
    history: (await ask('GET_ITEM_TRANSACTIONS', 1)).map(({ amount }) => amount),
    months: (await ask('GET_SALE_DETAILS')).graphData,
  });
  const month = 'May 2024';
  expect(await told()).toEqual({ history: [300, 500], months: [{ month, sales: 500, purchases: 300, expenses: 0 }] });

  company().run(
    `UPDATE urp_permissions SET permission_view = 0 WHERE permission_role_id = ? AND permission_resource_id IN (
       SELECT resource_id FROM urp_resources WHERE resource_name IN ('SALE', 'PURCHASE_CARD', 'EXPENSE_CARD'))`,
    SECONDARY_ADMIN_ROLE_ID,
  );
  expect(await told()).toEqual({ history: [300], months: [{ month, sales: 500 }] });
});
