import type { OperationName } from '@shared/ipc/catalogue';
import { TXN_DELETE_STORED_TYPES } from './operation-sets';
import { fieldOf } from './request-resources';

type Ids = (first: unknown) => unknown[];

const itself: Ids = (txnId) => [txnId];
const edited: Ids = (record) => [fieldOf(record, 'txnId')];

const linked = (record: unknown, field: string): unknown[] =>
  ((fieldOf(record, 'links') ?? []) as unknown[]).map((link) => fieldOf(link, field));

const ofDocument: Ids = (document) => [
  ...edited(document),
  fieldOf(document, 'convertFromTxnId'),
  ...linked(document, 'txnId'),
];

const NAMED: Partial<Record<string, Ids>> = {
  SALE_SAVE: ofDocument,
  PURCHASE_SAVE: ofDocument,
  SALE_RETURN_SAVE: ofDocument,
  PURCHASE_RETURN_SAVE: ofDocument,
  PAYMENT_RECEIVE_SAVE: edited,
  PAYMENT_MAKE_SAVE: edited,
  PAYMENT_LINK_INVOICES: (request) => [fieldOf(request, 'paymentId'), ...linked(request, 'invoiceId')],
  TXN_LINKS_UNLINK: edited,
  ITEM_TRACKING_TXN_SERIALS_GET: itself,
} satisfies Partial<Record<OperationName, Ids>>;

/** The stored documents and payments that a request with a sound payload reaches by their ids. */
export function namedTransactions(name: string, [first]: readonly unknown[]): unknown[] {
  const idsOf = TXN_DELETE_STORED_TYPES.has(name) ? itself : NAMED[name];
  return idsOf?.(first).filter(Boolean) ?? [];
}
