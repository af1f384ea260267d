/*
 * Types the requests that list orders, estimates and challans by one optional filter, convert an
 * estimate or challan, and delete by id.
 */
import type { Payload } from '../schemas';
import type { OrderListRow, TxnDeleteArguments } from './documents';

/** Narrows by `fromDate`, `toDate` and `status`. */
export type OrderListFilter = NonNullable<Payload<'ORDERS_GET_LIST'>>;

/**
 * Has no failing variant, so `success` cannot tell a caller of a refusal.
 */
export interface ConversionAnswer {
  success: true;
  newTxnId: number;
}

export interface OrderOperations {
  /** Sale orders and purchase orders together. */
  ORDERS_GET_LIST(filter?: OrderListFilter): OrderListRow[];
  ESTIMATES_GET_LIST(filter?: OrderListFilter): OrderListRow[];
  CHALLANS_GET_LIST(filter?: OrderListFilter): OrderListRow[];
  CONVERT_ESTIMATE_TO_INVOICE(txnId: number): ConversionAnswer;
  CONVERT_CHALLAN_TO_INVOICE(txnId: number): ConversionAnswer;
  CONVERT_CHALLAN_TO_RETURN(txnId: number): ConversionAnswer;
  /**
   * Takes its whole argument list from `TxnDeleteArguments`, so a change there changes this call
   * too.
   */
  ORDERS_ESTIMATES_DELETE(...request: TxnDeleteArguments): boolean;
}
