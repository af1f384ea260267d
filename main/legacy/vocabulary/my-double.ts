/*
 * Turns amounts and quantities into display text for the older screens, either plain or wrapped in
 * a coloured span. The formatting and rounding come from the shared helpers. The code here picks
 * red or green from the sign, the transaction type or a stock minimum, then escapes the text as it
 * builds the span. The exported object lays these functions over the shared ones, so callers find
 * both under one name. Nothing here keeps state, and the functions can be called in any order.
 */
import { daysSince } from '@shared/format/days';
import { escapeHtml } from '@shared/format/html';
import { type Numeric, roundOffToDecimal, MyDouble as shared } from '@shared/format/my-double';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';

/**
 * These helpers are taken off the shared object and called without it, so they must not depend on
 * `this`. The functions below use these shared versions even if the exported object later gets an
 * entry of the same name.
 */
const { convertStringToDouble, getAmountStringInPrintingFormat, getQuantityWithDecimalWithoutColor } = shared;

/** Ready markup, in the form that `dangerouslySetInnerHTML` takes. */
export interface Markup {
  /**
   * React inserts this string without escaping it, so free text has to be escaped before it is put
   * here.
   */
  __html: string;
}

/** The types whose amounts are shown as money going out. */
export const withdrawIds: readonly number[] = [
  TxnTypeConstant.TXN_TYPE_PURCHASE,
  TxnTypeConstant.TXN_TYPE_CASHOUT,
  TxnTypeConstant.TXN_TYPE_SALE_RETURN,
  TxnTypeConstant.TXN_TYPE_EXPENSE,
  TxnTypeConstant.TXN_TYPE_BANK_ADJ_REDUCE,
  TxnTypeConstant.TXN_TYPE_CASH_ADJ_REDUCE,
  TxnTypeConstant.TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH,
  TxnTypeConstant.TXN_TYPE_PURCHASE_ORDER,
  TxnTypeConstant.TXN_TYPE_LOAN_EMI_PAYMENT,
  TxnTypeConstant.TXN_TYPE_LOAN_PROCESSING_FEE,
  TxnTypeConstant.TXN_TYPE_LOAN_CHARGES,
  TxnTypeConstant.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
];

/** The sub types (documents behind a cheque or a transfer) that pay money out. */
const PAID_OUT_SUB_TYPES: readonly number[] = [
  TxnTypeConstant.TXN_TYPE_PURCHASE,
  TxnTypeConstant.TXN_TYPE_CASHOUT,
  TxnTypeConstant.TXN_TYPE_SALE_RETURN,
  TxnTypeConstant.TXN_TYPE_PURCHASE_ORDER,
  TxnTypeConstant.TXN_TYPE_EXPENSE,
  TxnTypeConstant.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
];

/**
 * Both colours are written inside a quoted style attribute, with single quotes in one place and
 * double quotes in another, so the value may contain neither.
 */
const RED = '#e35959';
/**
 * Green is also the fallback: zero, and a value that `Number` turns into NaN, are not below zero
 * and so come out green.
 */
const GREEN = '#08BD7C';

/** The currency symbol is free text, so it may not reach ready markup as it is. */
const coloured = (text: string, isRed: boolean): string =>
  `<span style='color:${isRed ? RED : GREEN}'>${escapeHtml(text)}</span>`;

/**
 * The two overloads tie the return type to a literal `asMarkup`: left out or false gives a string,
 * true gives `Markup`. A variable typed as plain `boolean` fits neither, so callers have to branch
 * first.
 */
function getBalanceAmountDecimalWithoutCurrency(amount: Numeric, showSign?: boolean, asMarkup?: false): string;
/**
 * `showSign` is required here because the arguments are positional and `asMarkup` comes after it.
 */
function getBalanceAmountDecimalWithoutCurrency(amount: Numeric, showSign: boolean, asMarkup: true): Markup;
function getBalanceAmountDecimalWithoutCurrency(amount: Numeric, showSign = false, asMarkup = false): string | Markup {
  // The colour is taken from the raw amount, since the text may already have lost its sign. With
  // the default `showSign`, -250 is shown without a minus and only the red tells it from 250.
  const text = coloured(getAmountStringInPrintingFormat(amount, { ignoreSign: !showSign }), Number(amount) < 0);
  return asMarkup ? { __html: text } : text;
}

function getBalanceAmountWithDecimalAndCurrency(amount: Numeric, showSign?: boolean, asMarkup?: false): string;
function getBalanceAmountWithDecimalAndCurrency(amount: Numeric, showSign: boolean, asMarkup: true): Markup;
function getBalanceAmountWithDecimalAndCurrency(amount: Numeric, showSign = false, asMarkup = false): string | Markup {
  // The shared formatter takes `ignoreSign`, the opposite of `showSign`, hence the negation. The
  // symbol it adds is part of the text that gets escaped on the next step.
  const amountText = getAmountStringInPrintingFormat(amount, { showCurrencySymbol: true, ignoreSign: !showSign });
  const text = coloured(amountText, Number(amount) < 0);
  return asMarkup ? { __html: text } : text;
}

/**
 * Chooses the colour by the first rule that applies: the reverted bank adjustments, then the
 * paying-out types, then the sub type, and last the sign of the amount. Changing the order changes
 * colours, because one transaction can match several rules. Unlike the two balance functions
 * above, it takes `ignoreSign` rather than `showSign`, and it returns only a string.
 */
