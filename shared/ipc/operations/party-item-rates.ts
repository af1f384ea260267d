import type { Payload } from '../schemas';

/** A party's own prices of an item, per base unit and before tax. */
export interface PartyItemRate {
  partyItemRateId: number;
  partyItemRateItemId: number | null;
  partyItemRatePartyId: number | null;
  partyItemRateSalePrice: number | null;
  /** Null for whoever may not see purchase prices. */
  partyItemRatePurchasePrice: number | null;
}

export interface PartyItemRateOperations {
  PARTY_ITEM_RATES_GET(filter?: { partyId?: unknown; itemId?: unknown }): PartyItemRate[];
  /** The party's price by item id; items without one are left out. */
  PARTY_ITEM_RATES_FOR_LINES(request: Payload<'PARTY_ITEM_RATES_FOR_LINES'>): Record<number, number>;
  /** A price that is left out stays as it is. */
  PARTY_ITEM_RATE_SAVE(rate: Payload<'PARTY_ITEM_RATE_SAVE'>): PartyItemRate;
  PARTY_ITEM_RATE_DELETE(partyItemRateId: number): boolean;
}
