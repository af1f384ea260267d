/*
 * Checks the line editor, and the rules for tracked lines, units and stock, on a grid without a
 * real form. The helper grid() keeps the last rows and all questions that the editor sends out,
 * and its draw() plays a new render by handing those rows back with changed settings. Reads from
 * the database are mocked, so a test that depends on one sets the reply first and awaits
 * answered() before it looks at the rows. The expected figures can be worked out by hand from the
 * few items and units below.
 */
import type { ItemOption } from '@renderer/foundation/transactions/item-option';
import { manualPrice } from '@renderer/foundation/transactions/pricing-basics';
import type { ScanEntry } from '@renderer/items/tracking/scan-entries';
import { trackingConfig } from '@shared/items/tracking';
import { expect, test, vi } from 'vitest';
import type { TxnLineRow } from '../../amounts/line-row';
import { lineSavePayload } from '../../record/line-payload';
import { pricedAsStored, type Rows } from './grid-rows';
import { createLineEditor, type EditorState, type LineQuestion } from './line-editor';
import { lineRemainingStock } from './remaining-stock';
import { hasWrongSerials, linesOfBatches, scannedPicks, withSavedSerials, withSerials } from './tracked-lines';
import { withLineUnit } from './unit-changes';

/**
 * Vitest moves vi.mock above the imports, so its factory can only use what vi.hoisted has made
 * before them.
 */
const db = vi.hoisted(() => ({ PARTY_ITEM_RATES_FOR_LINES: vi.fn(), ITEM_TRACKING_BATCHES_GET: vi.fn() }));
vi.mock('@renderer/bridge', () => ({ borvik: { db } }));

const [BOX, PIECE, KILO] = [1, 2, 3];
/**
 * One box is 12 pieces, so pens at 120 a box cost 10 a piece. The kilo is in no mapping and serves
 * as the unit that the pens are not sold in.
 */
const catalog = {
  units: [
    { id: BOX, name: 'Box', shortName: 'Box' },
    { id: PIECE, name: 'Piece', shortName: 'Pc' },
    { id: KILO, name: 'Kilo', shortName: 'Kg' },
  ],
  mappings: [{ id: 7, baseUnitId: BOX, secondaryUnitId: PIECE, conversionRate: 12 }],
};
const PENS: ItemOption = {
  id: 1,
  itemName: 'Pens',
  salePrice: 120,
  qty: 10,
  baseUnitId: BOX,
  secondaryUnitId: PIECE,
  unitMappingId: 7,
};
const DESK: ItemOption = { id: 2, itemName: 'Desk', salePrice: 30_000 };
const RICE: ItemOption = { id: 3, itemName: 'Rice', salePrice: 50, wholesalePrice: 40, wholesaleMinQty: 10 };
const SYRUP: ItemOption = { id: 4, itemName: 'Syrup', salePrice: 10, istType: 1 };
const itemsById = new Map([PENS, DESK, RICE, SYRUP].map((item) => [item.id, item]));

/** A grid whose form never hands the rows back: each change must build on the last by itself. */
function grid(more?: Partial<EditorState>) {
  const seen = { rows: [] as Rows, questions: [] as LineQuestion[] };
  const initial: EditorState = {
    rows: [],
    // The rows are only noted here, not given back to the editor; that happens in draw() alone.
    onRowsChange: (rows) => Object.assign(seen, { rows }),
    ask: (question) => seen.questions.push(question),
    txnType: 1,
    date: '2026-12-28',
    taxInclusive: false,
    taxCodes: [],
    settings: { partyWiseRate: true, itemwiseTax: true, itemwiseDiscount: true },
    unitColumn: true,
    cessColumn: true,
    wholesaleOn: true,
    itemsById,
    catalog,
    tracking: trackingConfig({ 'BORVIK.ITEMBATCHNUMBERENABLED': '1' }),
    ...more,
  };
  const editor = createLineEditor(initial);
  /** The form is drawn with another party or tax mode. */
  const draw = (drawn: Partial<EditorState>) => {
    // What is drawn is merged into the same initial object, so a party set by one draw still holds
    // in the next. The state must be followed first, as the two calls after it take no arguments
    // and can only work from that state.
    editor.follow(Object.assign(initial, drawn, { rows: seen.rows }));
    if ('nameId' in drawn) editor.followParty();
    if ('taxInclusive' in drawn) editor.followTaxMode();
  };
  const line = (index: number) => seen.rows[index]!;
  // The editor answers with the index of the new row. Tests keep the id instead, because an index
  // shifts when rows above are removed or split.
  const add = (item: ItemOption, quantity?: number) => line(editor.add(item, quantity)).id;
  return { editor, seen, line, add, draw, prices: () => seen.rows.map(({ rate }) => rate) };
}

