import Checkbox from '@mui/material/Checkbox';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { fieldWidth } from '@renderer/theme/tokens';

interface MultiFilterProps {
  label: string;
  /** Shown while nothing is chosen. */
  allLabel: string;
  options: readonly { value: number; label: string }[];
  value: readonly number[];
  onChange: (value: number[]) => void;
}

/** A choice of the filter row that takes several values. */
export function MultiFilter({ label, allLabel, options, value, onChange }: MultiFilterProps) {
  const chosen = options.filter((option) => value.includes(option.value)).map((option) => option.label);
  return (
    <TextField
      select
      label={label}
      value={value}
      onChange={({ target }) => onChange(target.value as unknown as number[])}
      sx={{ width: fieldWidth.md }}
      slotProps={{
        select: { multiple: true, displayEmpty: true, renderValue: () => chosen.join(', ') || allLabel },
        inputLabel: { shrink: true },
      }}
    >
      {options.map((option) => (
        <MenuItem key={option.value} value={option.value}>
          <Checkbox inert checked={value.includes(option.value)} sx={{ p: 0, marginInlineEnd: 1 }} />
          {option.label}
        </MenuItem>
      ))}
    </TextField>
  );
}
