import type { DataSource } from '@main/db/data-source';
import { insertRow, type RowValues } from '@main/db/rows';
import type { ReturnSavePayload, TxnLinePayload } from '@shared/ipc/schemas/document-save';

/** Adds a row as it would stand in a company's file, and answers its id. */
export const addRow = (company: DataSource, table: string, row: Record<string, unknown>): number =>
  insertRow(company, table, row as RowValues);

export const lineOf = (
  itemId: number,
  quantity: number,
  rate: number,
  more?: Partial<TxnLinePayload>,
): TxnLinePayload => ({
  itemId,
  quantity,
  rate,
  total: quantity * rate,
  ...more,
});

/** A document as its form sends it; what is not paid at once is on credit. */
export const documentOf = (
  nameId: number | undefined,
  lineItems: TxnLinePayload[],
  more: Partial<ReturnSavePayload> = {},
): ReturnSavePayload => ({
  nameId,
  date: '2024-05-10',
  cashAmount: 0,
  balanceAmount: lineItems.reduce((sum, { total }) => sum + total, 0) - (more.cashAmount ?? 0),
  discountAmount: 0,
  taxAmount: 0,
  lineItems,
  ...more,
});
