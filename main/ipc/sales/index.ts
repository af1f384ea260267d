/*
 * Answers requests for sale invoices and for what a document form needs beside them: parties, tax
 * codes and the next number. The invoice requests run through inCompany, the others fetch the data
 * source themselves. They do so inside the work, so that a missing company is handled like any
 * other failure: the party list logs and raises it, while the other two answer with a fallback.
 */
import { getRequiredDataSource } from '@main/db/data-source';
import { listPartyOptions } from '@main/repositories/parties/party-options';
import { savePaidDocument } from '@main/repositories/payments/paid-document';
import { listTaxCodeOptions } from '@main/repositories/settings/tax-code-options';
import { deleteTransactionRecord } from '@main/repositories/transactions/delete-transaction';
import { readSaleDocument } from '@main/repositories/transactions/documents/detail';
import { listDocuments } from '@main/repositories/transactions/documents/lists';
import { getNextTxnRefNumberForType, numberInFirm } from '@main/repositories/transactions/reference-numbers';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { defineArea } from '../area';
import { inCompany } from '../in-company';
import { orAnswer, raisingLogged } from '../result';

const area = defineArea({
  SALE_GET_LIST: (period) =>
    inCompany('Error fetching sale invoice list: ', (db) => listDocuments(db, Type.TXN_TYPE_SALE, period)),
  SALE_GET_BY_ID: (txnId) => inCompany('Error fetching sale invoice by id: ', (db) => readSaleDocument(db, txnId)),
  SALE_SAVE: (document) => inCompany('Error saving sale invoice: ', (db) => savePaidDocument(db, document)),
  SALE_DELETE: (txnId) => inCompany('Error deleting sale invoice: ', (db) => deleteTransactionRecord(db, txnId)),
  PARTIES_GET_LIST: () =>
    raisingLogged('Error fetching parties list: ', () => listPartyOptions(getRequiredDataSource())),
  TAX_CODES_GET_LIST: () =>
    orAnswer(
      () => listTaxCodeOptions(getRequiredDataSource()),
      () => [],
      'Error fetching tax code list: ',
    ),
  // On failure a new document is offered '1', but a stored one gets an empty text.
  GET_NEXT_REF_NUMBER: (txnType, firmId, prefixId, txnId) =>
    orAnswer(
      () => {
        const db = getRequiredDataSource();
        // A stored document is asked about its number in the given firm, not given the next of a
        // series. An id of 0 counts as a new document.
        if (txnId) return numberInFirm(db, txnId, firmId ?? null) ?? '';
        return getNextTxnRefNumberForType(db, txnType, firmId, prefixId);
      },
      () => (txnId ? '' : '1'),
      'Error fetching next ref number: ',
    ),
});

export const IMPLEMENTED_SALE_CHANNELS = area.channels;
export const registerSalesIpcHandlers = area.register;
