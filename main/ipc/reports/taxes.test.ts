import { writeSettings } from '@main/repositories/settings/settings-store';
import { addRow } from '@main/testing/documents';
import { ALI, addPaid, addShop, CASH, RENT } from '@main/testing/money';
import { ask, openCompanyForTests } from '@main/testing/open-company';
import { Queries } from '@shared/settings/keys';
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { registerReportsIpcHandlers } from '.';

const [CENTRAL, STATE, BOTH, FREE, TEA, ACROSS, CESS, LUXURY] = [901, 902, 903, 904, 905, 906, 907, 908];

const company = openCompanyForTests();
beforeAll(registerReportsIpcHandlers);
beforeEach(() => {
  addShop(company());
  company().db.exec(`
    INSERT INTO kb_items (item_id, item_name) VALUES (${TEA}, 'Tea');
    INSERT INTO kb_tax_code (tax_code_id, tax_code_name, tax_rate, tax_code_type, tax_rate_type)
      VALUES (${CENTRAL}, 'Central', 9, 0, 2), (${STATE}, 'State', 9, 0, 1), (${BOTH}, 'Both', 18, 1, 4), (${FREE}, 'Free', 0, 0, 6),
        (${ACROSS}, 'Across', 28, 0, 3), (${CESS}, 'Luxury cess', 12, 0, 5), (${LUXURY}, 'Luxury', 40, 1, 4);
    INSERT INTO kb_tax_mapping (tax_mapping_group_id, tax_mapping_code_id) VALUES (${BOTH}, ${CENTRAL}), (${BOTH}, ${STATE}),
      (${LUXURY}, ${ACROSS}), (${LUXURY}, ${CESS})`);
});

/** A paid bill with one line of tea. */
function addBill(type: number, total: number, line: object, bill: object = {}, day = '2025-06-30'): void {
  const lineitem_txn_id = addPaid(company(), type, total, CASH, day, { ...bill });
  addRow(company(), 'kb_lineitems', { lineitem_txn_id, item_id: TEA, quantity: 10, priceperunit: 100, ...line });
}

const TAXED = { lineitem_tax_id: BOTH, lineitem_tax_amount: 180, total_amount: 1180 };
const ON_RENT = { txn_name_id: null, txn_category_id: RENT };

test('the two tax reports agree, with bill tax, cess and expenses without a party', async () => {
  addBill(1, 1225, TAXED, { txn_tax_amount: 45 });
  addBill(21, 1000, { lineitem_tax_id: FREE });
  addBill(2, 1187, { ...TAXED, lineitem_additional_cess: 7 });
  addBill(7, 1090, { total_amount: 1000 }, { ...ON_RENT, txn_tax_id: CENTRAL, txn_tax_amount: 90 });

  const byName = await ask('REPORT_TAX_GET');
  expect(byName.rows).toMatchObject([
    { partyName: 'Ali', nameType: 1, taxIn: 225, taxOut: 187 },
    { partyName: 'Rent', nameType: 2, taxIn: 0, taxOut: 90 },
  ]);
  const byRate = await ask('REPORT_TAX_RATE_GET', { fromDate: '2025-01-01' });
  expect(byRate.rows.map((row) => Object.values(row).slice(1))).toEqual([
    ['Central', 9, 1000, 90, 2000, 180, false],
    ['State', 9, 1000, 90, 1000, 90, false],
    ['Free', null, -1000, 0, 0, 0, false],
    ['Bill tax', null, 1180, 45, 0, 0, false],
    ['Additional CESS', null, 0, 0, 10, 7, true],
  ]);
  expect(byRate.summary).toEqual(byName.summary);
});

