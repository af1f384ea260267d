import { num } from '@renderer/foundation/transactions/pricing-basics';
import { toNum } from '@shared/format/lenient-numbers';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { StoredLine, TxnRow } from '@shared/ipc/operations/documents';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { computeInvoiceTotals, roundedOff, totalBeforeRoundOff } from './invoice-totals';
import { lineTotals } from './line-amounts';
import type { TxnLineRow } from './line-row';
import {
  EMPTY_PERCENT_AMOUNT,
  isEarlyAmount,
  type PercentAmountInput,
  resolvePercentAmount,
  sameBase,
  savedPercentAmount,
  withFirstBase,
} from './percent-amount';
import { percentOf, roundAmount } from './rounding';

const NO_CHARGES: readonly string[] = ['', '', ''];

/** What stands below the lines, as typed. */
export interface TxnFooterState {
  discount: PercentAmountInput;
  tax: PercentAmountInput;
  charges: readonly string[];
  /** The lines that the charges of a returned invoice came with: a part of the goods takes its part of them along. */
  chargesOf?: { lineAmounts: number; typed: readonly boolean[] };
  /** Which charges the loaded document had. */
  chargesSaved: readonly boolean[];
  roundOff: boolean;
  /** Null while it is computed. */
  roundOffTyped: string | null;
  /** The round-off of the loaded document, the total that it rounded, and the charges in that. */
  savedRoundOff: { amount: number; of: number; charges: number } | null;
  received: string;
  /** Somebody has said how much was received, so it follows nothing. */
  receivedTyped: boolean;
  /** The amount is proposed for returned goods, so it is never more than they come to. */
  isRefund?: boolean;
  /** What is still owed for returned goods, which their return settles first. */
  stillOwed?: number;
  /** The user has changed something since it was made or loaded. */
  dirty: boolean;
}

export const newFooterState = (roundOffOn: boolean): TxnFooterState => ({
  discount: EMPTY_PERCENT_AMOUNT,
  tax: EMPTY_PERCENT_AMOUNT,
  charges: NO_CHARGES,
  chargesSaved: [false, false, false],
  roundOff: roundOffOn,
  roundOffTyped: null,
  savedRoundOff: null,
  received: '',
  receivedTyped: false,
  dirty: false,
});

/** Under reverse charge the buyer pays the tax to the state, so it is no part of what the supplier is owed. */
export const withholdsTax = (txnType: number, reverseCharge: boolean): boolean =>
  reverseCharge && (txnType === Type.TXN_TYPE_PURCHASE || txnType === Type.TXN_TYPE_PURCHASE_RETURN);

/** What the footer reads of a saved document. */
export type FooterHeader = Pick<
  TxnRow,
  `txn_${'cash' | 'balance' | 'discount' | 'tax' | 'round_off' | 'ac1' | 'ac2' | 'ac3'}_amount` | 'txn_discount_percent'
> &
  Partial<Pick<TxnRow, 'txn_type' | 'txn_reverse_charge'>>;

type SavedLines = readonly Pick<StoredLine, 'lineitemTaxAmount'>[];

const sum = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0);
const savedCharges = (header: FooterHeader) =>
  [header.txn_ac1_amount, header.txn_ac2_amount, header.txn_ac3_amount].map((amount) => toNum(amount));
const savedBeforeRoundOff = (header: FooterHeader) =>
  toNum(header.txn_cash_amount) + toNum(header.txn_balance_amount) - toNum(header.txn_round_off_amount);

const savedWithheld = (header: FooterHeader): boolean =>
  withholdsTax(toNum(header.txn_type), header.txn_reverse_charge === 1);

/** What the supplier or customer was owed for the lines of a saved document, before the discount of the bill. */
const savedOwed = (header: FooterHeader): number =>
  savedBeforeRoundOff(header) -
  sum(savedCharges(header)) -
  (savedWithheld(header) ? 0 : toNum(header.txn_tax_amount)) +
  toNum(header.txn_discount_amount);

