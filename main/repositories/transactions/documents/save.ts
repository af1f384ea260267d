/*
 * Writes a document with its header, its lines and what hangs on them. The request is checked
 * first, then the party is settled, and the write of an edit runs inside the check that compares
 * returned goods before and after it. Within the write, the checks of source, serials, party and
 * account come first, then header, lines, prices and links. Cheque, balances and stock come last,
 * since they are handed only ids and so depend on the rows stored by then.
 */
import type { DataSource } from '@main/db/data-source';
import type { TxnSaveAnswer } from '@shared/ipc/operations/documents';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { assertPaymentAccount } from '../../cash-bank/payment-account';
import { syncChequeRecord } from '../../cheques/cheque-records';
import { correctingTracking } from '../../item-tracking/corrected-tracking';
import { trackedItemsOf } from '../../item-tracking/line-tracking';
import { checkSerialCounts, movingSerials } from '../../item-tracking/serial-checks';
import { readTrackingConfig } from '../../item-tracking/tracking-config';
import { deleteUnusedTracking } from '../../item-tracking/unused-tracking';
import { fixItemStockQuantity } from '../../items/stock/recompute';
import { markWholesaleLines } from '../../items/wholesale';
import { fixNameBalanceForParty } from '../../parties/balance-rule';
import { withTxnParty } from '../../parties/txn-party';
import { resolveTxnFirmId } from '../../settings/default-firm';
import { ActivityLogHelper } from '../../users/activity-log';
import { applyHeaderMore } from '../extras/extra-fields';
import { applyTxnLinks, assertPartyMayChange } from '../links/add-links';
import { readPricedDocument } from '../taught-prices';
import { writeBackPrices, writeBackTaxInclusiveSetting } from '../write-back';
import { assertConvertible, recordConversionSync } from './conversions';
import { insertTxnHeader, taxInclusiveOf, updateTxnHeader } from './header';
import { insertTxnLines, removeLines } from './lines';
import { moveToFirm } from './moved-to-firm';
import { keepReturnsWithin, returnedInvoiceId } from './return-limits';
import { keepReturnsNaming } from './returned-goods';
import { checkDocument, readEditable } from './save-checks';

/**
 * Saves an invoice, a bill, a return, an order, an estimate or a challan: new, edited or converted from another. The
 * window has worked out the amounts and they are stored as sent. The document, a party that is typed into it, and all
 * that follows for links, cheque, balances and stock are one transaction. `noteOrigin` writes where returned goods came
 * from, without which their stock would lose the value of others.
 */
export function createSaleTransactionWithLineItems(
  db: DataSource,
  document: TxnSavePayload,
  noteOrigin?: (txnId: number) => void,
): TxnSaveAnswer {
  // Stands outside withTxnParty, so a faulty request is refused before its party is dealt with.
  checkDocument(document);
  return withTxnParty(db, document, (partyId) => {
    const write = () => writeDocument(db, document, partyId, noteOrigin);
    const { txnId } = document;
    // An edit can sell less than has come back, or return more than was sold. An id that is not
    // stored gives no invoice here, so the write runs unwrapped and readEditable refuses it.
    return { txnId: txnId ? keepReturnsWithin(db, returnedInvoiceId(db, txnId), write) : write(), nameId: partyId };
  });
}

function writeDocument(
  db: DataSource,
  document: TxnSavePayload,
  partyId: number,
  noteOrigin?: (txnId: number) => void,
): number {
  const { convertFromTxnId: sourceId, lineItems: lines, links } = document;
  const stored = document.txnId ? readEditable(db, document.txnId) : undefined;
  const isEdit = stored !== undefined;
  // The stored type wins over the one sent, so an edit cannot turn a document into another kind.
  const txnType = stored?.txn_type ?? document.txnType ?? Type.TXN_TYPE_SALE;
  // Never set together with `stored`: checkDocument refuses a conversion that also names a
  // document to edit.
  const source = sourceId ? assertConvertible(db, sourceId, txnType, lines) : undefined;
  checkSerialCounts(db, txnType, lines, document.txnId);
  if (stored) assertPartyMayChange(db, stored.txn_id, stored.txn_name_id, partyId);
  assertPaymentAccount(db, document.paymentTypeId, document.txnId ?? sourceId);

  // Must be read before the header and the lines are replaced, as the former prices are gone
  // afterwards.
  const former = stored && readPricedDocument(db, stored.txn_id);
  // Returns that name this document by number follow it: if 12 with prefix A- becomes 15, a return
  // naming "12" then names "15", and one naming "A-12" names "A-15".
  const txnId = stored
    ? keepReturnsNaming(db, stored.txn_id, () => {
        // Goes before the header update, because moveToFirm compares the new firm with the one in
        // the row and stops if they are equal, which would leave returns and payments behind.
        // Without a firm in the request the stored one is kept.
        moveToFirm(db, stored.txn_id, resolveTxnFirmId(db, document.firmId || stored.txn_firm_id) ?? null);
        return updateTxnHeader(db, stored, document, partyId);
      })
    : insertTxnHeader(db, txnType, document, partyId);
  applyHeaderMore(db, txnId, document);
  noteOrigin?.(txnId);

  const tracking = readTrackingConfig(db);
  const trackedItemIds = trackedItemsOf(db, txnId, sourceId);
  const replaceLines = () => {
    // The ids of the items that were on the document, or on its source, are kept for the stock
    // step below.
    const formerItemIds = stored ? removeLines(db, txnId, txnType) : (source?.itemIds ?? []);
    insertTxnLines(db, txnId, { txnType, isEdit, tracking, trackedItemIds }, lines);
    // Only after the new lines are in, since they may use the same tracking again.
    if (isEdit) deleteUnusedTracking(db, formerItemIds);
    return formerItemIds;
  };
  const correctedId = isEdit && txnType === Type.TXN_TYPE_PURCHASE ? txnId : undefined;
  const formerItemIds = movingSerials(db, lines, () => correctingTracking(db, 'purchase', correctedId, replaceLines), {
    fromCustomer: txnType === Type.TXN_TYPE_SALE_RETURN,
    withBill: txnType === Type.TXN_TYPE_PURCHASE,
  });

  writeBackPrices(db, txnId, markWholesaleLines(db, txnType, lines), former);
  if (!isEdit) writeBackTaxInclusiveSetting(db, txnType, taxInclusiveOf(document));
  if (sourceId) recordConversionSync(db, sourceId, txnId);
  if (links?.length) applyTxnLinks(db, txnId, links);

  syncChequeRecord(db, txnId);
  const formerPartyId = stored?.txn_name_id ?? source?.partyId;
  // A document moved from party 4 to party 7 changes what both owe, so both are worked out; the
  // set keeps an unchanged party from being done twice.
  for (const nameId of new Set([partyId, formerPartyId ?? partyId])) fixNameBalanceForParty(db, nameId);
  // Items taken off the document count too: with item 3 replaced by two lines of item 5, both 3
  // and 5 are recomputed, each once.
  for (const itemId of new Set([...formerItemIds, ...lines.map((line) => line.itemId)]))
    fixItemStockQuantity(db, itemId);
  ActivityLogHelper.txnSaved(db, txnId, txnType, isEdit);
  return txnId;
}
