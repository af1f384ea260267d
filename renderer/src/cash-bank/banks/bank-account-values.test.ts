/*
 * Checks the rules for saving a stored bank account: what the form refuses, and what an untouched
 * save says about printing on invoices. Both tests turn the stored record into form values first,
 * as the edit page does.
 */
import { setSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import type { BankAccountRecord } from '@shared/ipc/operations/cash-bank';
import { Queries } from '@shared/settings/keys';
import { expect, test } from 'vitest';
import { type BankAccountValues, bankAccountErrors, bankAccountInput, bankAccountValues } from './bank-account-values';

/**
 * Five characters over the limit of 30, standing for a text stored before anyone edits it here.
 */
const LONG = 'x'.repeat(35);
const STORED = {
  accountName: 'City',
  accountNumber: '11',
  bankName: LONG,
  openingBalance: 0,
  printFirmIds: [2],
} as BankAccountRecord;
const FIRMS = [1, 2].map((firmId) => ({ firmId, firmName: `Firm ${firmId}` }));

// The first case shows that the long bank name passes while unchanged. One more character makes it
// a change, and the limit applies.
test.each<[Partial<BankAccountValues>, object]>([
  [{}, {}],
  [{ bankName: `${LONG}y` }, { bankName: 'Bank Name can be at most 30 characters.' }],
  [{ accountName: ' ' }, { accountName: 'Account Display Name Cannot Be Empty' }],
  [{ openingDate: '' }, { openingDate: 'Enter a valid date' }],
  [{ openingBalance: '-' }, { openingBalance: 'Enter a valid opening balance.' }],
  [{ accountNumber: '' }, { accountNumber: 'Account Number Cannot Be Empty' }],
])('a stored account changed by %o: %o', (change, errors) => {
  expect(bankAccountErrors({ ...bankAccountValues(STORED), ...change }, STORED)).toEqual(errors);
});

test.each([
  ['1', FIRMS, true, [2]],
  ['0', FIRMS, false, undefined],
  // The firms could not be read: the account must not vanish from the invoices.
  ['1', [], undefined, undefined],
])(
  'with several firms switched to %s, an untouched save decides only about the firms it knows',
  (multiFirm, firms, printOnInvoices, printFirmIds) => {
    // The setting is read from the snapshot, so it has to be in place before the values are built.
    setSettingsSnapshot({ [Queries.SETTING_MULTIFIRM_ENABLED]: multiFirm });
    // No value is changed between the two calls, so whatever comes out is decided by the record,
    // the setting and the firms alone.
    const input = bankAccountInput(bankAccountValues(STORED, firms), firms);
    expect([input.printOnInvoices, input.printFirmIds]).toEqual([printOnInvoices, printFirmIds]);
  },
);