/** What the lines of a saved document added up to. They are needed only under reverse charge. */
export function savedSubTotal(header: FooterHeader | null | undefined, lines: SavedLines = []): number {
  if (!header) return 0;
  const withheld = savedWithheld(header) ? sum(lines.map((line) => toNum(line.lineitemTaxAmount))) : 0;
  return withoutDust(savedOwed(header) + withheld);
}

export interface FooterLoadOptions {
  /** The company's setting, for a copy: it is rounded as a new document is. Anything else is rounded if it was. */
  roundOffOn?: boolean;
  /** The saved cash amount, unless given. */
  received?: number;
  lines?: SavedLines;
}

export function footerStateFromHeader(header: FooterHeader, options: FooterLoadOptions = {}): TxnFooterState {
  const { roundOffOn, received = header.txn_cash_amount, lines } = options;
  const base = savedSubTotal(header, lines);
  const charges = savedCharges(header);
  const roundOff = toNum(header.txn_round_off_amount);
  return {
    discount: savedPercentAmount(
      header.txn_discount_amount,
      header.txn_discount_percent,
      toNum(header.txn_discount_percent) > 0 ? withoutDust(savedOwed(header)) : base,
    ),
    tax: savedPercentAmount(header.txn_tax_amount, null, Math.max(base - toNum(header.txn_discount_amount), 0)),
    charges: charges.map((amount) => (amount > 0 ? String(amount) : '')),
    chargesSaved: charges.map((amount) => amount > 0),
    roundOff: roundOffOn ?? roundOff !== 0,
    roundOffTyped: null,
    savedRoundOff:
      roundOffOn === undefined && roundOff !== 0
        ? { amount: roundOff, of: withoutDust(savedBeforeRoundOff(header)), charges: sum(savedCharges(header)) }
        : null,
    received: received ? String(received) : '',
    receivedTyped: false,
    dirty: false,
  };
}

export interface FooterOptions {
  /** An estimate or a challan takes no money. */
  noPayment?: boolean;
  /** See `isPaidInFull`. */
  paidInFull?: boolean;
  /** What was received before the document, with its order. */
  advance?: number;
  previousBalance?: number;
  /** See `withholdsTax`. */
  taxWithheld?: boolean;
}

/** The charges as the lines leave them. */
export function chargesFor({ charges, chargesOf }: TxnFooterState, lineAmounts: number): readonly string[] {
  if (!chargesOf || lineAmounts >= chargesOf.lineAmounts || sameBase(lineAmounts, chargesOf.lineAmounts))
    return charges;
  const share = lineAmounts / chargesOf.lineAmounts;
  return charges.map((text, index) =>
    text === '' || chargesOf.typed[index] ? text : String(roundAmount(toNum(text) * share)),
  );
}

export const withCharge = ({ charges, chargesOf }: TxnFooterState, index: number, text: string) => ({
  charges: charges.with(index, text),
  chargesOf: chargesOf && { ...chargesOf, typed: chargesOf.typed.with(index, true) },
});

const chargeAmounts = (state: TxnFooterState, lineAmounts: number) =>
  chargesFor(state, lineAmounts).map((text) => Math.max(toNum(text), 0));

const isTypedAmount = ({ mode, amount }: PercentAmountInput) => mode === 'amount' && toNum(amount) > 0;

function receivedOf(state: TxnFooterState, grandTotal: number, { paidInFull, advance = 0 }: FooterOptions): number {
  const { received, isRefund, stillOwed = 0 } = state;
  const left = withoutDust(grandTotal - stillOwed);
  if (paidInFull) return Math.max(left, advance);
  return withoutDust(advance + (isRefund ? Math.min(toNum(received), Math.max(left, 0)) : toNum(received)));
}

/**
 * Null where the total is rounded anew. What no rounding takes off was agreed, and is a share as a discount is: of the
 * goods, and not of transport that is added later.
 */
