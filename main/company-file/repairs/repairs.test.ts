/*
 * Runs the repairs on new company databases that SQL first puts into the state of earlier builds.
 * The tests compare both the reported counts and the stored rows, because a count alone does not
 * show which row changed. In each test some company is repaired twice, and the second run must
 * find nothing more to change, be it because the data no longer matches or because a setting marks
 * the repair as done.
 */
import type { DataSource } from '@main/db/data-source';
import { newCompany } from '@main/testing/companies';
import { UrpResourceConstants } from '@shared/permissions/resources';
import { expect, test, vi } from 'vitest';
import { ensureBankDetailColumns } from './bank-details';
import { LOAN_REPAIR_SKIPPED, repairLoanWrites } from './loans';
import { repairUrpPermissions, urpRepairResources } from './permissions';
import { repairStockValues } from './stock-values';
import { repairModernTxnWrites } from './transactions';
import { ensureGstrUnits } from './units';

/** A new company with a firm, a party and these rows. */
function companyWith(rows = ''): DataSource {
  const ds = newCompany();
  // The given rows come last, so they can refer to party 100 and to the second firm. They may hold
  // several statements, also ones that alter tables.
  ds.db.exec(`insert into kb_firms (firm_name) values ('Shop'), ('Branch');
    insert into kb_names (name_id, full_name) values (100, 'Ali');
    ${rows}`);
  return ds;
}

/**
 * Leaves out the zero counts, so an expectation names just the repairs that found something, and
 * an empty object means that nothing changed.
 */
const changesOf = (counts: Record<string, number>) =>
  Object.fromEntries(Object.entries(counts).filter(([, count]) => count > 0));

test('a new company gets every standard unit once', () => {
  const ds = newCompany();
  // The calls run from left to right on the same file: the first one adds units, the second finds
  // them all there.
  expect([ensureGstrUnits(ds) > 0, ensureGstrUnits(ds)]).toEqual([true, 0]);
  // Grouping by the upper-case name also catches units that differ only in case.
  const twice = 'select unit_name from kb_item_units group by upper(unit_name) having count(*) > 1';
  expect(ds.get(twice)).toBeUndefined();
  // Items may point to a unit by its id, so this one is pinned to its place.
  expect(ds.get('select unit_name as tenth from kb_item_units where unit_id = 10')).toEqual({ tenth: 'Litre' });
});

test('bank codes of an earlier build move to the column that is read', () => {
  // Two of the three bank columns are taken away and the old one is put in, hence the count of 2.
  // The old column is not part of that count.
  const ds = companyWith(`
    alter table kb_paymentTypes drop column pt_bank_ifsc_code;
    alter table kb_paymentTypes drop column pt_bank_upi_id;
    alter table kb_paymentTypes add column paymentType_ifsc_code text;
    insert into kb_paymentTypes (paymentType_name, paymentType_ifsc_code) values ('Bank', 'HBL1');`);
  expect([ensureBankDetailColumns(ds), ensureBankDetailColumns(ds)]).toEqual([2, 0]);
  // The code could move because the new column starts out empty; a code already there would have
  // been kept.
  expect(ds.get("select * from kb_paymentTypes where paymentType_name = 'Bank'")).toMatchObject({
    pt_bank_ifsc_code: 'HBL1',
    pt_bank_upi_id: '',
  });
  // The column itself must be gone. The fallback of the repair, which only empties it, would not
  // pass here.
  expect(ds.get("select * from kb_paymentTypes where paymentType_name = 'Bank'")).not.toHaveProperty(
    'paymentType_ifsc_code',
  );
});

