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
const READS = Object.keys(IPC_PERMISSION_POLICY).filter((name) => /GET|SEARCH|VERIFY$|:get/.test(name));

it('a salesman is sent neither what a party owes nor what an item costs, whatever he asks', async () => {
  const figures = { balance: 98_765, cost: 87_654 };
  const { nameId } = saveParty(company(), { name: 'Ali', openingBalance: figures.balance });
  await ask('ITEMS_SAVE', { itemName: 'Alarm', purchasePricePerUnit: figures.cost, stockQuantity: 1 }, null, null, []);
  const told = async (roleId: number) => {
    signInAs(company(), roleId);
    const found: string[] = [];
    for (const name of READS)
      for (const args of [[], [nameId], [{}], [{ nameId, partyId: nameId, itemId: 1, txnType: 1 }], ['al'], [1]]) {
        const answer = JSON.stringify(await ask(name as never, ...(args as never)).catch(String)) ?? '';
        for (const [figure, amount] of Object.entries(figures))
          if (answer.replaceAll(',', '').includes(String(amount))) found.push(`${name}: ${figure}`);
      }
    return [...new Set(found)];
  };
  expect(await told(SALESMAN_ROLE_ID)).toEqual([]);
  expect(await told(PRIMARY_ADMIN_ROLE_ID)).toEqual(
    expect.arrayContaining(['PARTIES_GET_LIST: balance', 'SEARCH_GLOBAL: balance', 'ITEMS_GET_LIST: cost']),
  );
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
