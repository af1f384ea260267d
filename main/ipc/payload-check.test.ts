/*
 * Pins down which request arguments `validateChannelArgs` lets through, which path it blames for
 * the others, and what its messages may contain. Small valid payloads are declared first, and the
 * tables of cases spread one change over them, so that a row fails or passes for that change
 * alone. Limits are mostly tested from both sides, in the table of what passes and in a table of
 * what is refused. The last two tests guard secrecy: nothing that was sent may turn up in a
 * message.
 */
import type { OperationName } from '@shared/ipc/catalogue';
import { IPC_PAYLOAD_SCHEMAS } from '@shared/ipc/schemas';
import { describe, expect, test } from 'vitest';
import { validateChannelArgs } from './payload-check';

/** Where the faults lie; nothing for what passes. */
function faultsOf(name: OperationName, ...args: unknown[]): string[] {
  const check = validateChannelArgs(name, args);
  return check.ok ? [] : check.issues.map(({ path, message }) => `${path}: ${message}`);
}

/**
 * Cuts each fault at its first ': ', which leaves the path. A wrong count of arguments has an
 * empty path and so gives ''.
 */
const pathsOf = (name: OperationName, ...args: unknown[]): string[] =>
  faultsOf(name, ...args).map((fault) => fault.slice(0, fault.indexOf(': ')));

const line = { itemId: 1, quantity: 2, rate: 10, total: 20 };
/**
 * The least a sale needs: one line of 2 at 10 makes 20, all of it unpaid.
 */
const sale = {
  nameId: 1,
  date: '2024-03-05',
  cashAmount: 0,
  balanceAmount: 20,
  discountAmount: 0,
  taxAmount: 0,
  lineItems: [line],
};
const expense = { date: '2024-03-05', categoryId: 4, amount: 100 };
const transfer = { fromBankId: 3, toBankId: 4, amount: 10, date: '2024-03-05' };
const deposit = { chequeId: 1, chequeCurrentStatus: 1, transferredToAccount: 1, transferDate: '2024-03-05' };
/**
 * A transfer between parties accepts a Date object here, whereas a cash adjustment with one is
 * refused further down.
 */
const partyTransfer = { fromNameId: 1, toNameId: 2, amount: 5, date: new Date() };
const label = { code: '123', header: 'Rice' };
/**
 * The letters must stay lower case: the same token in capitals is refused.
 */
const token = '0a1b2c3d-0000-4000-8000-0123456789ab';
const fingerprint = 'a'.repeat(64);
/**
 * The limit on a picture counts this prefix too, so the cases subtract its length to land on
 * exactly 11,000,000 characters, or one more.
 */
const png = 'data:image/png;base64,';

describe('the count of arguments', () => {
  test('no request carries more than ten; absent ones at the end do not count', () => {
    const tooMany = { ok: false, issues: [{ path: '', message: 'too many arguments (max 10)' }] };
    // The general limit of ten comes before the operation's own, so the message names 10 even for
    // an operation with fewer arguments.
    expect(validateChannelArgs('SALE_GET_BY_ID', Array(11).fill('x'))).toEqual(tooMany);
    expect(validateChannelArgs('no such operation', Array(11).fill(1))).toEqual(tooMany);
    // Eleven entries, but the last is undefined, which leaves ten. A name without a schema passes
    // once the count is right.
    expect(validateChannelArgs('no such operation', [...Array(10).fill(1), undefined])).toEqual({ ok: true });
    // Every plain object inherits `toString`, so a lookup that did not ask for own keys would find
    // a function here instead of no schema.
    expect(validateChannelArgs('toString', [])).toEqual({ ok: true });
  });

  test('operations that take nothing bear three, undescribed ones six, some only their own', () => {
    expect(pathsOf('PARTIES_GET_LIST', 1, {}, 'x')).toEqual([]);
    expect(pathsOf('PARTIES_GET_LIST', 1, 2, 3, 4)).toEqual(['']);
    expect(pathsOf('GET_TRANSACTIONS_COUNT', 1, 2, 3, 4, 5, 6)).toEqual([]);
    expect(pathsOf('GET_TRANSACTIONS_COUNT', 1, 2, 3, 4, 5, 6, 7)).toEqual(['']);
    // The undefined at the end is not counted, so this is a call with two arguments; a real third
    // one is refused.
    expect(pathsOf('popupAppMenu', 10, 20, undefined)).toEqual([]);
    expect(pathsOf('popupAppMenu', 10, 20, 30)).toEqual(['']);
    // A missing argument is checked as undefined at its position, so the blame falls on 1, the
    // second one.
    expect(pathsOf('popupAppMenu', 10)).toEqual(['1']);
    expect(pathsOf('SALE_GET_BY_ID', 7, 'more', {})).toEqual([]);
    expect(pathsOf('SALE_GET_BY_ID')).toEqual(['0']);
  });
});

