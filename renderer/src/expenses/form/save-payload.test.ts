/*
 * Checks what a draft turns into when it is saved, and what a saved record turns into when it is
 * edited or copied. The table varies one complete input and looks at the resulting payload. The
 * later tests go the other way, from a record through editedDraft or expenseDuplicateOf to the
 * footer totals, to show that saved amounts survive an edit and which of them a copy drops.
 */
import { footerSavePayload, footerTotals } from '@renderer/transactions/amounts/footer-state';
import { newBlankLine } from '@renderer/transactions/lines/rules/new-lines';
import type { ExpenseIncomeRecord } from '@shared/ipc/operations/expenses';
import { expect, test } from 'vitest';
import { editedDraft, expenseDuplicateOf, newExpenseDraft } from './draft';
import { buildExpenseSavePayload, type ExpenseSaveInput, footerTaxRefused } from './save-payload';

/**
 * Both codes have the rate 5, so the percent alone cannot settle which id is sent.
 */
const taxCodes = [3, 4].map((id) => ({ id, name: `Tax ${id}`, rate: 5, rateType: 0, taxType: 0 }));
/**
 * The rate equals the total, which fits the default quantity of 1. A quantity of 0 makes a line
 * that has only an amount.
 */
const line = (total: number, quantity = 1) => ({ ...newBlankLine(), itemId: 9, quantity, rate: total, total });

/**
 * The figures agree: 100 + 50 = 150, less 10 % is 135, plus 5 % tax is 141.75, of which 100 is
 * paid and 41.75 open. The blank line in the middle must not reach the payload.
 */
const INPUT: ExpenseSaveInput = {
  kind: 'expense',
  header: { ...newExpenseDraft(false, 2), partyId: 7, paymentReference: 'typed before' },
  timeShown: false,
  refShown: false,
  withTax: true,
  lineItems: true,
  rows: [line(100), newBlankLine(), line(50)],
  footer: {
    cashAmount: 100,
    balanceAmount: 41.75,
    discountAmount: 15,
    discountPercent: 10,
    taxAmount: 6.75,
    roundOffAmount: 0,
  },
  isTyped: false,
  amount: 80,
  paid: 30,
  amountTyped: true,
  savedLineCount: 0,
  taxPercent: 5,
  taxCodes,
};

// Each row overrides a part of INPUT. Without tax there is no party, so the whole 141.75 counts as
// paid. A typed 80 with 30 paid leaves 50, but as income it is paid in full. Of codes with equal
// rates the saved one is sent, then one with members, then the first.
test.each<[string, Partial<ExpenseSaveInput>, object]>([
  ['lines with tax', {}, { amount: 100, balanceAmount: 41.75, partyId: 7, taxId: 3, lines: [{}, {}], image: null }],
  ['lines without tax', { withTax: false }, { amount: 141.75, balanceAmount: 0, partyId: null, paymentReference: '' }],
  [
    'a typed total with tax',
    { isTyped: true, rows: [line(0, 0)] },
    { amount: 30, balanceAmount: 50, amountTyped: true, lines: [{}] },
  ],
  ['a typed total of one line', { isTyped: true, rows: [line(80)] }, { balanceAmount: 50, taxAmount: 0, lines: [{}] }],
  [
    'a typed income',
    { kind: 'income', isTyped: true, lineItems: false },
    { amount: 80, balanceAmount: 0, partyId: null },
  ],
  ['removed lines', { rows: [], savedLineCount: 2 }, { lines: [], discountAmount: 0, taxAmount: 0, taxId: null }],
  ['the saved of two equal rates', { savedTaxId: 4 }, { taxId: 4 }],
  ['a group before its equal', { taxCodes: [...taxCodes, { ...taxCodes[0]!, id: 5, members: [1, 2] }] }, { taxId: 5 }],
])('%s', (_name, input, sent) => {
  // toMatchObject compares only the keys that a row names, yet a list such as [{}, {}] still fixes
  // the number of lines.
  expect(buildExpenseSavePayload({ ...INPUT, ...input })).toMatchObject(sent);
});

test('an edit leaves out what the core is to keep', () => {
  const payload = buildExpenseSavePayload({ ...INPUT, txnId: 1, lineItems: false, savedImage: null });
  // The test is for the key itself, because a key that is present with null would be sent as a
  // value.
  expect(['lines', 'taxAmount', 'image', 'txnTime', 'refNumber', 'firmId'].filter((key) => key in payload)).toEqual([]);
});

test('a saved tax that was rounded keeps its rate, and a copy starts unpaid with new lines', () => {
  // The line of 33.33 and the tax of 1.67 make 35, which is the 20 paid and the 15 open.
  const record = {
    amount: 20,
    balanceAmount: 15,
    partyId: 7,
    discountAmount: 0,
    roundOffAmount: 0,
    taxAmount: 1.67,
    taxId: 4,
    lines: [{ lineItemId: 5, itemId: 9, quantity: 1, pricePerUnit: 33.33, totalAmount: 33.33 }],
  } as ExpenseIncomeRecord;
  const { rows, footer } = editedDraft(record, taxCodes);
  const totals = footerTotals(rows, footer);
  expect(footerSavePayload(totals, footer)).toMatchObject({ cashAmount: 20, balanceAmount: 15, taxAmount: 1.67 });
  // Worked back from the amounts the percent would be about 5.0105, further from 5 than SAME_RATE
  // allows, and the tax would be refused.
  expect(footerTaxRefused(totals.taxPercent, totals.invoiceTax, taxCodes)).toBe(false);
  const copy = expenseDuplicateOf(record, taxCodes);
  expect([copy.footer.received, copy.rows[0]?.lineItemId]).toEqual(['', undefined]);
});

test("an advance taken off last week's wages stays off them, and comes off no copy, which is rounded only if they were", () => {
  // Two times 3850.4 is 7700.8, and the round-off of -1000.8 brings it to the 6700 paid.
  const lines = [{ lineItemId: 5, itemId: 9, quantity: 2, pricePerUnit: 3850.4, totalAmount: 7700.8 }];
  const record = { amount: 6700, balanceAmount: 0, roundOffAmount: -1000.8, lines } as ExpenseIncomeRecord;
  const totalOf = ({ footer }: ReturnType<typeof editedDraft>, total: number) =>
    footerTotals([line(total)], footer).grandTotal;
  expect(totalOf(editedDraft(record, taxCodes), 7700.8)).toBe(6700);
  const copy = expenseDuplicateOf(record, taxCodes);
  // The copy rounds 7700.8 to 7701. A total of 9750 stays whole, which shows that the 1000.8 is
  // not taken off again.
  expect([totalOf(copy, 7700.8), totalOf(copy, 9750)]).toEqual([7701, 9750]);
  // With a saved round-off of 0 the copy does not round, so 10.4 stays 10.4.
  expect(totalOf(expenseDuplicateOf({ ...record, amount: 10.4, roundOffAmount: 0 }, taxCodes), 10.4)).toBe(10.4);
});