/**
 * A timer runs only after the promises that are already settled have been worked off, so the
 * mocked replies have reached the rows by then.
 */
const answered = () => new Promise((done) => setTimeout(done));

test('only what a line is priced from computes it anew, and other lines stay the same objects', () => {
  const { editor, line, add } = grid();
  const id = add(DESK);
  add(RICE);
  const rice = line(1);
  // The amount is typed, so 100 stays exact while its percentage is rounded: 100 of 30,000 is
  // 0.333.
  editor.patch(id, { discountAmount: 100 }, 'amount');
  for (const patch of [
    { description: 'Oak' },
    { count: 2 },
    { freeQuantity: 1 },
    { cess: 7 },
    { cess: 5 },
    { quantity: 1 },
  ]) {
    editor.patch(id, patch);
  }
  // The cess is swapped within the total: 29,900 + 7, then - 7 + 5, gives 29,905. The quantity of
  // 1 is what the line had already, so it computes nothing. Had any patch priced the line anew,
  // 0.333 percent of 30,000 would have turned the discount into 99.9.
  expect(line(0)).toMatchObject({ discountAmount: 100, discountPercent: 0.333, total: 29_905 });
  // Now the line is priced again from its percentage: 0.333 percent of 60,000 is 199.8, and 60,000
  // - 199.8 + 5 makes 59,805.2.
  editor.patch(id, { quantity: 2 });
  expect(line(0)).toMatchObject({ discountAmount: 199.8, total: 59_805.2 });
  expect(line(1)).toBe(rice);
});

test('leaving a line finishes all that have an amount: what was typed below them refers to the whole bill', () => {
  const { editor, seen, line } = grid();
  editor.addText('Umbrella');
  editor.add(RICE);
  // The upper line gets its item only after the one below was added, so finishing just the last
  // line would leave it open.
  editor.changeItem(line(0).id, DESK);
  editor.finish();
  expect(seen.rows.map(({ finished }) => finished)).toEqual([true, true]);
});

test('lines of one item reach the wholesale price together; a typed price stays', () => {
  const { editor, add, prices } = grid();
  // Neither line reaches the minimum of 10 alone, but 6 + 4 does, and both drop from 50 to 40.
  // With the second gone, 6 is too few again.
  const [first, second] = [add(RICE, 6), add(RICE, 4)];
  expect(prices()).toEqual([40, 40]);
  editor.remove(second);
  expect(prices()).toEqual([50]);
  editor.patch(first, manualPrice({ rate: 45 }));
  // Twenty would earn the wholesale price of 40, yet the typed 45 has to hold.
  editor.patch(first, { quantity: 20 });
  expect(prices()).toEqual([45]);
});

test("a party's rate that comes late keeps what was typed meanwhile", async () => {
  db.PARTY_ITEM_RATES_FOR_LINES.mockResolvedValue({ [PENS.id]: 100, [DESK.id]: 25_000 });
  const { editor, seen, add } = grid({ nameId: 9 });
  editor.patch(add(PENS), { quantity: 3 });
  editor.patch(add(PENS), manualPrice({ rate: 90 }));
  editor.changeItem(add(PENS), RICE);
  add(DESK);
  await answered();
  // The first line takes the late rate with its new quantity, 3 x 100. The second keeps the typed
  // 90. The third is rice by now, so the reply for pens must not touch its 50. The last was left
  // alone and takes the party's 25,000.
  expect(seen.rows.map(({ total }) => total)).toEqual([300, 90, 50, 25_000]);
});

const [GST_18, GST_5] = [1, 2];
const LAMP: ItemOption = {
  id: 5,
  itemName: 'Lamp',
  salePrice: 88.4,
  taxId: GST_18,
  taxTypeSale: 1,
  discountType: 2,
  discount: 7,
  wholesalePrice: 80,
  wholesaleMinQty: 10,
};

