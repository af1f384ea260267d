/*
 * Checks what saving, correcting and deleting documents does to the stored prices: those of the
 * items in kb_items and, where the setting for it is on, those of a party in kb_party_item_rate.
 * The table at the start adds a bare transaction row and calls writeBackPrices on it; the other
 * tests go through save, so that the lessons kept with each document take part. A setting counts
 * from the next save on, so its place among the saves is part of what a test says.
 */
import { lineOf } from '@main/testing/documents';
import { ask, signInAs } from '@main/testing/open-company';
import { ASHA, BILAL, OIL, openShopForTests, RICE } from '@main/testing/shop';
import { shiftDay, todayYmd } from '@shared/format/days';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { Queries } from '@shared/settings/keys';
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { fixItemStockQuantity } from '../items/stock/recompute';
import { findPartyIdByName } from '../parties/party-names';
import { PartyItemRateRepository } from '../party-item-rates/party-item-rates';
import { setSettingsChangeEffect } from '../settings/setting-changes';
import { writeBackPrices } from './write-back';

const { company, add, column, set, save } = openShopForTests();

const TAX_18 = 918;
const TAX_5 = 905;
const [SALE, PURCHASE, EXPENSE] = [1, 2, 7];
const [WITH_TAX, BEFORE_TAX] = [1, 2];
/**
 * The tables of expected values and the indexes rest on this order: prices()[1] is the sale price,
 * prices()[3] the purchase price.
 */
const PRICES = 'item_tax_id, item_sale_unit_price, item_tax_type, item_purchase_unit_price, item_tax_type_purchase';

const prices = () => Object.values(company().get(`SELECT ${PRICES} FROM kb_items WHERE item_id = ?`, RICE)!);

beforeEach(() => {
  add('kb_tax_code', { tax_code_id: TAX_18, tax_code_name: 'Eighteen', tax_rate: 18 });
  add('kb_tax_code', { tax_code_id: TAX_5, tax_code_name: 'Five', tax_rate: 5 });
});

// Before and after: the tax code, the sale price with its tax type, the purchase price with its tax type.
it.each([
  ['a sale prices an item without a price', SALE, BEFORE_TAX, {}, [null, 0, 1, 5, 1], [null, 100, 2, 5, 1]],
  ['a sale leaves a price alone', SALE, BEFORE_TAX, { taxId: TAX_18 }, [null, 7, 1, 5, 1], [TAX_18, 7, 1, 5, 1]],
  ['a first tax within the price', SALE, WITH_TAX, { taxId: TAX_18 }, [null, 7, 2, 5, 2], [TAX_18, 118, 1, 5, 2]],
  ['a purchase always counts', PURCHASE, BEFORE_TAX, {}, [TAX_5, 7, 1, 5, 1], [TAX_5, 7, 1, 100, 2]],
  ['a price with another tax', PURCHASE, WITH_TAX, { taxId: TAX_18 }, [TAX_5, 7, 2, 5, 2], [TAX_5, 7, 2, 5, 2]],
  [
    'an offered price with tax',
    PURCHASE,
    WITH_TAX,
    { taxId: TAX_18, rate: 53.49 / 1.18 },
    [TAX_18, 7, 2, 45.33, 2],
    [TAX_18, 7, 2, 45.33, 2],
  ],
  ['a wholesale line', PURCHASE, BEFORE_TAX, { wholesale: true }, [null, 7, 2, 5, 2], [null, 7, 2, 5, 2]],
  ['an expense without tax', EXPENSE, BEFORE_TAX, { rate: 120 }, [TAX_18, 0, 2, 118, 1], [TAX_18, 0, 2, 120, 1]],
])('item prices: %s', (_, txnType, taxInclusive, line, before, after) => {
  // A line is at 100 before tax unless its case gives a rate. Where the document includes tax, 18
  // percent make it 118 with type 1; a new price before tax is 100 with type 2. A line with 18
  // percent teaches an item with 5 nothing, since its price would hold the wrong tax. The offered
  // rate, 53.49 / 1.18, is about 45.3305 and differs from the stored 45.33 by rounding alone, so
  // 45.33 stays. The expense has no tax, and its 120 goes in under the tax and type that the item
  // has.
  set(Queries.SETTING_ITEMWISE_TAX_ENABLED);
  company().run(`UPDATE kb_items SET (${PRICES}) = (?, ?, ?, ?, ?)`, before);
  // The window's day may have begun before the core's.
  const txnDate = shiftDay(todayYmd(), 1);
  const txnId = add('kb_transactions', { txn_type: txnType, txn_tax_inclusive: taxInclusive, txn_date: txnDate });
  writeBackPrices(company(), txnId, [lineOf(RICE, 1, 100, line)]);
  expect(prices()).toEqual(after);
});

