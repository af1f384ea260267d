import { readListState, writeListState } from '@renderer/foundation/lists/list-state';
import { toggleAllShown } from '@renderer/foundation/lists/tick-list';
import { expect, it } from 'vitest';
import { creditLimitExceeded } from '../credit-limit';
import { defaultMoveTarget, selectedGroup } from '../groups/party-group-rules';
import {
  balanceTabOf,
  filterPartyList,
  PARTY_LIST,
  PARTY_LIST_CHECKS,
  type PartyListRights,
  partyListSummary,
  partyRowActionKeys,
} from './party-list-rules';

const party = (fullName: string, amount: number, texts = {}) => ({
  ...{ fullName, amount, partyCode: '', email: null, phoneNumber: null, tinNumber: null, gstinNumber: null },
  ...texts,
});
const parties = [
  party('Ali', 10.004, { email: 'Shop@Example.com', phoneNumber: '0300 547-5329' }),
  party('Bano', -3, { tinNumber: 'x-12', partyCode: 'K-77' }),
  party('Data', 0.001),
];

it('counts the pages of the address as people do', () => {
  const page = (number: string) => readListState(new URLSearchParams({ page: number }), PARTY_LIST).page;
  expect(['3', '1', '0', '-3', 'x', ''].map(page)).toEqual([2, 0, 0, 0, 0, 0]);
  const state = readListState(new URLSearchParams('balance=pay&page=3&q=ali'), PARTY_LIST);
  expect(writeListState(new URLSearchParams('tab=1'), state, PARTY_LIST).toString()).toBe(
    'tab=1&q=ali&balance=pay&page=3',
  );
});

it('finds parties by any of their texts, and by who owes whom', () => {
  const found = (search: string, tab: 'all' | 'receive' | 'pay' = 'all') =>
    filterPartyList(parties, { search, tab }).map(({ fullName }) => fullName);
  for (const written of ['0300 5475329', '(0300)547 5329', '3005475329']) expect(found(written)).toEqual(['Ali']);
  expect(found('10')).toEqual([]);
  expect(found('k-77')).toEqual(['Bano']);
  expect([found(' EXAMPLE'), found('X-1'), found('', 'receive'), found('a', 'pay')]).toEqual([
    ['Ali'],
    ['Bano'],
    ['Ali'],
    ['Bano'],
  ]);
  expect([balanceTabOf('pay', true), balanceTabOf('pay', false), balanceTabOf('x', true)]).toEqual([
    'pay',
    'all',
    'all',
  ]);
  expect(partyListSummary(parties)).toEqual({ receiveCount: 1, totalReceivables: 10, payCount: 1, totalPayables: 3 });
});

it('offers in a row what its party and the user allow', () => {
  const rights = (value: boolean) =>
    Object.fromEntries(Object.keys(PARTY_LIST_CHECKS).map((name) => [name, value])) as PartyListRights;
  const on = { groupOn: true, reminderOn: true };
  expect(partyRowActionKeys({ amount: 0 }, rights(true), on)).not.toContain('reminder');
  expect(partyRowActionKeys({ amount: 1 }, rights(true), on)).toEqual(expect.arrayContaining(['edit', 'reminder']));
  expect(partyRowActionKeys({ amount: 1 }, rights(false), on)).toEqual(['open']);
});

it('proposes a group for the parties of a deleted one, and selects one that is shown', () => {
  const groups = [{ id: 5 }, { id: 1 }, { id: 7 }];
  expect([defaultMoveTarget(groups, 5), defaultMoveTarget(groups, 1), defaultMoveTarget([{ id: 5 }], 5)]).toEqual([
    1,
    5,
    null,
  ]);
  expect([selectedGroup(groups, 7)?.id, selectedGroup(groups, 8)?.id, selectedGroup([], 8)]).toEqual([7, 5, undefined]);
});

it('ticks what is shown and leaves alone what is hidden', () => {
  const shown = [1, 2, 3].map((id) => ({ id, label: '' }));
  const all = toggleAllShown(new Set([2, 9]), shown);
  expect([...all].sort()).toEqual([1, 2, 3, 9]);
  expect([...toggleAllShown(all, shown)]).toEqual([9]);
});

it.each([
  [1000, 600, 400, false],
  [1000, 600, 400.01, true],
  [1000, -600, 1000, false],
  [0, 600, 400, false],
])('a limit of %d with %d owed and %d more', (limit, balance, due, exceeded) => {
  expect(creditLimitExceeded(limit, balance, due)).toBe(exceeded);
});
