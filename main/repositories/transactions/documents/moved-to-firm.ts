import type { DataSource } from '@main/db/data-source';
import { takePaymentsAlong } from '../links/payment-firm';
import { giveToFirm } from '../reference-numbers';
import { returnIds } from './returned-goods';

const firmOf = (db: DataSource, txnId: number): number | null =>
  db.get<{ firmId: number | null }>('SELECT txn_firm_id AS firmId FROM kb_transactions WHERE txn_id = ?', txnId)!
    .firmId;

/** Gives a document to a firm. It takes along its payments, and the returns that stayed in its former one. */
export function moveToFirm(db: DataSource, txnId: number, firmId: number | null): void {
  const formerFirmId = firmOf(db, txnId);
  if (firmId === formerFirmId) return;
  const returns = returnIds(db, txnId);
  giveToFirm(db, txnId, firmId);
  for (const id of returns) if (firmOf(db, id) === formerFirmId) moveToFirm(db, id, firmId);
  takePaymentsAlong(db, txnId);
}
