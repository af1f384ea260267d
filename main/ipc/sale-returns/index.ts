/*
 * Answers the window's requests to list, read, save and delete sale returns, each by handing one
 * repository function to inCompany, which calls it with the company's database. The text that goes
 * with each call says which request failed. Listing and saving name the sale return type, while
 * reading and deleting go by the id alone.
 */
import { deleteTransactionRecord } from '@main/repositories/transactions/delete-transaction';
import { readDocument } from '@main/repositories/transactions/documents/detail';
import { listDocuments } from '@main/repositories/transactions/documents/lists';
import { saveReturnTransaction } from '@main/repositories/transactions/documents/returns';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { defineArea } from '../area';
import { inCompany } from '../in-company';

const area = defineArea({
  SALE_RETURN_GET_LIST: (period) =>
    inCompany('Error fetching sale return list: ', (db) => listDocuments(db, Type.TXN_TYPE_SALE_RETURN, period)),
  SALE_RETURN_GET_BY_ID: (txnId) => inCompany('Error fetching sale return by id: ', (db) => readDocument(db, txnId)),
  SALE_RETURN_SAVE: (document) =>
    inCompany('Error saving sale return: ', (db) => saveReturnTransaction(db, document, Type.TXN_TYPE_SALE_RETURN)),
  SALE_RETURN_DELETE: (txnId) => inCompany('Error deleting sale return: ', (db) => deleteTransactionRecord(db, txnId)),
});

export const IMPLEMENTED_SALE_RETURN_CHANNELS = area.channels;
export const registerSaleReturnIpcHandlers = area.register;
