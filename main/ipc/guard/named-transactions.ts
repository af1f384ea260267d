import type { OperationName } from '@shared/ipc/catalogue';
import { TXN_DELETE_STORED_TYPES } from './operation-sets';
import { fieldOf } from './request-resources';

type Ids = (first: unknown) => unknown[];

const itself: Ids = (txnId) => [txnId];
const edited: Ids = (record) => [fieldOf(record, 'txnId')];

const linked = (record: unknown): unknown[] =>
  ((fieldOf(record, 'links') ?? []) as unknown[]).map((link) => fieldOf(link, 'txnId'));

const ofDocument: Ids = (document) => [...edited(document), fieldOf(document, 'convertFromTxnId'), ...linked(document)];

const NAMED: Partial<Record<string, Ids>> = {
  SALE_SAVE: ofDocument,
  PURCHASE_SAVE: ofDocument,
  SALE_RETURN_SAVE: ofDocument,
  PURCHASE_RETURN_SAVE: ofDocument,
  PAYMENT_RECEIVE_SAVE: edited,
  PAYMENT_MAKE_SAVE: edited,
  PAYMENT_LINK_INVOICES: (request) => [fieldOf(request, 'paymentId')],
  TXN_LINKS_UNLINK: edited,
  ITEM_TRACKING_TXN_SERIALS_GET: itself,
} satisfies Partial<Record<OperationName, Ids>>;

/**
 * The stored documents and payments that a request with a sound payload changes by their ids. What a payment settles is
 * not among them: a customer pays the bill that he has, whoever wrote it.
 */
export function namedTransactions(name: string, [first]: readonly unknown[]): unknown[] {
  const idsOf = TXN_DELETE_STORED_TYPES.has(name) ? itself : NAMED[name];
  return idsOf?.(first).filter(Boolean) ?? [];
}
