import { searchRows } from '@renderer/foundation/lists/search-rows';
import type { AccessCheck } from '@renderer/foundation/rights/access';
import type { PartyGroupSummary } from '@shared/ipc/operations/parties';
import { NameType } from '@shared/vocabulary/statuses';
import { BALANCE_CHECKS } from '../party-access';

/** The default group, which can be neither renamed nor deleted. */
export const GENERAL_GROUP_ID = NameType.DEFAULT_GROUPID;
export const isGeneralGroup = ({ id }: Pick<PartyGroupSummary, 'id'>): boolean => id === GENERAL_GROUP_ID;

export const PARTY_GROUP_CHECKS = {
  add: { resource: 'PARTY_GROUP', action: 'add' },
  modify: { resource: 'PARTY_GROUP', action: 'modify' },
  delete: { resource: 'PARTY_GROUP', action: 'delete' },
  partyModify: { resource: 'PARTY', action: 'modify' },
  ...BALANCE_CHECKS,
} as const satisfies Record<string, AccessCheck>;

type PartyGroupRights = Readonly<Record<keyof typeof PARTY_GROUP_CHECKS, boolean>>;

/** The parts of the screen that the user may see and use. */
export const partyGroupsLayout = (rights: PartyGroupRights) => ({
  canAdd: rights.add,
  canMove: rights.modify && rights.partyModify,
  canDeleteMoving: rights.delete && rights.partyModify,
  showTotal: rights.partyBalance,
  showBalance: rights.partyBalance && rights.openingBalance,
  edit: (group: Pick<PartyGroupSummary, 'id'>) => rights.modify && !isGeneralGroup(group),
  remove: (group: Pick<PartyGroupSummary, 'id'>) => rights.delete && !isGeneralGroup(group),
});

type Group = Pick<PartyGroupSummary, 'id'>;

/** From the screen's address: the wanted group's id, the search for groups and the search among its parties. */
export const readGroupParams = ({ search, filters }: { search: string; filters: { group: string; pq: string } }) => ({
  group: Number(filters.group),
  q: search,
  pq: filters.pq,
});

interface GroupList {
  setSearch(search: string): void;
  setFilter(key: 'group' | 'pq', value: string): void;
}

/** Changes those that are given; a group of null takes the choice out of the address. */
export function writeGroupParams(
  list: GroupList,
  { group, q, pq }: { group?: number | null; q?: string; pq?: string },
): void {
  if (q !== undefined) list.setSearch(q);
  if (group !== undefined) list.setFilter('group', group ? String(group) : '');
  if (pq !== undefined) list.setFilter('pq', pq);
}

export const filterGroups = (groups: readonly PartyGroupSummary[], search: string) =>
  searchRows(groups, search, ({ name }) => [name]);

export const filterGroupParties = <Row extends { fullName: string | null }>(parties: readonly Row[], search: string) =>
  searchRows(parties, search, ({ fullName }) => [fullName]);

/** The wanted group, else the first of those that are shown. */
export const selectedGroup = <Row extends Group>(shown: readonly Row[], wantedId: number): Row | undefined =>
  shown.find(({ id }) => id === wantedId) ?? shown[0];

/** Group names that differ only in letter case are the same. */
export const renameIsNoop = (before: string, after: string): boolean =>
  before.trim().toLowerCase() === after.trim().toLowerCase();

/** Where the parties of a deleted group go unless the user says otherwise: to the general group, else to the first. */
export function defaultMoveTarget(groups: readonly Group[], deletedId: number): number | null {
  const others = groups.filter(({ id }) => id !== deletedId);
  return (others.find(isGeneralGroup) ?? others[0])?.id ?? null;
}
