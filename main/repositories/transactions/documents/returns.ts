import type { DataSource } from '@main/db/data-source';
import { nowDateTime, txnDateTime } from '@shared/format/stored-days';
import type { TxnSaveAnswer } from '@shared/ipc/operations/documents';
import type { Payload } from '@shared/ipc/schemas';
import type { ReturnSavePayload } from '@shared/ipc/schemas/document-save';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { withTxnParty } from '../../parties/txn-party';
import { Refusal } from '../../refusal';
import { resolveTxnFirmId } from '../../settings/default-firm';
import { readLinkSide } from '../links/open-amount';
import { linksOf, removeLinks } from '../links/remove-links';
import { recordConversion } from './conversions';
import { ifSent, sentText, storedDate, writeColumns } from './header';
import { keepReturnsWithin, returnedInvoiceId } from './return-limits';
import { type NamedInvoice, namedInvoice, RETURNABLE_TYPES, type ReturnTxnType, SOURCE_TYPE } from './returned-goods';
import { createSaleTransactionWithLineItems } from './save';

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
  return withTxnParty(db, document, (partyId) => {
    checkReturnedInvoice(db, document, txnType);
    const { name, isNewName } = invoiceNameOf(db, document, partyId);
    const invoiceId = document.returnOfTxnId ?? namedInvoice(db, txnType, name)?.id;
    return keepReturnsWithin(db, invoiceId, () => {
      if (document.txnId && isNewName) forgetInvoice(db, document.txnId);
      const named = { ...document, nameId: partyId, txnType };
      return createSaleTransactionWithLineItems(db, named, (txnId) => {
        if (isNewName && invoiceId) recordConversion(db, invoiceId, txnId);
        writeColumns(db, txnId, {
          txn_return_ref_number: sentText(document.returnRefNumber, 50),
          txn_return_date: ifSent(document.returnRefDate, storedDate),
        });
      });
    });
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

/** How the return names its invoice. An edit keeps the part of that which it leaves out, and may leave it all as it was. */
function invoiceNameOf(
  db: DataSource,
  { txnId, convertFromTxnId, date, returnRefNumber, returnRefDate, firmId, lineItems }: ReturnSavePayload,
  partyId: number,
): { name: NamedInvoice; isNewName: boolean } {
  const stored = db.get<Pick<NamedInvoice, 'partyId' | 'number' | 'day' | 'firmId'>>(
    `SELECT txn_name_id AS partyId, txn_return_ref_number AS number, txn_return_date AS day, txn_firm_id AS firmId
     FROM kb_transactions WHERE txn_id = ?`,
    txnId ?? null,
  ) ?? { partyId: 0, number: null, day: null, firmId: null };
  const name = {
    partyId,
    number: returnRefNumber === undefined ? stored.number : returnRefNumber,
    day: returnRefDate === undefined ? stored.day : storedDate(returnRefDate),
    date: storedDate(date) ?? txnDateTime(nowDateTime()),
    firmId: resolveTxnFirmId(db, firmId || stored.firmId) ?? null,
    itemIds: JSON.stringify(lineItems.map(({ itemId }) => itemId)),
  };
  const isSame = (name.number ?? '') === (stored.number ?? '') && name.day === storedDate(stored.day);
  // The number of another party's invoice, or one that has led to none, may name one now.
  const mayNameOther = name.number && (partyId !== stored.partyId || !returnedInvoiceId(db, txnId ?? 0));
  return { name, isNewName: txnId ? !isSame || Boolean(mayNameOther) : !convertFromTxnId };
}

/** Of the invoice that a return is about to name. */
export const returnedFirmId = (
  db: DataSource,
  { txnType, nameId, day, date, ...name }: Payload<'TXN_RETURNED_FIRM_GET'>,
): number | null =>
  namedInvoice(db, txnType, {
    ...name,
    partyId: nameId,
    day: storedDate(day),
    date: txnDateTime(date),
    itemIds: '[]',
  })?.firmId ?? null;

/** The invoice that a return was made from, or named, asks for its money again. */
function forgetInvoice(db: DataSource, txnId: number): void {
  const invoiceId = returnedInvoiceId(db, txnId);
  const type = invoiceId && readLinkSide(db, invoiceId)?.txn_type;
  // A challan whose goods came back stays closed.
  if (!type || !RETURNABLE_TYPES.includes(type)) return;
  for (const { id, otherId } of linksOf(db, txnId)) if (otherId === invoiceId) removeLinks(db, txnId, id);
  db.run('DELETE FROM kb_linked_transactions WHERE txn_destination_id = ?', txnId);
}