/**
 * Gives every order of the steps by putting each one first in turn and ordering the rest behind
 * it. Steps are told apart by identity, so the same function must not be listed twice.
 */
const ordersOf = <Step>(steps: readonly Step[]): Step[][] =>
  steps.length === 0
    ? [[]]
    : steps.flatMap((first) => ordersOf(steps.filter((step) => step !== first)).map((rest) => [first, ...rest]));

type Grid = ReturnType<typeof grid>;

// Party 9 pays 75 before tax, which is 88.5 with 18 percent. The item's discount of 7 comes off
// before tax: (75 - 7) x 1.18 = 80.24, and for three pieces (225 - 21) x 1.18 = 240.72. At ten
// pieces the wholesale price of 80 beats the party's rate and is taken as including tax: (800 /
// 1.18 - 70) x 1.18 = 717.4. A typed 10 percent replaces the 7: 88.5 x 0.9 = 79.65.
test.each<[string, object | undefined, object]>([
  ['its own discount on one piece', undefined, { rate: 88.5, discountAmount: 7, total: 80.24 }],
  ['many pieces', { quantity: 3 }, { rate: 88.5, discountAmount: 21, total: 240.72 }],
  ['the wholesale price', { quantity: 10 }, { rate: 80, total: 717.4 }],
  ['another tax', { taxId: GST_5, taxRate: 5 }, { rate: 88.5 }],
  ['a typed discount', { discountPercent: 10 }, { rate: 88.5, total: 79.65 }],
  ['a typed price', manualPrice({ rate: 60 }), { rate: 60 }],
])('the party and the tax mode may come before a line or after it: %s', async (_, typed, expected) => {
  db.PARTY_ITEM_RATES_FOR_LINES.mockImplementation(async ({ nameId }) => ({ [LAMP.id]: nameId === 9 ? 75 : 70 }));
  const add = ({ add }: Grid) => void add(LAMP);
  const type = ({ editor, line }: Grid) => typed && editor.patch(line(0).id, typed);
  // Party 9 follows at once, before the reply for party 8 is in, so the outdated 70 must not end
  // up on the line.
  const toParty = ({ draw }: Grid) => {
    draw({ nameId: 8 });
    draw({ nameId: 9 });
  };
  const withTax = ({ draw }: Grid) => draw({ taxInclusive: true });
  // Typing needs a line to type into, so of the 24 orders only the 12 that add the lamp first are
  // kept.
  const orders = ordersOf([add, type, toParty, withTax]).filter((order) => order.indexOf(add) < order.indexOf(type));

  const taxCodes = [
    { id: GST_18, name: 'GST@18%', rate: 18, rateType: 4, taxType: 0 },
    { id: GST_5, name: 'GST@5%', rate: 5, rateType: 4, taxType: 0 },
  ];
  const lines: Partial<TxnLineRow>[] = [];
  for (const order of orders) {
    const form = grid({ taxCodes, itemsById: new Map([[LAMP.id, LAMP]]) });
    for (const step of order) {
      step(form);
      // Each step settles before the next, so the orders differ in their sequence and not in how
      // replies happen to overlap.
      await answered();
    }
    const { rate, discountAmount, taxAmount, total } = form.line(0);
    lines.push({ rate, discountAmount, taxAmount, total });
  }
  expect(lines[0]).toMatchObject(expected);
  // The first order was checked against the expected figures; all others must agree with it, in
  // the discount and tax amounts too.
  expect(lines).toEqual(orders.map(() => lines[0]));
});

test('a copied line follows another party, unless it had a price of its own', async () => {
  const ofParty: Record<number, object> = { 8: { [PENS.id]: 100 }, 9: { [PENS.id]: 90, [DESK.id]: 20_000 } };
  db.PARTY_ITEM_RATES_FOR_LINES.mockImplementation(async ({ nameId }) => ofParty[nameId]);
  const { editor, draw, add, prices } = grid({ nameId: 8 });
  for (const [item, rate] of [
    [PENS, 100],
    [PENS, 70],
    [DESK, 30_000],
  ] as const)
    editor.patch(add(item), manualPrice({ rate }));
  // All three prices were set as typed, so that mark cannot tell them apart; the figures have to.
  // 100 is what party 8 pays and 30,000 is the desk's own price, so both lines follow party 9. The
  // 70 matches neither and stays.
  editor.takeCopy();
  await answered();
  draw({ nameId: 9 });
  await answered();
  expect(prices()).toEqual([90, 70, 20_000]);
});

