import { expect, test } from 'vitest';
import {
  changeUnitPrice,
  printedLineUnit,
  savedLineUnit,
  storedLineValues,
  unitOptions,
  unitStateOf,
  unitUnresolved,
} from './line-units';

const catalog = {
  units: [
    { id: 1, name: 'Box', shortName: 'Bx' },
    { id: 2, name: 'Piece', shortName: 'Pc' },
    { id: 3, name: 'Bag', shortName: 'Bg' },
  ],
  mappings: [{ id: 9, baseUnitId: 1, secondaryUnitId: 2, conversionRate: 12 }],
};
const item = { baseUnitId: 1, secondaryUnitId: 2, unitMappingId: 9 };

test.each([
  [item, null, 1, ['Box (Bx)', 'Piece (Pc)']],
  [{ baseUnitId: 3 }, 9, 1, ['Box (Bx)', 'Piece (Pc)']],
  [{}, null, 1, ['NONE', 'Box (Bx)', 'Piece (Pc)', 'Bag (Bg)']],
  [null, 9, 3, ['NONE']],
])('the units of %j with the stored mapping %s on type %d', (item, mappingId, txnType, labels) => {
  expect(unitOptions(item, mappingId, txnType, catalog).map(({ label }) => label)).toEqual(labels);
});

test('pieces are stored as boxes, and opened and printed as pieces again', () => {
  const [box, piece] = unitOptions(item, null, 1, catalog);
  expect([
    changeUnitPrice({ rate: 240 }, piece!, catalog).rate,
    changeUnitPrice({ rate: 20 }, box!, catalog).rate,
  ]).toEqual([20, 240]);
  const unit = unitStateOf(piece, catalog);
  expect(storedLineValues({ ...unit, quantity: 24, freeQuantity: -1 }, 20)).toEqual({
    quantity: 2,
    freeQuantity: 0,
    rate: 240,
  });
  expect(savedLineUnit(unit, item, 1, catalog, false)).toMatchObject({ unit, rate: 12 });
  expect(printedLineUnit({ ...unit, quantity: 2, freeQuantity: null, pricePerUnit: 240 }, catalog)).toMatchObject({
    quantity: 24,
    pricePerUnit: 20,
    unit: 'Pc',
  });
});

test.each([
  [44, 0.044, 3],
  [8000, 8, undefined],
  [10000 / 3, 3.33333, 5],
])('a gram of what costs %d a kilogram is printed at %d', (pricePerUnit, price, pricePlaces) => {
  const grams = { units: [], mappings: [{ ...catalog.mappings[0]!, id: 9, conversionRate: 1000 }] };
  const line = { unitId: 2, unitMappingId: 9, quantity: 0.5, freeQuantity: null, pricePerUnit };
  expect(printedLineUnit(line, grams)).toMatchObject({ quantity: 500, pricePerUnit: price, pricePlaces });
});

test('a line whose mapping is gone stays unconverted and unresolved', () => {
  const { unit, rate } = savedLineUnit({ unitId: 2, unitMappingId: 77 }, item, 1, catalog, true);
  expect([rate, unitUnresolved(unit)]).toEqual([1, true]);
});
