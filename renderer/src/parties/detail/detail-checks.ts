import type { AccessCheck } from '@renderer/foundation/rights/access';
import { DUPLICATE_TXN_TYPES } from '@renderer/foundation/transactions/row-links';
import { TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';

export const DETAIL_CHECKS = {
  balance: { resource: 'PARTY_OPENING_BALANCE', action: 'view' },
  reminder: { resource: 'PAYMENT_REMINDER', action: 'view' },
  newSale: { resource: 'SALE', action: 'add' },
  newPurchase: { resource: 'PURCHASE', action: 'add' },
  newPaymentIn: { resource: 'PAYMENT_IN', action: 'add' },
  newPaymentOut: { resource: 'PAYMENT_OUT', action: 'add' },
} as const satisfies Record<string, AccessCheck>;

/** The right to add each type that a row offers to duplicate: `add1` for sales, and so on. */
export const ADD_CHECKS: Readonly<Record<string, AccessCheck>> = Object.fromEntries(
  DUPLICATE_TXN_TYPES.flatMap((type) => {
    const resource = TXN_TYPE_URP_RESOURCE.get(type);
    return resource ? [[`add${type}`, { resource, action: 'add' }]] : [];
  }),
);
