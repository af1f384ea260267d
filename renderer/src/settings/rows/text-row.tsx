import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { atMost } from '@renderer/foundation/forms/at-most';
import { fieldWidth } from '@renderer/theme/tokens';
import { useMayChange } from '../model/page-right';
import { usePageValue, useSettingsModel } from '../model/use-settings';
import { type Labelled, useControlLabel } from './control-label';
import { SettingRow, type SettingRowProps } from './setting-row';
import { useHeldText } from './use-held-text';

interface SettingFieldProps extends Pick<TextFieldProps, 'id' | 'placeholder' | 'disabled' | 'minRows' | 'onBlur'> {
  setting: string;
  /** Shown while the setting was never stored. */
  unset?: string;
  /** In place of the stored value. */
  value?: string;
  /** What is stored for a typed text. */
  clean?: (typed: string) => string;
  maxLength?: number;
  /** Makes it a number field. */
  range?: { min?: number; max?: number; step?: number };
  /** For a field without a label beside it. */
  name?: string;
}

/** The text of one setting, saved when the user pauses. */
export function SettingField({
  setting,
  unset = '',
  value,
  clean = String,
  maxLength,
  range,
  name,
  ...field
}: SettingFieldProps) {
  const { handleChange } = useSettingsModel();
  const stored = usePageValue(setting);
  const mayChange = useMayChange(setting);
  const held = useHeldText(value ?? stored ?? unset, maxLength, (typed) => handleChange(setting, clean(typed)));
  return (
    <TextField
      {...field}
      {...held}
      disabled={!mayChange || field.disabled}
      fullWidth
      multiline={Boolean(field.minRows)}
      type={range && 'number'}
      {...atMost(maxLength, { htmlInput: { ...range, 'aria-label': name } })}
    />
  );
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
      controlWidth={field.range && fieldWidth.xs}
    >
      <SettingField {...field} />
    </SettingRow>
  );
}

export const digitsOf = (typed: string, most: number): string => typed.replace(/\D/g, '').slice(0, most);
