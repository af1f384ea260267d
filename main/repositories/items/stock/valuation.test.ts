/*
 * Checks what stock is worth against short histories whose results can be worked out by hand.
 * record writes movements as rows into the company's database, and the tests then ask for values,
 * summaries, counts or the stored columns. Two items are there from the start, so figures of one
 * that slip into the other show up. Some tests link or change documents by id, which needs
 * transaction ids that start at 1 and follow the order of recording.
 */
import { addRow } from '@main/testing/documents';
import { openCompanyForTests } from '@main/testing/open-company';
import { beforeEach, expect, it } from 'vitest';
import { getItemQuantityFlows, getItemQuantityMovement, stockCounter } from './movements';
import { fixItemStockQuantity, recomputeItemStock } from './recompute';
import { computeItemStockValue, getProfitAndLossStockValues, getStockSummaryValues } from './valuation';

const company = openCompanyForTests();
const [ITEM, OTHER] = [1, 2];
const [SALE, PURCHASE, OPENING, ADD, REDUCE, SALE_RETURN, PURCHASE_RETURN, ORDER] = [1, 2, 10, 11, 12, 21, 23, 24];

beforeEach(() => {
  for (const item_id of [ITEM, OTHER]) addRow(company(), 'kb_items', { item_id, item_purchase_unit_price: 7 });
});

/** On a day of May 2024; the amount is a line's total, or an adjustment's price. */
type Movement = [type: number, day: number, quantity: number, amount?: number, line?: object, bill?: object];

/**
 * Rows are entered in the order given, whatever their days. An adjustment without an amount is
 * stored at -1, which stands for no price, while 0 is a price. Fields of bill and line are spread
 * last and so replace the ones set here.
 */
function record(movements: Movement[], itemId = ITEM): void {
  for (const [type, day, quantity, amount, line, bill] of movements) {
    const date = `2024-05-${String(day).padStart(2, '0')} 00:00:00`;
    if (type >= OPENING && type <= REDUCE) {
      addRow(company(), 'kb_item_adjustments', {
        item_adj_item_id: itemId,
        item_adj_type: type,
        item_adj_date: date,
        item_adj_quantity: quantity,
        item_adj_atprice: amount ?? -1,
      });
    } else {
      const lineitem_txn_id = addRow(company(), 'kb_transactions', { txn_type: type, txn_date: date, ...bill });
      addRow(company(), 'kb_lineitems', { lineitem_txn_id, item_id: itemId, quantity, total_amount: amount, ...line });
    }
  }
}

const A: Movement = [PURCHASE, 1, 10, 100];
/**
 * A costs 10 a piece and B 15. The latest goods count as the ones still there: 15 pieces are all
 * of B and five of A, 150 + 50 = 200. For 25, the five that no purchase covers cost 10 as well,
 * 300.
 */
const B: Movement = [PURCHASE, 2, 10, 150];
const FREE_TWO = { lineitem_free_quantity: 2 };
const TAXED = { lineitem_tax_amount: 100, lineitem_additional_cess: 10 };
const RC_TAX = { lineitem_tax_amount: 180 };
/**
 * Without its tax of 180 a line of 1180 is 1000. A discount of 100 is 10 percent of that and
 * leaves 900; one of 118 is 10 percent of 1180, so 1180 - 118 - 180 = 882. Tax that is not claimed
 * back is added again: 900 + 180 = 1080.
 */
const REVERSED = { txn_reverse_charge: 1, txn_discount_percent: 10 };
/**
 * With TAXED on 1000: less 10 percent is 900, plus 5 percent is 945, less the claimed 110 is 835.
 */
const BILL = { txn_discount_percent: 10, txn_tax_percent: 5, txn_itc_applicable: 1 };

