import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/** What sets payments received apart from payments made. The key is also the group of their texts. */
export const DIRECTIONS = {
  receive: {
    txnType: Type.TXN_TYPE_CASHIN,
    /** The bills that such a payment settles by itself, before anything else that it can be linked to. */
    settles: [Type.TXN_TYPE_SALE] as readonly number[],
    listRoute: '/payments/receive',
    invoiceKey: 'invoiceId',
    list: 'PAYMENT_RECEIVE_GET_LIST',
    save: 'PAYMENT_RECEIVE_SAVE',
    readInvoice: 'SALE_GET_BY_ID',
  },
  make: {
    txnType: Type.TXN_TYPE_CASHOUT,
    settles: [Type.TXN_TYPE_PURCHASE, Type.TXN_TYPE_EXPENSE] as readonly number[],
    listRoute: '/payments/make',
    invoiceKey: 'billId',
    list: 'PAYMENT_MAKE_GET_LIST',
    save: 'PAYMENT_MAKE_SAVE',
    readInvoice: 'PURCHASE_GET_BY_ID',
  },
} as const;

export type Direction = keyof typeof DIRECTIONS;
