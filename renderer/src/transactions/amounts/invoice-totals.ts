import { exclusiveRate, num } from '@renderer/foundation/transactions/pricing-basics';
import { MyDouble } from '@shared/format/my-double';
import { cents, withoutDust } from '@shared/format/rounded-amounts';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import type { TxnLineRow } from './line-row';

type TotalsLine = Partial<
  Pick<TxnLineRow, 'quantity' | 'rate' | 'taxRate' | 'taxInclusive' | 'discountAmount' | 'taxAmount'>
>;

interface InvoiceTotalsInput {
  lines: readonly TotalsLine[];
  invoiceDiscount?: number;
  invoiceTax?: number;
  additionalCharges?: number;
  /** Tax that the buyer pays to the state himself, under reverse charge: the supplier is not owed it. */
  withheldTax?: number;
  /** As the company's setting says, unless given. */
  roundOffEnabled?: boolean;
  /** Computed, unless given. */
  roundOffAmount?: number | null;
  /** Whether a price of the lines held its tax. */
  isPricedWithTax?: boolean;
  received?: number;
  previousBalance?: number;
}

export function totalBeforeRoundOff(input: InvoiceTotalsInput): number {
  const sum = (of: (line: TotalsLine) => unknown) => input.lines.reduce((sum, line) => sum + num(of(line)), 0);
  const subtotal = sum(
    (line) => num(line.quantity) * exclusiveRate(num(line.rate), num(line.taxRate), Boolean(line.taxInclusive)),
  );
  const discount = sum((line) => line.discountAmount) + num(input.invoiceDiscount);
  const tax = sum((line) => line.taxAmount) + num(input.invoiceTax) - num(input.withheldTax);
  return withoutDust(subtotal - discount + tax + Math.max(num(input.additionalCharges), 0));
}

/** By how many cents a bill may miss its prices when their tax is taken out and added again. */
const LOST_BY_TAX = 5;

/**
 * The total at the company's step. A price of 100 with tax in it may come to 100.01, one of 10 to 9.99: rounded up or
 * down, that cent would cost a whole step.
 */
export function roundedOff(total: number, isPricedWithTax = false): number {
  const step = Number(getUtilitySettings().getRoundOffToPlace()) || 1;
  const nearest = Math.round(total / step) * step;
  const isThere = isPricedWithTax && Math.abs(cents(nearest) - cents(total)) <= LOST_BY_TAX;
  return isThere ? nearest : MyDouble.getRoundedOffTransactionAmount(total);
}

function rounded(total: number, { roundOffEnabled, roundOffAmount, isPricedWithTax }: InvoiceTotalsInput) {
  if (!(roundOffEnabled ?? getUtilitySettings().isRoundOffEnabled())) return { grandTotal: total, roundOffAmount: 0 };
  if (typeof roundOffAmount === 'number') return { grandTotal: withoutDust(total + roundOffAmount), roundOffAmount };
  const grandTotal = roundedOff(total, isPricedWithTax);
  return { grandTotal, roundOffAmount: withoutDust(grandTotal - total) };
}

export function computeInvoiceTotals(input: InvoiceTotalsInput) {
  const { grandTotal, roundOffAmount } = rounded(totalBeforeRoundOff(input), input);
  const cashAmount = num(input.received);
  const balanceAmount = withoutDust(grandTotal - cashAmount);
  const balanceDue = Math.max(balanceAmount, 0);
  const previousBalance = num(input.previousBalance);
  return {
    invoiceDiscount: num(input.invoiceDiscount),
    invoiceTax: num(input.invoiceTax),
    grandTotal,
    roundOffAmount,
    cashAmount,
    /** Below 0 when more was received than the total. */
    balanceAmount,
    balanceDue,
    previousBalance,
    /** What was received above the total pays off what the party owed before. */
    totalOutstanding: withoutDust(balanceAmount + previousBalance),
  };
}