// Stock without a price takes that of the purchase before it, else of the next one. Free pieces
// share the cost: 8 paid and 2 free for 100 are 10 each. A discount in rupees goes before its
// percent, as 0.333 percent of 30000 would be 99.9 and leave 29900.1.
it.each<[what: string, movements: Movement[], quantity: number, value: number]>([
  ['the latest purchases', [B, A], 15, 200],
  ['more than was bought, at the oldest price', [A, B], 25, 300],
  ['the last purchase of the oldest day', [A, [PURCHASE, 1, 10, 200]], 21, 320],
  ['nothing', [A], -3, 0],
  ['what never arrived, at the purchase price', [], 3, 21],
  ['added stock, at its price', [A, [ADD, 3, 5, 12]], 5, 60],
  ['added stock that cost nothing', [A, [ADD, 3, 5, 0]], 6, 10],
  ['added stock without a price, at the purchase before it', [A, B, [ADD, 3, 5]], 5, 75],
  ['opening stock without a price or a purchase before it', [[OPENING, 1, 5], B], 15, 225],
  ['free pieces, like paid ones', [[PURCHASE, 1, 8, 100, FREE_TWO]], 5, 50],
  ['a line of no quantity', [[PURCHASE, 1, 0, 0]], 5, 0],
  ['tax that is claimed back, and tax that is not', [[PURCHASE, 1, 1, 1000, TAXED, BILL]], 1, 835],
  ['a line whose tax is not claimed back', [[PURCHASE, 1, 1, 1000, { ...TAXED, lineitem_itc_applicable: 2 }]], 1, 1000],
  [
    'a discount in rupees, whose percent is stored rounded',
    [[PURCHASE, 1, 3, 30_000, {}, { txn_discount_percent: 0.333, txn_discount_amount: 100 }]],
    3,
    29_900,
  ],
  [
    'reverse charge, with its discount',
    [[PURCHASE, 1, 1, 1180, RC_TAX, { ...REVERSED, txn_discount_amount: 100 }]],
    1,
    900,
  ],
  [
    'an older one, discounted with its tax',
    [[PURCHASE, 1, 1, 1180, RC_TAX, { ...REVERSED, txn_discount_amount: 118 }]],
    1,
    882,
  ],
  [
    'one whose tax is not claimed back',
    [[PURCHASE, 1, 1, 1180, { ...RC_TAX, lineitem_itc_applicable: 2 }, REVERSED]],
    1,
    1080,
  ],
])('the value of %s', (_, movements, quantity, value) => {
  record(movements);
  record([[PURCHASE, 2, 99, 99]], OTHER);
  expect(computeItemStockValue(company(), ITEM, quantity)).toBe(value);
});

it('goods that went back to a supplier are no longer among the stock', () => {
  // The first bill has no name, so the return is matched to the second: the ten at 200 are gone
  // and ten at 80 stay.
  record([
    [PURCHASE, 1, 10, 800, { priceperunit: 80 }, { txn_name_id: null }],
    [PURCHASE, 2, 10, 2000, { priceperunit: 200 }],
    [PURCHASE_RETURN, 3, 10, 1500, { priceperunit: 150 }],
  ]);
  const value = () => computeItemStockValue(company(), ITEM, 10);
  // No bill is named: it is the last one of the supplier.
  expect(value()).toBe(800);
  // The link ties the return to document 1 instead, so now the goods at 80 are gone.
  company().run('INSERT INTO kb_linked_transactions (txn_source_id, txn_destination_id) VALUES (1, 3)');
  expect(value()).toBe(2000);
  expect(getStockSummaryValues(company(), '2024-05-02').get(ITEM)).toEqual({ quantity: 20, value: 2800 });
});

it('what goes back later comes from what is left, though its price is that of goods that went back before', () => {
  const [at10, at20] = [{ priceperunit: 10 }, { priceperunit: 20 }];
  // The later return is entered first. By day, the one of the 3rd takes the only piece at 10, so
  // the one of the 5th has to take a piece at 20. That leaves 100 at 5 and one at 20, 520.
  record([
    [OPENING, 1, 100, 5],
    [PURCHASE, 2, 1, 10, at10, { txn_name_id: 5 }],
    [PURCHASE, 4, 2, 40, at20, { txn_name_id: 5 }],
    [PURCHASE_RETURN, 5, 1, 10, at10, { txn_name_id: 5 }],
    [PURCHASE_RETURN, 3, 1, 10, at10, { txn_name_id: 5 }],
  ]);
  expect(computeItemStockValue(company(), ITEM, 101)).toBe(520);
});

it.each<[name: string, back: Movement, kept: number, value: number]>([
  ['some of the paid ones', [PURCHASE_RETURN, 2, 5, 500, { priceperunit: 100 }], 7, 500],
  ['all of the paid ones', [PURCHASE_RETURN, 2, 10, 1000, { priceperunit: 100 }], 2, 0],
  ['the free ones', [PURCHASE_RETURN, 2, 0, 0, FREE_TWO], 10, 1000],
  ['all of them, as if each had been paid for', [PURCHASE_RETURN, 2, 12, 1000, { priceperunit: 83.33 }], 0, 0],
])('of ten goods with two free ones, %s go back without a profit', (_, back, kept, value) => {
  record([[PURCHASE, 1, 10, 1000, { priceperunit: 100, ...FREE_TWO }], back]);
  expect(computeItemStockValue(company(), ITEM, kept)).toBeCloseTo(value);
  // The cost that remains is spread evenly over the pieces that remain: if seven are worth 500,
  // 3.5 are worth 250.
  expect(computeItemStockValue(company(), ITEM, kept / 2)).toBeCloseTo(value / 2);
});

