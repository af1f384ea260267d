import { savePaidDocument } from '@main/repositories/payments/paid-document';
import { deleteTransactionRecord } from '@main/repositories/transactions/delete-transaction';
import { readDocument } from '@main/repositories/transactions/documents/detail';
import { listDocuments } from '@main/repositories/transactions/documents/lists';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { defineArea } from '../area';
import { inCompany } from '../in-company';

const area = defineArea({
  PURCHASE_GET_LIST: (period) =>
    inCompany('Error fetching purchase bill list: ', (db) => listDocuments(db, Type.TXN_TYPE_PURCHASE, period)),
  PURCHASE_GET_BY_ID: (txnId) => inCompany('Error fetching purchase bill by id: ', (db) => readDocument(db, txnId)),
  PURCHASE_SAVE: (document) =>
    inCompany('Error saving purchase bill: ', (db) =>
      savePaidDocument(db, { ...document, txnType: Type.TXN_TYPE_PURCHASE }),
    ),
  PURCHASE_DELETE: (txnId) => inCompany('Error deleting purchase bill: ', (db) => deleteTransactionRecord(db, txnId)),
});

export const IMPLEMENTED_PURCHASE_CHANNELS = area.channels;
export const registerPurchaseIpcHandlers = area.register;