test("an item's cess comes with each piece, in any unit, until another one is typed", () => {
  const { editor, line, add } = grid();
  const taxed = { ...PENS, cessPerUnit: 6 };
  const id = add(taxed, 2);
  expect(line(0)).toMatchObject({ cess: 12, total: 252 });
  // Passing through zero must not lose the cess: the later 18 is 3 x 6 from the rate for one
  // piece, which could not be had by scaling a cess of 0.
  editor.patch(id, { quantity: 0 });
  editor.patch(id, { quantity: 3 });
  expect(line(0)).toMatchObject({ cess: 18, total: 378 });
  editor.change(id, (row, scope) => withLineUnit(row, PIECE, scope));
  // Three pieces are a quarter of a box, so a cess of 6 a box comes to 1.5, or 0.5 for each piece.
  // The batches below share it by their quantities.
  expect(line(0)).toMatchObject({ rate: 10, cess: 1.5, total: 31.5 });
  const picks = [1, 2].map((quantity) => ({ batch: {} as never, quantity, unitId: PIECE }));
  expect(linesOfBatches(line(0), picks, { item: taxed, catalog }).map(({ cess }) => cess)).toEqual([0.5, 1]);

  // A typed cess ends the one by the piece: twelve pieces would bring 6, but the line keeps 5, and
  // 120 + 5 is 125.
  editor.patch(id, { cess: 5 });
  editor.patch(id, { quantity: 12 });
  expect(line(0)).toMatchObject({ cess: 5, total: 125 });

  // Without a cess column the item's cess must not slip into the total, where nobody could see it.
  const withoutCess = grid({ cessColumn: false });
  withoutCess.add(taxed);
  expect(withoutCess.line(0).total).toBe(120);
});

test('another item keeps the quantities and the text, but no cess or batch', () => {
  const { editor, line, add } = grid();
  const id = add(PENS, 2);
  editor.patch(id, { freeQuantity: 1, description: 'Gift', cess: 5, batch: { size: 'L' }, lineItemId: 4 });
  // The quantity of 2 carries over, so rice comes to 2 x 50 = 100. The cess, the batch and the
  // saved line's id belonged to the pens and go.
  editor.changeItem(id, RICE);
  expect(line(0)).toMatchObject({
    id,
    itemId: RICE.id,
    freeQuantity: 1,
    description: 'Gift',
    unitId: null,
    total: 100,
  });
  expect([line(0).cess, line(0).batch, line(0).lineItemId]).toEqual([undefined, undefined, undefined]);
});

test.each([
  ['the price is that of the unit', PIECE, 9, { unitId: PIECE, unitRate: 12, rate: 9, total: 216 }],
  ['without a price it is the item’s own', PIECE, 0, { unitId: PIECE, unitRate: 12, rate: 10, total: 240 }],
  ['the item is not sold in that unit', KILO, 9, { unitId: BOX, unitRate: null, rate: 9, total: 216 }],
])('a line whose name is put right keeps the unit that was chosen: %s', (_, unit, rate, expected) => {
  const { editor, line } = grid();
  editor.addText('Pnes');
  const { id } = line(0);
  editor.patch(id, { quantity: 24 });
  editor.change(id, (row, units) => withLineUnit(row, unit, units));
  // A rate of 0 in the table means that none is typed, and the item's own price is then brought to
  // the unit: 120 / 12 = 10.
  if (rate) editor.patch(id, manualPrice({ rate }));
  // The misspelt text becomes the real item. Pieces fit the pens, so 24 x 9 = 216 stays in pieces;
  // kilos do not, so the unit falls back to the box while the typed 9 is kept.
  editor.changeItem(id, PENS);
  expect(line(0)).toMatchObject({ itemId: PENS.id, quantity: 24, ...expected });
});

