import type { Random } from '@main/testing/seeded-random';
import type { Bill } from './bill';
import type { Hands } from './hands';

/** What a form calls things. */
export interface FormWords {
  date: string;
  paid: string;
  hasCashSwitch: boolean;
  /** A new document teaches the shop the prices that it names. */
  teachesPrices: boolean;
  /** It teaches them to its party instead. */
  hasPartyRates: boolean;
}

export interface Typist extends Random {
  hands: Hands;
  form: FormWords;
  /** What each of the shop's items costs in this form. */
  prices: Map<string, number>;
  /** He goes on while the core answers nothing. */
  isHurried: boolean;
  /** What he means so far. */
  bill: Bill;
}

/** Does one thing in the window, and means it. Answers how he would tell it; nothing where there was nothing to do. */
export type Step = (typist: Typist) => Promise<string | undefined>;

export const PARTY = { what: 'input[placeholder="Full name or business name"]' };
export const field = (name: string) => ({ what: 'input', name });
export const option = (name: string) => ({ what: '[role="option"]', holding: name });
