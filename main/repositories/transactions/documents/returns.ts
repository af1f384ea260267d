import type { DataSource } from '@main/db/data-source';
import type { TxnSaveAnswer } from '@shared/ipc/operations/documents';
import type { ReturnSavePayload } from '@shared/ipc/schemas/document-save';
import { AMOUNT_TOLERANCE } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { Refusal } from '../../refusal';
import { addLink } from '../links/add-links';
import { openAmount, readLinkSide } from '../links/open-amount';
import { ifSent, sentText, storedDate, writeColumns } from './header';
import { createSaleTransactionWithLineItems } from './save';

/** What each kind of return can be made against. */
const SOURCE_TYPE = {
  [Type.TXN_TYPE_SALE_RETURN]: Type.TXN_TYPE_SALE,
  [Type.TXN_TYPE_PURCHASE_RETURN]: Type.TXN_TYPE_PURCHASE,
};
type ReturnTxnType = keyof typeof SOURCE_TYPE;

const WRONG_SOURCE: Readonly<Record<ReturnTxnType, string>> = {
  [Type.TXN_TYPE_SALE_RETURN]: 'A sale return can only be made against a sale invoice.',
  [Type.TXN_TYPE_PURCHASE_RETURN]: 'A purchase return can only be made against a purchase bill.',
};

/** Saves a credit note or a debit note together with its reference and its link to the invoice that it returns. */
export function saveReturnTransaction(
  db: DataSource,
  document: ReturnSavePayload,
  txnType: ReturnTxnType,
): TxnSaveAnswer {
  return db.transaction(() => {
    checkReturnedInvoice(db, document, txnType);
    const saved = createSaleTransactionWithLineItems(db, { ...document, txnType });
    applyReturnReference(db, saved.txnId, document);
    return saved;
  });
}

function checkReturnedInvoice(
  db: DataSource,
  { txnId, returnOfTxnId }: ReturnSavePayload,
  txnType: ReturnTxnType,
): void {
  if (!returnOfTxnId) return;
  if (txnId) {
    throw new Refusal(
      'VALIDATION',
      'A return against an invoice is created new; it cannot be combined with editing a return.',
    );
  }
  const invoice = readLinkSide(db, returnOfTxnId);
  if (!invoice) throw new Refusal('NOT_FOUND', 'The original invoice no longer exists.');
  if (invoice.txn_type !== SOURCE_TYPE[txnType]) throw new Refusal('VALIDATION', WRONG_SOURCE[txnType]);
}

/** The return settles as much of its invoice as both have open, as a payment for it does. */
function applyReturnReference(db: DataSource, txnId: number, document: ReturnSavePayload): void {
  writeColumns(db, txnId, {
    txn_return_ref_number: sentText(document.returnRefNumber, 50),
    txn_return_date: ifSent(document.returnRefDate, storedDate),
  });
  if (!document.returnOfTxnId) return;
  const note = readLinkSide(db, txnId)!;
  const invoice = readLinkSide(db, document.returnOfTxnId)!;
  const amount = Math.min(openAmount(note), openAmount(invoice));
  if (note.txn_name_id === invoice.txn_name_id && amount > AMOUNT_TOLERANCE) addLink(db, note, invoice, amount);
}
