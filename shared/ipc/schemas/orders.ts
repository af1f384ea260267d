import { args } from './argument-list';
import { id, txnDeleteArgs } from './common';
import { filterArgs } from './filter-args';

export const ordersSchemas = {
  ORDERS_GET_LIST: args(filterArgs.optional()),
  ESTIMATES_GET_LIST: args(filterArgs.optional()),
  CHALLANS_GET_LIST: args(filterArgs.optional()),
  CONVERT_ESTIMATE_TO_INVOICE: args(id),
  CONVERT_CHALLAN_TO_INVOICE: args(id),
  CONVERT_CHALLAN_TO_RETURN: args(id),
  ORDERS_ESTIMATES_DELETE: txnDeleteArgs,
};