// Many rows sit on the last value allowed, and the refused neighbour is in the table of paths:
// 5000 lines against 5001, second 86,399 against 86,400, a rate of 999.999 against 1000. Others
// separate absent from null: REPORT_SALE_GET may come without its argument but not with null,
// while REPORT_SERIAL_NUMBER_GET takes null. ITEMS_UPDATE is content with one argument, although
// ITEMS_SAVE insists on its fourth.
test.each<[OperationName, ...unknown[]]>([
  ['SALE_SAVE', sale],
  ['SALE_SAVE', { ...sale, txnType: 30, taxInclusive: 'any', ac1Amount: {}, lineItems: Array(5000).fill(line) }],
  ['SALE_SAVE', { ...sale, nameId: undefined, newPartyName: 'Hamid', txnTime: 86_399, image: png + 'x'.repeat(99) }],
  ['SALE_SAVE', { ...sale, lineItems: [{ ...line, quantity: 0, freeQuantity: 2 }] }],
  ['SALE_SAVE', { ...sale, image: png + 'x'.repeat(11_000_000 - png.length) }],
  ['PURCHASE_SAVE', { ...sale, txnType: 2 }],
  ['EXPENSE_SAVE', { ...expense, roundOffAmount: null, lines: [] }],
  ['SALE_DELETE', 5],
  ['SALE_DELETE', 5, null],
  ['SALE_DELETE', 5, { passcode: '1234' }],
  ['PAYMENT_REMINDER_SET', { nameId: 1, remindOn: null }],
  ['CHEQUE_UPDATE_STATUS', { chequeId: 1, chequeCurrentStatus: 0 }],
  ['CHEQUE_UPDATE_STATUS', deposit],
  ['PARTY_TO_PARTY_SAVE', { ...partyTransfer, fromNameId: null, fromNewPartyName: 'A', toNameId: 2 }],
  ['LOAN_ACCOUNT_SAVE', { accountName: 'Car', interestRate: '', openingBalance: '', termDuration: 12 }],
  ['BANK_ADJUSTMENT_UPDATE', { id: 1, bankId: 3, toBankId: 4, type: 25, amount: 5, date: '2024-03-05' }],
  ['SETTINGS_SAVE', [{ key: 'BORVIK.GSTENABLED', value: '1' }, { key: 'party:12_a-b' }]],
  ['SETTINGS_PENDING_CANCEL', {}],
  ['FIRM_PATCH', 1, { firmPhone: '123' }],
  ['FIRM_IMAGE_SET', 1, 'logo', null],
  ['PREFIX_GET_LIST', { txnType: 0 }],
  ['TAX_RATE_SAVE', { name: 'GST', rate: 999.999 }],
  ['REPORT_SALE_GET'],
  ['REPORT_SERIAL_NUMBER_GET', null],
  ['REPORT_ITEM_BATCH_GET', { mfgFrom: '2024-01', expTo: '2024-01-31', expFrom: '' }],
  ['REPORT_PRINT', { reportName: 'Sales', columns: [], data: [{ a: 'x', b: 1, c: null }] }],
  ['buildAppMenu'],
  ['setLocalStorageValue', 'key'],
  ['ITEMS_SAVE', { itemType: 4, anything: {} }, null, null, []],
  ['ITEMS_UPDATE', {}],
  ['ITEMS_UPDATE', {}, null, null, []],
  ['PRINT_INVOICE_PDF', { invoiceData: {}, theme: null }],
  ['PRINT_BARCODE_LABELS', { labels: [label], format: 4, type: 'regular' }],
  ['EXCEL_IMPORT_ITEMS', token, { name: 1, hsn: 21 }, fingerprint, { 12: { name: 'Rice' } }],
  ['parties:save', { name: 'Hamid', balanceType: 'payable', openingBalanceDate: '' }],
  ['EXPENSE_CATEGORY_SAVE', { name: 'Rent', expenseType: '2' }],
])('%s passes (%#)', (name, ...args) => {
  // Comparing the list, rather than asking whether it passed, makes a failing row print the path
  // and message that were not expected.
  expect(faultsOf(name, ...args)).toEqual([]);
});

