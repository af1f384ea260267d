import { step } from '../step';

const dates = [
  ['kb_transactions', 'txn_date'],
  ['kb_transactions', 'txn_due_date'],
  ['kb_transactions', 'txn_po_date'],
  ['kb_lineitems', 'lineitem_expiry_date'],
  ['kb_lineitems', 'lineitem_manufacturing_date'],
  ['kb_item_adjustments', 'item_adj_date'],
] as const;

/** Dates that were stored with the letters "HH" in the place of their hours. */
export const V25Migration1752000000025 = step(
  25,
  dates.map(
    ([table, column]) =>
      `update ${table} set ${column} = replace(${column}, 'HH', '00') where instr(${column}, 'HH') > 0`,
  ),
);
