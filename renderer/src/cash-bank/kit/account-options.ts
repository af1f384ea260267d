import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import { CASH_PAYMENT_TYPE_ID, isBankAccountId } from '@shared/cash-bank/payment-accounts';
import { compareNames } from '@shared/format/compare-texts';
import type { BankAccountRecord } from '@shared/ipc/operations/cash-bank';
import type { PaymentAccountOption } from '@shared/ipc/operations/payments';
import { cashText } from '../cash-texts';
import type { Option } from './fields';

export const readPaymentAccounts = async () => accepted(await borvik.db.PAYMENT_TYPES_GET_LIST());
export const readBankAccounts = async () => accepted(await borvik.db.BANK_ACCOUNT_GET_LIST());

const isBank = ({ id, type }: PaymentAccountOption) => type.toUpperCase() === 'BANK' && isBankAccountId(id);

export const sortBanksAZ = (accounts: readonly PaymentAccountOption[]): PaymentAccountOption[] =>
  accounts.filter(isBank).sort((one, other) => compareNames(one.name, other.name) || one.id - other.id);

interface BankOption extends Option {
  /** Unknown to a user who may not list the bank accounts. */
  balance?: number;
}

const bankOptionLabel = ({ name, accountNumber }: PaymentAccountOption): string =>
  accountNumber?.trim() ? `${name} - ${accountNumber.trim()}` : name;

/** In the order of the list of banks, where the user may read it. */
export function transferBankOptions(
  accounts: readonly PaymentAccountOption[],
  banks: readonly BankAccountRecord[] = [],
): BankOption[] {
  const places = new Map(banks.map(({ id }, place) => [id, place]));
  const placeOf = ({ id }: PaymentAccountOption) => places.get(id) ?? banks.length;
  return sortBanksAZ(accounts)
    .sort((one, other) => placeOf(one) - placeOf(other))
    .map((account) => ({
      value: account.id,
      label: bankOptionLabel(account),
      balance: banks[placeOf(account)]?.currentBalance,
    }));
}

export const loanPaymentOptions = (accounts: readonly PaymentAccountOption[]): Option[] => [
  {
    value: CASH_PAYMENT_TYPE_ID,
    label: accounts.find(({ id }) => id === CASH_PAYMENT_TYPE_ID)?.name || cashText('entry.cash'),
  },
  ...transferBankOptions(accounts),
];

export const namedOption = ({ id, name }: PaymentAccountOption): Option => ({ value: id, label: name });

export const chequeAccountOptions = (accounts: readonly PaymentAccountOption[]): Option[] =>
  [...accounts.filter(({ id }) => id === CASH_PAYMENT_TYPE_ID), ...accounts.filter(isBank)].map(namedOption);
