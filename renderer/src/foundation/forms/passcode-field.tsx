import TextField from '@mui/material/TextField';
import type { Ref } from 'react';
import { atMost } from './at-most';

interface PasscodeFieldProps {
  label: string;
  value: string;
  onChange: (passcode: string) => void;
  disabled?: boolean;
  autoFocus?: boolean;
  /** Asks for the keyboard of digits where the platform has one. */
  numeric?: boolean;
  maxLength?: number;
  inputRef?: Ref<HTMLInputElement>;
}

/** A masked field that the browser does not fill in. */
export function PasscodeField({ value, onChange, numeric, maxLength, ...field }: PasscodeFieldProps) {
  return (
    <TextField
      {...field}
      type="password"
      fullWidth
      value={value}
      onChange={({ target }) => onChange(target.value)}
      {...atMost(maxLength, { htmlInput: { autoComplete: 'off', inputMode: numeric ? 'numeric' : undefined } })}
    />
  );
}
