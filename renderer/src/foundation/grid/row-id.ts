import type { GridRowId } from '@mui/x-data-grid';

/**
 * The fields that may hold a row's id. A document also has its party's id, which would be found first, so document
 * lists pass `getRowId`.
 */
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
