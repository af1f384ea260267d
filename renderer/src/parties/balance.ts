import { formatCurrency } from '@shared/format/currency';
import { roundToCents } from '@shared/format/rounded-amounts';

/** How a party's balance reads. Above 0 the party owes the business, below 0 the business owes the party. */
export interface PartyBalanceView {
  /** To the cent. */
  amount: number;
  unsigned: number;
  tone: 'receive' | 'pay';
  /** The word for it, in the texts that name balances. */
  labelKey: 'toReceive' | 'toPay' | 'settled';
}

type Balance = number | string | null | undefined;

export function partyBalanceView(balance: Balance): PartyBalanceView {
  // Shows neither NaN nor a negative zero.
  const amount = roundToCents(Number(balance ?? 0));
  return {
    amount,
    unsigned: Math.abs(amount),
    tone: amount < 0 ? 'pay' : 'receive',
    labelKey: amount > 0 ? 'toReceive' : amount < 0 ? 'toPay' : 'settled',
  };
}

type BalanceBucket = 'receive' | 'pay' | 'settled';

export function partyBalanceBucket(balance: Balance): BalanceBucket {
  const { amount, tone } = partyBalanceView(balance);
  return amount === 0 ? 'settled' : tone;
}

/** Half a cent counts on either side. */
export const isOpenPartyBalance = (balance: Balance): boolean =>
  partyBalanceView(Math.abs(Number(balance ?? 0))).amount !== 0;

export const openParties = <Row extends { balance?: Balance }>(rows: readonly Row[] | null | undefined): Row[] =>
  Array.isArray(rows) ? rows.filter((row) => isOpenPartyBalance(row?.balance)) : [];

export const canRemindParty = (balance: Balance, mayRemind: boolean): boolean =>
  mayRemind && partyBalanceView(balance).amount > 0;

export const unsignedAmount = (balance: Balance): string => formatCurrency(partyBalanceView(balance).unsigned, '');

/** A running balance as bookkeepers write it. */
export function drCr(balance: Balance): string {
  if (balance === null || balance === undefined || balance === '') return '';
  const amount = Number(balance);
  if (!Number.isFinite(amount)) return String(balance);
  return `${formatCurrency(Math.abs(amount))} (${amount < 0 ? 'Cr' : 'Dr'})`;
}
