import type { TextFieldProps } from '@mui/material/TextField';
import { NumericTextField } from '@renderer/foundation/forms/numeric-fields';
import type { NumericFilterSpec } from '@renderer/foundation/forms/numeric-filters';
import { useState } from 'react';
import { useSettingsModel } from '../model/use-settings';

interface NumberFieldProps extends Omit<TextFieldProps, 'value' | 'onChange' | 'onFocus' | 'ref'> {
  setting: string;
  value: string;
  filter: NumericFilterSpec;
}

/** The number of one setting, saved when the user pauses. While there is none, the setting keeps what it had. */
export function NumberField({ setting, value, onBlur, ...field }: NumberFieldProps) {
  const { handleChange } = useSettingsModel();
  const [before, setBefore] = useState(value);
  const [isNone, setNone] = useState(false);
  return (
    <NumericTextField
      {...field}
      value={isNone ? '' : value}
      onFocus={() => isNone || setBefore(value)}
      onChange={(figure) => {
        setNone(figure === '');
        handleChange(setting, figure || before);
      }}
      onBlur={(event) => {
        if (event.target.value === '') setNone(false);
        onBlur?.(event);
      }}
    />
  );
}
