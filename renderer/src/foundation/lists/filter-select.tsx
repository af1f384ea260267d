/*
 * Draws a labelled dropdown with MUI's TextField in select mode. The caller holds the chosen value
 * and gets each new choice through onChange; nothing is kept here between renders.
 */
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { fieldWidth } from '@renderer/theme/tokens';

interface FilterSelectProps<Value extends string> {
  label: string;
  /** The accessible name where the label says too little. */
  ariaLabel?: string;
  value: Value;
  options: readonly { value: Value; label: string }[];
  onChange: (value: Value) => void;
  width?: number;
  disabled?: boolean;
  testId?: string;
}

/** A choice of the filter row. */
export function FilterSelect<Value extends string>({
  label,
  ariaLabel,
  value,
  options,
  onChange,
  width = fieldWidth.md,
  disabled,
  testId,
}: FilterSelectProps<Value>) {
  // MUI ties the select to its visible label through aria-labelledby, and that attribute outranks
  // aria-label. It is therefore unset whenever an ariaLabel is given; otherwise the given name
  // would go unheard. An empty ariaLabel counts as none.
  const ownName = ariaLabel ? { 'aria-label': ariaLabel, 'aria-labelledby': undefined } : undefined;
  return (
    <TextField
      select
      label={label}
      disabled={disabled}
      value={value}
      onChange={({ target }) => onChange(target.value as Value)}
      sx={{ width }}
      data-testid={testId}
      // The empty value is a choice too: "All".
      slotProps={{ select: { displayEmpty: true, SelectDisplayProps: ownName }, inputLabel: { shrink: true } }}
    >
      {options.map(({ value, label }) => (
        <MenuItem key={value} value={value}>
          {label}
        </MenuItem>
      ))}
    </TextField>
  );
}
