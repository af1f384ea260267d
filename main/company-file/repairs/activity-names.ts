import type { DataSource } from '@main/db/data-source';
import { columnsOf } from '@main/db/table-columns';

/** New files have this column. The others get it without a new version, so that an earlier program still opens them. */
export function ensureActivityNameColumn(ds: DataSource): void {
  const held = columnsOf(ds, 'urp_activity');
  if (held.length === 0 || held.includes('activity_record_name')) return;
  ds.run('alter table urp_activity add column activity_record_name varchar(256) default null');
}