// The whole fault is the title of its row, so the wording is fixed as well as the path. A path
// starts with the position of the argument: `0.lineItems.1.quantity` is the second line of the
// first argument, and the line before it is valid to prove that the index is right. The dates are
// well formed but not in the calendar, such as 29 February in 2023, which was no leap year.
test.each<[string, OperationName, ...unknown[]]>([
  ['0.nameId: a party (nameId or newPartyName) is required', 'SALE_SAVE', { ...sale, nameId: undefined }],
  ['0.newPartyName: party name is empty', 'SALE_SAVE', { ...sale, newPartyName: '   ' }],
  ['0.txnType: unsupported transaction type for this channel', 'SALE_SAVE', { ...sale, txnType: 2 }],
  [
    '0.lineItems.1.quantity: quantity or free quantity must be greater than 0',
    'SALE_SAVE',
    { ...sale, lineItems: [line, { ...line, quantity: 0, freeQuantity: null }] },
  ],
  ['0.remindOn: invalid date', 'PAYMENT_REMINDER_SET', { nameId: 1, remindOn: '2023-02-29' }],
  ['0.closingDate: invalid date', 'CLOSE_BOOK_RUN', { closingDate: '2024-02-30' }],
  ['0.openingBalanceDate: invalid date', 'parties:save', { openingBalanceDate: '2024-04-31' }],
  ['0.accountName: Account Display Name Cannot Be Empty', 'BANK_ACCOUNT_SAVE', { accountName: ' ', openingBalance: 0 }],
  ['0.toBankId: from and to account must differ', 'BANK_TRANSFER_CREATE', { ...transfer, toBankId: 3 }],
  [
    '0.toBankId: a transfer needs a different TO bank',
    'BANK_ADJUSTMENT_UPDATE',
    { id: 1, bankId: 3, type: 25, amount: 5, date: '2024-03-05' },
  ],
  ['0.type: invalid cash adjustment type', 'CASH_ADJUSTMENT_SAVE', { type: 14, amount: 1, date: '2024-03-05' }],
  [
    '0.transferredToAccount: a deposit / withdrawal needs Cash or a bank account (not 2, the Cheque account)',
    'CHEQUE_UPDATE_STATUS',
    { ...deposit, transferredToAccount: 2 },
  ],
  ['0.transferDate: a deposit / withdrawal needs its date', 'CHEQUE_UPDATE_STATUS', { ...deposit, transferDate: null }],
  ['0.toNameId: from and to party must differ', 'PARTY_TO_PARTY_SAVE', { ...partyTransfer, toNameId: 1 }],
  [
    '0.fromNameId: paying party is required',
    'PARTY_TO_PARTY_SAVE',
    { ...partyTransfer, fromNameId: null, fromNewPartyName: ' ' },
  ],
  ['0.toNameId: receiving party is required', 'PARTY_TO_PARTY_SAVE', { ...partyTransfer, toNameId: undefined }],
  ['0: A label printer has 2 formats', 'PRINT_BARCODE_LABELS', { labels: [label], format: 3, type: 'label' }],
])('%s', (fault, name, ...args) => {
  // Exactly one fault is expected, so a rule over several fields must not report the same mistake
  // twice.
  expect(faultsOf(name, ...args)).toEqual([fault]);
});

