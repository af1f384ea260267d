import { useRows } from '@renderer/foundation/requests/use-loaded';
import { type FirmOption, loadFirms, pickFirm } from '@renderer/foundation/settings/firms';
import { settingValue } from '@renderer/foundation/settings/snapshot';
import { Queries } from '@shared/settings/keys';
import type { Option } from './fields';

export const showFirmPicker = (firms: readonly FirmOption[]): boolean =>
  firms.length > 1 && ['1', 'true'].includes(settingValue(Queries.SETTING_MULTIFIRM_ENABLED) ?? '');

export const firmOptions = (firms: readonly FirmOption[]): Option[] =>
  firms.map(({ firmId, firmName }) => ({ value: firmId, label: firmName }));

/** The firm of a new entry, and the firms to choose from where there is a choice. */
export function useFirmChoice(): { defaultId: number | undefined; options: Option[] | undefined } {
  const { rows: firms } = useRows(loadFirms, '');
  return { defaultId: pickFirm(firms)?.firmId, options: showFirmPicker(firms) ? firmOptions(firms) : undefined };
}