it.each<[order: string, movements: Movement[]]>([
  [
    'opening stock first',
    [
      [PURCHASE, 1, 10, 900],
      [OPENING, 1, 10, 80],
    ],
  ],
  [
    'added stock last',
    [
      [ADD, 1, 10, 90],
      [PURCHASE, 1, 10, 800],
    ],
  ],
])('the stock of one day has an order, however it was entered: %s', (_, movements) => {
  // These documents put the transaction ids ahead of the adjustment ids, so comparing ids across
  // the two tables cannot give the right order by luck.
  for (let others = 0; others < 3; others++) record([[ORDER, 1, 1]], OTHER);
  for (const order of [movements, movements.toReversed()]) {
    company().run('DELETE FROM kb_lineitems');
    company().run('DELETE FROM kb_item_adjustments');
    record(order);
    expect(computeItemStockValue(company(), ITEM, 10)).toBe(900);
  }
});

it('opening stock without a price is worth what a purchase at the price of its item costs, without the tax', () => {
  addRow(company(), 'kb_tax_code', { tax_code_id: 901, tax_code_name: 'Inside', tax_rate: 18 });
  // The price includes 18 percent here, so a piece costs 1180 / 1.18 = 1000. With type 2 the 1180
  // counts in full.
  company().run('UPDATE kb_items SET item_purchase_unit_price = 1180, item_tax_id = 901, item_tax_type_purchase = 1');
  record([[OPENING, 1, 5]]);
  expect(computeItemStockValue(company(), ITEM, 5)).toBeCloseTo(5000);
  expect(getStockSummaryValues(company()).get(ITEM)!.value).toBeCloseTo(5000);
  expect(getProfitAndLossStockValues(company(), '2024-05-02', '2024-05-05').openingStockValue).toBeCloseTo(5000);
  company().run('UPDATE kb_items SET item_tax_type_purchase = 2');
  expect(computeItemStockValue(company(), ITEM, 5)).toBe(5900);
});

it('the stored stock counts documents with their free pieces and adjustments, but no orders', () => {
  // The stock is 100 - 4 - (5 + 2) - 1 + 2 = 90, at 1 a piece. From the 2nd to the 4th, 2 come in
  // and 4 + 7 + 1 = 12 go out.
  record([
    [OPENING, 1, 100, 1],
    [REDUCE, 2, 4],
    [SALE, 3, 5, 0, FREE_TWO],
    [PURCHASE_RETURN, 3, 1],
    [SALE_RETURN, 4, 2],
    [ORDER, 4, 50],
  ]);
  recomputeItemStock(company(), ITEM);
  expect(company().values('SELECT item_stock_quantity, item_stock_value FROM kb_items')).toEqual([
    [90, 90],
    [0, 0],
  ]);
  expect(getItemQuantityFlows(company(), '2024-05-02', '2024-05-04')).toEqual(
    new Map([[ITEM, { qtyIn: 2, qtyOut: 12 }]]),
  );
  expect(() => recomputeItemStock(company(), 999)).toThrow('Item 999 not found');
  expect(fixItemStockQuantity(company(), ITEM)).toBe(1010);
});

it('a kept count is what a new one gives, whoever changes the file and whatever is undone', () => {
  record([
    A,
    [PURCHASE, 2, 10, 150, {}, { txn_name_id: 5, txn_reverse_charge: 1, txn_discount_amount: 30 }],
    [PURCHASE_RETURN, 3, 2, 30],
    [SALE, 3, 4],
    [ADD, 4, 1, 9],
  ]);
  addRow(company(), 'kb_lineitems', { lineitem_txn_id: 2, item_id: OTHER, quantity: 1, total_amount: 50 });
  // Of older documents more is kept than of recent ones.
  addRow(company(), 'kb_transactions', { txn_id: 5000, txn_type: ORDER, txn_date: '2024-05-05 00:00:00' });
  const expectRecount = (change: string) => {
    recomputeItemStock(company(), ITEM);
    const [stored] = company().all('SELECT item_stock_quantity AS quantity, item_stock_value AS value FROM kb_items');
    expect(stored, change).toEqual(getStockSummaryValues(company()).get(ITEM));
  };
  expectRecount('nothing');
  // Each change builds on those before it. The line added to document 5000 moves nothing while
  // that is an order, and starts to count when the next change makes it a sale.
  const changes = [
    'UPDATE kb_transactions SET txn_discount_amount = 50 WHERE txn_id = 2',
    `UPDATE kb_lineitems SET total_amount = 90 WHERE item_id = ${OTHER}`,
    'INSERT INTO kb_linked_transactions (txn_source_id, txn_destination_id) VALUES (1, 3)',
    "UPDATE kb_transactions SET txn_date = '2024-04-01 00:00:00' WHERE txn_id = 2",
    'UPDATE kb_lineitems SET quantity = 3 WHERE lineitem_txn_id = 4',
    'UPDATE kb_lineitems SET total_amount = 400 WHERE lineitem_txn_id = 1',
    `UPDATE kb_transactions SET txn_type = ${SALE_RETURN} WHERE txn_id = 4`,
    'UPDATE kb_lineitems SET item_id = 2 WHERE lineitem_txn_id = 4',
    `INSERT INTO kb_lineitems (lineitem_txn_id, item_id, quantity) VALUES (5000, ${ITEM}, 1)`,
    `UPDATE kb_transactions SET txn_type = ${SALE} WHERE txn_id = 5000`,
    'UPDATE kb_item_adjustments SET item_adj_atprice = 70',
    'DELETE FROM kb_linked_transactions',
    'DELETE FROM kb_item_adjustments',
    'DELETE FROM kb_lineitems WHERE lineitem_txn_id = 2',
  ];
  for (const change of changes) {
    // The recount inside the transaction works with the change. Anything it keeps is wrong after
    // the rollback and must not be used by the next recount.
    const undone = () =>
      company().transaction(() => {
        company().run(change);
        recomputeItemStock(company(), ITEM);
        throw new Error('undone');
      });
    expect(undone).toThrow('undone');
    expectRecount(`${change}, undone`);
    // A statement that hits no row would let the check below pass without testing anything.
    expect(company().run(change).changes, change).toBeGreaterThan(0);
    expectRecount(change);
  }
});

