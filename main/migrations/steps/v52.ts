import { step } from '../step';

/** The addresses printed on documents. */
export const v52 = step(52, [
  "alter table kb_transactions add column txn_billing_address text default ''",
  "alter table kb_transactions add column txn_shipping_address text default ''",
]);