test('the tax due is that of the balance sheet, with reverse charge, expenses and tax that is not claimed back', async () => {
  addBill(1, 1180, TAXED);
  addBill(2, 1007, { ...TAXED, lineitem_additional_cess: 7 }, { txn_reverse_charge: 1 });
  addBill(2, 1180, { ...TAXED, lineitem_itc_applicable: 2 });
  addBill(2, 1045, {}, { txn_tax_amount: 45, txn_itc_applicable: 1 });
  addBill(7, 590, { lineitem_tax_id: BOTH, lineitem_tax_amount: 90 });

  const sheet = (await ask('REPORT_BALANCE_SHEET_GET', {})).rows[0];
  expect([sheet.taxPayable, sheet.taxReceivable]).toEqual([360, 277]);
  const due = { totalTaxIn: 360, totalTaxOut: 277 };
  expect((await ask('REPORT_TAX_GET')).summary).toEqual(due);
  expect((await ask('REPORT_TAX_RATE_GET')).summary).toEqual(due);
  const gstr3 = Object.fromEntries((await ask('REPORT_GSTR3_GET', {})).rows.map(({ id, total }) => [id, total]));
  expect(gstr3).toMatchObject({ 'Output tax': 360, 'Input tax credit': 277, 'Net tax payable': 83 });
});

test.each([
  ['tax on the line', 1, 1180, TAXED, {}, [1000, 90, 90, 0]],
  ['tax between states', 1, 1280, { lineitem_tax_id: ACROSS, lineitem_tax_amount: 280 }, {}, [1000, 0, 0, 280]],
  [
    'tax between states and a cess',
    2,
    1400,
    { lineitem_tax_id: LUXURY, lineitem_tax_amount: 400 },
    {},
    [1000, 0, 0, 280],
  ],
  ['such a tax on the bill', 21, 1280, {}, { txn_tax_id: ACROSS, txn_tax_amount: 280 }, [-1000, 0, 0, -280]],
  ['a round-off', 1, 1180, { lineitem_tax_amount: 180.07 }, { txn_round_off_amount: -0.47 }, [1000, 90.04, 90.03, 0]],
  [
    'cess and bill tax',
    2,
    1232,
    { ...TAXED, lineitem_additional_cess: 7 },
    { txn_tax_amount: 45 },
    [1000, 112.5, 112.5, 0],
  ],
  ['reverse charge', 2, 1007, { ...TAXED, lineitem_additional_cess: 7 }, { txn_reverse_charge: 1 }, [1000, 90, 90, 0]],
  [
    'a return, halves upward',
    21,
    1.03,
    { quantity: 0.01, lineitem_tax_amount: 0.03, total_amount: 1.03 },
    {},
    [-1, -0.01, -0.02, 0],
  ],
  ['a discount on the bill', 1, 1062, TAXED, { txn_discount_amount: 118 }, [1000, 90, 90, 0]],
  ['charges', 1, 1230, TAXED, { txn_ac1_amount: 50 }, [1000, 90, 90, 0]],
  [
    'a discount before the tax of the bill',
    1,
    1062,
    { total_amount: 1000 },
    { txn_discount_amount: 100, txn_tax_amount: 162 },
    [900, 81, 81, 0],
  ],
])('a GST row with %s', async (_case, type, total, line, bill, expected) => {
  addBill(type, total, line, bill);
  const { rows } = await ask(type === 2 ? 'REPORT_GSTR2_GET' : 'REPORT_GSTR1_GET', {});
  expect(rows.map(({ taxable, cgst, sgst, igst }) => [taxable, cgst, sgst, igst])).toEqual([expected]);
});

