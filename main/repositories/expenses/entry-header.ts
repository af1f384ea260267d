import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { nowDateTime, txnDateTime } from '@shared/format/stored-days';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { Refusal } from '../refusal';
import type { EntryKind } from './kinds';

/** What stands below the lines of an entry. Old entries have gaps in it, which an edit leaves alone. */
export interface Footer {
  roundOff: number | null;
  discountAmount: number | null;
  discountPercent: number | null;
  taxAmount: number | null;
  taxId: number | null;
  taxPercent: number | null;
}

export const NO_FOOTER: Footer = {
  roundOff: 0,
  discountAmount: 0,
  discountPercent: 0,
  taxAmount: 0,
  taxId: null,
  taxPercent: 0,
};

/** A field that is left out keeps what is stored; one that is sent empty counts as cleared. */
export const sentOr = <Value>(sent: Value | null | undefined, cleared: Value, stored: Value): Value =>
  sent === undefined ? stored : (sent ?? cleared);

/** The footer comes with the lines: it stays when they are not sent, and goes when none is left. */
export function footerOf(db: DataSource, entry: ExpenseSavePayload, stored: Footer): Footer {
  if (!entry.lines) return stored;
  if (entry.lines.length === 0) return NO_FOOTER;
  const taxId = sentOr(entry.taxId, null, stored.taxId) || null;
  return {
    roundOff: entry.roundOffAmount ?? 0,
    discountAmount: sentOr(entry.discountAmount, 0, stored.discountAmount ?? 0),
    discountPercent: sentOr(entry.discountPercent, 0, stored.discountPercent ?? 0),
    taxAmount: sentOr(entry.taxAmount, 0, stored.taxAmount ?? 0),
    taxId,
    taxPercent: entry.taxId === undefined ? stored.taxPercent : taxRateOf(db, taxId),
  };
}

function taxRateOf(db: DataSource, taxId: number | null): number {
  if (!taxId) return 0;
  const tax = db.get<{ rate: number | null }>('SELECT tax_rate AS rate FROM kb_tax_code WHERE tax_code_id = ?', taxId);
  if (!tax) throw new Refusal('VALIDATION', 'The tax rate no longer exists.');
  return tax.rate ?? 0;
}

export const partyOf = (kind: EntryKind, entry: ExpenseSavePayload): number | null =>
  (kind.isExpense && entry.partyId) || null;

/** What a new entry and an edit write alike; a new one has no stored texts. */
export function headerColumns(
  kind: EntryKind,
  entry: ExpenseSavePayload,
  footer: Footer,
  stored: { reference: string | null; refNumber: string | null } = { reference: '', refNumber: '' },
) {
  const accountId = entry.paymentTypeId || CASH_PAYMENT_TYPE_ID;
  return {
    txn_date: txnDateTime(entry.date),
    txn_category_id: kind.isExpense ? entry.categoryId : null,
    txn_name_id: kind.isExpense ? partyOf(kind, entry) : entry.categoryId,
    txn_cash_amount: entry.amount,
    txn_payment_type_id: accountId,
    txn_payment_reference:
      accountId === CASH_PAYMENT_TYPE_ID ? '' : sentOr(entry.paymentReference, '', stored.reference),
    txn_ref_number_char: kind.isExpense ? sentOr(entry.refNumber, '', stored.refNumber) : stored.refNumber,
    txn_description: entry.description ?? '',
    txn_round_off_amount: footer.roundOff,
    txn_discount_amount: footer.discountAmount,
    txn_discount_percent: footer.discountPercent,
    txn_tax_amount: footer.taxAmount,
    txn_tax_id: footer.taxId,
    txn_tax_percent: footer.taxPercent,
    txn_date_modified: nowDateTime(),
    updated_by: currentUserId() ?? null,
  };
}
