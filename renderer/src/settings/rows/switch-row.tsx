import Switch from '@mui/material/Switch';
import { settingControlId } from '@renderer/foundation/settings/control-ids';
import type { SearchedControl } from '@renderer/foundation/settings/search-words';
import { useMayChange } from '../model/page-right';
import type { SwitchKey } from '../model/page-values';
import { useSettingsModel, useSwitch } from '../model/use-settings';
import { type Labelled, useControlLabel } from './control-label';
import { helpIdOf, SettingRow, type SettingRowProps } from './setting-row';

export interface SwitchRowProps extends Pick<SettingRowProps, 'help' | 'indent' | 'disabled'> {
  setting: SwitchKey;
  /** In place of the id that follows from the key. */
  id?: string;
  label?: string;
  /** In place of the stored state. */
  checked?: boolean;
  /** In place of saving the key. */
  onChange?: (on: boolean) => void;
}

export function SwitchRow({
  setting,
  id = settingControlId(setting),
  label,
  checked,
  onChange,
  disabled: isOff = false,
  ...row
}: SwitchRowProps & Labelled<'setting'>) {
  const labelOf = useControlLabel();
  const { handleSwitchChange } = useSettingsModel();
  const isOn = useSwitch(setting);
  const disabled = !useMayChange(setting) || isOff;
  return (
    <SettingRow {...row} disabled={disabled} htmlFor={id} label={label ?? labelOf(setting)} controlWidth="auto">
      <Switch
        id={id}
        checked={checked ?? isOn}
        disabled={disabled}
        onChange={(_event, on) => (onChange ? onChange(on) : handleSwitchChange(setting, on))}
        slotProps={{ input: { role: 'switch', 'aria-describedby': row.help ? helpIdOf(id) : undefined } }}
      />
    </SettingRow>
  );
}

/** Plain switches, one under another. */
export function SwitchRows({ settings }: { settings: readonly (SwitchKey & SearchedControl)[] }) {
  return settings.map((setting) => <SwitchRow key={setting} setting={setting} />);
}
