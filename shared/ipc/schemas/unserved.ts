import { anyArgs } from './argument-list';

export const unservedSchemas = {
  GET_ORDER_TRANSACTIONS: anyArgs,
  GET_SALE_AGING_REPORT_DATA: anyArgs,
  CLOSE_DB_CONNECTION: anyArgs,
  GET_DELIVERY_CHALLAN_TRANSACTIONS: anyArgs,
  GET_SALE_REPORT_TRANSACTIONS: anyArgs,
  GET_TRANSACTIONS_COUNT: anyArgs,
  GET_CARDS_ENABLED_IN_SETTINGS: anyArgs,
  GET_IS_PRIVACY_ENABLED: anyArgs,
  BANK_STATEMENT_GET: anyArgs,
  MESSAGING_SAVE_CONFIG: anyArgs,
};
