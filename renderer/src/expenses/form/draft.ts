/*
 * Builds the values that the entry form edits: an empty draft, one from a saved record, or a copy
 * of a record. Saved records pass through contentOf, which turns lines and header amounts into
 * grid rows and footer state; editedDraft and expenseDuplicateOf then add or strip what differs
 * between editing and copying. The last functions compare a draft with its untouched state to tell
 * whether leaving would lose work.
 */
import { type PartyOption, pickedPartyId } from '@renderer/parties/party-options';
import {
  type FooterHeader,
  footerStateFromHeader,
  newFooterState,
  type TxnFooterState,
} from '@renderer/transactions/amounts/footer-state';
import { nextRowId, taxRateOf } from '@renderer/transactions/lines/rules/new-lines';
import { dayOfStored, timeOfSeconds } from '@renderer/transactions/record/times';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { ymd } from '@shared/format/days';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { ExpenseIncomeRecord } from '@shared/ipc/operations/expenses';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import { type ExpenseLineRow, type ExpenseLines, isUsedRow } from '../lines/expense-lines';
import { totalIsTyped } from '../lines/typed-total';
import type { ExpenseFormHeader } from './save-payload';

type TaxCodes = readonly TaxCodeOption[];

/** The values of the form. */
interface ExpenseDraft extends Omit<ExpenseFormHeader, 'partyId'> {
  /** What is typed while no category is chosen. */
  categoryText: string;
  /**
   * Set only along with withTax: switching the tax off clears it, and the payload sends a party
   * only for an expense with tax.
   */
  party: PartyOption | null;
  withTax: boolean;
  rows: ExpenseLines;
  footer: TxnFooterState;
  /** The total as typed; empty while the lines say what the entry comes to. */
  amount: string;
  /**
   * Set as soon as the total field is changed by hand. The payload passes it on only while the
   * total is a typed one.
   */
  amountTyped: boolean;
  /** The chosen picture is still being read. */
  pictureWaiting: boolean;
  /**
   * Makes the draft count as unsaved work from the start, even before anything is changed.
   */
  duplicated: boolean;
}

/**
 * The time is cut to the full minute. Passing now in gives a draft for a fixed moment.
 */
export const newExpenseDraft = (roundOffOn: boolean, categoryId = 0, now = new Date()): ExpenseDraft => ({
  date: ymd(now),
  time: timeOfSeconds(now.getHours() * 3600 + now.getMinutes() * 60),
  categoryId,
  categoryText: '',
  party: null,
  withTax: false,
  refNumber: '',
  paymentTypeId: CASH_PAYMENT_TYPE_ID,
  paymentReference: '',
  description: '',
  image: null,
  firmId: null,
  rows: [],
  footer: newFooterState(roundOffOn),
  amount: '',
  amountTyped: false,
  pictureWaiting: false,
  duplicated: false,
});

/**
 * Each row gets a fresh id for the grid, while the saved lineItemId stays in the row so that an
 * edit updates the same line. A taxId of 0 becomes null.
 */
const recordRows = ({ lines }: ExpenseIncomeRecord, taxCodes: TaxCodes): ExpenseLineRow[] =>
  lines.map(({ pricePerUnit, totalAmount, itemName, taxId, ...line }) => ({
    ...line,
    id: nextRowId(),
    itemName: itemName ?? '',
    rate: pricePerUnit,
    taxId: taxId || null,
    taxRate: taxRateOf(taxCodes, taxId),
    taxInclusive: false,
    total: totalAmount,
  }));

const footerHeaderOf = (record: ExpenseIncomeRecord): FooterHeader => ({
  txn_cash_amount: record.amount,
  txn_balance_amount: record.balanceAmount,
  txn_discount_amount: record.discountAmount,
  txn_discount_percent: record.discountPercent,
  txn_tax_amount: record.taxAmount,
  txn_round_off_amount: record.roundOffAmount,
  txn_ac1_amount: 0,
  txn_ac2_amount: 0,
  txn_ac3_amount: 0,
});