function getBalanceAmountWithDecimalAndCurrencyForTxnType(
  amount: Numeric,
  txnType: number | string,
  subTxnTypeId?: number | string | null,
  revertColorForBankTxn = false,
  ignoreSign = true,
): string {
  // The text is built once, before any colour is chosen, so every branch below shows the same
  // characters.
  const text = getAmountStringInPrintingFormat(amount, { showCurrencySymbol: true, ignoreSign });
  // The type may come as a string such as '3', and the strict comparisons with the constants need
  // a number.
  const type = Number(txnType);
  // Without the flag this type is not in `withdrawIds`, so its colour would be settled by the sub
  // type or the sign.
  if (revertColorForBankTxn && type === TxnTypeConstant.TXN_TYPE_BANK_ADJ_ADD) return coloured(text, true);
  // This has to run before the `withdrawIds` test, because that list contains the same type and
  // would make it red. With the flag on it is green, with the flag off it is red.
  if (revertColorForBankTxn && type === TxnTypeConstant.TXN_TYPE_BANK_ADJ_REDUCE) return coloured(text, false);
  // Here the amount plays no part: a purchase is red whether its amount is 100 or -100. Only a
  // type passed as a number is matched, and a string goes on to the sub type and sign rules.
  if (typeof txnType === 'number' && withdrawIds.includes(txnType)) return coloured(text, true);
  // A sub type that is null, undefined, 0 or not numeric is falsy after `Number` and is skipped.
  // Any other value settles the colour here, red if listed and green if not, even when the amount
  // is negative.
  if (Number(subTxnTypeId)) return coloured(text, PAID_OUT_SUB_TYPES.includes(Number(subTxnTypeId)));

  // Linked opening balances that reach this point get a span with no style, so they take the text
  // colour of whatever surrounds them. One that carries a sub type was already coloured above.
  const isLinkedOpening =
    type === TxnTypeConstant.TXN_TYPE_LINKED_CASHIN_OPENINGBALANCE ||
    type === TxnTypeConstant.TXN_TYPE_LINKED_CASHOUT_OPENINGBALANCE;
  // Only here does the sign of the amount decide: -40 is red, while 0 and 40 are green.
  const style = isLinkedOpening ? '' : `style="color: ${Number(amount) < 0 ? RED : GREEN}"`;
  return `<span ${style}>${escapeHtml(text)}</span>`;
}

function getQuantityWithDecimal(quantity: Numeric, minimumQty?: number, asMarkup?: false): string;
function getQuantityWithDecimal(quantity: Numeric, minimumQty: number, asMarkup: true): Markup;
/**
 * Red marks stock at or below the minimum. With a minimum of 5, a quantity of 5 is red and 6 is
 * green; with the default minimum of 0, an empty stock is red.
 */
function getQuantityWithDecimal(quantity: Numeric, minimumQty = 0, asMarkup = false): string | Markup {
  const shown = getQuantityWithDecimalWithoutColor(quantity);
  // The comparison uses the formatted quantity, not the raw one, so the colour agrees with the
  // number the user sees.
  const text = coloured(String(shown), shown <= minimumQty);
  return asMarkup ? { __html: text } : text;
}

/**
 * The sign is kept by default here, whereas the balance functions above drop it unless asked.
 */
const withCurrency = (amount: Numeric, ignoreSign = false): string =>
  getAmountStringInPrintingFormat(amount, { showCurrencySymbol: true, ignoreSign });

/**
 * The value is first converted to a number, so text input can be rounded as well.
 */
const roundOffToNDecimalPlaces = (value: Numeric, places: number): number =>
  roundOffToDecimal(convertStringToDouble(value), places);

/**
 * The shared entries are spread first, so an entry below with the same name replaces the shared
 * one. The spread copies them once at load, and later changes to the shared object do not show up
 * here.
 */
export const MyDouble = {
  ...shared,

  // Returns only the sign, for callers that print the number themselves. By default -5 gives '- '
  // and 5 gives an empty string. With `explicitSignForPlus`, zero counts as positive and gets a
  // plus.
  getSignString(value: Numeric, explicitSignForPlus = false, spaceAfterSign = true, spaceBeforeSign = false): string {
    const sign = Number(value) < 0 ? '-' : explicitSignForPlus ? '+' : '';
    // An empty sign is returned as it is, so the spacing flags never produce stray blanks. For 5
    // with an explicit plus, no space after and a space before, the result is ' +'.
    return sign && `${spaceBeforeSign ? ' ' : ''}${sign}${spaceAfterSign ? ' ' : ''}`;
  },

  getBalanceAmountDecimalWithoutCurrency,
  getBalanceAmountWithDecimalAndCurrency,
  getBalanceAmountWithDecimalAndCurrencyForTxnType,
  // The default differs from `withCurrency`: called with the amount alone, this one drops the
  // sign, so a caller that needs the minus must pass false.
  getBalanceAmountWithDecimalAndCurrencyWithoutColor: (amount: Numeric, ignoreSign = true) =>
    withCurrency(amount, ignoreSign),
  getQuantityWithDecimal,
  getAmountWithDecimalAndCurrencyWithoutSign: (amount: Numeric) => withCurrency(amount, true),
  // Relies on the default of `withCurrency`, so changing that default would change the output
  // here.
  getAmountWithDecimalAndCurrencyWithSign: (amount: Numeric) => withCurrency(amount),
  // Always rounds to 2 places, whatever number of decimals is used for quantities on screen, and
  // returns a number, so 2.50 becomes 2.5.
  getQuantityDecimalForGSTRReport: (value: Numeric) => roundOffToDecimal(value, 2),
  roundOffToNDecimalPlaces,
  getDueDays: daysSince,
  // A rate of one third becomes '0.33333'. Five places also keep the text out of exponent form for
  // small rates, since `String` switches to it only below 0.000001. Trailing zeros are not kept:
  // 2.5 stays '2.5'.
  unitConversionValueToString: (value: Numeric) => String(roundOffToNDecimalPlaces(value, 5)),
};
