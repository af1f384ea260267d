/*
 * Checks the pure rules of the adjustment form without rendering it: how a typed quantity is split
 * over batches, which fields are refused, and when a tracked item may be saved without batches.
 * The helpers build whole form values from the few fields a case is about.
 */
import type { StockAdjustment } from '@shared/ipc/operations/items';
import { expect, test } from 'vitest';
import {
  type AdjustmentValues,
  adjustmentErrors,
  adjustmentPayload,
  batchesChosen,
  newAdjustment,
  untrackedAdjustmentWarning,
} from './adjustment-model';

const DAY = '2024-04-01';
const entry = (values: Partial<AdjustmentValues>) => ({ ...newAdjustment(DAY), ...values });
/**
 * A null quantity stands for a batch that is left open and takes the rest.
 */
const picks = (...quantities: (number | null)[]) =>
  quantities.map((quantity, place) => ({ batch: { batchNumber: `B${place}` }, quantity }));

// With one open batch beside a 3, a typed 10 leaves it 7. A typed 3 leaves 0, and a typed 2 would
// leave -1, which is held at 0, so both are refused.
test.each([
  ['8', picks(5), [8]],
  ['8', picks(null), [8]],
  ['10', picks(null, 3), [7, 3]],
  ['0.3', picks(0.1, 0.2), [0.1, 0.2]],
  ['10', picks(2, 3), 'refused'],
  ['2', picks(null, 3), 'refused'],
  ['3', picks(null, 3), 'refused'],
])('a quantity of %s is shared out among its batches, case %#', (quantity, batches, expected) => {
  const values = entry({ quantity, batches });
  const payload = adjustmentPayload(values, { itemId: 1, trackedBy: 'batch', isEdit: false });
  expect(
    adjustmentErrors(values, 'batch').quantity ? 'refused' : payload.batches?.map(({ quantity }) => quantity),
  ).toEqual(expected);
});

test.each<[Partial<AdjustmentValues>, string[]]>([
  [{ quantity: '2', price: '0', serials: ['A', 'B'] }, []],
  [{ quantity: '3', price: ' ', serials: ['A', 'B'] }, ['quantity']],
  [{ quantity: '0', price: '-1' }, ['quantity', 'price']],
  [{ quantity: 'two', price: 'ten' }, ['quantity', 'price']],
])('the wrong fields of %j', (values, wrong) => {
  const errors = Object.entries(adjustmentErrors(entry(values), 'serial'));
  expect(errors.filter(([, error]) => error).map(([field]) => field)).toEqual(wrong);
});

test('a batch without any value is no batch, and only an adjustment that had none goes without the question', () => {
  // The batch is dropped for having no value, yet its quantity of 4 still becomes the typed one.
  const values = entry(batchesChosen([{ batch: { batchNumber: '' }, quantity: 4 }]));
  const stored = (batches: unknown[]) => ({ batches }) as StockAdjustment;
  expect(values.quantity).toBe('4');
  expect([undefined, stored([{}]), stored([])].map((was) => untrackedAdjustmentWarning(values, 'batch', was))).toEqual([
    'batch',
    'batch',
    null,
  ]);
  // A new adjustment leaves the key out; an edit sends the empty list.
  const payload = (isEdit: boolean) => adjustmentPayload(values, { itemId: 1, trackedBy: 'batch', isEdit }).batches;
  expect([payload(false), payload(true)]).toEqual([undefined, []]);
});
