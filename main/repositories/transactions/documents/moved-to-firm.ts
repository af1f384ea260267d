import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { isPayment } from '@shared/vocabulary/transaction-types';
import { linksOf } from '../links/remove-links';
import { returnIds } from './returned-goods';

interface Placed {
  type: number;
  firmId: number | null;
}

const read = (db: DataSource, txnId: number | null): Placed | undefined =>
  db.get('SELECT txn_type AS type, txn_firm_id AS firmId FROM kb_transactions WHERE txn_id = ?', txnId);

/**
 * A document that was moved to another firm takes along what stayed in the former one: its returns, and the payments that
 * settle nothing there. Else its party would have paid in one firm and owe in the other.
 */
export function takeAlong(db: DataSource, txnId: number, formerFirmId: number | null): void {
  const { firmId } = read(db, txnId)!;
  if (firmId === formerFirmId) return;
  const isHere = ({ otherId }: { otherId: number | null }) => read(db, otherId)?.firmId === firmId;
  const paymentIds = linksOf(db, txnId).flatMap(({ otherId }) =>
    otherId && isPayment(read(db, otherId)!.type) && linksOf(db, otherId).every(isHere) ? otherId : [],
  );
  for (const id of [...returnIds(db, txnId), ...paymentIds]) {
    if (read(db, id)!.firmId !== formerFirmId) continue;
    updateRow(db, 'kb_transactions', { txn_firm_id: firmId }, { txn_id: id });
    takeAlong(db, id, formerFirmId);
  }
}
