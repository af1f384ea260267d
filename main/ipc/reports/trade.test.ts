import { writeSettings } from '@main/repositories/settings/settings-store';
import { OIL, openBooksForTests, RICE } from '@main/testing/books';
import { ALI, BANK } from '@main/testing/money';
import { ask, signInAs } from '@main/testing/open-company';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import type { ReportFilters } from '@shared/reports/report-result';
import { describe, expect, test } from 'vitest';

const { company, add, document, loan } = openBooksForTests();

describe('the sale report', () => {
  function addSales() {
    add('kb_firms', { firm_id: 2, firm_name: 'Branch' });
    const late = { txn_date: '2024-03-31 23:10:00', txn_due_date: '2024-04-30 00:00:00', txn_current_balance: 250 };
    document(1, '', [[RICE, 1, 1234.5]], { ...late, txn_invoice_prefix: 'INV-', txn_ref_number_char: '12' });
    document(21, '2024-03-01', [[RICE, 1, 20]], { txn_due_date: '', txn_payment_type_id: BANK, txn_name_id: null });
    document(1, '2024-02-29', [[RICE, 1, 30]], { txn_due_date: null, txn_status: null, txn_invoice_prefix: 'A' });
    document(1, '2024-04-01', [[RICE, 1, 40]], { txn_firm_id: 2, txn_payment_status: 3 });
    document(1, '2024-03-02', [], { txn_status: 4 });
    document(2, '2024-03-02', []);
  }

  test.each<[ReportFilters, number[]]>([
    [{ txnType: 2, paymentTypeId: [0], firmId: '' }, [3, 2, 1, 4]],
    [{ fromDate: '2024-03-01T10:00:00', toDate: '2024-03-31' }, [2, 1]],
    [{ txnType: '21' }, [2]],
    [{ paymentTypeId: [9, String(BANK)] }, [2]],
    [{ firmId: '2' }, [4]],
    [{ partyId: ALI }, [3, 1, 4]],
    [{ paymentStatus: 3 }, [4]],
    [{ paymentStatus: -1 }, [3, 1]],
    [{ search: '1234.50 ALI 31/03' }, [1]],
    [{ search: 'credit note' }, [2]],
    [{ search: '12ali' }, []],
    [{ search: 'overdue' }, []],
  ])('narrowed by %j', async (filters, ids) => {
    addSales();
    expect((await ask('REPORT_SALE_GET', filters)).rows.map(({ id }) => id)).toEqual(ids);
  });

  test('numbers its rows, and counts days overdue only from a due day', async () => {
    addSales();
    const [unnumbered, , invoice] = (await ask('REPORT_SALE_GET', {})).rows;
    expect(unnumbered).toMatchObject({ number: 'A3', refNo: '', overdueDays: 0 });
    expect(invoice).toMatchObject({ refNo: 'INV-12', date: '2024-03-31', received: 984.5, paymentType: 'Cash' });
    writeSettings(company(), [{ key: 'BORVIK.BILLTOBILLENABLED', value: '1' }]);
    writeSettings(company(), [{ key: 'BORVIK.PAYMENTTERMENABLED', value: '1' }]);
    expect((await ask('REPORT_SALE_GET', { search: 'overdue 30/04/2024' })).rows).toEqual([invoice]);
  });
});

