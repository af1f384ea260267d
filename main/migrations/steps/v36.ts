import { step } from '../step';

/** Payments have no lines. */
export const V36Migration1752000000036 = step(36, [
  'delete from kb_lineitems where lineitem_txn_id in (select txn_id from kb_transactions where txn_type in (3, 4))',
]);
