import { args } from './argument-list';
import { id, txnDeleteArgs } from './common';
import { filteredArgs } from './filter-args';

export const ordersSchemas = {
  ORDERS_GET_LIST: filteredArgs,
  ESTIMATES_GET_LIST: filteredArgs,
  CHALLANS_GET_LIST: filteredArgs,
  CONVERT_ESTIMATE_TO_INVOICE: args(id),
  CONVERT_CHALLAN_TO_INVOICE: args(id),
  CONVERT_CHALLAN_TO_RETURN: args(id),
  ORDERS_ESTIMATES_DELETE: txnDeleteArgs,
};