test('orders are listed with their lines as text, and summed by item', async () => {
  const box = add('kb_item_units', { unit_name: 'Crate', unit_short_name: 'Crt' });
  const more = { lineitem_free_quantity: 1, lineitem_unit_id: box };
  const millilitres = add('kb_item_units_mapping', { conversion_rate: 1000 });
  const advance = { txn_cash_amount: 30, txn_balance_amount: 92, txn_status: 2 };
  document(
    24,
    '2024-03-02',
    [
      [RICE, 2, 100, more],
      [OIL, 0.5, 22, { lineitem_unit_mapping_id: millilitres }],
    ],
    advance,
  );
  document(24, '2024-03-01', [[RICE, 3, 150]], { txn_status: 4 });
  document(28, '2024-03-01', [[RICE, 9, 90]]);

  expect((await ask('REPORT_ORDER_TXN_GET', { txnStatus: -1 })).rows).toMatchObject([
    { id: 2, status: 'Order Completed', orderType: 'Sale Order' },
    { totalAmount: 122, advance: 30, itemDetails: 'Rice 2 + 1 Crt x 50.00 = 100.00; oil 500 x 0.044 = 22.00' },
  ]);
  expect((await ask('REPORT_ORDER_TXN_GET', { txnStatus: 2 })).rows).toMatchObject([{ id: 1 }]);
  expect((await ask('REPORT_ORDER_ITEM_GET', {})).rows).toMatchObject([
    { itemName: 'oil' },
    { itemName: 'Rice', qty: 5, freeQty: 1, amount: 250 },
  ]);
  expect((await ask('REPORT_ORDER_ITEM_GET', { orderType: '28' })).rows).toMatchObject([{ qty: 9 }]);
});

test('a graph has a row for every day, unless there is nothing to draw', async () => {
  document(1, '2024-03-30', [[RICE, 1, 1000]]);
  document(21, '2024-04-01', [[RICE, 1, 300]]);
  const { rows, summary } = await ask('REPORT_SALE_GRAPH_GET');
  expect(rows.map(({ id, amount }) => [id, amount])).toEqual([
    ['2024-03-30', 1000],
    ['2024-03-31', 0],
    ['2024-04-01', -300],
  ]);
  expect(summary).toEqual({ invoices: 1, sales: 1000, returns: 300, amount: 700 });
  expect((await ask('REPORT_SALE_GRAPH_GET', { fromDate: '2024-03-01', toDate: '2024-03-31' })).rows).toHaveLength(31);
  expect((await ask('REPORT_SALE_GRAPH_GET', { fromDate: '2024-01-01', toDate: '2024-01-31' })).rows).toEqual([]);

  document(7, '2024-03-05', [], { txn_cash_amount: 40 });
  loan([
    [40, '2024-03-05', 5000],
    [41, '2024-03-05', 50],
    [43, '2024-03-06', 500, 7],
  ]);
  const expenses = (filters: ReportFilters) => ask('REPORT_EXPENSE_GRAPH_GET', filters);
  expect((await expenses({ fromDate: '2024-03-05', firmId: 1 })).summary).toEqual({
    expense: 40,
    loan: 57,
    amount: 97,
  });
  expect((await expenses({ firmId: 2 })).rows).toEqual([]);
});

test('a salesman is shown his own records, whatever he asks for', async () => {
  const other = signInAs(company(), 2);
  company().run("UPDATE urp_users SET user_name = 'Other' WHERE user_id = ?", other);
  const own = signInAs(company(), SALESMAN_ROLE_ID);
  for (const type of [1, 7, 24, 28]) {
    document(type, '2024-03-05', [[RICE, 1, type]], { created_by: own });
    document(type, '2024-03-05', [[RICE, 1, 1000]], { created_by: other });
  }
  loan([[41, '2024-03-05', 50]]);
  company().run('UPDATE loan_transactions SET created_by = ?', own);

  const asked = { createdBy: other, orderType: 28 };
  expect((await ask('REPORT_SALE_GET', asked)).rows).toMatchObject([{ total: 1 }]);
  expect((await ask('REPORT_SALE_GRAPH_GET', asked)).summary.amount).toBe(1);
  expect((await ask('REPORT_EXPENSE_GRAPH_GET', asked)).summary.amount).toBe(7);
  expect((await ask('REPORT_ORDER_TXN_GET', asked)).rows).toMatchObject([{ totalAmount: 24 }]);
  expect((await ask('REPORT_ORDER_ITEM_GET', asked)).rows).toMatchObject([{ amount: 24 }]);
});
