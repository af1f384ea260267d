import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { atMost } from '@renderer/foundation/forms/at-most';
import type { NumericFilterSpec } from '@renderer/foundation/forms/numeric-filters';
import { fieldWidth } from '@renderer/theme/tokens';
import { useMayChange } from '../model/page-right';
import { usePageValue, useSettingsModel } from '../model/use-settings';
import { type Labelled, useControlLabel } from './control-label';
import { NumberField } from './number-field';
import { SettingRow, type SettingRowProps } from './setting-row';
import { useHeldText } from './use-held-text';

interface SettingFieldProps extends Pick<TextFieldProps, 'id' | 'placeholder' | 'disabled' | 'minRows' | 'onBlur'> {
  setting: string;
  /** Shown while the setting was never stored. */
  unset?: string;
  maxLength?: number;
  /** Makes it a number field. */
  filter?: NumericFilterSpec;
  /** For a field without a label beside it. */
  name?: string;
}

/** The text of one setting, saved when the user pauses. */
export function SettingField({ setting, unset = '', maxLength, filter, name, ...field }: SettingFieldProps) {
  const { handleChange } = useSettingsModel();
  const mayChange = useMayChange(setting);
  const held = useHeldText(usePageValue(setting) ?? unset, maxLength, (typed) => handleChange(setting, typed));
  const look = { ...field, disabled: !mayChange || field.disabled, fullWidth: true };
  const input = { htmlInput: { 'aria-label': name } };
  if (filter) return <NumberField {...look} {...{ setting, filter, value: held.value }} slotProps={input} />;
  return <TextField {...look} {...held} multiline={Boolean(field.minRows)} {...atMost(maxLength, input)} />;
}

interface TextRowProps extends SettingFieldProps, Pick<SettingRowProps, 'help' | 'indent'> {
  id: string;
  label?: string;
}

export function TextRow({ label, help, indent, ...field }: TextRowProps & Labelled<'id'>) {
  const labelOf = useControlLabel();
  const mayChange = useMayChange(field.setting);
  return (
    <SettingRow
      htmlFor={field.id}
      label={label ?? labelOf(field.id)}
      help={help}
      indent={indent}
      disabled={!mayChange || field.disabled}
      stacked={Boolean(field.minRows)}
      controlWidth={field.filter && fieldWidth.xs}
    >
      <SettingField {...field} />
    </SettingRow>
  );
}
