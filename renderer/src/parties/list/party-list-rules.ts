import type { ListStateConfig, ListStateControls } from '@renderer/foundation/lists/list-state';
import { matchesSearch } from '@renderer/foundation/lists/search-rows';
import type { AccessCheck } from '@renderer/foundation/rights/access';
import type { Party, PartyWithCode } from '@shared/ipc/operations/parties';
import { isInPhone } from '@shared/parties/contact-texts';
import { canRemindParty, partyBalanceBucket, partyBalanceView } from '../balance';
import { BALANCE_CHECKS } from '../party-access';

type BalanceTab = 'all' | 'receive' | 'pay';

/** The list's view in its address. */
export const PARTY_LIST = {
  gridId: 'parties_index',
  filters: { balance: 'all' },
  defaultSort: [{ field: 'name', sort: 'asc' }],
  defaultPageSize: 100,
  firstPage: 1,
} satisfies ListStateConfig;

/** The tab named in the address. A user who may not see balances cannot filter by them either. */
export const balanceTabOf = (named: string | undefined, balanceVisible: boolean): BalanceTab =>
  balanceVisible && (named === 'receive' || named === 'pay') ? named : 'all';

interface PartyListParams {
  search: string;
  tab: BalanceTab;
}

export const readPartyListParams = (
  { search, filters }: { search: string; filters: { balance: string } },
  balanceVisible: boolean,
): PartyListParams => ({ search, tab: balanceTabOf(filters.balance, balanceVisible) });

/** The search box writes its text itself. */
export const writePartyListParams = (
  list: ListStateControls<typeof PARTY_LIST>,
  { tab }: Pick<PartyListParams, 'tab'>,
): void => list.setFilter('balance', tab);

export const partyListLink = (tab: BalanceTab = 'all'): string =>
  tab === 'all' ? '/parties' : `/parties?balance=${tab}`;

export const PARTY_LIST_CHECKS = {
  ...BALANCE_CHECKS,
  add: { resource: 'PARTY', action: 'add' },
  modify: { resource: 'PARTY', action: 'modify' },
  delete: { resource: 'PARTY', action: 'delete' },
  groups: { resource: 'PARTY_GROUP', action: 'view' },
  importParties: { resource: 'IMPORT_PARTIES', action: 'view' },
  sale: { resource: 'SALE', action: 'add' },
  purchase: { resource: 'PURCHASE', action: 'add' },
  paymentIn: { resource: 'PAYMENT_IN', action: 'add' },
  paymentOut: { resource: 'PAYMENT_OUT', action: 'add' },
  statement: { resource: 'PARTY_STATEMENT', action: 'view' },
  reminder: { resource: 'PAYMENT_REMINDER', action: 'view' },
} as const satisfies Record<string, AccessCheck>;

export type PartyListRights = Readonly<Record<keyof typeof PARTY_LIST_CHECKS, boolean>>;

export interface PartyListSwitches {
  groupOn: boolean;
  reminderOn: boolean;
}

/** The parts of the screen that the user may see. */
interface PartyListLayout {
  showBalance: boolean;
  showGroup: boolean;
  canAdd: boolean;
  canImport: boolean;
  showGroupsButton: boolean;
  canMoveToGroup: boolean;
  canBulkDelete: boolean;
  selectable: boolean;
}

export const partyListLayout = (rights: PartyListRights, { groupOn }: PartyListSwitches): PartyListLayout => {
  const canMoveToGroup = groupOn && rights.modify;
  return {
    showBalance: rights.partyBalance && rights.openingBalance,
    showGroup: groupOn,
    canAdd: rights.add,
    canImport: rights.importParties,
    showGroupsButton: groupOn && rights.groups,
    canMoveToGroup,
    canBulkDelete: rights.delete,
    selectable: canMoveToGroup || rights.delete,
  };
};

export type PartyRowActionKey =
  'open' | 'edit' | 'sale' | 'purchase' | 'receive' | 'make' | 'statement' | 'reminder' | 'delete';

/** The entries of a party's menu, in their order. */
export function partyRowActionKeys(
  { amount }: Pick<Party, 'amount'>,
  rights: PartyListRights,
  { reminderOn }: PartyListSwitches,
): PartyRowActionKey[] {
  const offered: Record<PartyRowActionKey, boolean> = {
    open: true,
    edit: rights.modify,
    sale: rights.sale,
    purchase: rights.purchase,
    receive: rights.paymentIn,
    make: rights.paymentOut,
    statement: rights.statement,
    reminder: canRemindParty(amount, reminderOn && rights.reminder),
    delete: rights.delete,
  };
  return (Object.keys(offered) as PartyRowActionKey[]).filter((key) => offered[key]);
}

type SearchedFields = 'fullName' | 'partyCode' | 'email' | 'phoneNumber' | 'tinNumber' | 'gstinNumber';

const partyMatchesSearch = (row: Pick<PartyWithCode, SearchedFields>, search: string): boolean =>
  matchesSearch([row.fullName, row.partyCode, row.email, row.phoneNumber, row.tinNumber, row.gstinNumber], search) ||
  isInPhone(row.phoneNumber, search);

export const filterPartyList = <Row extends Pick<PartyWithCode, SearchedFields | 'amount'>>(
  rows: readonly Row[],
  { search, tab }: PartyListParams,
): readonly Row[] =>
  rows.filter((row) => partyMatchesSearch(row, search) && (tab === 'all' || partyBalanceBucket(row.amount) === tab));

export function partyListSummary(rows: readonly Pick<Party, 'amount'>[]) {
  const summary = { receiveCount: 0, totalReceivables: 0, payCount: 0, totalPayables: 0 };
  for (const row of rows) {
    const { amount } = partyBalanceView(row.amount);
    if (amount > 0) {
      summary.receiveCount += 1;
      summary.totalReceivables += amount;
    } else if (amount < 0) {
      summary.payCount += 1;
      summary.totalPayables -= amount;
    }
  }
  return {
    ...summary,
    totalReceivables: partyBalanceView(summary.totalReceivables).amount,
    totalPayables: partyBalanceView(summary.totalPayables).amount,
  };
}