test('the only batch in stock is taken without a question; several, or a failed read, ask', async () => {
  const batch = (batchNumber: string, currentQuantity: number) => ({ batchNumber, currentQuantity });
  // The replies are used up in the order of the three adds: one batch with stock, two with stock,
  // and a read that fails. The first add is left out of those expected to ask.
  db.ITEM_TRACKING_BATCHES_GET.mockResolvedValueOnce([batch('A', 0), batch('B', 3)])
    .mockResolvedValueOnce([batch('A', 1), batch('B', 3)])
    .mockRejectedValueOnce(new Error('gone'));
  const { seen, line, add } = grid();
  const [, ...asked] = [add(SYRUP), add(SYRUP), add(SYRUP)];
  await answered();
  expect(line(0).batch?.batchNumber).toBe('B');
  expect(seen.questions.map(({ rowId }) => rowId)).toEqual(asked);
});

test('a bill that is entered late takes no batch unseen that was still good on its day', async () => {
  const batches = [
    { batchNumber: 'A', currentQuantity: 5, expiryDate: '2026-11-30' },
    { batchNumber: 'B', currentQuantity: 5, expiryDate: '2099-01-31' },
  ];
  // The same two batches come back both times, so only the date of the bill decides. On 1 December
  // batch A has expired and B is the one choice; on 20 November both are good, and the editor has
  // to ask.
  db.ITEM_TRACKING_BATCHES_GET.mockResolvedValueOnce(batches).mockResolvedValueOnce(batches);
  const { add, line, seen, draw } = grid({ date: '2026-12-01' });
  add(SYRUP);
  await answered();
  expect(line(0).batch?.batchNumber).toBe('B');
  draw({ date: '2026-11-20' });
  const rowId = add(SYRUP);
  await answered();
  expect(seen.questions).toEqual([{ about: 'batch', rowId }]);
});

test('a line split over batches keeps free pieces, count and cess on its first part', () => {
  const { editor, seen, add } = grid();
  const id = add(PENS);
  add(DESK);
  editor.patch(id, { freeQuantity: 2, count: 1, cess: 5, lineItemId: 4 });
  // The first pick takes the cess along: 2 x 120 + 5 = 245. Six pieces at 10 make 60, and a pick
  // without a quantity counts as one box, 120. The saved line's id stays on the first part alone,
  // and each part gets a row id of its own.
  const picks = [
    { batch: { batchNumber: 'A' }, quantity: 2 },
    { batch: { batchNumber: 'B' }, quantity: 6, unitId: PIECE },
    { batch: { batchNumber: 'C' }, quantity: null },
  ];
  editor.change(id, (row, units) => linesOfBatches(row, picks, units));
  expect(seen.rows.map((row) => [row.batch?.batchNumber, row.freeQuantity, row.lineItemId, row.total])).toEqual([
    ['A', 2, 4, 245],
    ['B', 0, undefined, 60],
    ['C', 0, undefined, 120],
    [undefined, undefined, undefined, 30_000],
  ]);
  expect(new Set(seen.rows.map((row) => row.id)).size).toBe(4);
});

test('prices, cess and stock follow the unit; serial numbers count in the base unit', () => {
  const { editor, seen, line, add } = grid();
  add(PENS, 3);
  const id = add(PENS, 24);
  editor.patch(id, { cess: 24 });
  editor.change(id, (row, units) => withLineUnit(row, PIECE, units));
  // The 24 is read as pieces from now on, so the price and the typed cess both go down by twelve:
  // 24 x 10 + 2 = 242.
  expect(line(1)).toMatchObject({ rate: 10, cess: 2, total: 242 });
  // The stored 100 is for a box before tax: 120 with 20 percent, and 10 for a piece.
  expect(pricedAsStored(100, { ...line(1), taxRate: 20, taxInclusive: true })).toMatchObject({ rate: 10 });

  const stock = { stockOn: true, txnType: 1, rows: seen.rows, items: itemsById, quantityDecimals: 2, catalog };
  const left = (more?: object) => seen.rows.map(lineRemainingStock({ ...stock, ...more })).map((view) => view?.text);
  // Both lines draw on the same ten boxes: 3 and 24 pieces, which are 2 more, leave 5 boxes or 60
  // pieces. Adding back the one box saved earlier makes it 6 or 72.
  expect(left()).toEqual(['5 Box', '60 Pc']);
  expect(left({ addBackOld: true, savedByItem: new Map([[PENS.id, 1]]) })).toEqual(['6 Box', '72 Pc']);
  expect(left({ txnType: 2 })).toEqual([undefined, undefined]);

  // Three serial numbers mean three whole boxes, so the unit goes back to the base and the price
  // to 120.
  editor.change(id, (row, units) => withSerials(row, ['a', 'b', 'c'], units));
  expect(line(1)).toMatchObject({ unitId: BOX, unitMappingId: null, quantity: 3, rate: 120 });
});

