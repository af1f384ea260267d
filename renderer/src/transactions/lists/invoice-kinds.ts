import type { FeatureName } from '@shared/settings/feature-switches';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { InvoiceListRequest } from './use-kept-rows';

/** What sets the lists of invoices, bills and their returns apart. */
export interface InvoiceListKind {
  txnType: number;
  request: InvoiceListRequest;
  gridId: string;
  /** The group of its texts. */
  texts: string;
  /** Stands before the id of a document without a number. */
  fallbackPrefix: string;
  /** How its documents are returned; returns themselves have none. */
  returns?: { txnType: number; feature: FeatureName; route: string };
}

export const INVOICE_LISTS = {
  sales: {
    txnType: Type.TXN_TYPE_SALE,
    request: 'SALE_GET_LIST',
    gridId: 'sales_invoices_list',
    texts: 'sales:invoiceList',
    fallbackPrefix: 'INV-',
    returns: {
      txnType: Type.TXN_TYPE_SALE_RETURN,
      feature: 'credit_note_enabled',
      route: '/sale/returns/new?invoiceId=',
    },
  },
  saleReturns: {
    txnType: Type.TXN_TYPE_SALE_RETURN,
    request: 'SALE_RETURN_GET_LIST',
    gridId: 'sale_returns_list',
    texts: 'sales:returnList',
    fallbackPrefix: 'CN-',
  },
  purchases: {
    txnType: Type.TXN_TYPE_PURCHASE,
    request: 'PURCHASE_GET_LIST',
    gridId: 'purchase_bills_list',
    texts: 'purchase:billList',
    fallbackPrefix: 'PUR-',
    returns: {
      txnType: Type.TXN_TYPE_PURCHASE_RETURN,
      feature: 'debit_note_enabled',
      route: '/purchase/returns/new?billId=',
    },
  },
  purchaseReturns: {
    txnType: Type.TXN_TYPE_PURCHASE_RETURN,
    request: 'PURCHASE_RETURN_GET_LIST',
    gridId: 'purchase_returns_list',
    texts: 'purchase:returnList',
    fallbackPrefix: 'DN-',
  },
} as const satisfies Record<string, InvoiceListKind>;
