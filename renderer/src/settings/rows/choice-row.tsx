import Box from '@mui/material/Box';
import ListSubheader from '@mui/material/ListSubheader';
import MenuItem from '@mui/material/MenuItem';
import Select from '@mui/material/Select';
import { ifScanned } from '@renderer/foundation/state/taken-back';
import { useMayChange } from '../model/page-right';
import { usePageValue, useSettingsModel } from '../model/use-settings';
import { type Labelled, useControlLabel } from './control-label';
import { SettingRow, type SettingRowProps } from './setting-row';

/** Without a value it is a heading in the list. */
export interface Choice {
  value?: string;
  label: string;
  /** Shown before the name, such as a flag. No part of the text: nobody types it to find the name. */
  sign?: string;
}

/** The choices for some values, in their order. */
export const choicesOf = (values: readonly string[], labelOf: (value: string) => string = String): Choice[] =>
  values.map((value) => ({ value, label: labelOf(value) }));

export const choiceItems = (choices: readonly Choice[]) =>
  choices.map(({ value, label, sign }) =>
    value === undefined ? (
      <ListSubheader key={label}>{label}</ListSubheader>
    ) : (
      <MenuItem key={value} value={value}>
        {sign && <Box component="span" sx={{ '&::before': { content: `"${sign}\\00a0"` } }} />}
        {label}
      </MenuItem>
    ),
  );

interface PickRowProps extends Pick<SettingRowProps, 'help' | 'indent' | 'stacked'> {
  id: string;
  /** What it changes. */
  settings?: readonly string[];
  label?: string;
  value: string;
  choices: readonly Choice[];
  onPick: (value: string) => void;
}

/** A value that is none of the choices shows as the empty one. */
export function PickRow({ id, settings = [], label, value, choices, onPick, ...row }: PickRowProps & Labelled<'id'>) {
  const labelOf = useControlLabel();
  const labelId = `${id}-label`;
  const disabled = !useMayChange(...settings);
  return (
    <SettingRow {...row} disabled={disabled} labelId={labelId} label={label ?? labelOf(id)}>
      <Select
        id={id}
        labelId={labelId}
        fullWidth
        displayEmpty
        disabled={disabled}
        value={choices.some((choice) => choice.value === value) ? value : ''}
        onChange={({ target }) => {
          onPick(target.value);
          ifScanned(() => onPick(value));
        }}
      >
        {choiceItems(choices)}
      </Select>
    </SettingRow>
  );
}

interface ChoiceRowProps extends Omit<PickRowProps, 'value' | 'onPick'> {
  setting: string;
  /** Shown while the stored value is none of the choices. */
  fallback?: string;
}

/** The choice of one setting, saved at once. */
export function ChoiceRow({ setting, fallback = '', ...row }: ChoiceRowProps & Labelled<'id'>) {
  const { handleSelect } = useSettingsModel();
  const stored = usePageValue(setting) ?? '';
  const value = row.choices.some((choice) => choice.value === stored) ? stored : fallback;
  return <PickRow {...row} settings={[setting]} value={value} onPick={(picked) => handleSelect(setting, picked)} />;
}
