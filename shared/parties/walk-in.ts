import { asSeen } from '../format/as-seen';

/** Whom a cash sale without a customer is booked to. All walk-in customers share it, so it keeps no account and no prices. */
export const CASH_SALE_PARTY = 'Cash Sale';

export const isWalkIn = (partyName: unknown): boolean => asSeen(partyName) === asSeen(CASH_SALE_PARTY);
