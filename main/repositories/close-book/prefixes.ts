/*
 * Gives transaction types a new default number prefix as part of the close. For each type with a
 * value, the old defaults of all firms are cleared and one new default row is added per firm.
 */
import type { DataSource } from '@main/db/data-source';
import type { CloseBookPrefixes } from '@shared/ipc/operations/close-book';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/**
 * Keyed by the payload's fields, so a field added there does not compile until it has a type here.
 */
const TYPES: Record<keyof CloseBookPrefixes, number> = {
  invoicePrefix: Type.TXN_TYPE_SALE,
  estimatePrefix: Type.TXN_TYPE_ESTIMATE,
  cashInPrefix: Type.TXN_TYPE_CASHIN,
  deliveryChallanPrefix: Type.TXN_TYPE_DELIVERY_CHALLAN,
  saleOrderPrefix: Type.TXN_TYPE_SALE_ORDER,
  purchaseOrderPrefix: Type.TXN_TYPE_PURCHASE_ORDER,
  saleReturnPrefix: Type.TXN_TYPE_SALE_RETURN,
};

/** Makes each given prefix the default of its type in every firm. One that a firm has already fails the close. */
export function setPrefixes(db: DataSource, prefixes: CloseBookPrefixes): void {
  for (const [field, type] of Object.entries(TYPES)) {
    const value = prefixes[field as keyof CloseBookPrefixes].trim();
    // A blank field leaves the prefixes of its type as they are.
    if (!value) continue;
    // Comes before the insert, or it would clear the new defaults too.
    db.run('UPDATE kb_prefix SET prefix_is_default = 0 WHERE prefix_txn_type = ?', type);
    db.run(
      `INSERT INTO kb_prefix (prefix_firm_id, prefix_txn_type, prefix_value, prefix_is_default)
       SELECT firm_id, ?, ?, 1 FROM kb_firms`,
      type,
      value,
    );
  }
}
