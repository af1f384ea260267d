/*
 * Checks the rules behind the batch and serial number entries: how a typed date is read, which
 * batch a line takes without asking, which picks follow from what was typed and counted, and what
 * a scanned code stands for. Tables of cases go straight into the functions as plain rows and
 * drafts, so no dialog is drawn. The batch cases share one configuration and build their input
 * with two helpers, one for stored rows and one for drafts.
 */
import type { ScanResult } from '@shared/ipc/operations/item-tracking';
import { BATCH_FIELDS, type BatchRow, istKey, trackingConfig } from '@shared/items/tracking';
import { expect, test } from 'vitest';
import { autoBatchChoice, type BatchEntries, batchPicks } from './batch-picks';
import { batchDraftOf, batchOf, batchSummary, batchValuesOf, EMPTY_BATCH_DRAFT } from './batch-values';
import { openingBatchesOf } from './opening-batches';
import { scanChoices, withScanned } from './scan-entries';
import { withOffered, withTyped } from './serial-entries';
import { INVALID_DATE, parseTrackingDate } from './tracking-dates';

/**
 * Switches on the first three batch fields by setting their keys to '1', as the settings would.
 * The summary expected below shows three: MRP, batch number and expiry date.
 */
const cfg = trackingConfig(Object.fromEntries(BATCH_FIELDS.slice(0, 3).map(({ enabledKey }) => [enabledKey, '1'])));
const [SALE, PURCHASE, SALE_RETURN, PURCHASE_ORDER] = [1, 2, 21, 28];
/**
 * The id gives the batch its number: `stored(2, 5)` is batch B2 of item 7 with 5 in stock.
 */
const stored = (istId: number, currentQuantity: number, itemId = 7): BatchRow => ({
  ...istKey({ batchNumber: `B${istId}` }),
  istId,
  itemId,
  currentQuantity,
});
/**
 * A whole draft from a few fields; the others stay as they are in the empty draft.
 */
const typed = (draft: Partial<typeof EMPTY_BATCH_DRAFT>) => ({ ...EMPTY_BATCH_DRAFT, ...draft });

// Where a field takes month and year, the first of the month is meant: '3/24' is 2024-03-01, and a
// text with a day is refused. Otherwise the day comes first, so ' 1.2-2024 ' is 1 February.
// Separators may be mixed and have spaces around them, but a space inside a figure is refused. Two
// digits of a year count from 2000, so '1/1/99' is 2099. A blank text is null, no date at all,
// which differs from INVALID_DATE.
test.each([
  ['3/24', true, '2024-03-01'],
  ['01/12/2024', true, INVALID_DATE],
  ['13/24', true, INVALID_DATE],
  [' 1.2-2024 ', false, '2024-02-01'],
  ['12/2024', false, INVALID_DATE],
  ['29/02/2023', false, INVALID_DATE],
  ['29/02/2024', false, '2024-02-29'],
  ['01/01/1899', false, INVALID_DATE],
  ['1/1/99', false, '2099-01-01'],
  ['1 / 5 / 2024', false, '2024-05-01'],
  ['০৫/২৪', true, '2024-05-01'],
  // Half typed.
  ['01/05/', false, INVALID_DATE],
  ['05/', true, INVALID_DATE],
  ['05/2', true, INVALID_DATE],
  ['1 2/24', true, INVALID_DATE],
  ['/05/24', false, INVALID_DATE],
  ['  ', false, null],
])('the typed date "%s" (month and year: %s)', (text, monthYear, day) => {
  expect(parseTrackingDate(text, monthYear)).toBe(day);
});

