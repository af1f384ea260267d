import { deleteTransactionRecord } from '@main/repositories/transactions/delete-transaction';
import { readDocument } from '@main/repositories/transactions/documents/detail';
import { listDocuments } from '@main/repositories/transactions/documents/lists';
import { saveReturnTransaction } from '@main/repositories/transactions/documents/returns';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { defineArea } from '../area';
import { inCompany } from '../in-company';

const area = defineArea({
  PURCHASE_RETURN_GET_LIST: (period) =>
    inCompany('Error fetching purchase return list: ', (db) =>
      listDocuments(db, Type.TXN_TYPE_PURCHASE_RETURN, period),
    ),
  PURCHASE_RETURN_GET_BY_ID: (txnId) =>
    inCompany('Error fetching purchase return by id: ', (db) => readDocument(db, txnId)),
  PURCHASE_RETURN_SAVE: (document) =>
    inCompany('Error saving purchase return: ', (db) =>
      saveReturnTransaction(db, document, Type.TXN_TYPE_PURCHASE_RETURN),
    ),
  PURCHASE_RETURN_DELETE: (txnId) =>
    inCompany('Error deleting purchase return: ', (db) => deleteTransactionRecord(db, txnId)),
});

export const IMPLEMENTED_PURCHASE_RETURN_CHANNELS = area.channels;
export const registerPurchaseReturnIpcHandlers = area.register;
