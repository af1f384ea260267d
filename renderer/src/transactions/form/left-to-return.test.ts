/*
 * Checks what a return proposes when part of its invoice has already been returned or credited.
 * `nextReturn` lets the invoice arrive in a new return together with what is left of it, then
 * totals the resulting rows and footer. The tests compare both, since rows hold goods at their old
 * rates while differences in money show up in the totals.
 */
import type { StoredLine, TxnHeaderRow } from '@shared/ipc/operations/documents';
import { expect, test } from 'vitest';
import { footerTotals } from '../amounts/footer-state';
import { newDraft } from './draft';
import { withArrival } from './loaded-draft';

const PIECES = { id: 2, name: 'Pieces', shortName: 'Pcs' };
const DOZEN = { id: 1, name: 'Dozen', shortName: 'Dzn' };
const unitCatalog = {
  units: [DOZEN, PIECES],
  mappings: [{ id: 9, baseUnitId: DOZEN.id, secondaryUnitId: PIECES.id, conversionRate: 12 }],
};
/**
 * Stock is kept in dozens with pieces as the second unit. The sale price is 0, so a rate seen in a
 * row can only stem from the stored line.
 */
const EGGS = { id: 5, itemName: 'Eggs', salePrice: 0, baseUnitId: 1, secondaryUnitId: 2, unitMappingId: 9 };

const line = (lineitemId: number, quantity: number, priceperunit: number, more: Partial<StoredLine> = {}) =>
  ({ lineitemId, itemId: 5, quantity, priceperunit, totalAmount: quantity * priceperunit, ...more }) as StoredLine;

const read = () => undefined;

/** The form of the next return. */
function nextReturn(
  header: Partial<TxnHeaderRow>,
  lineItems: StoredLine[],
  left: { quantities: number[]; total: number; paid?: number; charges?: [number, number, number] },
) {
  const source = { txn_id: 7, txn_type: 1, txn_date: '2024-01-10 00:00:00', ...header } as TxnHeaderRow;
  const leftToReturn = {
    lines: Object.fromEntries(left.quantities.map((quantity, index) => [index + 1, { quantity, freeQuantity: 0 }])),
    ...{ total: left.total, roundOff: 0, paid: left.paid ?? 0, charges: left.charges ?? ([0, 0, 0] as const) },
  };
  const arrival = {
    ...{
      parties: [],
      items: [EGGS],
      taxCodes: [{ id: 3, name: 'GST', rate: 17, rateType: 0, taxType: 0 }],
      unitCatalog,
      read,
    },
    detail: { header: source, lineItems, extras: null, leftToReturn: leftToReturn as never },
  };
  const draft = newDraft(21, { mode: 'return', txnId: 7 }, read);
  const { rows, footer } = { ...draft, ...withArrival(draft, source, arrival) };
  return { rows, footer, totals: footerTotals(rows, footer) };
}

test('lines that came back whole are gone, and their share of the discount and the charges with them', () => {
  const { rows, totals } = nextReturn(
    { txn_cash_amount: 138, txn_balance_amount: 0, txn_discount_amount: 20, txn_ac1_amount: 8 },
    [line(1, 5, 10), line(2, 10, 10)],
    { quantities: [0, 4], total: 38, paid: 30, charges: [2, 0, 0] },
  );
  // The first line has nothing left and gives no row.
  expect(rows).toMatchObject([{ quantity: 4, rate: 10, total: 40 }]);
  // The discount shrinks with the goods, 20 * 40 / 150 = 5.33, and 2 is left of the charge: 40 -
  // 5.33 + 2 = 36.67. The cash is the 30 still paid.
  expect(totals).toMatchObject({ grandTotal: 36.67, cashAmount: 30 });
});

// Of the second invoice, 1000 - 100 + 45 + 7 = 952, 200 was credited, which leaves 752.
test.each([
  ['', { txn_balance_amount: 1000, txn_ac1_amount: 0 }, 750],
  [
    ' beside a discount, a tax and a charge',
    { txn_balance_amount: 952, txn_discount_amount: 100, txn_tax_amount: 45, txn_ac1_amount: 7 },
    752,
  ],
])('what was credited as a lower price%s does not come back with the goods', (_, header, total) => {
  const left = { quantities: [10], total, charges: [header.txn_ac1_amount, 0, 0] as [number, number, number] };
  const { rows, totals } = nextReturn(header, [line(1, 10, 100)], left);
  // The row keeps its full 1000; the footer brings the total down.
  expect(rows).toMatchObject([{ quantity: 10, rate: 100, total: 1000 }]);
  expect(totals.grandTotal).toBe(total);
});

// 19 / 12 is no whole number of dozens, so the row turns to pieces, at 120 / 12 = 10 each.
test('nineteen eggs are left of two dozen, and not 1.58 dozen', () => {
  const dozens = { lineitemUnitId: DOZEN.id };
  const { rows, totals } = nextReturn({ txn_balance_amount: 240 }, [line(1, 2, 120, dozens)], {
    quantities: [19 / 12],
    total: 190,
  });
  expect(rows).toMatchObject([{ quantity: 19, unitId: PIECES.id, rate: 10, total: 190 }]);
  // The loaded line still holds the quantity in its stored unit, dozens.
  expect(rows[0]!.loaded!.stored).toMatchObject({ quantity: 19 / 12 });
  expect(totals.grandTotal).toBe(190);
});

// One piece comes to 1.05 + 0.18 = 1.23, but 1.25 of the 3.69 is left. The round-off takes the
// 0.02, and the row stays as computed.
test('the last return settles its invoice to the cent', () => {
  const taxed = { lineitemTaxId: 3, lineitemTaxAmount: 0.54, totalAmount: 3.69 };
  const { rows, totals } = nextReturn({ txn_balance_amount: 3.69 }, [line(1, 3, 1.05, taxed)], {
    quantities: [1],
    total: 1.25,
  });
  expect(rows).toMatchObject([{ quantity: 1, taxAmount: 0.18, total: 1.23 }]);
  expect(totals).toMatchObject({ grandTotal: 1.25, roundOffAmount: 0.02 });
});
