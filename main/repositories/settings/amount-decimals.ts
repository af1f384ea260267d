import type { DataSource } from '@main/db/data-source';
import { Queries } from '@shared/settings/keys';
import { getSettingByKey } from './settings-store';

/** The places to which the company rounds its prices. */
export function amountDecimals(db: DataSource): number {
  const stored = getSettingByKey(db, Queries.SETTING_AMOUNT_DECIMAL) ?? '';
  return /^[0-5]$/.test(stored) ? Number(stored) : 2;
}
