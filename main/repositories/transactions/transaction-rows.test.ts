/*
 * Stores transactions that each differ from one pattern in a field or two, and checks which of
 * them getTransactionsByTxnTypesAndDate finds, first by day, party and firm, then with none of
 * these given.
 */
import { ASHA, BILAL, openShopForTests } from '@main/testing/shop';
import { expect, it } from 'vitest';
import { getTransactionsByTxnTypesAndDate } from './transaction-rows';

const { company, add } = openShopForTests();

it('finds the transactions of some types by period, party and firm', () => {
  const stored = (row: object) =>
    add('kb_transactions', { txn_type: 1, txn_name_id: ASHA, txn_firm_id: 1, txn_date: '2024-05-10 00:00:00', ...row });
  // The one of type 5 is wanted although it lies in firm 2: the firm does not narrow that type.
  const wanted = [stored({}), stored({ txn_status: null }), stored({ txn_type: 5, txn_firm_id: 2 })];
  const narrowedOut = [{ txn_firm_id: 2 }, { txn_name_id: BILAL }, { txn_date: '2024-05-11 00:00:00' }].map(stored);
  stored({ txn_type: 2 });
  // Type 24 is asked for, so it is the status that keeps this one out, even without a period.
  stored({ txn_type: 24, txn_status: 4 });

  const ids = (day: Date | null, partyId?: number, firmId?: number) =>
    getTransactionsByTxnTypesAndDate(company(), day, day, [1, 5, 24], partyId, firmId)
      .map((row) => row.txn_id)
      .sort();
  expect(ids(new Date(2024, 4, 10), ASHA, 1)).toEqual(wanted);
  expect(ids(null)).toEqual([...wanted, ...narrowedOut]);
});
