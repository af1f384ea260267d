/*
 * Derives the tracking configuration from the settings, and keeps the same object until the
 * settings snapshot changes.
 */
import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { type TrackingConfig, trackingConfig } from '@shared/items/tracking';
import { useMemo } from 'react';

export function useTrackingConfig(): TrackingConfig {
  const settings = useSettingsSnapshot();
  return useMemo(() => trackingConfig(settings), [settings]);
}
