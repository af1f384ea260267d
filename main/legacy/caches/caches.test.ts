import { setDataSource } from '@main/db/data-source';
import { saveParty } from '@main/repositories/parties/party-records';
import {
  ALI,
  BINA,
  COMMISSION,
  IDLE,
  openLegacyCompanyForTests,
  RENT,
  rows,
  testMembers,
} from '@main/testing/legacy-company';
import { expect, it, onTestFinished, vi } from 'vitest';
import { MemoryCleanup, SortHelper } from './helpers';
import { LoanAccountCache } from './loan-account-cache';
import { NameCache } from './name-cache';
import { PartyGroupCache } from './party-group-cache';
import { RefreshCacheTracker } from './refresh-cache-tracker';

const company = openLegacyCompanyForTests();
const names = new NameCache();

// Each case has a company of its own, which the one cache has to notice.
// biome-ignore format: a case in a line
testMembers(company, names, [
  ['findNameModelByName', [' BINA '], { id: BINA }],
  ['findNameModelByName', [''], null],
  ['getNameObjectByName', ['rent', 1, 7], { id: RENT }],
  ['getNameObjectByName', ['Processing Fee for Loans', 2], null],
  ['getNameIdOnIncomeName', ['commission'], COMMISSION],
  ['getNameIdOnName', ['Rent'], 0],
  ['nameExists', ['interest payment for [van]', true], true],
  ['nameExists', ['Processing Fee for Loans'], false],
  ['nameExists', ['Commission', false, true], true],
  ['nameExistsWithDifferentNameId', ['ali', ALI, 1], false],
  ['nameExistsWithDifferentNameId', ['ali', BINA, 1], true],
  ['findNameByNameId', [COMMISSION], 'Commission'],
  ['findNameObjArrayByPhone', ['555'], rows('id', BINA)],
  ['getGroupItemList', ['2'], new Map([[BINA, expect.anything()]])],
  ['getListOfNamesObjectOfCurrentGroup', [2], rows('id', ALI, IDLE)],
  ['getListOfNames', [], ['Ali', 'bina', 'Idle']],
  ['getListOfExpenseObject', [], rows('fullName', 'Petrol', 'Rent', 'Salary', 'Tea', 'Transport')],
  ['getNamesOptions', [], [{ value: ALI, label: 'Ali' }, { value: BINA }, { value: IDLE }]],
  ['getSetDistinctPhoneNumberFromNamesObject', [], new Set([' 555 '])],
  ['getEmailList', [], ['b@example.com']],
]);

testMembers(company, new PartyGroupCache(), [
  ['getPartyGroupId', ['DEALERS'], '2'],
  ['getPartyGroupId', [' dealers'], 0],
  ['getPartyGroupObjectById', [9], false],
  ['getNameGroupList', [], rows('groupName', 'dealers', 'Empty', 'General')],
]);

testMembers(company, new LoanAccountCache(), [
  ['getLoanAccountIdByName', [' VAN '], '1'],
  ['getLoanAccountIdByName', [''], false],
  ['getLoanAccountById', [2], { firmId: 2 }],
  ['getAllLoanAccounts', [], rows('accountName', 'shop', 'Van')],
  ['getLoanAccAsExpenseCategories', [1], ['Interest Payment for [Van]', 'Processing Fee for Loans']],
]);

it('keeps its maps until a write, a reload or its flag', () => {
  expect(new NameCache()).toBe(names);
  const isKeptAfter = (change: () => unknown) => {
    const before = [names.nameCacheMap, names.incomeCacheMap];
    change();
    return [names.nameCacheMap === before[0], names.incomeCacheMap === before[1]];
  };
  expect(isKeptAfter(() => new NameCache())).toEqual([true, true]);
  expect(isKeptAfter(() => names.getIncomeCache())).toEqual([true, false]);
  expect(isKeptAfter(() => names.reloadNameCache())).toEqual([false, false]);
  expect(isKeptAfter(() => new RefreshCacheTracker().refreshForAllCache(true))).toEqual([false, false]);
  saveParty(company(), { name: 'Zoe' });
  expect(names.nameExists('zoe')).toBe(true);
  setDataSource(undefined);
  expect(names.getListOfNames()).toEqual([]);
});

it('hands its old maps to the clean-up at a reload', () => {
  const old = [names.nameCacheMap, names.expenseCacheMap, names.incomeCacheMap];
  const cleaned = vi.spyOn(MemoryCleanup, 'cleanObject');
  onTestFinished(() => cleaned.mockRestore());
  names.reloadNameCache();
  expect(cleaned.mock.calls.flat()).toEqual(old);
});

it('forgets what an undone write showed it', () => {
  const undone = () =>
    company().transaction(() => {
      saveParty(company(), { name: 'Zoe' });
      throw new Error(`seen: ${names.nameExists('Zoe')}`);
    });
  expect(undone).toThrow('seen: true');
  expect(names.nameExists('Zoe')).toBe(false);
});

it('shares its flags between trackers', () => {
  const [one, other] = [new RefreshCacheTracker(), new RefreshCacheTracker()];
  one.refreshForAllCache(true);
  expect([other.udfCacheRefreshNeeded, other.paymentTermCacheRefreshNeeded]).toEqual([true, false]);
});

it('sorts by number, the other way at each call', () => {
  const helper = new SortHelper();
  const sorted = () => helper.getSortedListByInvoice([{ no: 2 }, { no: 10 }, { no: 1 }], 'no');
  expect([sorted(), sorted()]).toEqual([rows('no', 1, 2, 10), rows('no', 10, 2, 1)]);
});
