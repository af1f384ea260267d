import { periodRange } from '@renderer/foundation/reports/report-periods';
import texts from '@renderer/locales/en/dashboard.json';
import { getCurrencySymbol } from '@shared/format/my-double';
import { Queries } from '@shared/settings/keys';
import {
  createUtilitySettings,
  defaultUtilitySettings,
  setUtilitySettingsProvider,
} from '@shared/settings/utility-settings';
import { createInstance } from 'i18next';
import { expect, test } from 'vitest';
import { buildListCards } from './cards';
import { getDateRangeFromFilter, getPreviousDateRange } from './periods';
import type { DashboardAnswers } from './requests';
import { buildDashboardState, type DashboardText } from './state';
import { shortMoney } from './texts';
import { buildKpiTiles } from './tiles';

const t = (await createInstance().init({ lng: 'en', resources: { en: { translation: texts } } })) as DashboardText;

const stateOf = (answers: object) => buildDashboardState(answers as DashboardAnswers, t);
const cardOf = (key: string, answers: object) =>
  buildListCards(stateOf(answers), t, { lowStockAlertsOn: true }).find((card) => card.key === key)!;

test.each([
  ['THIS_YEAR', '2025-07-01', '2025-07-01 2026-06-30', '2024-07-01 2025-06-30'],
  ['THIS_QUARTER', '2025-01-10', '2025-01-01 2025-03-31', '2024-10-01 2024-12-31'],
  ['LAST_MONTH', '2025-01-10', '2024-12-01 2024-12-31', '2024-11-01 2024-11-30'],
  ['THIS_MONTH', '2025-03-31', '2025-03-01 2025-03-31', '2025-02-01 2025-02-28'],
  ['ALL_TIME', '2025-03-31', '', ''],
] as const)('%s on %s', (period, day, ...wanted) => {
  const today = new Date(`${day}T12:00`);
  const ranges = [getDateRangeFromFilter(period, today), getPreviousDateRange(period, today)];
  expect(ranges.map((range) => Object.values(range ?? {}).join(' '))).toEqual(wanted);
});

test.each([
  ['IN', '2025-03-31', '2024-04-01', '2025-03-31'],
  ['IN', '2025-04-01', '2025-04-01', '2026-03-31'],
  ['PK', '2025-04-01', '2024-07-01', '2025-06-30'],
  ['DE', '2025-04-01', '2025-01-01', '2025-12-31'],
])('a business in %s has one financial year on %s, here and in the reports', (country, day, fromDate, toDate) => {
  setUtilitySettingsProvider(createUtilitySettings({ [Queries.SETTING_USER_COUNTRY]: country }));
  const today = new Date(`${day}T12:00`);
  const years = [getDateRangeFromFilter('THIS_YEAR', today), periodRange('thisFy', today)];
  setUtilitySettingsProvider(defaultUtilitySettings);
  expect(years).toEqual([
    { fromDate, toDate },
    { fromDate, toDate },
  ]);
});

test.each([
  [0, 1000, { up: false, text: '-100.0% vs prev. period' }],
  [1000, 1000, { up: true, text: '+0.0% vs prev. period' }],
  [1000, 0, undefined],
  [undefined, 1000, undefined],
])('sales of %s after %s', (now, before, growth) => {
  const sale = now === undefined ? undefined : { totalSaleAmount: now };
  expect(buildKpiTiles(stateOf({ sale, prevSale: { totalSaleAmount: before } }), 'ALL_TIME', t)[0]!.growth).toEqual(
    growth,
  );
});

test('low stock lists the lowest first, and no service', () => {
  const items = [
    { itemName: 'At five', qty: 5, minStock: 0, unitName: 'Kg' },
    { itemName: 'At six', qty: 6, minStock: 0 },
    { itemName: 'Under its minimum', qty: 7, minStock: 10 },
    { itemName: 'Oversold', qty: -2, minStock: 0 },
    { itemName: 'Delivery', qty: -40, minStock: 0, itemType: 3 },
  ];
  expect(cardOf('lowStocks', { items })).toMatchObject({
    summary: '3 items',
    rows: [
      { name: 'Oversold', value: '-2 PCS', tag: '(negative stock)' },
      { name: 'At five', value: '5 Kg' },
      { name: 'Under its minimum' },
    ],
  });
});

test('a card lists eight rows and totals all; nameless banks get a name', () => {
  const bank = (id: number, accountName: string, accountNumber = '') => ({
    id,
    accountName,
    accountNumber,
    currentBalance: 10,
  });
  const banks = [bank(1, '', ' 77 '), bank(2, ' bank '), ...Array.from({ length: 8 }, () => bank(3, 'Savings'))];
  const { rows, summary } = cardOf('bankAccounts', { banks });
  expect(rows.map(({ name }) => name)).toEqual(['Account (77)', 'Bank Account #2', ...Array(6).fill('Savings')]);
  expect(summary).toMatch(/ 100\.00$/);
  expect(cardOf('bankAccounts', { banks: banks.slice(0, 1) }).summary).toBeUndefined();
});

test.each([
  [12_500_000, '1.3Cr'],
  [9_999_999, '100.0L'],
  [115_000, '1.2L'],
  [2500, '3k'],
  [999, '999'],
  [-5000, '-5000'],
])('the axis writes %d as %s', (amount, text) => {
  expect(shortMoney(amount)).toBe(getCurrencySymbol() + text);
});
