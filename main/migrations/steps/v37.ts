import { orZero } from '@main/db/sql';
import { step } from '../step';

/** Sale orders by their present name, and the open balances of orders and expenses. */
export const V37Migration1752000000037 = step(37, [
  `update kb_settings set setting_value = 'Sale Order'
  where setting_key = 'BORVIK.CUSTOMNAMEFORORDERFORM' and setting_value = 'Order Form'`,
  'delete from kb_lineitems where lineitem_txn_id in (select txn_id from kb_transactions where txn_type in (3, 4))',
  `update kb_transactions set txn_current_balance = ${orZero('txn_balance_amount')} where txn_type = 24`,
  'update kb_transactions set txn_current_balance = 0 where txn_type = 7',
]);