it('leaves a price its tax while lines have none, so that nobody pays another one when they have it again', async () => {
  set(Queries.SETTING_UPDATE_SALEPRICE_FROM_TXN_ENABLED);
  company().run(`UPDATE kb_items SET (${PRICES}) = (?, ?, ?, ?, ?)`, [TAX_18, 118, WITH_TAX, 59, WITH_TAX]);
  // These lines name no tax, while the item's prices include 18 percent. So 118 has to stay a
  // price with tax: stored as one before tax, it would come to 139.24 on the next invoice with
  // tax.
  const trade = async (sold: number, bought: number) => {
    await save({ lineItems: [lineOf(RICE, 1, sold)] });
    await save({ lineItems: [lineOf(RICE, 1, bought)] }, 'PURCHASE_SAVE');
  };
  await trade(118, 59);
  expect(prices()).toEqual([TAX_18, 118, WITH_TAX, 59, WITH_TAX]);
  await trade(236, 118);
  expect(prices()).toEqual([TAX_18, 236, WITH_TAX, 118, WITH_TAX]);

  set(Queries.SETTING_PARTY_ITEM_RATE);
  await trade(118, 59);
  const rates = [SALE, PURCHASE].map(
    (type) => PartyItemRateRepository.ratesForLines(company(), ASHA, type, [RICE])[RICE],
  );
  // The party's rate is kept before tax, so the 18 percent of the item are taken out: 118 / 1.18
  // is 100 and 59 / 1.18 is 50. The division need not come out exact.
  expect(rates).toEqual([expect.closeTo(100), expect.closeTo(50)]);
});

it('lets the sale price follow sales when asked to, but not the wholesale price', async () => {
  set(Queries.SETTING_UPDATE_SALEPRICE_FROM_TXN_ENABLED);
  set('BORVIK.WHOLESALEPRICEENABLED');
  set(`BORVIK.ITEMWHOLESALE.${RICE}`, JSON.stringify({ price: 80, minQty: 10 }));
  await save();
  const txnId = await save({ lineItems: [lineOf(RICE, 1, 110)] });
  await save({ txnId, lineItems: [lineOf(RICE, 1, 115)] });
  // Ten pieces reach the minimum quantity at the wholesale price of 80, so this newest sale does
  // not move the price from the corrected 115.
  await save({ lineItems: [lineOf(RICE, 10, 80)] });
  expect(prices()[1]).toBe(115);
});

describe.each(['0', '1'])('what a slip has taught is gone when it is put right (parties have own rates: %s)', (own) => {
  const RATES = 'json_group_array(json_array(party_item_rate_sale_price, party_item_rate_purchase_price))';
  // The stock value and the party rates are read along with the prices, so one comparison serves
  // both modes, whichever table the rate went to.
  const taught = () =>
    company().values(`SELECT ${PRICES}, item_stock_value, (SELECT ${RATES} FROM kb_party_item_rate
    WHERE party_item_rate_item_id = item_id) FROM kb_items ORDER BY item_id`);

  it.each(['SALE', 'PURCHASE'] as const)('%s', async (kind) => {
    set(Queries.SETTING_PARTY_ITEM_RATE, own);
    set(Queries.SETTING_ITEMWISE_TAX_ENABLED);
    company().run('UPDATE kb_items SET item_purchase_unit_price = 10, item_tax_id = ?', TAX_18);
    add('kb_item_adjustments', {
      item_adj_item_id: RICE,
      item_adj_type: 10,
      item_adj_quantity: 50,
      item_adj_atprice: -1,
    });
    // The adjustment was added as a bare row, so the stock has to be worked out here. Otherwise
    // the first snapshot would hold a stock value from before it.
    fixItemStockQuantity(company(), RICE);
    const bill = (itemId: number, rate: number, more: object = {}) =>
      save({ lineItems: [lineOf(itemId, 2, rate, { taxId: TAX_18 })], ...more }, `${kind}_SAVE`);

    const [rice] = taught();
    const wrong = await bill(RICE, 720);
    const twice = await bill(RICE, 720);
    const next = await bill(RICE, 11, { date: '2024-05-12' });
    // The first document leaves the rice while two later ones may still hold its 720 as the price
    // they found. It has to hand on what it found itself, for a purchase the 10, or deleting the
    // others would bring 720 back.
    await bill(OIL, 720, { txnId: wrong });
    for (const txnId of [next, twice]) await ask(`${kind}_DELETE`, txnId);
    expect(taught()[0]).toEqual(rice);

    const right = taught();
    // The detour by 7200 must leave no trace: the same document at 720 again gives the same
    // prices, stock value and rates.
    for (const rate of [7200, 720]) await bill(OIL, rate, { txnId: wrong });
    expect(taught()).toEqual(right);

    company().run('UPDATE kb_items SET item_purchase_unit_price = 15, item_sale_unit_price = 15');
    company().run('UPDATE kb_party_item_rate SET party_item_rate_sale_price = 15, party_item_rate_purchase_price = 15');
    const changed = taught();
    // The price in force is now 15, not the 720 that this document taught, so somebody has set it
    // since and no correction may replace it. Both tables were set because the mode decides which
    // one holds the price.
    for (const rate of [800, 720]) await bill(OIL, rate, { txnId: wrong });
    expect(taught()).toEqual(changed);
  });
});

