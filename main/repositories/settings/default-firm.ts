import type { DataSource } from '@main/db/data-source';
import { Queries } from '@shared/settings/keys';

/** The firm that the company's settings name, else the oldest one. */
export function defaultFirmId(db: DataSource): number | undefined {
  return db.get<{ firm_id: number }>(
    `SELECT firm_id FROM kb_firms
     ORDER BY firm_id = (SELECT CAST(setting_value AS INTEGER) FROM kb_settings WHERE setting_key = ?) DESC, firm_id
     LIMIT 1`,
    Queries.SETTING_DEFAULT_FIRM_ID,
  )?.firm_id;
}

/** The firm that a new record belongs to: the requested one, else the default. */
export function resolveTxnFirmId(db: DataSource, requested: unknown): number | undefined {
  const firmId = Number(requested);
  return Number.isInteger(firmId) && firmId > 0 ? firmId : defaultFirmId(db);
}
