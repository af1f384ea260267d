import type { DataSource } from '@main/db/data-source';
import { BATCH_FIELDS, TRACKING_SETTING, type TrackingConfig, trackingConfig } from '@shared/items/tracking';
import { readSettings } from '../settings/settings-store';

const TRACKING_KEYS = [
  ...Object.values(TRACKING_SETTING),
  ...BATCH_FIELDS.flatMap(({ enabledKey, nameKey, dateTypeKey }) => [enabledKey, nameKey, dateTypeKey ?? []].flat()),
];

export const readTrackingConfig = (db: DataSource): TrackingConfig =>
  trackingConfig(readSettings(db, ...TRACKING_KEYS));
