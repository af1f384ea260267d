import { registerDashboardIpcHandlers } from '@main/ipc/dashboard';
import { registerReportsIpcHandlers } from '@main/ipc/reports';
import { beforeAll, beforeEach } from 'vitest';
import { addRow } from './documents';
import { addPaid, addShop, CASH } from './money';
import { openCompanyForTests } from './open-company';

export const [RICE, OIL, REPAIR] = [201, 202, 203];

type Columns = Record<string, unknown>;
export type Line = [itemId: number, quantity: number, total: number, more?: Columns];

/** For each test of a file: the shop of `addShop` with two products and a service, whose reports are served. */
export function openBooksForTests() {
  const company = openCompanyForTests();
  const add = (table: string, row: Columns) => addRow(company(), table, row);
  beforeAll(() => {
    registerReportsIpcHandlers();
    registerDashboardIpcHandlers();
  });
  beforeEach(() => {
    addShop(company());
    add('kb_items', { item_id: RICE, item_name: 'Rice' });
    add('kb_items', { item_id: OIL, item_name: 'oil' });
    add('kb_items', { item_id: REPAIR, item_name: 'Repair', item_type: 3 });
  });

  return {
    company,
    add,
    /** Stores a document of Ali's, all on credit, but for what is given. Answers its id. */
    document(type: number, day: string, lines: Line[], columns: Columns = {}): number {
      const sum = lines.reduce((before, [, , total]) => before + total, 0);
      const open = { txn_balance_amount: sum, txn_current_balance: sum, txn_payment_status: 1, txn_firm_id: 1 };
      const txnId = addPaid(company(), type, 0, CASH, day, { ...open, ...columns });
      for (const [item_id, quantity, total_amount, more] of lines) {
        const priceperunit = total_amount / quantity;
        add('kb_lineitems', { lineitem_txn_id: txnId, item_id, quantity, priceperunit, total_amount, ...more });
      }
      return txnId;
    },
    adjustStock: (itemId: number, type: number, day: string, quantity: number, price = -1) =>
      add('kb_item_adjustments', {
        item_adj_item_id: itemId,
        item_adj_type: type,
        item_adj_date: `${day} 00:00:00`,
        item_adj_quantity: quantity,
        item_adj_atprice: price,
      }),
    /** Adds a loan with its rows, all paid in cash. */
    loan(rows: [type: number, day: string, principal: number, interest?: number][]): number {
      const loan_account_id = add('loan_accounts', {
        loan_account_name: `Loan ${rows[0]}`,
        firm_id: 1,
        loan_created_date: '',
        loan_modified_date: '',
        opening_bal: rows[0]![2],
        opening_date: rows[0]![1],
      });
      for (const [loan_txn_type, txn_date, principal_amount, interest_amount = 0] of rows) {
        const row = { loan_account_id, loan_txn_type, txn_date, principal_amount, interest_amount };
        add('loan_transactions', {
          ...row,
          payment_acc_id: CASH,
          loan_txn_created_date: '',
          loan_txn_modified_date: '',
        });
      }
      return loan_account_id;
    },
  };
}