test('saved serial numbers never undo a choice', () => {
  const { editor, seen, add } = grid();
  editor.patch(add(PENS), { lineItemId: 4 });
  // An empty list is a choice to have no numbers, unlike a line with no list at all, so the saved
  // ones must not come back.
  editor.patch(add(DESK), { lineItemId: 5, serials: [] });
  const saved = { 4: ['a'], 5: ['b'] };
  const rows = withSavedSerials(seen.rows, saved);
  expect(rows.map(({ serials }) => serials)).toEqual([['a'], []]);
  // With nothing left to fill in, the very same array is returned, which tells a caller that no
  // row changed.
  expect(withSavedSerials(rows, saved)).toBe(rows);
});

test('an edited line may keep the numbers it was saved with, though they never fitted, until it is changed', () => {
  const { seen, add } = grid();
  add(DESK);
  const values = { quantity: 1, freeQuantity: 0, rate: 1 };
  // Two saved numbers never fitted a quantity of 1. The loaded figures equal the present ones,
  // which marks the line as untouched; another quantity or other numbers end that, and a bill that
  // is not being edited has no such allowance.
  const rows = seen.rows.map((row) => ({ ...row, lineItemId: 4, loaded: { shown: values, stored: values } }));
  const isHeld = (editing: boolean, patch?: object) => {
    const [row] = withSavedSerials(rows, { 4: ['a', 'b'] }, editing);
    return hasWrongSerials({ ...row!, ...patch }, 1);
  };
  expect([isHeld(true), isHeld(true, { quantity: 3 }), isHeld(true, { serials: ['a', 'c'] }), isHeld(false)]).toEqual([
    false,
    true,
    true,
    true,
  ]);
});

test('scanned serial numbers make one line for each item, before the other entries', () => {
  const entry = (itemId: number, more: object) =>
    ({ key: '', itemId, itemName: 'As scanned', quantity: 1, ...more }) as ScanEntry;
  const serial = (itemId: number, serialNumber: string) => entry(itemId, { kind: 'serial', serialNumber });
  const inScanOrder = [
    serial(1, 'a1'),
    entry(4, { kind: 'batch', batch: {}, quantity: 3 }),
    serial(99, 'c1'),
    serial(1, 'a2'),
  ];
  const { editor, seen } = grid();
  // The list goes in with the newest scan first, yet a1 must come before a2 on the line. Item 99
  // is not among the known items, so its line stands without a price and its total is 0.
  editor.addScanned(scannedPicks(inScanOrder.toReversed(), itemsById));
  expect(seen.rows.map(({ itemId, serials, total }) => [itemId, serials, total])).toEqual([
    [99, ['c1'], 0],
    [1, ['a1', 'a2'], 240],
    [4, undefined, 30],
  ]);
});

test('the price of a piece is exact, and so is what many of them come to', () => {
  const { editor, line, add } = grid();
  const id = add(PENS);
  const sell = (unit: number) => editor.change(id, (row, units) => withLineUnit(row, unit, units));
  // The last figure is the rate as it is saved, which is for a box whatever unit the line is in.
  const said = () => [line(0).rate, line(0).total, lineSavePayload(line(0), false).rate];
  editor.patch(id, manualPrice({ rate: 100 }));
  sell(PIECE);
  editor.patch(id, { quantity: 30 });
  // Thirty pieces are two and a half boxes, so exactly 250. A price rounded to 8.33 would give
  // 249.9 and would not lead back to 100 for the box.
  expect(said()).toEqual([expect.closeTo(8.3333333, 6), 250, 100]);
  sell(BOX);
  expect(said()).toEqual([100, 3000, 100]);
  sell(PIECE);
  editor.patch(id, manualPrice({ rate: 8.5 }));
  // A price typed for the piece is exact in its turn: 30 x 8.5 = 255, saved as 8.5 x 12 = 102 a
  // box.
  expect(said()).toEqual([8.5, 255, 102]);
});
