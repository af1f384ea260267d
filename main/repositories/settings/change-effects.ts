import { refreshAppLockFromDb } from './app-lock-switches';
import { isPartyExtraSettingKey } from './key-kinds';
import { type SettingsChange, setSettingsChangeEffect } from './setting-changes';
import { type NoticeSender, queueSettingsBroadcast, setSettingsBroadcastTarget } from './settings-broadcast';
import { refreshUtilitySettingsFromDb } from './utility-settings';

/** Nothing that the core keeps in memory comes from the rows of parties. */
const touchesKeptSettings = ({ keys }: SettingsChange): boolean => keys.some((key) => !isPartyExtraSettingKey(key));

/** What follows a change of settings or firms in the running program. */
export function registerSettingsChangeEffects(sender: NoticeSender): void {
  setSettingsBroadcastTarget(sender);
  setSettingsChangeEffect('utility-settings', (change) => {
    if (touchesKeptSettings(change)) refreshUtilitySettingsFromDb();
  });
  setSettingsChangeEffect('app-lock', (change) => {
    if (touchesKeptSettings(change)) refreshAppLockFromDb();
  });
  setSettingsChangeEffect('broadcast', queueSettingsBroadcast);
}