function givenRoundOff(
  { roundOffTyped, savedRoundOff }: TxnFooterState,
  total: number,
  charges: number,
  isPricedWithTax: boolean,
): number | null {
  if (roundOffTyped) return toNum(roundOffTyped);
  if (!savedRoundOff) return null;
  const { amount, of } = savedRoundOff;
  if (Math.abs(of - total) < 0.0002) return amount;
  const goods = of - savedRoundOff.charges;
  if (Math.abs(amount) < (Number(getUtilitySettings().getRoundOffToPlace()) || 1) || goods <= 0) return null;
  const agreed = (amount * (total - charges)) / goods;
  return withoutDust(roundedOff(total + agreed, isPricedWithTax) - total);
}

/** The lines count with the totals they hold; the bill's tax applies after the bill's discount. */
export function footerTotals(
  lines: readonly Partial<TxnLineRow>[],
  state: TxnFooterState,
  options: FooterOptions = {},
) {
  const { amount: lineAmounts, tax: lineTax } = lineTotals(lines);
  const owed = options.taxWithheld ? withoutDust(lineAmounts - lineTax) : lineAmounts;
  // A percent is taken off what is owed, and not off withheld tax; an amount stays itself whether tax is withheld or not.
  const discountBase = state.discount.mode === 'percent' ? owed : lineAmounts;
  const discount = resolvePercentAmount(state.discount, discountBase);
  const taxBase = Math.max(lineAmounts - discount.amount, 0);
  const tax = resolvePercentAmount(state.tax, taxBase);
  const bill = {
    lines: [{ quantity: 1, rate: lineAmounts }],
    invoiceDiscount: discount.amount,
    invoiceTax: tax.amount,
    withheldTax: options.taxWithheld ? lineTax + tax.amount : 0,
    additionalCharges: sum(chargeAmounts(state, lineAmounts)),
    previousBalance: options.previousBalance,
  };
  const isPricedWithTax = lines.some((line) => num(line.taxRate) > 0 && (line.taxInclusive || line.pricedWithTax));
  const roundOffAmount = givenRoundOff(state, totalBeforeRoundOff(bill), bill.additionalCharges, isPricedWithTax);
  const roundOffEnabled = state.roundOff || roundOffAmount !== null;
  const input = { ...bill, roundOffAmount, roundOffEnabled, isPricedWithTax };
  const { grandTotal } = computeInvoiceTotals(input);
  const received = options.noPayment ? 0 : receivedOf(state, grandTotal, options);
  return {
    ...computeInvoiceTotals({ ...input, received }),
    lineAmounts,
    discountBase,
    taxBase,
    discountPercent: discountBase === owed ? discount.percent : percentOf(discount.amount, owed),
    taxPercent: tax.percent,
    /** The bill does not come to as much as its discount. */
    discountTooHigh: discount.percent > 100 || (discountBase <= 0 && isTypedAmount(state.discount)),
  };
}

/** A discount or tax typed before the lines stays as typed until one of them is finished, and then refers to that. */
export function withFirstBases(state: TxnFooterState, lines: readonly Partial<TxnLineRow>[]): TxnFooterState {
  if (!isEarlyAmount(state.discount) && !isEarlyAmount(state.tax)) return state;
  const finished = footerTotals(
    lines.filter(({ finished }) => finished),
    state,
  );
  const discount = withFirstBase(state.discount, finished.lineAmounts);
  const tax = withFirstBase(state.tax, finished.taxBase);
  return discount === state.discount && tax === state.tax ? state : { ...state, discount, tax };
}

export type FooterTotals = ReturnType<typeof footerTotals>;

export function footerSavePayload(totals: FooterTotals, state: TxnFooterState) {
  const [ac1Amount = 0, ac2Amount = 0, ac3Amount = 0] = chargeAmounts(state, totals.lineAmounts);
  return {
    cashAmount: totals.cashAmount,
    balanceAmount: totals.balanceAmount,
    discountAmount: totals.invoiceDiscount,
    discountPercent: totals.discountPercent,
    taxAmount: totals.invoiceTax,
    roundOffAmount: totals.roundOffAmount,
    ac1Amount,
    ac2Amount,
    ac3Amount,
  };
}

export type FooterSavePayload = ReturnType<typeof footerSavePayload>;
