import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { watchFirms } from '@renderer/foundation/settings/firms-version';
import { reloadUtilitySettings } from '@renderer/foundation/settings/load-settings';
import { saveSettings } from '@renderer/foundation/settings/save-settings';
import { getSettingsSnapshot, subscribeSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { texts } from '@renderer/texts/texts';
import { Queries } from '@shared/settings/keys';
import type { SettingTexts } from './autosave';
import { isFirmKey } from './firm-fields';
import { createFirmWriter } from './firm-writer';
import { createPageStore, defaultFirmIdIn, firmIdOfFirm } from './page-state';
import { pageSettingsFromRows, rowsWhere, type SwitchKey, switchText } from './page-values';
import { createSettingsWriter } from './settings-writer';

const logLoadFailure = (error: unknown) => console.error('Failed to load settings:', error);

/** What stands behind the controls of the settings page: every change shows at once and is saved behind it. */
export function createSettingsModel() {
  const page = createPageStore();
  const settings = createSettingsWriter(page);
  const firm = createFirmWriter(page);

  function change(rows: SettingTexts, now = true): void {
    const changed = rowsWhere(rows, (key, value) => page.get().values[key] !== value);
    for (const writer of [settings, firm]) {
      const own = rowsWhere(changed, (key) => isFirmKey(key) === (writer === firm));
      if (Object.keys(own).length > 0) writer.change(own, now);
    }
  }

  /** Two switches that a company without a row of its own takes from elsewhere. */
  async function loadFallbacks(): Promise<void> {
    const launches = await borvik.localStorage.getValue('autoLaunch');
    const { values } = page.get();
    page.setSettings({
      app_lock_ask_on_launch: values.app_lock_ask_on_launch ?? values.hide_user_level_passcode_enabled,
      auto_launch: values.auto_launch ?? (launches === '0' ? '0' : undefined),
    });
  }

  async function loadSettings(): Promise<void> {
    await Promise.all([reloadUtilitySettings(), firm.refreshFirmFromStore()]);
    void saveSettings(pageSettingsFromRows(getSettingsSnapshot()).migrated);
    await loadFallbacks();
    page.update({ loaded: true, hadTaxInvoice: page.get().values[Queries.SETTING_TAXINVOICE_ENABLED] === '1' });
  }

  function followFirms(): () => void {
    const shownNow = () => `${defaultFirmIdIn(page.get())} ${firmIdOfFirm(page.get())}`;
    let shown = shownNow();
    return page.watch(() => {
      if (shown === shownNow()) return;
      shown = shownNow();
      firm.showAll();
    });
  }

  const flush = () => void Promise.all([settings.flush(), firm.flush()]);
  // Not when the user only looks into another window, where he may be reading the number.
  const onFieldLeft = () => document.hasFocus() && firm.flush();

  return {
    get: page.get,
    watch: page.watch,
    setSettings: page.setSettings,
    /** Saves the rows together, at once unless told otherwise. */
    change,
    /** For typing: saved when the user pauses. */
    handleChange: (key: string, text: string) => change({ [key]: text }, false),
    /** For a choice: saved at once. */
    handleSelect: (key: string, text: string) => change({ [key]: text }),
    handleSwitchChange: (key: SwitchKey, on: boolean) => change({ [key]: switchText(on) }),

    /** Writes after all earlier changes, and answers whether that worked. */
    async saveSettingsNow(rows: SettingTexts): Promise<boolean> {
      await settings.flush();
      const result = await saveSettings(rows);
      if (result.ok) page.countSave();
      else showToast.error(texts.t('items.saveFailed', { ns: 'settings', reason: result.message }));
      return result.ok;
    },

    /** Loads the page and keeps it current; answers the way to close it, which saves what is still waiting. */
    open(): () => void {
      const endings = [
        subscribeSettingsSnapshot(settings.takeInStored),
        watchFirms(() => firm.refreshFirmFromStore().catch(logLoadFailure)),
        followFirms(),
      ];
      window.addEventListener('beforeunload', flush);
      window.addEventListener('focusout', onFieldLeft);
      loadSettings().catch(logLoadFailure);
      return () => {
        for (const end of endings) end();
        window.removeEventListener('beforeunload', flush);
        window.removeEventListener('focusout', onFieldLeft);
        flush();
      };
    },
  };
}

export type SettingsModel = ReturnType<typeof createSettingsModel>;
