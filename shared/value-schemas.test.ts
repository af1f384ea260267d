import { expect, test } from 'vitest';
import type { z } from 'zod';
import { openingBatch } from './items/tracking-schemas';
import { filterArgs } from './reports/filter-schema';
import * as rules from './value-schemas';

const day = new Date('2024-03-05');
const never = new Date(Number.NaN);

test.each<[rule: string, rule_: z.ZodType, right: unknown[], wrong: unknown[]]>([
  ['id', rules.id, [1, 2 ** 53 - 1], [0, -1, 1.5, '7', 2 ** 53, null, undefined]],
  ['idOrZero', rules.idOrZero, [0, 12], [-1, '']],
  ['money', rules.money, [-1e12, 0, 0.1, 1e12], [1e12 + 1, Number.POSITIVE_INFINITY, Number.NaN, '5']],
  ['nonNegMoney', rules.nonNegMoney, [0, 1e12], [-0.01, 1e12 + 1]],
  ['posMoney', rules.posMoney, [0.01], [0, -1]],
  ['qty', rules.qty, [0.001, 1e9], [0, 1e9 + 1]],
  ['text of 16', rules.text(16), ['', 'x'.repeat(16), '😀'.repeat(8)], ['x'.repeat(17), '😀'.repeat(9), 5, null]],
  ['text of 4 to 64', rules.text(4, 64), ['😀😀', '1234'], ['😀a', '123', 'x'.repeat(65)]],
  [
    'dateLike',
    rules.dateLike,
    [day, '2024-03-05', '2024-03-05T10:15:00.000Z', '2024-02-29 10:15'],
    [never, '', '2024-02-30', '2024-13-01', '2024-03-05T25:00', '05/03/2024', 'yesterday', 'March 5', 20240305],
  ],
  ['optDate', rules.optDate, ['', null, undefined, day, '2024-03-05'], [' ', 'today']],
  ['isoDay', rules.isoDay, ['2024-02-29'], ['2023-02-29', '2024-2-29', '2024-02-29T10:00', '', day]],
  [
    'partyOpeningDay',
    rules.partyOpeningDay,
    ['2024-02-29', '2024-02-29T10:00', '', null, undefined],
    ['2023-02-29', '2024-04-31', 'soon', day],
  ],
  ['looseId', rules.looseId, [0, 42, '42', '', null, undefined], ['4a', -1, '-1', ' 4', '4\n']],
  [
    'numberish',
    rules.numberish,
    [1.5, -1e12, '1,500.00', '', null, undefined],
    [1e13, '-1e308', '1e999', '9,000,000,000,000', 'x'.repeat(41), true],
  ],
  ['looseMoney', rules.looseMoney, [1.5, '12', 'none', {}, null, undefined], [1e13, '1e308', Number.POSITIVE_INFINITY]],
  [
    'printThemeId',
    rules.printThemeId,
    ['v8:1', 'v8:12', 'modern:ocean', 'modern', 'thermal'],
    ['v8:123', 'modern:', 'modern:Ocean', 'Dazero', ''],
  ],
  ['looseObj', rules.looseObj, [{}, { a: { b: [1] } }], [[], day, new Uint8Array(2), null, 'x']],
  ['printSettings', rules.printSettings, [{}, { logo: 'x', none: null }], [{ logo: 1 }, { ['k'.repeat(201)]: '' }]],
  [
    'openingBatch',
    openingBatch,
    [{ quantity: 0 }, { quantity: 1, expiryDate: '2024-01-01 00:00:00', unlisted: true }],
    [{}, { quantity: -1 }, { quantity: 1, expiryDate: 'soon' }, { quantity: 1, batchNumber: 'x'.repeat(31) }],
  ],
  [
    'filterArgs',
    filterArgs,
    [
      {},
      { fromDate: '', toDate: day, firmId: '3', paymentTypeId: ['1', 0], viewMode: 'borvik', other: {} },
      { paymentStatus: '-1', orderType: 24, txnStatus: 9, balanceType: '2', minIdleDays: '36500', udfField: 3 },
      { txnType: -0.5, paymentTypeId: null, search: null, showZeroBalance: false },
    ],
    [
      null,
      { paymentTypeId: Array(101).fill(1) },
      { paymentTypeId: [''] },
      { paymentStatus: 4 },
      { txnStatus: '10' },
      { expenseType: 3 },
      { viewMode: 'plain' },
      { minIdleDays: '123456' },
      { showZeroBalance: 1 },
    ],
  ],
])('%s', (_name, rule, right, wrong) => {
  expect(right.filter((value) => !rule.validate(value))).toEqual([]);
  expect(wrong.filter((value) => rule.validate(value))).toEqual([]);
});
