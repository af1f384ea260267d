import { borvik } from '@renderer/bridge';
import type { SettingsChangedPayload } from '@shared/ipc/answers';
import { createUtilitySettings, setUtilitySettingsProvider } from '@shared/settings/utility-settings';
import { type ReactNode, useEffect, useState } from 'react';
import { bumpFirmsVersion } from './firms-version';
import { setSettingsSnapshot } from './snapshot';

let latestRead: Promise<boolean> | undefined;

/**
 * Reads the company's settings again and returns whether that worked. Only the newest read counts; after a failure the
 * old settings stay in force.
 */
export function reloadUtilitySettings(): Promise<boolean> {
  const read: Promise<boolean> = borvik.db
    .SETTINGS_GET_ALL()
    .then((reply) => {
      if (read !== latestRead) return latestRead!;
      const rows = 'data' in reply ? reply.data : undefined;
      if (!rows) return false;
      const settings = Object.fromEntries(rows.map(({ settingKey, settingValue }) => [settingKey, settingValue]));
      setUtilitySettingsProvider(createUtilitySettings(settings));
      setSettingsSnapshot(settings);
      return true;
    })
    .catch((error) => {
      console.error('Could not load the settings', error);
      return false;
    });
  latestRead = read;
  return read;
}

/** After its own changes this window has already read the settings again. */
export async function handleSettingsChanged({ keys, firms, selfOnly }: SettingsChangedPayload): Promise<void> {
  if (firms) bumpFirmsVersion();
  if (keys.length > 0 && !selfOnly) await reloadUtilitySettings();
}

/** Shows its content once the settings were read, and keeps them current while it is there. */
export function UtilitySettingsBootstrap({ children }: { children: ReactNode }) {
  const [ready, setReady] = useState(false);
  useEffect(() => {
    void reloadUtilitySettings().then(() => setReady(true));
    return borvik.app.onSettingsChanged((change) => void handleSettingsChanged(change));
  }, []);
  return ready ? children : null;
}