it.each([
  ['of a bill from an earlier program', () => company().run('UPDATE kb_transactions SET txn_taught_prices = NULL')],
  ['of an invoice from while sales left prices alone', () => set(Queries.SETTING_UPDATE_SALEPRICE_FROM_TXN_ENABLED)],
  ['of goods whose tax somebody has taken out', () => company().run('UPDATE kb_items SET item_tax_id = NULL')],
])('a correction %s leaves the prices that were set since, and teaches those of new goods', async (_, change) => {
  set(Queries.SETTING_ITEMWISE_TAX_ENABLED);
  company().run('UPDATE kb_items SET item_sale_unit_price = 20 WHERE item_id = ?', RICE);
  const rice = lineOf(RICE, 1, 100, { taxId: TAX_18 });
  const document = { taxInclusive: WITH_TAX, lineItems: [rice] };
  const bill = await save(document, 'PURCHASE_SAVE');
  const invoice = await save(document);
  change();
  // An item without a tax would take the 18 percent of a line as its first tax, and a price with
  // it. A correction must not pass for such a first lesson.
  company().run('UPDATE kb_items SET item_tax_id = NULL');
  const before = prices();
  // The date is part of what readPricedDocument puts into said, so the second round says something
  // else than the first although the rice line is the same.
  for (const date of ['2024-05-11', '2024-05-12']) {
    await save({ ...document, date, txnId: bill }, 'PURCHASE_SAVE');
    await save({ ...document, date, txnId: invoice, lineItems: [rice, lineOf(OIL, 1, 30)] });
  }
  expect(prices()).toEqual(before);
  // The oil is new to the invoice in the first round and has no lesson to respect, so it gets its
  // price. The second round must leave it at 30.
  expect(column('SELECT item_sale_unit_price FROM kb_items WHERE item_id = ?', OIL)).toEqual([30]);
});

it('lets a corrected bill say its price although a later one holds another tax', async () => {
  set(Queries.SETTING_ITEMWISE_TAX_ENABLED);
  company().run('UPDATE kb_items SET item_tax_id = ?', TAX_18);
  const buy = (rate: number, taxId: number, more: object = {}) =>
    save({ lineItems: [lineOf(RICE, 1, rate, { taxId })], ...more }, 'PURCHASE_SAVE');
  const txnId = await buy(720, TAX_18);
  // With 5 percent on goods that have 18, this bill teaches no price. placeAfter passes over
  // documents without a lesson for the item, so the 72 goes to the item itself and not into what
  // this later bill has found.
  await buy(50, TAX_5, { date: '2024-05-12', taxInclusive: WITH_TAX });
  await buy(72, TAX_18, { txnId });
  expect(prices()[3]).toBe(72);
});

it('lets a bill say its price and its tax when it is moved behind one without tax', async () => {
  set(Queries.SETTING_ITEMWISE_TAX_ENABLED);
  await save({ lineItems: [lineOf(RICE, 1, 50)] }, 'PURCHASE_SAVE');
  const bill = { lineItems: [lineOf(RICE, 1, 72, { taxId: TAX_18 })] };
  const txnId = await save({ ...bill, date: '2024-04-12' }, 'PURCHASE_SAVE');
  // On its first date the bill lies before the one at 50 and cannot set the price in force. Moved
  // to May 12 it is the newest, so its 72 and its tax both reach the item.
  await save({ ...bill, date: '2024-05-12', txnId }, 'PURCHASE_SAVE');
  expect(prices()).toEqual([TAX_18, null, 2, 72, 2]);
});

