/*
 * Checks the row filter, the totals and the order status against a fixed day, so that no result
 * depends on the clock. The filter and the totals share the same rows, whose saved balance differs
 * from what is open now, and the expected ids and sums show which of the two a rule has read.
 */
import { expect, test } from 'vitest';
import { orderListStatus } from './order-status';
import { filterTxnRows, type TxnListFilter } from './txn-filters';
import type { ListedTxn } from './txn-status';
import { txnTotals } from './txn-totals';

const TODAY = '2025-03-10';
const BOTH = { billToBill: true, paymentTerms: true };

/**
 * `open` sets `currentBalance` alone. `balanceAmount` stays at 1000, so a rule that reads the
 * saved balance gives a different result.
 */
const invoice = (id: number, open: number, more: Partial<ListedTxn>): ListedTxn => ({
  id,
  date: '2025-03-05 00:00:00',
  firmId: 1,
  totalAmount: 1000,
  balanceAmount: 1000,
  currentBalance: open,
  ...more,
});
const ROWS = [
  invoice(1, 1000, { paymentStatus: 1, dueDate: '2025-03-09 00:00:00', partyName: 'Asha Stores' }),
  invoice(2, 400, { paymentStatus: 2, dueDate: TODAY, firmId: 2, refNumber: 'INV/7' }),
  // Saved on credit, and settled by a payment since.
  invoice(3, 0, { paymentStatus: 3, dueDate: '2025-01-01', date: '2025-02-28 00:00:00' }),
  invoice(4, 0, { paymentStatus: -1, date: 'some day', totalAmount: 1234.1 + 0.1 }),
];

test.each<[Partial<TxnListFilter>, number[]]>([
  [{}, [1, 2, 3, 4]],
  [{ range: { from: '2025-02-28', to: '' } }, [1, 2, 3]],
  [{ range: { from: '', to: '2025-02-28' } }, [3]],
  [{ firm: '2' }, [2]],
  [{ status: 'unpaid' }, [1]],
  [{ status: 'paid' }, [3, 4]],
  [{ status: 'overdue' }, [1]],
  [{ status: 'overdue', settings: { ...BOTH, billToBill: false } }, []],
  [{ status: 'lost' }, []],
  [{ search: ' ASHA s' }, [1]],
  [{ search: '05/03' }, [1, 2]],
  [{ search: '2025-02' }, [3]],
  [{ search: 'inv/7' }, [2]],
  [{ search: '1234.2' }, [4]],
  [{ search: '1,234.2' }, [4]],
  [{ search: '999' }, []],
  // Neither by what is still open, nor by the day on which it is due.
  [{ search: '400' }, []],
  [{ search: '09/03' }, []],
])('the filter %j leaves %j', (filter, ids) => {
  // Each case names only what it tests; the neutral values in front let all rows pass.
  const whole = { search: '', range: { from: '', to: '' }, firm: '', status: '', settings: BOTH, ...filter };
  expect(filterTxnRows(ROWS, whole, TODAY).map(({ id }) => id)).toEqual(ids);
});

test('the figures go by what is open now', () => {
  // Open are 1000, 400 and 0, so 1600 of 3000 is paid. With the overdue check, the 1000 of row 1
  // moves from unpaid to overdue; row 2 is due on the day itself and stays unpaid.
  const totals = (checkOverdue: boolean) => txnTotals(ROWS.slice(0, 3), { today: TODAY, checkOverdue });
  expect(totals(true)).toEqual({ total: 3000, paid: 1600, unpaid: 400, overdue: 1000 });
  expect(totals(false)).toEqual({ total: 3000, paid: 1600, unpaid: 1400, overdue: 0 });
});

// An order is overdue on its due day already, whereas the invoice due on `TODAY` is not.
test.each([
  [2, TODAY, 'OVERDUE'],
  [2, '2025-03-11 00:00:00', 'OPEN'],
  [3, null, 'OPEN'],
  [4, '2025-01-01', 'COMPLETED'],
  // The day of the order itself, which nobody chose.
  [2, '2025-03-05', 'OPEN'],
])('an order of status %d that is due %s is %s', (status, dueDate, key) => {
  expect(orderListStatus({ status, date: '2025-03-05 00:00:00', dueDate }, TODAY)).toBe(key);
});