// The field shows 31 May as 05/2024, and reading that text again would give 1 May. An unchanged
// text must therefore lead back to the stored day. Once it is changed it is read: '6/24' becomes 1
// June, and an emptied field becomes null.
test('a date whose text was not changed keeps the day that its field does not show', () => {
  const batch = batchOf({ mrp: 12.5, batchNumber: 'B12', expiryDate: '2024-05-31 00:00:00', size: 'XL' });
  const draft = batchDraftOf(batch, cfg);
  expect(batchSummary(batch, cfg)).toBe('MRP: 12.5 · Batch No.: B12 · Exp. Date: 05/2024');
  expect(batchValuesOf(draft, cfg)).toEqual({ values: batch });
  expect(batchValuesOf({ ...draft, expiryDate: '6/24' }, cfg).values.expiryDate).toBe('2024-06-01');
  expect(batchValuesOf({ ...draft, expiryDate: '' }, cfg).values.expiryDate).toBeNull();
});

/**
 * Both lie before the document date of 2024-03-31 used below. The expiry counts by its month, so
 * goods of March are still good on the 31st, while those of February have expired.
 */
const OLD = '2024-02-29';
const GOOD = '2024-03-01';

// Each case needs a quantity of 2. The answer is the number of the batch taken, 'dialog' where the
// user has to choose, or null where the line goes without a batch. In a sale, [[5], [0]] leaves
// one batch with stock, so B1 is taken, while [[1]] holds too little. `2 - 4e-16` is a rounding
// error below 2 and still has to pass as 2. A sale return heeds neither stock nor expiry.
test.each<[name: string, txnType: number, batches: [quantity: number, expiryDate?: string][], choice: string | null]>([
  ['sale takes the only batch in stock', SALE, [[5], [0]], 'B1'],
  ['sale asks which of two', SALE, [[5], [3]], 'dialog'],
  ['sale asks where the batch holds too little', SALE, [[1]], 'dialog'],
  ['sale takes what was broken up and counted together again', SALE, [[2 - 4e-16]], 'B1'],
  [
    'sale passes over what has expired',
    SALE,
    [
      [9, OLD],
      [2, GOOD],
    ],
    'B2',
  ],
  ['sale asks before it takes what has expired', SALE, [[9, OLD]], 'dialog'],
  ['sale asks for goods of an unknown batch', SALE, [], 'dialog'],
  ['purchase asks for the batch of new goods', PURCHASE, [[9, GOOD]], 'dialog'],
  ['purchase asks for the first batch of all', PURCHASE, [], 'dialog'],
  ['order names no batch before there is one', PURCHASE_ORDER, [], null],
  ['return takes the only batch that went out', SALE_RETURN, [[0, OLD]], 'B1'],
])('a %s', (_name, txnType, batches, choice) => {
  const rows = batches.map(([quantity, expiryDate = null], at) => ({ ...stored(at + 1, quantity), expiryDate }));
  const chosen = autoBatchChoice(rows, { txnType, quantity: 2, cfg, date: '2024-03-31' });
  // `typeof null` is 'object' as well, so the optional chaining is what lets a null answer through
  // as null.
  expect(typeof chosen === 'object' ? (chosen?.batchNumber ?? null) : chosen).toBe(choice);
});

// The case of a number does not matter: 'e7' finds E7 and takes over its expiry date, but not for
// new goods. E7 with '3/24' fits no stored row and keeps the typed date. E8 with '3/24' fits the
// row of 31 March by its month and gets that day. E8 alone fits two rows, so neither is taken and
// the date stays null.
test.each<[draft: Partial<typeof EMPTY_BATCH_DRAFT>, isNew: boolean, expiryDate: string | null]>([
  [{ batchNumber: 'e7' }, false, '2024-02-29'],
  [{ batchNumber: 'e7' }, true, null],
  [{ batchNumber: 'E7', expiryDate: '3/24' }, false, '2024-03-01'],
  [{ batchNumber: 'E8', expiryDate: '3/24' }, false, '2024-03-31'],
  [{ batchNumber: 'E8' }, false, null],
  [{}, false, null],
])('what is typed of a batch as %j names a stored one, unless it is of new goods: %s', (draft, isNew, expiryDate) => {
  const rows = [
    { ...stored(1, 5), batchNumber: 'E7', expiryDate: '2024-02-29' },
    { ...stored(2, 5), batchNumber: 'E8', expiryDate: '2024-02-29' },
    { ...stored(3, 5), batchNumber: 'E8', expiryDate: '2024-03-31' },
  ];
  const entries = { draft: typed(draft), draftQuantity: { text: '' }, touched: true, taken: {} };
  // Matching an array also checks its length, so exactly one pick has to come out.
  expect(batchPicks(entries, rows, cfg, isNew)).toMatchObject([{ batch: { expiryDate } }]);
});

