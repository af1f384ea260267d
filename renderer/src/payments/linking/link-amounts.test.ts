import { expect, test } from 'vitest';
import { allocatedLinks, allocationRefusal, autoAllocations, planAutoLink } from './link-amounts';

const open = (...amounts: number[]) =>
  amounts.map((balanceAmount, place) => ({
    id: place + 1,
    txnType: 1,
    date: '2026-01-05',
    refNumber: '',
    balanceAmount,
  }));

test.each<[number, number[], number[], number]>([
  [150, [40, 50], [40, 50], 60],
  [10, [3.333, 7.777], [3.33, 6.67], 0],
  [5, [0.004, 9], [5], 0],
  [5, [], [], 5],
  [618.15, [275.78, 255.18, 87.19, 4], [275.78, 255.18, 87.19], 0],
  // Never more than is stored, on either side; what is left below half a cent is no rest.
  [7.78, [7.777], [7.777], 0],
  [20, [7.775, 50], [7.775, 12.225], 0],
  [29.8, [100.1 - 70.3], [29.8], 0],
])('a payment of %d over the open amounts %j links %j and leaves %d', (payment, amounts, linked, leftover) => {
  const plan = planAutoLink(payment, open(...amounts));
  expect([plan.links.map(({ amount }) => amount), plan.leftover]).toEqual([linked, leftover]);
});

test('the oldest invoice comes first, and on one day the first entered', () => {
  const [first, second, third] = open(50, 30, 40);
  const plan = planAutoLink(100, [second!, first!, { ...third!, date: '2026-01-02' }]);
  expect(plan.links.map(({ invoiceId, amount }) => `${invoiceId}: ${amount}`)).toEqual(['3: 40', '1: 50', '2: 10']);
});

test.each<[number, number[], Record<number, string>, string | undefined]>([
  [99.3, [40, 70], { 1: '33.10', 2: '66.20' }, undefined],
  [100, [70, 70], { 1: '', 2: '0' }, 'nothingAllocated'],
  [100, [70, 70], { 1: '60', 2: '50' }, 'overPayment'],
  [100, [70, 20], { 1: '60', 2: '20.01' }, 'overInvoice'],
])('of %d over %j, allocating %j is refused as %s', (available, amounts, typed, key) => {
  expect(allocationRefusal(available, open(...amounts), typed)?.key).toBe(key);
});

test.each<[number, number[], number[]]>([
  [618.15, [275.78, 255.18, 87.19], [275.78, 255.18, 87.19]],
  [20, [7.777, 50], [7.777, 12.22]],
  [7.777, [50], [7.777]],
])('what "Auto Link" fills in for %d over %j can be saved', (available, amounts, linked) => {
  const invoices = open(...amounts);
  const allocations = autoAllocations(available, invoices);
  expect(allocationRefusal(available, invoices, allocations)).toBeNull();
  expect(allocatedLinks(available, invoices, allocations).map(({ amount }) => amount)).toEqual(linked);
});
