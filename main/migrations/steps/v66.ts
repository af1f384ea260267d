import { step } from '../step';

/** The time of day of a document. */
export const V66Migration1752000000066 = step(66, [
  'alter table kb_transactions add column txn_time integer not null default 0',
]);
