import { step } from '../step';

/** Items that are no longer sold. */
export const V44Migration1752000000044 = step(44, ['alter table kb_items add column item_is_active integer default 1']);