it('leaves a price alone that was cleared, when the first bill that had one is saved untouched', async () => {
  const txnId = await save({ lineItems: [lineOf(RICE, 1, 100)] });
  await save({ lineItems: [lineOf(RICE, 1, 120)] });
  company().run('UPDATE kb_items SET item_sale_unit_price = 0');
  // A sale prices goods whose price is 0, as the first case of the table shows. Saved again with
  // nothing changed, this one must not count as a new first sale and bring back its 100.
  await save({ txnId, lineItems: [lineOf(RICE, 1, 100)] });
  expect(prices()[1]).toBe(0);
});

describe.each(['0', '1'])('goods keep the price of their first sale (parties have own rates now: %s)', (own) => {
  it.each([
    ['its customer', { nameId: BILAL }, 100],
    ['its date', { date: '2024-05-09' }, 100],
    ['its price', { lineItems: [lineOf(RICE, 1, 110)] }, 110],
    ['its goods', { lineItems: [lineOf(OIL, 1, 100)] }, 80],
  ])('when %s is corrected', async (_, correction, price) => {
    set(Queries.SETTING_ITEMWISE_TAX_ENABLED);
    company().run('UPDATE kb_items SET item_tax_id = ?', TAX_5);
    const txnId = await save({ lineItems: [lineOf(RICE, 1, 100)] });
    // It says nothing, for its price holds another tax.
    await save({ taxInclusive: WITH_TAX, lineItems: [lineOf(RICE, 1, 70, { taxId: TAX_18 })] });
    // The goods already cost 100, so this sale changes nothing now. It matters once the first sale
    // no longer speaks for the rice: then its 80 is the price.
    await save({ lineItems: [lineOf(RICE, 1, 80)] });
    // Switched on only after the three sales, whose prices belong to the item. The correction has
    // to stay with the item's price and must not turn into a rate of the party, hence the count of
    // 0 at the end.
    set(Queries.SETTING_PARTY_ITEM_RATE, own);
    await save({ txnId, lineItems: [lineOf(RICE, 1, 100)], ...correction });
    expect(prices()[1]).toBe(price);
    await ask('SALE_DELETE', txnId);
    expect(prices()[1]).toBe(80);
    expect(column('SELECT count(*) FROM kb_party_item_rate')).toEqual([0]);
  });
});

it('gives the rates to the party instead, where parties have their own', async () => {
  set(Queries.SETTING_PARTY_ITEM_RATE);
  await save({ lineItems: [lineOf(RICE, 1, 120)] });
  await save({ lineItems: [lineOf(RICE, 1, 90)] }, 'PURCHASE_SAVE');
  await save({ txnType: 27, lineItems: [lineOf(OIL, 1, 5)] });
  const rates = (txnType: number) => PartyItemRateRepository.ratesForLines(company(), ASHA, txnType, [RICE, OIL]);
  // Type 27 is offered the sale rates and an expense the purchase rates, while type 3 gets none.
  // The oil is missing from the first answer, so the document of type 27 reads such rates but
  // leaves none.
  expect([rates(27), rates(EXPENSE), rates(3)]).toEqual([{ [RICE]: 120 }, { [RICE]: 90 }, {}]);
  expect(prices()).toEqual([null, null, 2, null, 2]);
});

it.each(['0', '1'])(
  'goes by the newest document with a price, whenever the others are entered (parties have own rates: %s)',
  async (own) => {
    set(Queries.SETTING_UPDATE_SALEPRICE_FROM_TXN_ENABLED);
    set(Queries.SETTING_PARTY_ITEM_RATE, own);
    // Purchases are entered out of order on purpose. The year 2999 is too far ahead to count and a
    // rate of 0 is no price, which leaves May 10 as the newest day. Of its 60 and 65 the one
    // entered later wins: 65, and 75 for sales.
    for (const [date, rate] of [
      // A year was mistyped.
      ['2999-05-11', 90],
      ['2024-05-11', 0],
      ['2024-05-10', 60],
      ['2024-05-10', 65],
      ['2024-05-10', 0],
      ['2024-04-20', 40],
    ] as const) {
      await save(
        { date, lineItems: [lineOf(RICE, 1, rate, { taxId: date < '2024-05' ? TAX_5 : null })] },
        'PURCHASE_SAVE',
      );
      // A rate of 0 stays 0 here; with 10 added, the sale would have a price and win as the
      // newest.
      await save({ date, lineItems: [lineOf(RICE, 1, rate && rate + 10)] });
    }
    const rates = [SALE, PURCHASE].map(
      (type) => PartyItemRateRepository.ratesForLines(company(), ASHA, type, [RICE])[RICE],
    );
    const [taxId, salePrice, , purchasePrice] = prices();
    expect(own === '1' ? rates : [salePrice, purchasePrice]).toEqual([75, 65]);
    // Only the April document had a tax, and newer ones without tax have followed, so the item
    // must not pick it up.
    expect(taxId).toBeNull();
  },
);

