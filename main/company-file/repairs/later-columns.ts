import type { DataSource } from '@main/db/data-source';
import { columnsOf } from '@main/db/table-columns';

const laterColumns = [
  ['kb_firms', 'firm_visiting_card', 'integer default null references kb_images(image_id)'],
  ['kb_bank_adjustments', 'bank_adj_date_created', 'datetime default null'],
  ['kb_cash_adjustments', 'cash_adj_date_created', 'datetime default null'],
  ['kb_transactions', 'txn_taught_prices', 'text default null'],
  ['urp_activity', 'activity_record_name', 'varchar(256) default null'],
] as const;

/** New files have these columns. The others get them without a new version, so that an earlier program still opens them. */
export function ensureLaterColumns(ds: DataSource): void {
  for (const [table, column, type] of laterColumns) {
    const held = columnsOf(ds, table);
    if (held.length > 0 && !held.includes(column)) ds.run(`alter table ${table} add column ${column} ${type}`);
  }
}