function savedFooter(record: ExpenseIncomeRecord, taxCodes: TaxCodes): TxnFooterState {
  // For 33.33 with a tax of 1.67 the percent is set to the code's 5, which gives 1.6665 and so
  // 1.67 again. Without a rate above 0 the footer stays as read from the amounts.
  const footer = footerStateFromHeader(footerHeaderOf(record));
  // Worked back from the rounded amount, 5 % may come out as 5.011 %, which is no tax rate and could not be saved.
  const rate = taxRateOf(taxCodes, record.taxId);
  return rate > 0 && record.taxAmount > 0
    ? { ...footer, tax: { ...footer.tax, mode: 'percent', percent: String(rate) } }
    : footer;
}

/** What was bought and from whom. The party gets its name from the list of parties. */
function contentOf(record: ExpenseIncomeRecord, taxCodes: TaxCodes) {
  // totalIsTyped is asked with an empty amount, so the rows alone decide. A typed total is the
  // paid and the unpaid part together: 20 + 15 gives "35".
  const rows = recordRows(record, taxCodes);
  return {
    ...newExpenseDraft(false, record.categoryId ?? 0),
    withTax: Boolean(record.partyId),
    party: record.partyId ? { id: record.partyId, name: '', phone: '', balance: 0, code: '' } : null,
    rows,
    footer: savedFooter(record, taxCodes),
    amount: totalIsTyped({ rows, amount: '' }) ? String(withoutDust(record.amount + record.balanceAmount)) : '',
  };
}

export function editedDraft(record: ExpenseIncomeRecord, taxCodes: TaxCodes): ExpenseDraft {
  // These fields, with date, time and payment type below, belong to the one saved entry. contentOf
  // leaves them out, so a copy starts with the values of a new draft.
  const { refNumber, paymentReference, description, image, firmId } = record;
  const draft = { ...contentOf(record, taxCodes), refNumber, paymentReference, description, image, firmId };
  return {
    ...draft,
    date: dayOfStored(record.date) ?? draft.date,
    time: timeOfSeconds(record.txnTime),
    paymentTypeId: record.paymentTypeId || CASH_PAYMENT_TYPE_ID,
  };
}

/** A copy with new lines, rounded anew if the original was; one with a party starts wholly unpaid. */
export function expenseDuplicateOf(record: ExpenseIncomeRecord, taxCodes: TaxCodes): ExpenseDraft {
  const { rows, footer, amount, ...draft } = contentOf(record, taxCodes);
  // Without lineItemId the lines are saved as new ones. Clearing savedRoundOff lets the copy round
  // for itself: 7700.8 saved with -1000.8 stays 6700 in an edit but becomes 7701 in a copy.
  return {
    ...draft,
    rows: rows.map(({ lineItemId: _, ...row }) => row),
    footer: { ...footer, savedRoundOff: null, received: draft.party ? '' : footer.received },
    amount: amount === '0' ? '' : amount,
    duplicated: true,
  };
}

/** The lines stay as they are, with their taxes. */
export const toggleTax = (withTax: boolean, roundOffOn: boolean): Partial<ExpenseDraft> => ({
  withTax,
  footer: newFooterState(roundOffOn),
  ...(!withTax && { party: null }),
});

/**
 * Unused rows are left out, so a blank line added to the grid is no change. The category counts by
 * its id, or by the typed name while there is none.
 */
const snapshotOf = (draft: ExpenseDraft) =>
  JSON.stringify([
    [draft.date, draft.time, draft.categoryId || draft.categoryText, pickedPartyId(draft.party), draft.refNumber],
    [draft.paymentTypeId, draft.paymentReference, draft.description, draft.amount],
    draft.rows
      .filter(isUsedRow)
      .map((row) => [row.itemId, row.itemName, row.quantity, row.rate, row.total, row.discountAmount, row.taxId]),
  ]);

/**
 * The picture is compared directly, which keeps its string out of the JSON. Footer changes are not
 * in the snapshot either and are known by the dirty flag.
 */
export const expenseHoldsWork = (draft: ExpenseDraft, untouched: ExpenseDraft): boolean =>
  draft.duplicated ||
  draft.footer.dirty ||
  draft.image !== untouched.image ||
  snapshotOf(draft) !== snapshotOf(untouched);
