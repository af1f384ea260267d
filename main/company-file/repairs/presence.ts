import type { DataSource } from '@main/db/data-source';
import { columnsOf } from '@main/db/table-columns';
import { logger } from '@main/logger';

export const tablePresent = (ds: DataSource, table: string): boolean => columnsOf(ds, table).length > 0;

/** Whether the column exists. A column missing from an existing table is logged. */
export function columnPresent(ds: DataSource, table: string, column: string): boolean {
  const columns = columnsOf(ds, table);
  if (columns.includes(column)) return true;
  if (columns.length > 0) logger.warn(`repairModernTxnWrites: ${table} has no column ${column}; skipped`);
  return false;
}