// Only the path counts here, not the wording. An unexpected field is blamed on the object that
// holds it, so `also` in the first argument gives '0'. A key that is itself invalid, like the one
// of 201 characters, is left out of the path, which then stops at its row, `0.data.0`. A key that
// is allowed stays in: `2.12` is the entry 12 of the third argument.
test.each<[path: string, OperationName, ...unknown[]]>([
  ['0.lineItems', 'SALE_SAVE', { ...sale, lineItems: [] }],
  ['0.ac2Amount', 'SALE_SAVE', { ...sale, ac2Amount: 1e308 }],
  ['0.salePricePerUnit', 'ITEMS_SAVE', { salePricePerUnit: 1e308 }, null, null, []],
  ['0.lineItems', 'SALE_SAVE', { ...sale, lineItems: Array(5001).fill(line) }],
  ['0.roundOffAmount', 'SALE_SAVE', { ...sale, roundOffAmount: null }],
  ['0.txnTime', 'SALE_SAVE', { ...sale, txnTime: 86_400 }],
  ['0.image', 'SALE_SAVE', { ...sale, image: 'data:image/gif;base64,R0lG' }],
  ['0.image', 'SALE_SAVE', { ...sale, image: png + 'x'.repeat(11_000_001 - png.length) }],
  ['1.passcode', 'SALE_DELETE', 5, { passcode: '1'.repeat(17) }],
  ['0.remindOn', 'PAYMENT_REMINDER_SET', { nameId: 1 }],
  ['0.date', 'CASH_ADJUSTMENT_SAVE', { type: 19, amount: 1, date: new Date() }],
  ['0', 'PARTY_CONTACT_OPEN', { kind: 'tel', value: '1', also: '2' }],
  ['1', 'URP_FIRST_ADMIN_CREATE', 'Admin', '123'],
  ['0.0.key', 'SETTINGS_SAVE', [{ key: 'a b' }]],
  ['0.0.key', 'SETTINGS_SAVE', [{ key: 'a/b' }]],
  ['0', 'SETTINGS_SAVE', Array(5001).fill({ key: 'a' })],
  ['0', 'SETTINGS_PENDING', { settings: [], firm: {} }],
  ['1', 'FIRM_PATCH', 1, { firmLogo: 'x' }],
  ['2', 'FIRM_IMAGE_SET', 1, 'logo'],
  ['0.isDefault', 'PREFIX_UPDATE', { id: 1 }],
  ['0.txnType', 'PREFIX_SAVE', { txnType: 0, value: 'A' }],
  ['0.rate', 'TAX_RATE_SAVE', { name: 'GST', rate: 1000 }],
  ['0', 'REPORT_SALE_GET', null],
  ['0', 'REPORT_PARTY_WISE_PL_GET'],
  ['0.columns', 'REPORT_PRINT', { reportName: '', columns: Array(201).fill({ key: 'a', header: '' }), data: [] }],
  ['0.data.1.a', 'REPORT_EXCEL_EXPORT', { reportName: '', columns: [], data: [{}, { a: 'x'.repeat(10_001) }] }],
  ['0.data.0', 'REPORT_EXCEL_EXPORT', { reportName: '', columns: [], data: [[]] }],
  ['0.data.0', 'REPORT_EXCEL_EXPORT', { reportName: '', columns: [], data: [{ ['k'.repeat(201)]: 1 }] }],
  ['0.color', 'setTitleBarTheme', { color: '#12345', symbolColor: '#123456', colorMode: 'dark' }],
  ['0', 'setTitleBarTheme', { color: '#12345F', symbolColor: '#12345f', colorMode: 'dark', more: 1 }],
  ['3', 'ITEMS_SAVE', {}],
  ['3', 'ITEMS_SAVE', {}, null, null, Array(6).fill('')],
  ['0.itemType', 'ITEMS_SAVE', { itemType: 5 }, null, null, []],
  ['3', 'ITEMS_UPDATE', {}, null, null, ['x']],
  ['3', 'ITEMS_UPDATE', {}, null, null, { add: [], deleteIds: [], more: 1 }],
  ['0.qty', 'STOCK_ADJUSTMENT_SAVE', { itemId: 1, type: 'ADD', qty: 0 }],
  ['0.type', 'STOCK_ADJUSTMENT_SAVE', { itemId: 1, type: 'add', qty: 1 }],
  ['0.outputPath', 'PRINT_INVOICE_PDF', { invoiceData: {}, outputPath: '/tmp/x.pdf' }],
  ['0.labels.0.code', 'PRINT_BARCODE_LABELS', { labels: [{ code: '1'.repeat(16) }], format: 1, type: 'label' }],
  ['0.labels.0.code', 'PRINT_BARCODE_LABELS', { labels: [{ code: '' }], format: 1, type: 'label' }],
  ['0', 'EXCEL_PARTIES_PREVIEW', token.toUpperCase(), { name: 1 }],
  ['1.name', 'EXCEL_IMPORT_PARTIES', token, {}, fingerprint],
  ['1.phone', 'EXCEL_IMPORT_PARTIES', token, { name: 1, phone: 257 }, fingerprint],
  ['1', 'EXCEL_IMPORT_PARTIES', token, { name: 1, hsn: 2 }, fingerprint],
  ['2.12', 'EXCEL_ITEMS_PREVIEW', token, { name: 1 }, { 12: { colour: 'red' } }],
  ['0', 'EXPENSE_CATEGORY_SAVE', 'x'.repeat(51)],
  ['0.name', 'COMPANY_CREATE', { name: '' }],
])('blames %s in a wrong %s (%#)', (path, name, ...args) => {
  // One path and no other: ITEMS_SAVE with a single argument is blamed at 3 alone, which shows
  // that positions 1 and 2 may be left out.
  expect(pathsOf(name, ...args)).toEqual([path]);
});

