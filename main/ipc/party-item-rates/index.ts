import { canSeeItemPurchasePrice } from '@main/repositories/items/item-rights';
import { PartyItemRateRepository as Rates } from '@main/repositories/party-item-rates/party-item-rates';
import type { PartyItemRate } from '@shared/ipc/operations/party-item-rates';
import { isPurchasePriceTxn } from '@shared/transactions/price-sides';
import { defineArea } from '../area';
import { initializedCompany } from '../in-company';

const area = defineArea({
  PARTY_ITEM_RATES_GET: ({ partyId, itemId } = {}) =>
    asShown(Rates.getPartyItemRates(initializedCompany(), Number(partyId) || 0, Number(itemId) || 0)),
  PARTY_ITEM_RATES_FOR_LINES: ({ nameId, txnType, itemIds }) =>
    isPurchasePriceTxn(txnType) && !seesPurchasePrices()
      ? {}
      : Rates.ratesForLines(initializedCompany(), nameId, txnType, itemIds),
  PARTY_ITEM_RATE_SAVE: (rate) => asShown([Rates.savePartyItemRate(initializedCompany(), rate)])[0]!,
  PARTY_ITEM_RATE_DELETE: (rateId) => Rates.deletePartyItemRate(initializedCompany(), rateId),
});

export const IMPLEMENTED_PARTY_ITEM_RATE_CHANNELS = area.channels;
export const registerPartyItemRateHandlers = area.register;

/** Purchase prices are only for whoever may see them. */
const seesPurchasePrices = () => canSeeItemPurchasePrice(initializedCompany());

const asShown = (rates: PartyItemRate[]): PartyItemRate[] =>
  seesPurchasePrices() ? rates : rates.map((rate) => ({ ...rate, partyItemRatePurchasePrice: null }));
