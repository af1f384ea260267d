import { getRequiredDataSource } from '@main/db/data-source';
import { refreshAppLockFromDb } from './app-lock-switches';
import { isRecordSettingKey } from './key-kinds';
import { type SettingsChange, setSettingsChangeEffect } from './setting-changes';
import { type NoticeSender, queueSettingsBroadcast, setSettingsBroadcastTarget } from './settings-broadcast';
import { refreshUtilitySettingsFromDb } from './utility-settings';

/** Nothing that the core keeps in memory comes from the rows of single parties or items. */
const touchesKeptSettings = ({ keys }: SettingsChange): boolean => keys.some((key) => !isRecordSettingKey(key));

/** What follows a change of settings or firms in the running program. */
export function registerSettingsChangeEffects(sender: NoticeSender): void {
  setSettingsBroadcastTarget(sender);
  setSettingsChangeEffect('utility-settings', (change) => {
    if (touchesKeptSettings(change)) refreshUtilitySettingsFromDb(getRequiredDataSource());
  });
  setSettingsChangeEffect('app-lock', (change) => {
    if (touchesKeptSettings(change)) refreshAppLockFromDb(getRequiredDataSource());
  });
  setSettingsChangeEffect('broadcast', queueSettingsBroadcast);
}
