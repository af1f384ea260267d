import { Queries } from './keys';
import type { SettingsMap } from './stored-settings';

/** What stands above an item's serial numbers. Files of an older build may hold it under a misspelt key. */
export const serialNumberHeader = (settings: SettingsMap): string =>
  String(
    settings[Queries.SETTING_SERIAL_NUMBER_HEADER] ||
      settings[Queries.WRONG_SETTING_SERIAL_NUMBER_HEADER] ||
      'Serial No.',
  );