test('documents of earlier builds get their present form, once', () => {
  // Most rows have a near twin that must stay as it is, such as expense types '2' and '1' beside
  // 'direct' and 'x'. The link with a null matters too: in a plain SQL "not in" one null would
  // rule out every row, and document 5 would get no balance.
  const ds = companyWith(`
    insert into kb_names (name_id, full_name, name_type, name_expense_type) values
      (101, 'Fuel', 2, 'direct'), (102, 'Interest', 3, '2'), (103, 'Gifts', 3, 'x'), (104, 'Tea at noon', 2, '1');
    insert into kb_transactions
      (txn_id, txn_type, txn_date, txn_due_date, txn_time, txn_name_id, txn_category_id, txn_firm_id, txn_cash_amount)
    values
      (1, 1, '2024-05-17 00:10:05', '2024-05-17', 0, 100, null, 2, 5),
      (2, 1, '2024-05-17 00:10:05', '2024-5-7', 600, 100, null, 2, 5),
      (3, 7, '2024-05-17 00:10:05', null, 0, null, 101, null, 5),
      (4, 29, '2024-05-17', null, 0, null, 102, 2, 5),
      (5, 50, '2024-05-17 00:00:00', null, 0, 100, null, null, 80),
      (6, 51, '2024-05-17 00:00:00', null, 0, 100, null, 2, 80),
      (7, 3, '2024-05-17 00:00:00', null, 0, 100, null, 2, 80);
    update kb_transactions set txn_balance_amount = -3 where txn_id = 2;
    insert into kb_txn_links (txn_links_txn_1_id, txn_links_txn_2_id) values (6, 7), (null, 7);
    insert into party_to_party_transfer (p_received_txn_id, p_paid_txn_id, p_txn_date) values (5, 6, '2024-05-17');
    insert into kb_cheque_status (cheque_txn_id, cheque_current_status, transferred_To_Account, cheque_close_desc,
      cheque_transfer_date) values (1, 1, 2, 'paid', 'never'), (2, 1, 1, 'paid', 'never');
    insert into kb_items (item_id, item_name, item_catalogue_status) values (1, 'Pen', 0), (2, 'Cup', 1);
    insert into kb_item_images (item_id, item_image_is_dirty) values (1, 1), (2, 1);`);
  expect(changesOf(repairModernTxnWrites(ds))).toEqual({
    'kb_transactions.txn_date': 1,
    'kb_transactions.txn_due_date': 1,
    'party_to_party_transfer.p_txn_date': 1,
    'kb_transactions.txn_date (time of day)': 2,
    'kb_transactions.txn_current_balance (party-to-party legs)': 1,
    'kb_transactions.txn_current_balance (overpaid documents)': 1,
    'kb_item_images.item_image_is_dirty': 1,
    'kb_transactions.txn_name_id (other income category)': 1,
    'kb_names.name_expense_type': 2,
    'kb_cheque_status (closed into the Cheque account)': 1,
    'kb_transactions.txn_firm_id': 2,
    'party_to_party_transfer.p_txn_firm_id': 1,
  });
  // Document 1 had 00:10:05 in its date and no time, so it gets 10 * 60 + 5 = 605. Document 2
  // keeps its own 600, and its due date '2024-5-7' is left alone. Document 3, of type 7, keeps the
  // time within its date. Documents 3 and 5 had no firm and get firm 1.
  expect(
    ds.db
      .prepare(
        `select txn_date, txn_time, txn_due_date, txn_name_id, txn_category_id, txn_firm_id, txn_current_balance
        from kb_transactions order by txn_id`,
      )
      .raw()
      .all(),
  ).toEqual([
    ['2024-05-17 00:00:00', 605, '2024-05-17 00:00:00', 100, null, 2, 0],
    ['2024-05-17 00:00:00', 600, '2024-5-7', 100, null, 2, -3],
    ['2024-05-17 00:10:05', 0, null, null, 101, 1, 0],
    ['2024-05-17 00:00:00', 0, null, 102, null, 2, 0],
    ['2024-05-17 00:00:00', 0, null, 100, null, 1, 80],
    ['2024-05-17 00:00:00', 0, null, 100, null, 2, 0],
    ['2024-05-17 00:00:00', 0, null, 100, null, 2, 0],
  ]);
  // In the order of the ids: 'direct' became '2', '2' stayed, 'x' became null and '1' stayed.
  expect(
    ds.db.prepare('select name_expense_type from kb_names where name_id > 100 order by name_id').pluck().all(),
  ).toEqual(['2', '2', null, '1']);
  expect(changesOf(repairModernTxnWrites(ds))).toEqual({});
});

