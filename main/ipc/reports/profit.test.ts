import { OIL, openBooksForTests, REPAIR, RICE } from '@main/testing/books';
import { ALI, addPaid, BANK, CASH, CHEQUE, condenseCheque, RENT } from '@main/testing/money';
import { ask } from '@main/testing/open-company';
import { shiftDay } from '@shared/format/days';
import type { ReportFilters } from '@shared/reports/report-result';
import { describe, expect, test } from 'vitest';

const { company, add, document, adjustStock, loan } = openBooksForTests();
const MARCH = { fromDate: '2024-03-01', toDate: '2024-03-31' };

const profitAndLoss = async (filters?: ReportFilters) => (await ask('REPORT_PROFIT_LOSS_GET', filters)).data[0];
const balanceSheet = async (filters?: ReportFilters) => (await ask('REPORT_BALANCE_SHEET_GET', filters)).data[0];
const itemProfits = async (filters?: ReportFilters) => (await ask('REPORT_ITEM_WISE_PL_GET', filters)).rows;
const adjustCash = (cash_adj_type: number, cash_adj_amount: number, cash_adj_date: string) =>
  add('kb_cash_adjustments', { cash_adj_type, cash_adj_amount, cash_adj_date });

test('a quarter of trade gives its profit, and a sheet that balances', async () => {
  const db = company();
  db.run("UPDATE kb_names SET name_expense_type = '2' WHERE name_id = ?", RENT);
  for (const amount of [300, 200]) adjustCash(26, amount, '2024-01-01 00:00:00');
  adjustCash(20, 100, '2024-03-02 00:00:00');
  adjustStock(RICE, 10, '2024-01-01', 2, 90);
  document(2, '2024-02-10', [[RICE, 10, 1180, { lineitem_tax_amount: 180 }]]);
  document(1, '2024-03-05', [[RICE, 5, 1100, { lineitem_tax_amount: 90, lineitem_additional_cess: 10 }]]);
  document(21, '2024-03-06', [[RICE, 1, 200]], { txn_tax_amount: 20, txn_balance_amount: 220 });
  addPaid(db, 3, 500, CHEQUE, '2024-03-07', { txn_discount_amount: 5 });
  addPaid(db, 7, 60, BANK, '2024-03-08', { txn_category_id: RENT, txn_tax_amount: 9, txn_itc_applicable: 2 });
  addPaid(db, 7, 15, CASH, '2024-03-08');
  addPaid(db, 29, 40, CASH, '2024-03-09');
  addPaid(db, 24, 300, CASH, '2024-03-10', { txn_status: 2 });
  addPaid(db, 24, 77, CASH, '2024-03-10', { txn_status: 4 });
  loan([
    [40, '2024-03-01', 5000],
    [41, '2024-03-01', 50],
    [43, '2024-03-31', 500, 7],
    [45, '2024-04-01', 3],
  ]);
  loan([[41, '2024-01-05', 1]]);

  expect(await profitAndLoss(MARCH)).toMatchObject({
    totalSale: 880,
    openingStockValue: 1180,
    closingStockValue: 800,
    payableTax: 80,
    receivableTax: 0,
    directExpenseAmount: 15,
    indirectExpenseAmount: 60,
    loanChargesExpense: 0,
    grossProfit: 880 - 380 - 80 - 5 - 15,
    netProfit: 400 - 60 + 40 - 57,
  });
  expect(await balanceSheet(MARCH)).toMatchObject({
    banks: [{ id: BANK, name: 'City Bank', amount: -60 }, { amount: 0 }],
    loans: [{ amount: 4500 }],
    openingBalanceEquity: 680,
    ownersEquity: -100,
    undepositedChequeAmount: 500,
    advanceForSaleOrder: 300,
    payableAmount: 805,
    taxReceivable: 180,
    retainedEarningAmount: -1,
    profitAmount: 323,
    difference: 0,
  });
});

