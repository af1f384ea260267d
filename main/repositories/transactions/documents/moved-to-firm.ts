import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { isPayment } from '@shared/vocabulary/transaction-types';
import { linksOf } from '../links/remove-links';
import { returnIds } from './returned-goods';

const read = (db: DataSource, txnId: number | null) =>
  db.get<{ type: number; firmId: number | null }>(
    'SELECT txn_type AS type, txn_firm_id AS firmId FROM kb_transactions WHERE txn_id = ?',
    txnId,
  );

/**
 * Gives a document to a firm. It takes along what stayed in its former one: its returns, and the payments that settle
 * nothing there. Else its party would have paid in one firm and owe in the other.
 */
export function moveToFirm(db: DataSource, txnId: number, firmId: number | null): void {
  const formerFirmId = read(db, txnId)!.firmId;
  if (firmId === formerFirmId) return;
  const returns = returnIds(db, txnId);
  updateRow(db, 'kb_transactions', { txn_firm_id: firmId }, { txn_id: txnId });
  const isHere = ({ otherId }: { otherId: number | null }) => read(db, otherId)?.firmId === firmId;
  const payments = linksOf(db, txnId).flatMap(({ otherId }) =>
    otherId && isPayment(read(db, otherId)!.type) && linksOf(db, otherId).every(isHere) ? otherId : [],
  );
  for (const id of [...returns, ...payments]) if (read(db, id)!.firmId === formerFirmId) moveToFirm(db, id, firmId);
}
