/*
 * Plays short editing sessions against withRows and withTotal, and compares the total and the
 * rates they end with to what a user should see. A session is a list of steps, and each step takes
 * an entry and returns the next, so a case folds its steps over an entry without rows or amount.
 */
import { repriceLine } from '@renderer/transactions/amounts/line-amounts';
import { newBlankLine } from '@renderer/transactions/lines/rules/new-lines';
import { expect, test } from 'vitest';
import type { ExpenseLineRow, ExpenseLines } from './expense-lines';
import { totalIsTyped, withRows, withTotal } from './typed-total';

type Entry = Parameters<typeof withRows>[0];
type Step = (entry: Entry) => Entry;

const lines =
  (step: (rows: ExpenseLines) => ExpenseLines): Step =>
  (entry) =>
    withRows(entry, step(entry.rows));
/**
 * A new line goes after the existing ones, so in a case with two adds the first add stays the line
 * that edit changes.
 */
const add = (itemName: string, more?: Partial<ExpenseLineRow>) =>
  lines((rows) => [...rows, repriceLine(newBlankLine(), { itemName, ...more }, false)]);
/**
 * Patches the first line only and needs one to be there.
 */
const edit = (patch: Partial<ExpenseLineRow>) =>
  lines(([first, ...others]) => [repriceLine(first!, patch, false), ...others]);
const total =
  (amount: string): Step =>
  (entry) =>
    withTotal(entry, amount);
const removeAll = lines(() => []);

// The expected list starts with the total and then has one rate per line. Diesel at quantity 20
// gives 5600 / 20 = 280, and with 18% tax 1180 holds 180 of tax, which leaves 1000.
test.each<[string, Step[], (number | string)[]]>([
  ['a typed total is the price of the line that follows', [total('20000'), add('Ali')], ['20000', 20000]],
  ['and of the one before', [add('Ali'), total('200'), total('2000')], ['2000', 2000]],
  ['whatever the item cost last time', [total('22000'), add('Ali', { rate: 20000 })], ['22000', 22000]],
  [
    'whatever its quantity',
    [total('5600'), add('Diesel'), edit({ quantity: 0 }), edit({ quantity: 20 })],
    ['5600', 280],
  ],
  ['with its tax', [total('1180'), add('Diesel', { taxId: 1, taxRate: 18 })], ['1180', 1000]],
  ['until a price is typed', [total('500'), add('Tea'), edit({ quantity: 2 }), edit({ rate: 30 })], [60, 30]],
  ['or another line is added', [total('500'), add('Tea'), add('Sugar', { rate: 80 })], [580, 500, 80]],
  ['it stays when its line goes', [total('500'), add('Tea'), removeAll], ['500']],
  ['a sum of lines does not stay', [add('Tea', { rate: 30 }), add('Milk'), removeAll], ['']],
  ['a price that is typed anew', [add('Tea', { rate: 30 }), edit({ rate: 0 }), edit({ rate: 40 })], [40, 40]],
])('%s', (_name, steps, shown) => {
  const entry = steps.reduce((entry, step) => step(entry), { rows: [], amount: '' } as Entry);
  const sum = entry.rows.reduce((sum, line) => sum + line.total, 0);
  // A typed total is compared as text and a sum as a number, so '500' and 500 also tell which of
  // the two is in force.
  expect([totalIsTyped(entry) ? entry.amount : sum, ...entry.rows.map(({ rate }) => rate)]).toEqual(shown);
  if (entry.amount && entry.rows.length > 0) expect(sum).toBe(Number(entry.amount));
});
