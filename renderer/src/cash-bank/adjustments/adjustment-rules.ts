import { isDay, ymd } from '@shared/format/days';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { BankEntry } from '../bank-entries/bank-entry';
import { cashText } from '../cash-texts';
import { isAboveZero, numberText } from '../kit/entry-values';

/** Cash in hand, or the id of a bank account. */
export type AdjustedAccount = 'cash' | number;

export const accountKind = (account: AdjustedAccount) => (account === 'cash' ? 'cash' : 'bank');

const CASH_ADJUSTMENT_KINDS = [
  { type: Type.TXN_TYPE_CASH_ADJ_ADD, key: 'addCash', mark: ' (+)' },
  { type: Type.TXN_TYPE_CASH_ADJ_REDUCE, key: 'reduceCash', mark: ' (-)' },
] as const;

const BANK_ADJUSTMENT_KINDS = [
  { type: BankEntry.DEPOSIT, key: 'deposit', mark: '' },
  { type: BankEntry.WITHDRAWAL, key: 'withdraw', mark: '' },
  { type: BankEntry.INCREASE, key: 'increase', mark: '' },
  { type: BankEntry.REDUCE, key: 'reduce', mark: '' },
] as const;

/** The first is the account's default. Lists mark which way cash goes; the dialog does not. */
export const kindsFor = (account: AdjustedAccount, place: 'dialog' | 'list' = 'list') =>
  (account === 'cash' ? CASH_ADJUSTMENT_KINDS : BANK_ADJUSTMENT_KINDS).map(({ type, key, mark }) => ({
    value: type as number,
    label: cashText(`adjustmentDialog.kinds.${key}`) + (place === 'list' ? mark : ''),
  }));

const isEditableAdjustment = (account: AdjustedAccount, type: number) =>
  kindsFor(account).some(({ value }) => value === type);

/** The type itself where the account has it, else the account's default. */
export const kindOn = (account: AdjustedAccount, type = 0): number =>
  isEditableAdjustment(account, type) ? type : kindsFor(account)[0]!.value;

/** The key of the reason why an entry can be neither edited nor deleted. */
export function adjustmentLock(account: AdjustedAccount, type: number): string | undefined {
  if (account === 'cash' && type === Type.TXN_TYPE_CASH_OPENINGBALANCE) return 'adjustmentPage.lock.openingCash';
  const isTransfer = account !== 'cash' && type === BankEntry.TRANSFER;
  return isTransfer || isEditableAdjustment(account, type) ? undefined : 'adjustmentPage.lock.notHere';
}

/** A stored adjustment, as the dialog edits it. */
export interface AdjustmentDraft {
  id: number;
  type: number;
  amount: number;
  date: string;
  description: string;
}

export interface AccountAdjustmentValues {
  account: AdjustedAccount;
  type: number;
  amount: string;
  date: string;
  description: string;
}

export const adjustmentValues = (account: AdjustedAccount, stored?: AdjustmentDraft): AccountAdjustmentValues => ({
  account,
  type: stored?.type ?? kindOn(account),
  amount: numberText(stored?.amount),
  date: ymd(stored?.date ?? new Date()),
  description: stored?.description ?? '',
});

export function adjustmentError({ account, amount, date }: AccountAdjustmentValues): string | null {
  if (!isAboveZero(amount)) return cashText('adjustmentDialog.invalidAmount');
  if (!account) return cashText('adjustmentDialog.noBank');
  return isDay(date) ? null : cashText('entry.invalidDate');
}