it('stock that did not move keeps its figure to the last place, however many documents follow', () => {
  for (let sale = 1; sale <= 30; sale++) {
    // Fractions such as 1000 / 3 have no exact binary form, so adding them in another order or
    // grouping can alter the last digits, which the exact comparison below would notice.
    record([[sale % 3 ? PURCHASE : SALE, 1, 1000 / sale, sale]]);
    company().run("UPDATE sqlite_sequence SET seq = seq + 100 WHERE name = 'kb_transactions'");
  }
  const stock = () => {
    recomputeItemStock(company(), ITEM);
    return company().get('SELECT item_stock_quantity, item_stock_value FROM kb_items');
  };
  const before = stock();
  for (let txn_id = 4000; txn_id < 9000; txn_id += 500) {
    addRow(company(), 'kb_transactions', { txn_id, txn_type: ORDER });
    expect(stock()).toEqual(before);
  }
});

it('two days that are counted together have the stock that each has alone, over few documents or many', () => {
  // Every day moves a different power of two, so a day that is left out or wrongly included always
  // changes the sum.
  record(
    Array.from({ length: 30 }, (_, day): Movement => [[PURCHASE, SALE, ADD, REDUCE][day % 4]!, day + 1, 2 ** day]),
  );
  record(
    [
      [SALE, 11, 0.1],
      [SALE, 22, 0.2],
      [ORDER, 3, 5],
    ],
    OTHER,
  );
  const count = stockCounter(company(), '2024-05-10', '2024-05-22');
  for (const day of ['2024-05-10', '2024-05-22', '2024-05-30', '2024-04-01']) {
    expect(count(day), day).toEqual(getItemQuantityMovement(company(), day, false));
  }
  // The other item is absent, because by the 4th it has only an order.
  expect(Object.fromEntries(count('2024-05-04'))).toEqual({ [ITEM]: 1 - 2 + 4 - 8 });
});

it('the stock of a day knows nothing later, but for the price of the next purchase', () => {
  record([
    [PURCHASE, 1, 2, 1000, TAXED],
    [OPENING, 9, 5, 3],
  ]);
  // With no purchase by the 5th, the two returned pieces take the price of the next one by day, 80
  // / 4 = 20, and not the 30 that was entered before it.
  record(
    [
      [SALE_RETURN, 1, 2],
      [PURCHASE, 8, 1, 30],
      [PURCHASE, 6, 4, 80],
    ],
    OTHER,
  );
  const summary = () => Object.fromEntries(getStockSummaryValues(company(), new Date(2024, 4, 5)));
  expect(summary()).toEqual({ [ITEM]: { quantity: 2, value: 890 }, [OTHER]: { quantity: 2, value: 40 } });
  addRow(company(), 'kb_settings', { setting_key: 'STOCKCALCULATIONUSETAX', setting_value: '0' });
  expect(summary()[ITEM]).toEqual({ quantity: 2, value: 1000 });
});

it('an opening stock within the period counts at its start too; a later one does not', () => {
  // At the start there are ten of A and the five opening pieces, 100 + 15 = 115. At the end 20 + 5
  // - 12 = 13 are left: the five at 3 are the latest, then come eight of B, 15 + 120 = 135.
  record([A, B, [OPENING, 4, 5, 3], [SALE, 5, 12]]);
  record([[OPENING, 9, 5, 3]], OTHER);
  expect(getProfitAndLossStockValues(company(), '2024-05-02', '2024-05-05')).toEqual({
    items: new Map([[ITEM, [115, 135]]]),
    openingStockValue: 115,
    closingStockValue: 135,
  });
});
