import {
  ALI,
  BINA,
  COMMISSION,
  FAILS,
  IDLE,
  openLegacyCompanyForTests,
  RENT,
  rows,
  testMembers,
} from '@main/testing/legacy-company';
import { expect, it } from 'vitest';
import { PartiesRepository, partyDeleteBlocked, partyNameHeldByOther, partyNameTaken } from './parties';

const company = openLegacyCompanyForTests();

const of = (nameId: number, columns: string) => `SELECT ${columns} FROM kb_names WHERE name_id = ${nameId}`;
const BALANCES = `SELECT amount FROM kb_names WHERE name_id IN (${ALI}, ${BINA}) ORDER BY name_id`;
const GROUPS = 'SELECT party_group_name FROM kb_party_groups ORDER BY party_group_id';

// biome-ignore format: a case in a line
testMembers(company, PartiesRepository, [
  ['fixNameBalanceForParty', [ALI], 1],
  ['getExpectedNameBalance', [ALI], 150],
  ['fetchAllNameRecords', [], rows('fullName', 'Ali', 'bina', 'Idle')],
  ['getPartyBalanceAmountById', [BINA], -130],
  ['getPartyBalanceAmountById', [999], 0],
  ['getOpeningBalanceTransactionOnNameId', [ALI], { txn_id: 1 }],
  ['getOpeningBalanceTransactionOnNameId', [BINA], undefined],
  ['canDeleteParty', [ALI], false],
  ['canDeleteParty', [IDLE], true],
  ['getLatestTransactionIdForParty', [ALI], 8],
  ['getLatestTransactionIdForParty', [IDLE], 0],
  ['getTransactionOnName', [BINA], rows('txn_id', 2, 9, 10)],
  ['getPartyCount', [], 9],
  ['getPartyDataToSendToBackend', [], { length: 9 }],
  ['getURPUserByName', ['Owner'], { user_id: 1 }],
  ['createNameRecord', [{ name: "O'Neil", phone: '1', openingBalance: -70, categoryId: 2 }], 0, of(106, 'full_name, phone_number, amount, name_group_id'), ["O'Neil", '1', -70, 2]],
  ['createNameRecord', [{ name: 'Fuel', type: 2, openingBalance: 5 }], 0, of(106, 'name_type, amount'), [2, 0]],
  ['createNameRecord', [{ name: 'Ali' }], 1, FAILS],
  ['updateNameRecord', [{ id: ALI, name: 'Aly', gstin: 'G', openingBalance: 10 }], 0, of(ALI, 'full_name, name_gstin_number, amount'), ['Aly', 'G', 60]],
  ['updateNameRecord', [{ id: RENT, name: 'Lease' }], 0, of(RENT, 'full_name, name_type'), ['Lease', 2]],
  ['updateNameBalanceByNameId', [ALI, -20], 0, BALANCES, [-20, -130]],
  ['updateNameBalanceByNameId', [BINA, -130], 0, 'SELECT count(*) FROM kb_transactions', [10]],
  ['updateNameBalanceByNameId', [RENT, 5], 1, FAILS],
  ['updatePartyGroupId', [ALI, 2], 0, of(ALI, 'name_group_id'), [2]],
  ['updatePartyGroupId', [ALI, 99], 1, FAILS],
  ['updatePartyPhoneNumber', [ALI, '42'], 0, of(ALI, 'phone_number'), ['42']],
  ['deleteNameRecord', [IDLE], 0, of(IDLE, '1'), []],
  ['deleteNameRecord', [1], 0, of(1, '1'), []],
  ['deleteNameRecord', [ALI], 1, FAILS],
  ['deleteTransactionsForName', [ALI], 0, BALANCES, [0, -160]],
  ['deleteTransactionsForName', [COMMISSION], 1, FAILS],
  ['deletePartyToPartyTransactionRecord', [9], 0, BALANCES, [180, -160]],
  ['deleteFTSTxnForNameRecord', [ALI], 0, 'SELECT 1 FROM kb_fts_vtable', []],
  ['createPartyGroupRecord', [{ name: 'New' }], 0, GROUPS, ['General', 'dealers', 'Empty', 'New']],
  ['editPartyGroupRecord', [{ id: 2, name: 'Agents' }], 0, GROUPS, ['General', 'Agents', 'Empty']],
  ['editPartyGroupRecord', [{ id: 99, name: 'Agents' }], 1, FAILS],
  ['canDeletePartyGroup', [2], false],
  ['deletePartyGroup', [3], 0, GROUPS, ['General', 'dealers']],
  ['getTransactionsForPartyStatement', [ALI], []],
]);

it('repairs every balance at once', async () => {
  company().run('UPDATE kb_names SET amount = 1');
  expect(await PartiesRepository.fixNameBalances()).toBe(1);
  expect(company().values(BALANCES).flat()).toEqual([150, -130]);
});

it('keeps a tax group for as long as something uses it', async () => {
  const [[rateId]] = company().values<[number]>('SELECT tax_code_id FROM kb_tax_code WHERE tax_code_type = 0') as [
    [number],
  ];
  expect(await PartiesRepository.addNewTaxGroup({ name: 'Mine', memberIds: [rateId] })).toBe(0);
  const { id } = company().get<{ id: number }>('SELECT max(tax_code_id) AS id FROM kb_tax_code')!;
  company().run('UPDATE kb_items SET item_tax_id = ?', id);
  expect([await PartiesRepository.canUpdateTaxGroup(id), await PartiesRepository.deleteTaxGroup(id)]).toEqual([
    false,
    1,
  ]);
  company().run('UPDATE kb_items SET item_tax_id = NULL');
  expect([await PartiesRepository.canDeleteTaxGroup(id), await PartiesRepository.deleteTaxGroup(id)]).toEqual([
    true,
    0,
  ]);
});

it('tells whose a name is, and who must stay', () => {
  const db = company();
  expect([partyNameTaken(db, ' ALI'), partyNameTaken(db, 'ali', ALI), partyNameTaken(db, 'Rent')]).toEqual([
    true,
    false,
    false,
  ]);
  expect([BINA, ALI].map((id) => partyNameHeldByOther(db, 'ali', id))).toEqual([true, false]);
  expect([ALI, IDLE].map((id) => partyDeleteBlocked(db, id))).toEqual([true, false]);
});
