import { openCompanyForTests, signInAs } from '@main/testing/open-company';
import { SALESMAN_ROLE_ID } from '@shared/permissions/rights';
import { beforeEach, expect, it } from 'vitest';
import { listPartyTransactions } from './transaction-list';

const PARTY = 101;
const company = openCompanyForTests();
const types = () => listPartyTransactions(company(), PARTY).map(({ txnTypeId }) => txnTypeId);

beforeEach(() => {
  company().run("INSERT INTO kb_names (name_id, full_name) VALUES (?, 'Ali')", PARTY);
});

const set = (key: string, value: string) =>
  company().run('INSERT OR REPLACE INTO kb_settings (setting_key, setting_value) VALUES (?, ?)', key, value);

function add(type: number, columns: Record<string, unknown> = {}): number {
  const row = { txn_name_id: PARTY, txn_type: type, txn_date: '2024-05-10 00:00:00', ...columns };
  const { lastInsertRowid } = company().run(
    `INSERT INTO kb_transactions (${Object.keys(row)}) VALUES (${Object.keys(row).map(() => '?')})`,
    ...Object.values(row),
  );
  return Number(lastInsertRowid);
}

it('the newest come first, each with its number, amounts and transfer', () => {
  company().db.exec(`
    INSERT INTO kb_firms (firm_name) VALUES ('Khan Traders');
    INSERT INTO kb_prefix (prefix_id, prefix_firm_id, prefix_value) VALUES (9, 1, 'INV-')`);
  const amounts = { txn_cash_amount: 400, txn_balance_amount: 600, txn_discount_amount: 20, txn_current_balance: 250 };
  const sale = add(1, { ...amounts, txn_ref_number_char: '17', txn_prefix_id: 9, txn_due_date: '2024-06-01 09:00:00' });
  add(24, { txn_status: 4 });
  const payment = add(3, { ...amounts, txn_balance_amount: null, txn_ref_number_char: '', txn_prefix_id: 9 });
  const received = add(50, { txn_date: '2024-05-11 00:00:00' });
  company().run('INSERT INTO party_to_party_transfer (p_txn_id, p_received_txn_id) VALUES (77, ?)', received);

  const [transfer, second, third, ...others] = listPartyTransactions(company(), PARTY);
  expect(others).toEqual([]);
  expect(transfer).toMatchObject({ id: received, p2pTxnId: 77, txnDate: '2024-05-11', totalAmount: 0 });
  expect(second).toMatchObject({ id: payment, txnPrefix: '', txnRefNo: '', txnType: 'Payment In', totalAmount: 420 });
  expect(third).toEqual({
    id: sale,
    txnId: sale,
    txnDate: '2024-05-10',
    txnTime: 0,
    txnRefNumber: '17',
    txnPrefix: 'INV-',
    txnRefNo: 'INV-17',
    txnType: 'Sale',
    txnTypeId: 1,
    totalAmount: 1000,
    balanceAmount: 600,
    txnCurrentBalance: 250,
    balanceColumn: 250,
    txnDueDate: '2024-06-01',
    txnPaymentStatus: 1,
    txnStatus: 1,
    p2pTxnId: null,
    billToBill: false,
    paymentTerms: false,
    scoped: false,
  });
});

it('the balance column shows what is open where payments are set against bills', () => {
  for (const type of [1, 3, 4, 27, 30, 31, 50, 51]) add(type, { txn_balance_amount: 600, txn_current_balance: 250 });
  const column = () =>
    Object.fromEntries(listPartyTransactions(company(), PARTY).map((row) => [row.txnTypeId, row.balanceColumn]));
  expect(column()).toEqual({ 1: 250, 3: null, 4: null, 27: null, 30: null, 31: null, 50: null, 51: null });
  set('payment_terms_enabled', '1');
  set('BORVIK.PAYMENTTERMENABLED', '0');
  set('BORVIK.BILLTOBILLENABLED', '1');
  expect(column()).toEqual({ 1: 250, 3: 250, 4: 250, 27: null, 30: null, 31: null, 50: 250, 51: 250 });
  expect(listPartyTransactions(company(), PARTY)[0]).toMatchObject({ billToBill: true, paymentTerms: false });
});

it('each role sees what it may, and a salesman only what he entered', () => {
  const everything = [51, 50, 30, 29, 28, 27, 24, 23, 21, 7, 6, 5, 4, 3, 2, 1];
  for (const type of everything.toReversed()) add(type);
  expect(types()).toEqual(everything);
  const admin = signInAs(company(), 1);
  expect(types()).toEqual(everything);
  expect(listPartyTransactions(company(), PARTY)[0]).toMatchObject({ scoped: false });

  const salesman = signInAs(company(), SALESMAN_ROLE_ID);
  expect(types()).toEqual([]);
  for (const type of everything.toReversed()) add(type, { created_by: salesman });
  add(1, { created_by: admin });
  expect(types()).toEqual([51, 50, 30, 27, 24, 21, 7, 3, 1]);
  expect(listPartyTransactions(company(), PARTY)[0]).toMatchObject({ scoped: true });

  // A role of the company's own: sales it sees as they were entered by itself, orders to suppliers not at all.
  company().run('DELETE FROM kb_transactions');
  company().run(
    `INSERT INTO urp_permissions (permission_role_id, permission_resource_id, permission_view)
     SELECT 9, resource_id, CASE resource_name WHEN 'SALE' THEN 2 WHEN 'PURCHASE' THEN 0 ELSE 1 END FROM urp_resources`,
  );
  signInAs(company(), 9);
  for (const type of everything.toReversed()) add(type, { created_by: admin });
  expect(types()).toEqual([51, 50, 30, 29, 27, 24, 21, 7, 6, 5, 3]);
});
