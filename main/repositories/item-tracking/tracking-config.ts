import type { DataSource } from '@main/db/data-source';
import { BATCH_FIELDS, TRACKING_SETTING, type TrackingConfig, trackingConfig } from '@shared/items/tracking';

const TRACKING_KEYS = JSON.stringify([
  ...Object.values(TRACKING_SETTING),
  ...BATCH_FIELDS.flatMap(({ enabledKey, nameKey, dateTypeKey }) => [enabledKey, nameKey, dateTypeKey ?? []].flat()),
]);

export function readTrackingConfig(db: DataSource): TrackingConfig {
  const rows = db.all<{ key: string; value: string }>(
    `SELECT setting_key AS key, ifnull(setting_value, '') AS value FROM kb_settings
     WHERE setting_key IN (SELECT value FROM json_each(?))`,
    TRACKING_KEYS,
  );
  return trackingConfig(Object.fromEntries(rows.map(({ key, value }) => [key, value])));
}
