import { fineDecimals } from '@renderer/foundation/transactions/pricing-basics';
import { MyDouble, roundOffToDecimal } from '@shared/format/my-double';

/** To the company's amount decimals; halves go up. */
export const roundAmount = MyDouble.getBalanceAmountWithDecimal;

export const roundQuantity = MyDouble.getQuantityWithDecimalWithoutColor;

export const roundPercent = MyDouble.getPercentageWithDecimal;

/**
 * For the prices and percents of lines; a company that counts in five places keeps them. Totals take `round4`, which
 * corrects for binary sums first.
 */
export const fourPlaces = (value: number): number => roundOffToDecimal(value, fineDecimals());

export const percentOf = (part: number, whole: number): number => (whole > 0 ? roundPercent((part / whole) * 100) : 0);