// The draft begins as the filled line of FG103, so the old date is still in it when the number is
// retyped. For the known FG104 the stored date replaces it, unless another date was typed too. The
// unknown FG105 keeps it. Retyping just the date keeps FG103, even though '6/30' is the date of
// FG104.
test.each<[retyped: Partial<typeof EMPTY_BATCH_DRAFT>, expiryDate: string]>([
  [{ batchNumber: 'fg104' }, '2030-06-01'],
  [{ batchNumber: 'FG104', expiryDate: '7/30' }, '2030-07-01'],
  [{ batchNumber: 'FG105' }, '2029-01-01'],
  [{ expiryDate: '6/30' }, '2030-06-01'],
])('a line of batch FG103 that is retyped as %j gets what expires on %s', (retyped, expiryDate) => {
  const rows = [
    { ...stored(1, 5), batchNumber: 'FG103', expiryDate: '2029-01-01', mrp: 10 },
    { ...stored(2, 5), batchNumber: 'FG104', expiryDate: '2030-06-01', mrp: 12 },
  ];
  const draft = { ...batchDraftOf(rows[0], cfg), ...retyped };
  const entries = { draft, draftQuantity: { text: '' }, touched: true, taken: {} };
  const batchNumber = (retyped.batchNumber ?? 'FG103').toUpperCase();
  expect(batchPicks(entries, rows, cfg)).toMatchObject([{ batch: { batchNumber, expiryDate } }]);
});

// An untouched draft counts only while no quantity is taken: 'Old' gives way to 2 of B1. A
// quantity that cannot be read, '1.2.3', leaves its batch out. A touched draft goes first, with
// its number trimmed. A date that cannot be read gives a message in place of the picks, although
// B2 has a good quantity.
test.each<[string, Partial<BatchEntries>, unknown]>([
  ['nothing entered', {}, [['Old', null, undefined]]],
  ['quantities taken', { taken: { 1: { text: '2', unitId: 4 }, 2: { text: '1.2.3' } } }, [['B1', 2, 4]]],
  [
    'a new batch beside a stored one',
    { draft: typed({ batchNumber: ' New ' }), touched: true, taken: { 2: { text: '3' } } },
    [
      ['New', null, undefined],
      ['B2', 3, undefined],
    ],
  ],
  [
    'an unreadable date',
    { draft: typed({ expiryDate: 'soon' }), touched: true, taken: { 2: { text: '3' } } },
    'Exp. Date: enter mm/yyyy',
  ],
])('the picks of a line with %s', (_name, entered, expected) => {
  const entries = {
    draft: typed({ batchNumber: 'Old' }),
    draftQuantity: { text: '', unitId: 4 },
    touched: false,
    taken: {},
    ...entered,
  };
  const picks = batchPicks(entries, [stored(1, 5), stored(2, 5)], cfg);
  expect(
    typeof picks === 'string' ? picks : picks.map((pick) => [pick.batch.batchNumber, pick.quantity, pick.unitId]),
  ).toEqual(expected);
});

// B2 is both typed as 'b2' and counted with 5. That must give one pick of 5, not a second batch
// beside it, even for new goods, where a typed number alone takes nothing from a stored row.
test.each([false, true])('a batch that is named and counted is one and the same, also of new goods: %s', (isNew) => {
  const rows = [stored(1, 5), { ...stored(2, 5), mrp: 12 }];
  const entries = { draft: typed({ batchNumber: 'b2' }), draftQuantity: { text: '' }, touched: true };
  const picks = batchPicks({ ...entries, taken: { 2: { text: '5' } } }, rows, cfg, isNew);
  expect(picks).toEqual([{ batch: batchOf(rows[1]!), quantity: 5 }]);
});