it('learns the price of a bag from what is sold loose, too', async () => {
  set(Queries.SETTING_PARTY_ITEM_RATE);
  const [unitId, kg] = ['Sack', 'Scoop'].map((unit_name) =>
    add('kb_item_units', { unit_name, unit_short_name: unit_name }),
  );
  const units = { base_unit_id: unitId, secondary_unit_id: kg, conversion_rate: 50 };
  const loose = { unitId: kg, unitMappingId: add('kb_item_units_mapping', units) };
  await save({ lineItems: [lineOf(RICE, 1, 3350, { unitId })] });
  // Quantity and rate are given for the Sack: 0.2 of it are 10 Scoops, and 3500 a Sack is 70 a
  // Scoop. The rate learnt is the 3500, not the 70.
  await save({ lineItems: [lineOf(RICE, 0.2, 3500, loose)] });
  expect(PartyItemRateRepository.ratesForLines(company(), ASHA, SALE, [RICE])).toEqual({ [RICE]: 3500 });
});

it('keeps no rates of walk-in customers, and forgets those of older files', async () => {
  set(Queries.SETTING_PARTY_ITEM_RATE);
  await save({ nameId: undefined, newPartyName: 'Cash Sale', lineItems: [lineOf(RICE, 1, 30)] });
  const nameId = findPartyIdByName(company(), 'Cash Sale')!;
  const ofWalkIn = { party_item_rate_party_id: nameId };
  expect(PartyItemRateRepository.getPartyItemRates(company(), nameId)).toEqual([]);
  // The row is put straight into the table, since a save leaves none for this party. ratesForLines
  // has to pass over it.
  add('kb_party_item_rate', { ...ofWalkIn, party_item_rate_item_id: RICE, party_item_rate_sale_price: 30 });
  expect(PartyItemRateRepository.ratesForLines(company(), nameId, SALE, [RICE])).toEqual({});
});

it('keeps the purchase prices that a user is not shown, whatever he enters', async () => {
  company().run('UPDATE kb_items SET item_purchase_unit_price = 10');
  signInAs(company(), SALESMAN_ROLE_ID);
  await save({ lineItems: [lineOf(RICE, 1, 0)] }, 'PURCHASE_SAVE');
  expect(prices()[3]).toBe(10);
  set(Queries.SETTING_PARTY_ITEM_RATE);
  // From a user who is shown purchase prices, this would leave a rate with the party, as the 90
  // does in an earlier test.
  await save({ lineItems: [lineOf(RICE, 1, 12)] }, 'PURCHASE_SAVE');
  expect(PartyItemRateRepository.ratesForLines(company(), ASHA, PURCHASE, [RICE])).toEqual({});
});

it('remembers whether prices included tax, and says so once', async () => {
  const key = Queries.SETTING_INCLUSIVE_TAX_ON_INWARD_TXN;
  const effect = vi.fn();
  // What setSettingsChangeEffect returns is run when the test ends, so the spy does not hear the
  // changes of later tests.
  onTestFinished(setSettingsChangeEffect('test', effect));
  await save({ txnType: 28, taxInclusive: 1 });
  await save({ taxInclusive: 1 }, 'PURCHASE_SAVE');
  await save({ taxInclusive: 2 }, 'PURCHASE_RETURN_SAVE');
  expect(column('SELECT setting_value FROM kb_settings WHERE setting_key = ?', key)).toEqual(['1']);
  // The lengths have to match as well, so this also says that there was a single call, though two
  // documents came with 1. The return with 2 neither changed the setting nor announced anything.
  expect(effect.mock.calls).toMatchObject([[{ keys: [key] }]]);
});
