import { toNum } from '@shared/format/lenient-numbers';
import { percentOf, roundAmount } from './rounding';

/** The discount or the tax of a whole bill, as typed. */
export interface PercentAmountInput {
  /** Which of the two was typed last. */
  mode: 'percent' | 'amount';
  percent: string;
  amount: string;
  /** The sum that the amount refers to; 0 or none while there was nothing to refer to. */
  at?: number;
  /** The text typed last cannot be taken, and counts as nothing; or it could not, until it is mended and left. */
  unsettled?: 'wrong' | 'mended';
}

export const EMPTY_PERCENT_AMOUNT: PercentAmountInput = { mode: 'percent', percent: '', amount: '' };

export const sameBase = (one: number, other: number) => Math.abs(one - other) < 0.011;

/** Whether the amount still counts as it was typed or saved. */
export const amountHolds = ({ mode, amount, at }: PercentAmountInput, base: number): boolean =>
  mode === 'amount' ? sameBase(at || base, base) : amount !== '' && at !== undefined && sameBase(at, base);

/** An amount stays exact while its base stays; once the lines change, it follows the percent it stood for. */
export function resolvePercentAmount(input: PercentAmountInput, base: number): { percent: number; amount: number } {
  const typed = Math.max(toNum(input.amount), 0);
  const percent = input.mode === 'amount' ? percentOf(typed, input.at || base) : Math.max(toNum(input.percent), 0);
  return { percent, amount: base > 0 && amountHolds(input, base) ? typed : roundAmount((base * percent) / 100) };
}

export function savedPercentAmount(amount: number | null, percent: number | null, base: number): PercentAmountInput {
  if (toNum(amount) <= 0) return EMPTY_PERCENT_AMOUNT;
  return toNum(percent) > 0
    ? { mode: 'percent', percent: String(percent), amount: String(amount), at: base }
    : { mode: 'amount', percent: '', amount: String(amount), at: base };
}

/** What a typed amount refers to; 0 while that does not come to as much yet, so that it cannot be a part of it. */
export const baseOfAmount = (amount: number, base: number): number => (amount <= base ? base : 0);

/** Whether the amount was typed while there was nothing that it could refer to. */
export const isEarlyAmount = ({ mode, at }: PercentAmountInput): boolean => mode === 'amount' && !at;

export function withFirstBase(input: PercentAmountInput, base: number): PercentAmountInput {
  const at = baseOfAmount(toNum(input.amount), base);
  return isEarlyAmount(input) && at > 0 ? { ...input, at } : input;
}
