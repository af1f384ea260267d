/*
 * Refuses a document that cannot be saved, by throwing a Refusal. One part looks only at the
 * request and needs no database, so it can run before anything is written. The other reads the row
 * that an edit names and hands back its stored header, from which the save goes on to take the
 * type, the former party and the former firm.
 */
import type { DataSource } from '@main/db/data-source';
import type { TxnRow } from '@shared/ipc/operations/documents';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';
import { ORDER_LIKE_TYPES } from '@shared/items/stock-directions';
import { DOCUMENT_TYPES } from '@shared/transactions/document-types';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { refuseClosedCheque } from '../../cheques/cheque-records';
import { Refusal } from '../../refusal';
import { type StoredHeader, storedDate } from './header';

/** What a document must have. A request has passed most of this at the guard; a copy of stored lines has not. */
export function checkDocument(document: TxnSavePayload): void {
  const fault = faultOf(document);
  if (fault) throw new Refusal('VALIDATION', fault);
}

/**
 * The first fault found is the one told, and undefined means there is none.
 */
function faultOf(document: TxnSavePayload): string | undefined {
  if (!document.nameId && !document.newPartyName?.trim()) return 'Party is required';
  if (document.lineItems.length === 0) return 'At least one line item is required';
  if (document.poDate && !storedDate(document.poDate)) return 'Enter a valid PO date';
  for (const { itemId, quantity, freeQuantity } of document.lineItems) {
    const free = freeQuantity ?? 0;
    if (!itemId) return 'Every line item needs an item selected';
    // Asked as "not above 0" so that NaN is refused too, which a test for 0 or less would let
    // through.
    if (!(quantity > 0 || free > 0)) return 'Every line item needs a quantity greater than 0';
    // Reached when one of the two is above 0: a quantity of 5 with -1 free passes the line before
    // and stops here.
    if (quantity < 0 || free < 0) return 'A quantity cannot be negative';
  }
  if (document.convertFromTxnId && document.txnId)
    return 'A conversion creates a new transaction; it cannot be combined with editing one.';
  return undefined;
}

/** The document that an edit names. The id of a payment or an expense names none. */
export function readEditable(db: DataSource, txnId: number): StoredHeader {
  const stored = db.get<StoredHeader & Pick<TxnRow, 'txn_status'>>(
    'SELECT txn_id, txn_type, txn_status, txn_name_id, txn_firm_id FROM kb_transactions WHERE txn_id = ?',
    txnId,
  );
  if (!stored || !DOCUMENT_TYPES.includes(stored.txn_type))
    throw new Refusal('NOT_FOUND', `Transaction ${txnId} not found`);
  // The status counts only for order-like types.
  if (ORDER_LIKE_TYPES.includes(stored.txn_type) && stored.txn_status === TransactionStatus.TXN_ORDER_COMPLETE)
    throw new Refusal('CONFLICT', ErrorCode.ERROR_TRANSACTION_CANT_EDIT_ORDER_CLOSED);
  refuseClosedCheque(db, txnId, 'edit');
  return stored;
}
