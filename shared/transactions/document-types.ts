import { ORDER_LIKE_TYPES, STOCK_IN_TYPES, STOCK_OUT_TYPES } from '../items/stock-directions';
import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

/** Everything that is entered in the invoice form. */
export const DOCUMENT_TYPES: readonly number[] = [...STOCK_OUT_TYPES, ...STOCK_IN_TYPES, ...ORDER_LIKE_TYPES];

export const ORDER_TYPES: readonly number[] = [Type.TXN_TYPE_SALE_ORDER, Type.TXN_TYPE_PURCHASE_ORDER];

/** The two legs of a transfer between parties. */
export const P2P_TYPES: readonly number[] = [
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
];
