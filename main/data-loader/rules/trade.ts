import { LINE_AMOUNT } from '@main/repositories/items/line-amounts';
import { ORDER_TYPES } from '@shared/transactions/document-types';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

export const SALE_TYPES: readonly number[] = [Type.TXN_TYPE_SALE, Type.TXN_TYPE_SALE_RETURN];
export const PURCHASE_TYPES: readonly number[] = [Type.TXN_TYPE_PURCHASE, Type.TXN_TYPE_PURCHASE_RETURN];
export const SALE_PURCHASE_TYPES: readonly number[] = [...SALE_TYPES, ...PURCHASE_TYPES];

/** The transactions that may bring money in or take it out. */
export const CASH_FLOW_TXN_TYPES: readonly number[] = [
  ...SALE_PURCHASE_TYPES,
  Type.TXN_TYPE_CASHIN,
  Type.TXN_TYPE_CASHOUT,
  Type.TXN_TYPE_EXPENSE,
  Type.TXN_TYPE_OTHER_INCOME,
  ...ORDER_TYPES,
];

/** Within a grouped statement: the sum of a figure over the documents of one side, less that over their returns. */
export const netTotal = (figure: string, [document, itsReturn]: readonly number[]): string =>
  `total(CASE txn_type WHEN ${document} THEN ${figure} WHEN ${itsReturn} THEN -(${figure}) END)`;

/** The columns of `TradedFigures`, over a group of lines joined to their transactions. */
export const TRADED_FIGURES = `${netTotal('quantity', SALE_TYPES)} AS saleQuantity,
  ${netTotal('lineitem_free_quantity', SALE_TYPES)} AS saleFreeQuantity,
  ${netTotal('total_amount', SALE_TYPES)} AS saleAmount,
  ${netTotal('quantity', PURCHASE_TYPES)} AS purchaseQuantity,
  ${netTotal('lineitem_free_quantity', PURCHASE_TYPES)} AS purchaseFreeQuantity,
  ${netTotal(LINE_AMOUNT, PURCHASE_TYPES)} AS purchaseAmount`;