test('loans get their Opening Loan, unless the user entered it by hand', () => {
  // The created stamp is in ISO form with a zone, the modified one is already local.
  const account = (id: number, balance: number) =>
    `(${id}, 'Loan ${id}', 1, ${balance}, '2024-05-17', '2024-05-17T10:00:00.000Z', '2024-05-17 10:00:00')`;
  // Here it is the modified stamp that is in ISO form, without a zone.
  const entry = (id: number, type: number, amount: number, day = '2024-05-17') =>
    `(${id}, ${type}, ${amount}, 0, 1, '${day}', '2024-05-17 10:00:00', '2024-05-17T10:00:00')`;
  // Account 1 has no entry at all, account 2 a type 42 entry equal to its opening, account 3 an
  // opening entry of another amount and day, and account 4 a closing of the books.
  const ds = companyWith(`
    insert into loan_accounts
      (loan_account_id, loan_account_name, firm_id, opening_bal, opening_date, loan_created_date, loan_modified_date)
    values ${[account(1, 500), account(2, 500), account(3, 500), account(4, 500)].join()};
    insert into loan_transactions (loan_account_id, loan_txn_type, principal_amount, interest_amount, payment_acc_id,
      txn_date, loan_txn_created_date, loan_txn_modified_date)
    values ${[entry(2, 42, 500), entry(3, 40, 600, '2024-05-18 00:00:00'), entry(4, 44, 700)].join()};`);
  const warn = vi.spyOn(console, 'warn').mockReturnValue();
  // The 7 stamps are one for each of the 4 accounts and one for each of the 3 entries.
  expect(changesOf(repairLoanWrites(ds))).toEqual({
    'loan stamps (ISO to local)': 7,
    'loan_transactions (Opening Loan added)': 1,
    [LOAN_REPAIR_SKIPPED]: 1,
    'loan_accounts.opening_bal / opening_date (from the Opening Loan)': 1,
  });
  // The skipped account is reported on every run, since nothing is stored about it.
  expect(changesOf(repairLoanWrites(ds))).toEqual({ [LOAN_REPAIR_SKIPPED]: 1 });
  expect(warn).toHaveBeenLastCalledWith(expect.stringContaining('Opening Loan not added'), [2]);
  warn.mockRestore();
  // 10:00 UTC becomes 15:00, so the test relies on a local zone five hours ahead. Account 3 took
  // over 600 and the next day from its entry; account 4 keeps its 500 despite the 700 of its
  // closing.
  expect(
    ds.all('select opening_bal as balance, opening_date as day, loan_created_date as created from loan_accounts'),
  ).toEqual([
    { balance: 500, day: '2024-05-17', created: '2024-05-17 15:00:00' },
    { balance: 500, day: '2024-05-17', created: '2024-05-17 15:00:00' },
    { balance: 600, day: '2024-05-18', created: '2024-05-17 15:00:00' },
    { balance: 500, day: '2024-05-17', created: '2024-05-17 15:00:00' },
  ]);
  expect(ds.get('select * from loan_transactions where loan_account_id = 1')).toMatchObject({
    loan_txn_type: 40,
    principal_amount: 500,
    txn_date: '2024-05-17',
  });
});

test('roles get the rights that missing rows stood for, once for a company', () => {
  const none = { urp_resources: 0, urp_permissions: 0, urp_permissions_orphans: 0, skipped: 0 };
  const fresh = newCompany();
  expect([repairUrpPermissions(fresh), repairUrpPermissions(fresh)]).toEqual([none, { ...none, skipped: 1 }]);

  // Role 1 keeps its row for the deleted resource, which is the one orphan to be reset. Role 7 is
  // found through its user, while the roles 0 and null are passed over.
  const lacking = companyWith(`
    delete from urp_resources where resource_id = 229;
    delete from urp_permissions where permission_resource_id = 229 and permission_role_id > 1;
    insert into urp_users (user_name, user_role_id) values ('Sana', 7), ('Omar', 0), ('Zara', null);`);
  expect(repairUrpPermissions(lacking)).toEqual({
    urp_resources: 1,
    // Roles 2 and 3 lack the added resource, role 7 lacks them all.
    urp_permissions: 2 + urpRepairResources().length,
    urp_permissions_orphans: 1,
    skipped: 0,
  });

  // The id 229 is taken by another name, so the resource gets the next id after the highest. The
  // rights stored under 229 belong to that other name and are not reset, hence no orphans.
  const renumbered = companyWith("update urp_resources set resource_name = 'ELSE' where resource_id = 229");
  expect(repairUrpPermissions(renumbered)).toEqual({ ...none, urp_resources: 1, urp_permissions: 2 });
  expect(renumbered.get("select resource_id as id from urp_resources where resource_name = 'P2P_RECEIVED'")).toEqual({
    id: UrpResourceConstants.getList().length + 1,
  });
});

test('stock that holds what went back to its supplier is valued anew, once', () => {
  // Ten arrive at 80, ten at 200, and the ten at 200 go back. The stored 2000 still values the
  // remaining ten at the price of the returned ones.
  const ds = companyWith(`
    insert into kb_items (item_id, item_name, item_stock_quantity, item_stock_value) values (1, 'Tea', 10, 2000);
    insert into kb_transactions (txn_id, txn_type, txn_date, txn_name_id) values
      (1, 2, '2024-05-01 00:00:00', 100), (2, 2, '2024-05-02 00:00:00', 100), (3, 23, '2024-05-03 00:00:00', 100);
    insert into kb_lineitems (lineitem_txn_id, item_id, quantity, priceperunit, total_amount) values
      (1, 1, 10, 80, 800), (2, 1, 10, 200, 2000), (3, 1, 10, 200, 2000);`);
  expect([repairStockValues(ds), repairStockValues(ds)].map(changesOf)).toEqual([
    { 'kb_items.item_stock_value': 1 },
    {},
  ]);
  // What is left are the ten at 80, worth 800. The quantity was right and is not touched.
  expect(ds.get('select item_stock_quantity as quantity, item_stock_value as value from kb_items')).toEqual({
    quantity: 10,
    value: 800,
  });
});
