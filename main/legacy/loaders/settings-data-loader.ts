import type { DataSource } from '@main/db/data-source';
import { getSettingsByPrefix } from '@main/repositories/settings/settings-store';
import { ifOpen } from '../operations';

export class SettingsDataLoader {
  readonly #own: DataSource | undefined;

  constructor(dataSource?: DataSource) {
    this.#own = dataSource;
  }

  /** Every setting that has a value, those of single items and parties too. */
  LoadAllSettings = async (): Promise<Map<string, string>> => {
    const db = ifOpen(this.#own);
    const settings = new Map<string, string>();
    for (const { settingKey, settingValue } of db ? getSettingsByPrefix(db, '') : []) {
      if (settingKey && settingValue !== null) settings.set(settingKey, settingValue);
    }
    return settings;
  };
}
