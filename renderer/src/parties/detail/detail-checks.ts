import type { AccessCheck } from '@renderer/foundation/rights/access';

export const DETAIL_CHECKS = {
  balance: { resource: 'PARTY_BALANCE', action: 'view' },
  reminder: { resource: 'PAYMENT_REMINDER', action: 'view' },
  newSale: { resource: 'SALE', action: 'add' },
  newPurchase: { resource: 'PURCHASE', action: 'add' },
  newPaymentIn: { resource: 'PAYMENT_IN', action: 'add' },
  newPaymentOut: { resource: 'PAYMENT_OUT', action: 'add' },
} as const satisfies Record<string, AccessCheck>;
