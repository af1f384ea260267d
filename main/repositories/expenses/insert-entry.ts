import type { DataSource } from '@main/db/data-source';
import { secondsSinceMidnight } from '@shared/format/stored-days';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { resolveTxnFirmId } from '../settings/default-firm';
import { writeBackItemPrices } from '../transactions/write-back';
import { footerOf, headerColumns, NO_FOOTER, partyOf } from './entry-header';
import { checkLinesTotal, insertLines, resolveLineItems, TAX_EXCLUSIVE } from './entry-lines';
import type { EntryKind } from './kinds';

/** Writes a new entry with its lines, within the caller's transaction. Answers its id. */
export function insertHeader(db: DataSource, kind: EntryKind, entry: ExpenseSavePayload): number {
  const { lines, createdItemIds } = resolveLineItems(db, kind, entry.lines ?? [], TAX_EXCLUSIVE);
  const balance = partyOf(kind, entry) ? (entry.balanceAmount ?? 0) : 0;
  const total = entry.amount + balance;
  const footer = footerOf(db, entry, NO_FOOTER);
  checkLinesTotal(kind, lines, total, footer);

  const { lastInsertRowid } = db.run(
    `INSERT INTO kb_transactions (txn_type, txn_date, txn_due_date, txn_time, txn_category_id, txn_name_id,
       txn_cash_amount, txn_balance_amount, txn_current_balance, txn_payment_type_id, txn_payment_reference,
       txn_ref_number_char, txn_description, txn_firm_id, txn_status, txn_payment_status, txn_round_off_amount,
       txn_discount_amount, txn_discount_percent, txn_tax_amount, txn_tax_id, txn_tax_percent, txn_sub_type,
       txn_payment_term_id, txn_tax_inclusive, txn_date_created, txn_date_modified, created_by, updated_by)
     VALUES (@txnType, @date, @date, @time, @categoryId, @nameId, @amount, @balance, @balance, @accountId, @reference,
       @refNumber, @description, @firmId, 1, @status, @roundOff, @discountAmount, @discountPercent, @taxAmount, @taxId,
       @taxPercent, 1, (SELECT payment_term_id FROM kb_payment_terms WHERE payment_term_id = 1), ${TAX_EXCLUSIVE}, @now,
       @now, @userId, @userId)`,
    {
      ...footer,
      ...headerColumns(kind, entry),
      balance,
      time: entry.txnTime ?? secondsSinceMidnight(),
      firmId: resolveTxnFirmId(db, entry.firmId) ?? null,
      status: TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(balance, total),
    },
  );
  const txnId = Number(lastInsertRowid);
  insertLines(db, txnId, lines);

  const priced = lines
    .filter(({ itemId }) => !createdItemIds.has(itemId))
    .map(({ itemId, pricePerUnit, taxId }) => ({ itemId, rate: pricePerUnit, taxId }));
  if (kind.isExpense)
    writeBackItemPrices(db, { txnType: kind.txnType, isEdit: false, taxInclusive: TAX_EXCLUSIVE, lines: priced });
  return txnId;
}
