import { step } from '../step';

/** The addresses printed on documents. */
export const V52Migration1752000000052 = step(52, [
  "alter table kb_transactions add column txn_billing_address text default ''",
  "alter table kb_transactions add column txn_shipping_address text default ''",
]);
