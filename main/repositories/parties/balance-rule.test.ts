import { openCompanyForTests } from '@main/testing/open-company';
import { expect, test } from 'vitest';
import { fixNameBalanceForParty, getExpectedNameBalance } from './balance-rule';

const company = openCompanyForTests();

function addParty(): number {
  const { lastInsertRowid } = company().run('INSERT INTO kb_names (amount) VALUES (7)');
  return Number(lastInsertRowid);
}

interface Amounts {
  cash?: number | null;
  balance?: number | null;
  discount?: number | null;
}

const addDocument = (party: number, type: number, { cash, balance, discount }: Amounts) =>
  company().run(
    `INSERT INTO kb_transactions (txn_name_id, txn_type, txn_cash_amount, txn_balance_amount, txn_discount_amount)
     VALUES (?, ?, ?, ?, ?)`,
    ...[party, type, cash, balance, discount],
  );

function storedBalance(party: number): number {
  fixNameBalanceForParty(company(), party);
  return company().get<{ amount: number }>('SELECT amount FROM kb_names WHERE name_id = ?', party)!.amount;
}

const ALL = { cash: 400, balance: 600, discount: 20 };

test.each([
  [[1, 23, 5], 600],
  [[2, 7, 21, 6], -600],
  [[3], -420],
  [[4], 420],
  [[50], -400],
  [[51], 400],
  [[8, 9, 10, 13, 24, 27, 28, 29, 30, 31, 32, 40, 45], 0],
])('transactions of the types %j move the balance by %d', (types, effect) => {
  for (const type of types) {
    const party = addParty();
    addDocument(party, type, ALL);
    expect([type, storedBalance(party), getExpectedNameBalance(company(), party)]).toEqual([type, effect, effect]);
  }
});

test('the balance is the sum over all of a party, whatever amounts are missing', () => {
  const [party, other] = [addParty(), addParty()];
  expect([storedBalance(party), getExpectedNameBalance(company(), 999)]).toEqual([0, 0]);
  addDocument(party, 3, { cash: 500 });
  addDocument(party, 4, { discount: 20 });
  addDocument(party, 1, { cash: 100 });
  addDocument(party, 2, { balance: 300 });
  addDocument(party, 23, { balance: 100 });
  addDocument(other, 1, { balance: 9 });
  expect([storedBalance(party), storedBalance(party), storedBalance(other)]).toEqual([-680, -680, 9]);
  company().run('DELETE FROM kb_transactions');
  expect(storedBalance(party)).toBe(0);
});

test('who has given all back in lots owes nothing at all', () => {
  const party = addParty();
  addDocument(party, 1, { balance: 527 });
  for (const balance of [158.1, 368.9]) addDocument(party, 21, { balance });
  expect(storedBalance(party)).toBe(0);
});
