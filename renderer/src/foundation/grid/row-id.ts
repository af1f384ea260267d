import type { GridRowId } from '@mui/x-data-grid';

/** Where rows of any kind carry their id. Documents carry their party's first, so lists of them name their own. */
const ID_FIELDS = [
  'id',
  'itemId',
  'partyId',
  'nameId',
  'txnId',
  'invoiceId',
  'billId',
  'orderId',
  'expenseId',
  'bankId',
  'account_id',
  'id_number',
  '_id',
];

export function defaultRowId(row: Record<string, unknown>): GridRowId {
  for (const field of ID_FIELDS) {
    const id = row[field];
    if (id !== undefined && id !== null) return id as GridRowId;
  }
  return JSON.stringify(row);
}
