import { exec } from '../helpers';
import { step } from '../step';
import { renameState } from './state-names';

/** Online orders, and states by their present names. */
export const V67Migration1752000000067 = step(67, (db) => {
  exec(db, 'alter table kb_transactions add column txn_online_order_id varchar(50) default null');
  renameState(db, 'Chattisgarh', 'Chhattisgarh');
  renameState(db, 'Lakshadweep Islands', 'Lakshadweep');
  renameState(db, 'Pondicherry', 'Puducherry');
});
