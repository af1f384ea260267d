import type { BankAccountRecord } from '@shared/ipc/operations/cash-bank';
import type { PaymentAccountOption } from '@shared/ipc/operations/payments';
import { expect, test } from 'vitest';
import { transferBankOptions } from './account-options';

test('the banks to choose from stand in the order of their list, or by name when that may not be read', () => {
  const accounts = ['Cash', 'Cheque', 'zeta', 'Élan', 'Alfa'].map((name, place) => ({
    id: place + 1,
    name,
    type: place < 2 ? 'CASH' : 'BANK',
  })) as PaymentAccountOption[];
  const banks = [{ id: 5, currentBalance: 7 }, { id: 4 }, { id: 3 }] as BankAccountRecord[];
  const labels = (listed?: BankAccountRecord[]) => transferBankOptions(accounts, listed).map(({ label }) => label);
  expect([labels(banks), labels(), transferBankOptions(accounts, banks)[0]?.balance]).toEqual([
    ['Alfa', 'Élan', 'zeta'],
    ['Alfa', 'zeta', 'Élan'],
    7,
  ]);
});
