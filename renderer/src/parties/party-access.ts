import { type AccessCheck, useUrpAccess } from '@renderer/foundation/rights/access';

/** Where parties are picked, the first is enough; the screens about parties show a balance only to whoever has both. */
export const BALANCE_CHECKS = {
  partyBalance: { resource: 'PARTY_BALANCE', action: 'view' },
  openingBalance: { resource: 'PARTY_OPENING_BALANCE', action: 'view' },
} as const satisfies Record<string, AccessCheck>;

const PARTY_ACCESS_CHECKS = {
  ...BALANCE_CHECKS,
  addParty: { resource: 'PARTY', action: 'add' },
  viewGroup: { resource: 'PARTY_GROUP', action: 'view' },
  addGroup: { resource: 'PARTY_GROUP', action: 'add' },
  changeGroup: { resource: 'PARTY_GROUP', action: 'modify' },
} as const satisfies Record<string, AccessCheck>;

/** What the user may see and do wherever a party is picked or edited. */
export const usePartyAccess = () => useUrpAccess(PARTY_ACCESS_CHECKS);
