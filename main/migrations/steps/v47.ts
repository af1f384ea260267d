import { step } from '../step';
import { fillPartyOfClosedLinks } from './closed-links';

/** The parties of closed links where they are read now. */
export const V47Migration1752000000047 = step(47, [
  fillPartyOfClosedLinks('txn_links_closed_txn_name_id'),
  'update kb_item_stock_tracking set ist_type = 0 where ist_type = 2',
  "update kb_transactions set txn_payment_status = 1 where txn_type in (5, 6) and txn_payment_status = 'undefined'",
]);
