import type { DataSource } from '@main/db/data-source';
import { columnsOf } from '@main/db/table-columns';

/** New files have this column but no migration adds it to older ones, and deleting a firm fails without it. */
export function ensureVisitingCardColumn(ds: DataSource): void {
  const held = columnsOf(ds, 'kb_firms');
  if (held.length === 0 || held.includes('firm_visiting_card')) return;
  ds.run('alter table kb_firms add column firm_visiting_card integer default null references kb_images(image_id)');
}