// The last argument is the chosen row, B2, while the draft names B1. The quantity beside B2 goes
// before the one typed above: '5' and '2' give 2. Without one of its own, B2 takes over the
// quantity from above, and what stands beside B1 is dropped. With its own, both batches stay.
test.each<[above: string, own: string, other: string, picks: [string, number | null][]]>([
  ['', '', '', [['B2', null]]],
  ['5', '', '', [['B2', 5]]],
  ['5', '2', '', [['B2', 2]]],
  [
    '',
    '2',
    '3',
    [
      ['B1', 3],
      ['B2', 2],
    ],
  ],
  ['5', '', '3', [['B2', 5]]],
  ['', '', '3', [['B2', null]]],
])('a batch is chosen with "%s" typed above, "%s" beside it and "%s" beside another', (above, own, other, expected) => {
  const rows = [stored(1, 5), stored(2, 5)];
  const taken = { 1: { text: other }, 2: { text: own } };
  const entries = { draft: typed({ batchNumber: 'B1' }), draftQuantity: { text: above }, touched: true, taken };
  const picks = batchPicks(entries, rows, cfg, false, rows[1]);
  expect(typeof picks !== 'string' && picks.map((pick) => [pick.batch.batchNumber, pick.quantity])).toEqual(expected);
});

// The second row has a quantity and an unreadable MRP but no batch number, so it is dropped
// without an error. A named batch with an empty quantity stays and counts as 0.
test('opening rows count only when they name a batch', () => {
  const rows = [
    { draft: typed({ batchNumber: 'A' }), quantity: '10' },
    { draft: typed({ mrp: 'abc' }), quantity: '7' },
    { draft: typed({ batchNumber: 'B' }), quantity: '' },
  ];
  expect(openingBatchesOf(rows, cfg)).toMatchObject([
    { batchNumber: 'A', quantity: 10 },
    { batchNumber: 'B', quantity: 0 },
  ]);
});

// 's2' is not offered a second time beside S2, and typing it changes nothing, hence null. 's1'
// ticks S1 where it stands, and the unknown N goes to the front.
test('a typed serial number ticks the offered one whatever its case, and a new one goes first', () => {
  const offered = withOffered([{ number: 'S2', ticked: true }], ['S1', 's2']);
  expect(withTyped(offered, 's2')).toBeNull();
  expect(withTyped(withTyped(offered, 's1')!, 'N')).toEqual(
    ['N', 'S2', 'S1'].map((number) => ({ number, ticked: true })),
  );
});

/**
 * The item and the serial number belong to different items, 7 and 8, so a code that finds both has
 * two meanings.
 */
const item = { itemId: 7, itemName: 'Syrup', istType: 1 };
const serial = { serialId: 3, serialNumber: 'X', currentQuantity: 1, itemId: 8, itemName: 'Phone' };
const batches = [stored(1, 5), stored(2, 5)].map((batch) => ({ ...batch, itemName: 'Syrup' }));
const scan = (found: Partial<ScanResult>) => scanChoices({ item: null, batches: [], serials: [], ...found });

// The keys are 'c' with the item's id, 'b' with the batch's and 's' with the serial number's.
// Batches that were found take the place of their item, while a serial number stands beside it.
test.each<[Partial<ScanResult>, string[]]>([
  [{}, []],
  [{ item }, ['c7']],
  [{ item, batches }, ['b1', 'b2']],
  [{ item, serials: [serial] }, ['c7', 's3']],
])('what a scanned code stands for, case %#', (found, keys) => {
  expect(scan(found).map(({ key }) => key)).toEqual(keys);
});

// The item goes from 1 to 2 in its own entry. A serial number is one single piece, so scanning it
// again answers null.
test('an item scanned again counts up, a serial number does not', () => {
  const entries = scan({ item, serials: [serial] });
  expect(withScanned(entries, entries[0]!)?.map(({ quantity }) => quantity)).toEqual([2, 1]);
  expect(withScanned(entries, entries[1]!)).toBeNull();
});
