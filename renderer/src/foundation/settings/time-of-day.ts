import { Queries } from '@shared/settings/keys';
import { useSettingValue } from './snapshot';

/** Whether a transaction's time of day is shown beside its date. */
export const useTimeOn = (): boolean => useSettingValue(Queries.SETTING_TXN_TIME_ENABLED) === '1';
