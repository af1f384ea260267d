import MenuItem from '@mui/material/MenuItem';
import TextField, { type TextFieldProps } from '@mui/material/TextField';

interface Choice {
  id: number;
  name: string;
}

interface ChoiceFieldProps
  extends Pick<TextFieldProps, 'label' | 'disabled' | 'autoFocus' | 'fullWidth' | 'sx' | 'error' | 'helperText'> {
  choices: readonly Choice[];
  /** The text of a first entry with the id 0. */
  none?: string;
  value: number;
  onChange: (id: number) => void;
}

/** A drop-down of numbered choices. An id that is not among them shows as none, but stays until another is picked. */
export function ChoiceField({ choices, none, value, onChange, ...field }: ChoiceFieldProps) {
  const unlisted = none ? 0 : '';
  return (
    <TextField
      select
      {...field}
      value={choices.some(({ id }) => id === value) ? value : unlisted}
      onChange={({ target }) => onChange(Number(target.value))}
    >
      {none && <MenuItem value={0}>{none}</MenuItem>}
      {choices.map(({ id, name }) => (
        <MenuItem key={id} value={id}>
          {name}
        </MenuItem>
      ))}
    </TextField>
  );
}