test('the sheet balances after a close of the books', async () => {
  const db = company();
  const stamp = '2024-04-01 00:00:00';
  const cleared = condenseCheque(db, addPaid(db, 1, 600, CHEQUE, '2024-03-20'));
  condenseCheque(db, addPaid(db, 7, 70, CHEQUE, '2024-03-21'));
  db.run(
    `UPDATE kb_cheque_status SET cheque_current_status = 1, transferred_To_Account = ${BANK},
       cheque_transfer_date = '2024-04-15 00:00:00' WHERE cheque_id = ?`,
    cleared,
  );
  db.run(
    'UPDATE kb_paymentTypes SET paymentType_opening_balance = 900, paymentType_opening_date = ? WHERE paymentType_id = ?',
    stamp,
    BANK,
  );
  adjustCash(26, -40, stamp);
  adjustStock(RICE, 10, '2024-04-01', 6, 100);
  adjustStock(OIL, 10, '2024-04-01', -2);
  document(6, '2024-04-01', [], { txn_balance_amount: 100 });
  for (const type of [31, 32]) addPaid(db, type, 100, CASH, '2024-04-01');
  loan([[44, stamp, 2000]]);
  document(1, '2024-04-10', [[RICE, 1, 130]]);

  for (const toDate of ['2024-03-31', '2024-04-01', '2024-04-14', '2024-04-15']) {
    expect((await balanceSheet({ toDate })).difference, toDate).toBe(0);
  }
  expect(await balanceSheet({ fromDate: '2024-04-01', toDate: '2024-04-30' })).toMatchObject({
    closedChequeAmount: 530,
    unwithdrawnChequeAmount: 70,
    bankTotal: 1500,
    cashInHand: -40,
    receivableAmount: 30,
    openingLoanBalanceEquity: 2000,
    inventoryOpeningStock: 600,
    profitAmount: 30,
  });
});

test.each([
  ['dated ahead', shiftDay(new Date(), 3), 1000, {}, {}],
  [
    'taxed on its line under reverse charge',
    '2024-03-05',
    1180,
    { lineitem_tax_amount: 180 },
    { txn_reverse_charge: 1 },
  ],
  [
    'taxed as a whole under reverse charge',
    '2024-03-05',
    1000,
    {},
    { txn_reverse_charge: 1, txn_tax_percent: 18, txn_tax_amount: 180 },
  ],
])('a purchase %s is no loss while it is on the shelf', async (_name, day, total, line, header) => {
  document(2, day, [[RICE, 10, total, line]], { ...header, txn_balance_amount: 1000 });
  expect(await profitAndLoss()).toMatchObject({ closingStockValue: 1000, netProfit: 0 });
  expect((await itemProfits()).at(-1)).toMatchObject({ itemName: 'Rice', purchaseValue: 1000, profit: 0 });
});

test('under reverse charge the cess is owed to the supplier, and not to the state as well', async () => {
  const line = { lineitem_tax_amount: 180, lineitem_additional_cess: 7 };
  document(2, '2024-03-05', [[RICE, 10, 1187, line]], { txn_reverse_charge: 1, txn_balance_amount: 1007 });
  const taxes = { receivableTax: 187, payableTax: 180, closingStockValue: 1000 };
  expect(await profitAndLoss()).toMatchObject({ ...taxes, purchaseAmount: 1007, netProfit: 0 });
  expect((await itemProfits()).at(-1)).toMatchObject({ ...taxes, purchaseValue: 1007, profit: 0 });
  expect(await balanceSheet()).toMatchObject({ payableAmount: 1007, taxPayable: 180, difference: 0 });
});

test("an item bears its share of the bill's discount and tax", async () => {
  const bill = { txn_discount_percent: 10, txn_tax_percent: 5 };
  document(1, '2024-03-05', [[REPAIR, 1, 100, { lineitem_tax_amount: 18 }]], bill);
  document(2, '2024-03-05', [[RICE, 1, 100, { lineitem_tax_amount: 18 }]], { ...bill, txn_itc_applicable: 2 });
  company().run('UPDATE kb_items SET item_is_active = 0 WHERE item_id = ?', OIL);
  expect(await itemProfits(MARCH)).toMatchObject([
    { itemName: 'Repair', saleValue: 94.5, payableTax: 22.5, profit: 72, profitPercent: 76.19 },
    { itemName: 'Rice', purchaseValue: 94.5, receivableTax: 18, closingStockValue: 76.5, profit: 0, activeRow: false },
  ]);
  expect(await itemProfits({ showInactiveItems: true })).toHaveLength(3);
  expect(await itemProfits({ showOnlyActiveRows: true })).toHaveLength(1);
});

