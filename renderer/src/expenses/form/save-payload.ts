import type { FooterSavePayload } from '@renderer/transactions/amounts/footer-state';
import { secondsOfTime } from '@renderer/transactions/record/times';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import type { EntryKind } from '../kinds';
import { type ExpenseLineRow, type ExpenseLines, hasQuantity, isUsedRow } from '../lines/expense-lines';

/** Of the number and of the payment's reference. */
export const REFERENCE_MAX = 50;
const SAME_RATE = 0.0005;
const NO_FOOTER = { roundOffAmount: 0, discountAmount: 0, discountPercent: 0, taxAmount: 0, taxId: null };

export interface ExpenseFormHeader {
  date: string;
  /** "hh:mm", or empty. */
  time: string;
  categoryId: number;
  partyId: number;
  refNumber: string;
  paymentTypeId: number;
  paymentReference: string;
  description: string;
  firmId: number | null;
  image: string | null;
}

export interface ExpenseSaveInput {
  kind: EntryKind;
  txnId?: number;
  header: ExpenseFormHeader;
  timeShown: boolean;
  refShown: boolean;
  withTax: boolean;
  /** The line grid is in use. */
  lineItems: boolean;
  rows: ExpenseLines;
  footer: Omit<FooterSavePayload, `ac${number}Amount`>;
  /** See `totalIsTyped`. */
  isTyped: boolean;
  /** The total and the paid part as they were typed. */
  amount: number;
  paid: number;
  amountTyped: boolean;
  savedLineCount: number;
  taxPercent: number;
  taxCodes: readonly TaxCodeOption[];
  savedTaxId?: number | null;
  /** Absent unless an entry is edited. */
  savedTime?: number;
  savedImage?: string | null;
}

/** The tax code that has the footer's percent; of several the saved one, else the group that is charged within a state. */
function footerTaxId(
  percent: number,
  amount: number,
  taxCodes: readonly TaxCodeOption[],
  savedTaxId?: number | null,
): number | null {
  const fitting = amount > 0 ? taxCodes.filter(({ rate }) => Math.abs(rate - percent) < SAME_RATE) : [];
  const whole = fitting.find(({ members }) => members !== undefined);
  return (fitting.find(({ id }) => id === savedTaxId) ?? whole ?? fitting[0])?.id ?? null;
}

export const footerTaxRefused = (percent: number, amount: number, taxCodes: readonly TaxCodeOption[]): boolean =>
  amount > 0 && footerTaxId(percent, amount, taxCodes) === null;

const linePayload = (row: ExpenseLineRow) => ({
  itemId: row.itemId,
  ...(row.itemId === 0 && { itemName: row.itemName.trim() }),
  quantity: row.quantity,
  pricePerUnit: row.rate,
  totalAmount: row.total,
  taxId: row.taxId || null,
  taxAmount: row.taxAmount,
  discountAmount: row.discountAmount,
  discountPercent: row.discountPercent,
  description: row.description ?? '',
  count: row.count ?? null,
  ...(row.lineItemId && { lineItemId: row.lineItemId }),
});

/** Without these keys the core keeps what is saved; an empty list deletes the saved lines with their footer. */
function linesAndFooter({
  lineItems,
  isTyped,
  rows,
  footer,
  savedLineCount,
  taxPercent,
  taxCodes,
  savedTaxId,
}: ExpenseSaveInput) {
  if (!lineItems) return {};
  const lines = rows.filter(isUsedRow).map(linePayload);
  if (lines.length === 0) return savedLineCount > 0 ? { lines, ...NO_FOOTER } : {};
  if (isTyped && hasQuantity(lines)) return { lines, ...NO_FOOTER };
  const { roundOffAmount, discountAmount, discountPercent, taxAmount } = footer;
  const taxId = footerTaxId(taxPercent, taxAmount, taxCodes, savedTaxId);
  return { lines, roundOffAmount, discountAmount, discountPercent, taxAmount, taxId };
}

/** Only an expense with tax has a party, and only that may stay partly unpaid. */
export function buildExpenseSavePayload(input: ExpenseSaveInput): ExpenseSavePayload {
  const { txnId, header, footer, isTyped } = input;
  const hasParty = input.kind === 'expense' && input.withTax;
  const total = withoutDust(isTyped ? input.amount : footer.cashAmount + footer.balanceAmount);
  const paid = hasParty ? withoutDust(isTyped ? input.paid : footer.cashAmount) : total;
  const paymentTypeId = header.paymentTypeId || CASH_PAYMENT_TYPE_ID;
  return {
    ...(txnId && { txnId }),
    date: header.date,
    categoryId: header.categoryId,
    amount: paid,
    balanceAmount: withoutDust(total - paid),
    partyId: (hasParty && header.partyId) || null,
    paymentTypeId,
    paymentReference: paymentTypeId === CASH_PAYMENT_TYPE_ID ? '' : header.paymentReference.slice(0, REFERENCE_MAX),
    description: header.description,
    ...(header.firmId && { firmId: header.firmId }),
    ...(input.refShown && { refNumber: header.refNumber.slice(0, REFERENCE_MAX) }),
    ...(input.timeShown && header.time && { txnTime: secondsOfTime(header.time, input.savedTime) }),
    ...linesAndFooter(input),
    ...(isTyped && input.amountTyped && { amountTyped: true }),
    ...(header.image !== input.savedImage && { image: header.image }),
  };
}