test('the summary returns count their year from July, and in India from April', async () => {
  addBill(1, 1180, TAXED, {}, '2025-06-30');
  addBill(1, 1180, TAXED, {}, '2025-07-01');
  addBill(21, 118, { quantity: 1, lineitem_tax_amount: 18 }, {}, '2026-01-01');
  addBill(2, 590, { quantity: 5, lineitem_tax_amount: 90 }, {}, '2025-07-01');
  expect((await ask('REPORT_GSTR3_GET', {})).rows.map(({ total }) => total)).toEqual([1900, 342, 500, 90, 252]);
  expect((await ask('REPORT_GSTR4_GET', {})).rows.map((row) => [row.id, row.totalTurnover, row.taxPayable])).toEqual([
    ['FY 2024-25 Q4', 1180, 180],
    ['FY 2025-26 Q1', 1180, 180],
    ['FY 2025-26 Q3', -118, -18],
  ]);
  expect((await ask('REPORT_GSTR9_GET', {})).rows.map((row) => [row.id, row.taxableValue, row.totalTax])).toEqual([
    ['2024-25|Outward supplies', 1000, 180],
    ['2025-26|Inward supplies', 500, 90],
    ['2025-26|Outward supplies', 900, 162],
  ]);
  writeSettings(company(), [{ key: Queries.SETTING_USER_COUNTRY, value: 'IN' }]);
  expect((await ask('REPORT_GSTR4_GET', {})).rows.map(({ quarter }) => quarter)).toEqual([
    'FY 2025-26 Q1',
    'FY 2025-26 Q2',
    'FY 2025-26 Q4',
  ]);
  expect((await ask('REPORT_GSTR9A_GET', {})).rows).toMatchObject([{ financialYear: '2025-26', turnover: 1900 }]);
});

test('discounts are listed by party or category, and by item with their share of the bill', async () => {
  const line = { quantity: 2, priceperunit: 102.5, lineitem_discount_amount: 5, total_amount: 200 };
  addBill(1, 189, line, { txn_discount_percent: 10, txn_discount_amount: 20, txn_tax_percent: 5 });
  addBill(21, 80, {}, { txn_discount_amount: 20 });
  addBill(7, 195, line, ON_RENT);
  addPaid(company(), 3, 1000, CASH, '2025-07-01', { txn_discount_amount: 50 });

  const { rows, details } = await ask('REPORT_DISCOUNT_GET', { nameId: ALI });
  expect(rows).toMatchObject([
    { partyName: 'Ali', saleDiscount: 55, purchaseDiscount: 0 },
    { partyName: 'Rent', saleDiscount: 0, purchaseDiscount: 5 },
  ]);
  expect(details).toMatchObject([{ itemDiscount: 5, saleDiscount: 25 }, { saleDiscount: -20 }, { total: 1050 }]);
  expect((await ask('REPORT_DISCOUNT_GET', { nameId: RENT })).details).toMatchObject([{ purchaseDiscount: 5 }]);

  expect(await ask('REPORT_ITEM_WISE_DISCOUNT_GET', {})).toMatchObject({
    rows: [{ itemName: 'Tea', txnCount: 1, discountAmount: 25, totalSaleAmount: 189 }],
  });
  expect(await ask('REPORT_ITEM_WISE_DISCOUNT_GET', { detailItemId: TEA })).toEqual({
    details: [
      expect.objectContaining({ beforeDiscount: 205, discountPercent: expect.closeTo(12.195), afterDiscount: 189 }),
    ],
  });
});

test('the reports by item spread the whole discount of a bill, whatever its percent was rounded to', async () => {
  const lineitem_txn_id = addPaid(company(), 1, 29_900, CASH, '2025-06-30', {
    txn_discount_amount: 100,
    txn_discount_percent: 0.333,
  });
  const item_id = addRow(company(), 'kb_items', { item_name: 'Urn', item_type: 1 });
  addRow(company(), 'kb_lineitems', { lineitem_txn_id, item_id: TEA, quantity: 1, total_amount: 7500 });
  addRow(company(), 'kb_lineitems', { lineitem_txn_id, item_id, quantity: 1, total_amount: 22_500 });

  expect(await ask('REPORT_ITEM_WISE_DISCOUNT_GET', { itemId: item_id })).toMatchObject({
    rows: [{ discountAmount: 75, totalSaleAmount: 22_425 }],
  });
  expect((await ask('REPORT_ITEM_WISE_PL_GET', {})).rows).toContainEqual(
    expect.objectContaining({ itemName: 'Urn', saleValue: 22_425 }),
  );
});
