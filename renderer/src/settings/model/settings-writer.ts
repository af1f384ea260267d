import { borvik } from '@renderer/bridge';
import { announceCurrencyChange } from '@renderer/foundation/settings/currency-symbol';
import { saveSettings, settingRowsFor } from '@renderer/foundation/settings/save-settings';
import { getSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { Queries } from '@shared/settings/keys';
import { createSettingsAutosave, type SettingTexts } from './autosave';
import { ignoringFailure, type PageStore, tellNotSaved } from './page-state';
import { mergeStoredIntoPage, pageSettingsFromRows, switchText, withAliases } from './page-values';

/** Writes the page's settings, and takes in those that were written elsewhere. */
export function createSettingsWriter(page: PageStore) {
  const stored = () => pageSettingsFromRows(getSettingsSnapshot()).settings;

  function onSaved(rows: SettingTexts): void {
    page.countSave();
    if ('auto_launch' in rows) borvik.app.enableDisableAutoLaunch(switchText(rows.auto_launch !== '0'));
    if (Queries.SETTING_CURRENCY_SYMBOL in rows || Queries.SETTING_USER_COUNTRY in rows) announceCurrencyChange();
  }

  /** Shows what is stored again, except where a newer value is on its way. */
  function revertSettings(keys: readonly string[]): void {
    const busy = withAliases(autosave.busyKeys());
    const before = stored();
    page.setSettings(Object.fromEntries(keys.flatMap((key) => (busy.has(key) ? [] : [[key, before[key]]]))));
  }

  function onError(message: string, rows: SettingTexts): void {
    tellNotSaved(message);
    const settings = settingRowsFor(rows);
    ignoringFailure(borvik.db.SETTINGS_PENDING_CANCEL({ settings }));
    revertSettings(settings.map(({ key }) => key));
  }

  const autosave = createSettingsAutosave({ save: (rows) => () => saveSettings(rows), onSaved, onError });

  return {
    flush: autosave.flush,
    change(rows: SettingTexts, now: boolean): void {
      const settings = settingRowsFor(rows);
      // Under both keys, so that the print preview follows a switch before it is saved.
      page.setSettings(Object.fromEntries(settings.map(({ key, value }) => [key, value])));
      // The core writes what was announced if the program ends first.
      ignoringFailure(borvik.db.SETTINGS_PENDING({ settings }));
      autosave.change(rows, now);
    },
    takeInStored(): void {
      const values = mergeStoredIntoPage(page.get().values, stored(), autosave.busyKeys());
      if (values !== page.get().values) page.update({ values });
    },
  };
}