describe('the cost of each sale', () => {
  const costs = async (filters: ReportFilters = MARCH) =>
    (await ask('REPORT_BILL_WISE_PL_GET', filters)).rows.map(({ lineItemCosts }) =>
      lineItemCosts.map(({ quantity, purchasePrice }) => `${quantity} at ${purchasePrice}`).join(', '),
    );

  test('is that of the oldest goods, whoever bought the others', async () => {
    document(2, '2024-03-01', [[RICE, 10, 1000]]);
    document(2, '2024-03-10', [[RICE, 10, 1200]]);
    document(1, '2024-03-05', [
      [RICE, 4, 750, { lineitem_free_quantity: 1, lineitem_tax_amount: 50 }],
      [REPAIR, 1, 10],
    ]);
    document(1, '2024-03-15', [[RICE, 8, 1000]], { txn_name_id: null });
    expect(await costs()).toEqual(['5 at 100', '3 at 120, 5 at 100']);
    expect(await costs({ toDate: '2024-03-10' })).toEqual(['5 at 100']);
    expect(await costs({ fromDate: '2024-03-11' })).toEqual(['3 at 120, 5 at 100']);
    expect(await costs({ nameId: ALI })).toEqual(['5 at 100']);
    expect((await ask('REPORT_PARTY_WISE_PL_GET', MARCH)).rows).toMatchObject([
      { nameId: 0, totalSaleAmount: 1000, profitAmount: 140 },
      { partyName: 'Ali', totalSaleAmount: 760, profitAmount: 210 },
    ]);
  });

  test('comes back with what a party returns', async () => {
    const profitOn = async (period: ReportFilters) =>
      (await ask('REPORT_PARTY_WISE_PL_GET', period)).rows.map(({ partyName, totalSaleAmount, profitAmount }) => [
        partyName,
        totalSaleAmount,
        profitAmount,
      ]);
    document(2, '2024-02-01', [[RICE, 20, 1600]]);
    const taxed = { lineitem_tax_amount: 50 };
    document(1, '2024-03-05', [[RICE, 10, 1050, taxed]]);
    document(21, '2024-03-06', [[RICE, 10, 1050, taxed]]);
    expect(await profitOn(MARCH)).toEqual([['Ali', 0, 0]]);
    document(1, '2024-03-07', [[RICE, 5, 500]]);
    document(21, '2024-04-02', [[RICE, 2, 200]]);
    expect(await profitOn({ fromDate: '2024-03-07', toDate: '2024-04-30' })).toEqual([['Ali', 300, 60]]);
    expect(await profitOn({ fromDate: '2024-04-01', toDate: '2024-04-30' })).toEqual([['Ali', -200, -40]]);
  });

  test('is one for each piece, in the profit on bills, on parties, on items and of all', async () => {
    adjustStock(RICE, 10, '2024-03-01', 10, 40);
    document(2, '2024-03-02', [[RICE, 20, 1000]]);
    document(1, '2024-03-05', [[RICE, 12, 960]]);
    const total = async () => ({
      parties: (await ask('REPORT_PARTY_WISE_PL_GET', MARCH)).rows.reduce((sum, row) => sum + row.profitAmount, 0),
      items: (await itemProfits(MARCH)).reduce((sum, row) => sum + row.profit, 0),
      all: (await profitAndLoss(MARCH)).grossProfit,
    });
    expect(await costs()).toEqual(['2 at 50, 10 at 40']);
    document(21, '2024-03-06', [[RICE, 5, 400]]);
    expect(await costs()).toEqual(['5 at 44, 7 at 40']);
    expect(await total()).toEqual({ parties: 280, items: 280, all: 280 });
    document(1, '2024-03-07', [[RICE, 8, 640]], { txn_name_id: null });
    expect(await costs()).toEqual(['5 at 50, 7 at 40', '5 at 50, 3 at 40']);
    expect(await total()).toEqual({ parties: 550, items: 550, all: 550 });
    document(21, '2024-03-08', [[RICE, 3, 240]]);
    expect(await total()).toEqual({ parties: 460, items: 460, all: 460 });
    const later = { fromDate: '2024-03-08', toDate: '2024-03-31' };
    expect((await ask('REPORT_PARTY_WISE_PL_GET', later)).rows).toMatchObject([{ profitAmount: -90 }]);
    expect((await profitAndLoss(later)).grossProfit).toBe(-90);
  });

  test('is found for goods without a price, and for goods that were never there', async () => {
    adjustStock(RICE, 11, '2024-02-01', 1);
    document(2, '2024-02-02', [[RICE, 2, 180]]);
    adjustStock(RICE, 11, '2024-02-03', 1);
    adjustStock(RICE, 11, '2024-02-04', 1, 70);
    document(
      2,
      '2024-04-02',
      [
        [RICE, 1, 110],
        [OIL, 2, 1180, { lineitem_tax_amount: 180 }],
      ],
      { txn_discount_percent: 10 },
    );
    document(1, '2024-03-05', [[RICE, 7, 700]]);
    document(1, '2024-03-06', [[OIL, 1, 500]]);
    expect(await costs()).toEqual(['1 at 70, 1 at 90, 2 at 90, 3 at 90', '1 at 441']);
  });

  test('leaves neither profit nor loss of goods that were sold for it', async () => {
    document(2, '2024-03-01', [[RICE, 1, 0.1]]);
    document(1, '2024-03-02', [[RICE, 3, 0.3]]);
    expect((await ask('REPORT_BILL_WISE_PL_GET', MARCH)).rows).toMatchObject([{ profitAmount: 0 }]);
  });
});
