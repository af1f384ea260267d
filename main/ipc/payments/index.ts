/*
 * Connects the payment requests to the repositories and decides how each one fails. Payments
 * received and payments made share the same functions and differ by the transaction type passed
 * in. Lists, saves and deletes run through `inCompany` with a text for their errors, while
 * requests about links turn a failure into an answer with a message that can be shown. Handlers
 * fetch the database at the time of the call, so they can be registered before a company is open.
 */
import { getRequiredDataSource } from '@main/db/data-source';
import {
  firmOfLastBill,
  getPaymentById,
  getPaymentList,
  listPaymentAccounts,
  listUnlinkedDocuments,
} from '@main/repositories/payments/read-payments';
import { createPaymentTransaction } from '@main/repositories/payments/save-payment';
import { deleteTransactionRecord } from '@main/repositories/transactions/delete-transaction';
import { linkPaymentToInvoices } from '@main/repositories/transactions/links/add-links';
import { listTransactionLinks } from '@main/repositories/transactions/links/link-history';
import { unlinkTransactionLinks } from '@main/repositories/transactions/links/remove-links';
import type { Answer } from '@shared/ipc/operations';
import type { PaymentLinkRequest } from '@shared/ipc/schemas/payments';
import { TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { defineArea } from '../area';
import { inCompany } from '../in-company';
import { ok, orAnswer, orFailure } from '../result';

const { TXN_TYPE_CASHIN: IN, TXN_TYPE_CASHOUT: OUT } = TxnTypeConstant;

const area = defineArea({
  PAYMENT_RECEIVE_GET_LIST: (period) =>
    inCompany('Error fetching receive payment list: ', (db) => getPaymentList(db, IN, period)),
  PAYMENT_RECEIVE_SAVE: (payment) =>
    inCompany('Error saving receive payment: ', (db) => createPaymentTransaction(db, payment, IN)),
  PAYMENT_RECEIVE_DELETE: (txnId) =>
    inCompany('Error deleting receive payment: ', (db) => deleteTransactionRecord(db, txnId)),
  PAYMENT_MAKE_GET_LIST: (period) =>
    inCompany('Error fetching make payment list: ', (db) => getPaymentList(db, OUT, period)),
  PAYMENT_MAKE_SAVE: (payment) =>
    inCompany('Error saving make payment: ', (db) => createPaymentTransaction(db, payment, OUT)),
  PAYMENT_MAKE_DELETE: (txnId) =>
    inCompany('Error deleting make payment: ', (db) => deleteTransactionRecord(db, txnId)),
  PAYMENT_TYPES_GET_LIST: () => inCompany('Error fetching payment types: ', listPaymentAccounts),
  PAYMENT_FIRM_GET: (nameId) => inCompany('Error fetching the firm of a payment: ', (db) => firmOfLastBill(db, nameId)),
  // Both fields go through `Number`, so '1' and 1 ask for the same documents.
  PAYMENT_GET_UNLINKED_INVOICES: ({ nameId, txnType }) =>
    inCompany('Error fetching unlinked invoices: ', (db) => listUnlinkedDocuments(db, Number(nameId), Number(txnType))),
  'payments:getById': (txnId) =>
    orAnswer(
      () => getPaymentById(getRequiredDataSource(), txnId),
      () => null,
      'Error fetching payment by id: ',
    ),

  PAYMENT_LINK_INVOICES: linkInvoices,
  // The first text is for the user and the second starts the log entry, so the cause can be found
  // without being shown.
  TXN_LINKS_GET: (txnId) =>
    orFailure(
      () => ok(listTransactionLinks(getRequiredDataSource(), txnId)),
      'Failed to load the payment history. Please try again.',
      'payment-links.listTransactionLinks: ',
    ),
  TXN_LINKS_UNLINK: (request) =>
    orFailure(
      () => ok(unlinkTransactionLinks(getRequiredDataSource(), request)),
      'Failed to remove the payment link. Please try again.',
      'payment-links.unlinkTransactionLinks: ',
    ),
});

export const IMPLEMENTED_PAYMENT_CHANNELS = area.channels;
export const registerPaymentIpcHandlers = area.register;

/**
 * Two layers, because two things can fail with different messages. The inner one covers the
 * linking itself; the outer one is reached when there is no database to link in.
 */
function linkInvoices(request: PaymentLinkRequest): Answer<'PAYMENT_LINK_INVOICES'> {
  return orFailure(
    () => {
      // Must stay inside the outer callback: without an open company this throws, and the request
      // would then reject instead of answering.
      const db = getRequiredDataSource();
      return orFailure(
        () => ok(linkPaymentToInvoices(db, request)),
        'Failed to link the payment to the selected invoices. Please try again.',
        'payment-links.linkPaymentToInvoices: ',
      );
    },
    'Failed to link the payment to invoices. Please try again.',
    'Error linking invoices: ',
  );
}
