import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

/** What "All Transactions" lists while no type is picked. */
export const CUSTOM_REPORT_TXN_TYPES: readonly number[] = [
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_CASHIN,
  Type.TXN_TYPE_CASHOUT,
  Type.TXN_TYPE_SALE_RETURN,
  Type.TXN_TYPE_PURCHASE_RETURN,
  Type.TXN_TYPE_SALE_ORDER,
  Type.TXN_TYPE_PURCHASE_ORDER,
  Type.TXN_TYPE_ESTIMATE,
  Type.TXN_TYPE_DELIVERY_CHALLAN,
  Type.TXN_TYPE_EXPENSE,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
];

/** Listed only when picked. */
export const CUSTOM_REPORT_EXTRA_TXN_TYPES: readonly number[] = [
  Type.TXN_TYPE_OTHER_INCOME,
  Type.TXN_TYPE_ROPENBALANCE,
  Type.TXN_TYPE_POPENBALANCE,
];

/** What a user may pick who may not see transfers between parties. */
export const CUSTOM_REPORT_TXN_TYPES_WITHOUT_P2P_VIEW: readonly number[] = [
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_CASHIN,
  Type.TXN_TYPE_SALE_RETURN,
  Type.TXN_TYPE_SALE_ORDER,
  Type.TXN_TYPE_ESTIMATE,
  Type.TXN_TYPE_DELIVERY_CHALLAN,
  Type.TXN_TYPE_EXPENSE,
];
