import { ask, signInAs } from '@main/testing/open-company';
import { ASHA, BILAL, OIL, openShopForTests, RICE } from '@main/testing/shop';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { beforeAll, expect, it } from 'vitest';
import { registerPartyItemRateHandlers } from '.';

beforeAll(registerPartyItemRateHandlers);
const { company } = openShopForTests();

const pair = { partyId: ASHA, itemId: RICE };

it('keeps one row for a party and an item, and of it the price that is left out', async () => {
  const { partyItemRateId } = await ask('PARTY_ITEM_RATE_SAVE', { ...pair, salePrice: 120 });
  await ask('PARTY_ITEM_RATE_SAVE', { ...pair, purchasePrice: 80 });
  await ask('PARTY_ITEM_RATE_SAVE', { ...pair, partyItemRateId: 999, purchasePrice: 90 });
  await ask('PARTY_ITEM_RATE_SAVE', { partyId: BILAL, itemId: OIL });
  const stored = { partyItemRateId, partyItemRateSalePrice: 120, partyItemRatePurchasePrice: 90 };
  expect(await ask('PARTY_ITEM_RATES_GET', { partyId: ASHA })).toMatchObject([stored]);
  expect(await ask('PARTY_ITEM_RATES_GET', { itemId: OIL })).toMatchObject([{ partyItemRateSalePrice: 0 }]);
  expect(await ask('PARTY_ITEM_RATE_DELETE', partyItemRateId)).toBe(true);
  expect(await ask('PARTY_ITEM_RATE_DELETE', partyItemRateId)).toBe(false);
  expect(await ask('PARTY_ITEM_RATES_GET')).toHaveLength(1);
});

it('hides the purchase price from whoever may not see it', async () => {
  await ask('PARTY_ITEM_RATE_SAVE', { ...pair, purchasePrice: 90 });
  signInAs(company(), SALESMAN_ROLE_ID);
  const hidden = { partyItemRateSalePrice: 5, partyItemRatePurchasePrice: null };
  expect(await ask('PARTY_ITEM_RATE_SAVE', { ...pair, salePrice: 5 })).toMatchObject(hidden);
  expect(await ask('PARTY_ITEM_RATES_GET')).toMatchObject([hidden]);
});
