/*
 * Lists the rights that the party's page checks, on top of the shared balance checks; its keys are
 * those that AddMenu expects in allowed.
 */
import type { AccessCheck } from '@renderer/foundation/rights/access';
import { BALANCE_CHECKS } from '../party-access';

export const DETAIL_CHECKS = {
  ...BALANCE_CHECKS,
  reminder: { resource: 'PAYMENT_REMINDER', action: 'view' },
  newSale: { resource: 'SALE', action: 'add' },
  newPurchase: { resource: 'PURCHASE', action: 'add' },
  newPaymentIn: { resource: 'PAYMENT_IN', action: 'add' },
  newPaymentOut: { resource: 'PAYMENT_OUT', action: 'add' },
} as const satisfies Record<string, AccessCheck>;
