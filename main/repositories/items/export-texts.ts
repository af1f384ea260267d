import type { DataSource } from '@main/db/data-source';
import type { ItemExportTexts } from '@shared/ipc/operations/items';

const unitText = (unitId: string): string =>
  `ifnull((SELECT unit_name || iif(ifnull(unit_short_name, '') IN ('', unit_name), '', ' (' || unit_short_name || ')')
     FROM kb_item_units WHERE unit_id = ${unitId}), '')`;

/** What an exported list tells of each item besides the rows on screen. */
export const readItemExportTexts = (db: DataSource): ItemExportTexts[] =>
  db.all<ItemExportTexts>(
    `SELECT item_id AS itemId, ifnull(item_description, '') AS description, ifnull(tax_code_name, '') AS taxRate,
       ${unitText('kb_items.base_unit_id')} AS baseUnit, ${unitText('kb_items.secondary_unit_id')} AS secondaryUnit,
       iif(kb_items.secondary_unit_id, conversion_rate, NULL) AS conversionRate
     FROM kb_items LEFT JOIN kb_tax_code ON tax_code_id = item_tax_id
       LEFT JOIN kb_item_units_mapping USING (unit_mapping_id)`,
  );