test('a request with many faults answers the first ten', () => {
  expect(pathsOf('SALE_SAVE', { ...sale, lineItems: Array(50).fill({}) })).toHaveLength(10);
  // Eight faults in each argument make sixteen. The cut keeps them in order of position, so all
  // eight of the first remain and two of the second.
  expect(pathsOf('DATA_VERIFY_FIX', Array(8).fill('x'), Array(8).fill('x'))).toEqual([
    ...Array.from({ length: 8 }, (_, index) => `0.${index}`),
    '1.0',
    '1.1',
  ]);
});

test('what was sent shows in no message, and a key only where its map admits it', () => {
  const secret = 'hunter2';
  // The secret is placed as a key, as a value, inside a nested object and in strings that are too
  // long; nine repeats make 63 characters, far above what a passcode may have.
  const faults = [
    faultsOf('TXN_PASSCODE_SET', { [secret]: secret, passcode: secret.repeat(9) }),
    faultsOf('URP_LOGIN', secret, secret.repeat(99)),
    faultsOf('PARTY_CONTACT_OPEN', { kind: secret, value: { secret } }),
    faultsOf('EXCEL_ITEMS_PREVIEW', secret, { name: secret }, { [secret]: { name: secret } }),
    faultsOf('BANK_ADJUSTMENT_SAVE', { type: secret, bankId: secret, amount: secret, date: secret }),
  ];
  // Each request must really be refused, or the next check would have nothing to search.
  expect(faults.filter(({ length }) => length === 0)).toEqual([]);
  // The searched text includes the path, so a leaked key would be caught as well as a leaked
  // value.
  expect(faults.flat().filter((fault) => fault.includes(secret))).toEqual([]);
});

test('random payloads are answered, without a word of theirs', () => {
  const secret = 'hunter2';
  const fields = ['id', 'txnId', 'name', 'date', 'passcode', 'lineItems', 'settings', 'data', 'theme', secret];
  // A fixed start gives the same payloads on every run, so a failure can be repeated.
  let state = 7;
  const random = (below: number): number => {
    // `Math.imul` and `>>> 0` hold the state to 32 unsigned bits, where a plain product could lose
    // its low digits. From 7 the first state is 1,025,555,898, about 0.239 of the range, so
    // `random(5)` gives 1. The result stays below `below`.
    state = (Math.imul(state, 1664525) + 1013904223) >>> 0;
    return Math.floor((state / 2 ** 32) * below);
  };
  const some = <Value>(make: () => Value): Value[] => Array.from({ length: random(5) }, make);
  const field = () => fields[random(fields.length)]!;
  const scalars = [secret, '', '2024-02-30', -1, 0, 7, 1e300, Number.NaN, true, null, undefined, new Date(Number.NaN)];
  // `Array.from` calls this with undefined and an index when it is handed to `some` directly; the
  // undefined makes `depth` start at 0.
  const value = (depth = 0): unknown => {
    // Below four levels only kinds 0 to 3 can come up, all of them scalars, which ends the
    // nesting. Higher up, half the values are scalars, a quarter arrays and a quarter objects.
    const kind = random(depth > 3 ? 4 : 8);
    if (kind < 4) return scalars[random(scalars.length)];
    if (kind < 6) return some(() => value(depth + 1));
    return Object.fromEntries(some(() => [field(), value(depth + 1)]));
  };

  const names = Object.keys(IPC_PAYLOAD_SCHEMAS);
  const messages = Array.from({ length: 10_000 }, (_, run) => {
    // The remainder takes the operations in turn, so all of them get many payloads.
    const check = validateChannelArgs(names[run % names.length]!, some(value));
    // Paths are dropped because they may rightly carry a key that its map admits, and the secret
    // is among the possible keys.
    return check.ok ? [] : check.issues.map(({ message }) => message);
  }).flat();
  // Shows that enough payloads were refused for the search below to mean something.
  expect(messages.length).toBeGreaterThan(1000);
  expect(messages.filter((message) => message.includes(secret))).toEqual([]);
});
