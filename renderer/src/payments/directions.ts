import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/** What sets payments received apart from payments made. The key is also the group of their texts. */
export const DIRECTIONS = {
  receive: {
    txnType: Type.TXN_TYPE_CASHIN,
    /** The type of the documents that such a payment is linked to. */
    settles: Type.TXN_TYPE_SALE,
    listRoute: '/payments/receive',
    invoiceKey: 'invoiceId',
    list: 'PAYMENT_RECEIVE_GET_LIST',
    save: 'PAYMENT_RECEIVE_SAVE',
    delete: 'PAYMENT_RECEIVE_DELETE',
    readInvoice: 'SALE_GET_BY_ID',
  },
  make: {
    txnType: Type.TXN_TYPE_CASHOUT,
    settles: Type.TXN_TYPE_PURCHASE,
    listRoute: '/payments/make',
    invoiceKey: 'billId',
    list: 'PAYMENT_MAKE_GET_LIST',
    save: 'PAYMENT_MAKE_SAVE',
    delete: 'PAYMENT_MAKE_DELETE',
    readInvoice: 'PURCHASE_GET_BY_ID',
  },
} as const;

export type Direction = keyof typeof DIRECTIONS;
