import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { secondsSinceMidnight } from '@shared/format/stored-days';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { ItemType } from '@shared/items/item-types';
import { TransactionStatus, TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { TxnSubtypeConstant } from '@shared/vocabulary/transaction-types';
import { resolveTxnFirmId } from '../settings/default-firm';
import { writeBackPrices } from '../transactions/write-back';
import { footerOf, headerColumns, NO_FOOTER, partyOf } from './entry-header';
import { checkLinesTotal, insertLines, pricedLine, resolveLineItems } from './entry-lines';
import type { EntryKind } from './kinds';

/** Writes a new entry with its lines, within the caller's transaction. Answers its id. */
export function insertHeader(db: DataSource, kind: EntryKind, entry: ExpenseSavePayload): number {
  const lines = resolveLineItems(db, kind, entry.lines ?? [], ItemType.ITEM_TXN_TAX_EXCLUSIVE);
  const balance = partyOf(kind, entry) ? (entry.balanceAmount ?? 0) : 0;
  const total = entry.amount + balance;
  const footer = footerOf(db, entry, NO_FOOTER);
  checkLinesTotal(kind, lines, total, footer);

  const columns = headerColumns(kind, entry, footer);
  const term = db.get<{ id: number }>('SELECT payment_term_id AS id FROM kb_payment_terms WHERE payment_term_id = 1');
  const txnId = insertRow(db, 'kb_transactions', {
    ...columns,
    txn_type: kind.txnType,
    txn_due_date: columns.txn_date,
    txn_time: entry.txnTime ?? secondsSinceMidnight(),
    txn_balance_amount: balance,
    txn_current_balance: balance,
    txn_firm_id: resolveTxnFirmId(db, entry.firmId) ?? null,
    txn_status: TransactionStatus.TXN_OPEN,
    txn_payment_status: TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(balance, total),
    txn_sub_type: TxnSubtypeConstant.INVOICE,
    txn_payment_term_id: term?.id ?? null,
    txn_tax_inclusive: ItemType.ITEM_TXN_TAX_EXCLUSIVE,
    txn_date_created: columns.txn_date_modified,
    created_by: columns.updated_by,
  });
  insertLines(db, txnId, lines);
  writeBackPrices(db, txnId, lines.map(pricedLine));
  return txnId;
}
