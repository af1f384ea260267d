import type { AccessCheck } from '@renderer/foundation/rights/access';

/** The rights that decide which controls the item screens show. */
export const ITEM_LIST_CHECKS = {
  add: { resource: 'ITEM', action: 'add' },
  modify: { resource: 'ITEM', action: 'modify' },
  delete: { resource: 'ITEM', action: 'delete' },
  status: { resource: 'ITEM_STATUS', action: 'modify' },
  categoryAdd: { resource: 'ITEM_CATEGORY', action: 'add' },
  categoryModify: { resource: 'ITEM_CATEGORY', action: 'modify' },
  categoryDelete: { resource: 'ITEM_CATEGORY', action: 'delete' },
  stockView: { resource: 'ITEM_STOCK', action: 'view' },
  stockModify: { resource: 'ITEM_STOCK', action: 'modify' },
  stockDelete: { resource: 'ITEM_STOCK', action: 'delete' },
  purchasePrice: { resource: 'ITEM_PURCHASE_PRICE', action: 'view' },
  partyRates: { resource: 'ITEM_SALE_PRICE', action: 'view' },
  importItems: { resource: 'IMPORT_ITEMS', action: 'view' },
  unitAdd: { resource: 'ITEM_UNIT', action: 'add' },
  unitModify: { resource: 'ITEM_UNIT', action: 'modify' },
  unitDelete: { resource: 'ITEM_UNIT', action: 'delete' },
} as const satisfies Record<string, AccessCheck>;

export type ItemRights = Readonly<Record<keyof typeof ITEM_LIST_CHECKS, boolean>>;
