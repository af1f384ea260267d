import MenuItem from '@mui/material/MenuItem';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import type { ItemFormValues } from './item-values';
import type { ItemFormState } from './use-item-form';

type NameOf<Kind> = {
  [Name in keyof ItemFormValues]: ItemFormValues[Name] extends Kind ? Name : never;
}[keyof ItemFormValues];

/** The properties that bind a field which hands over its text, as the numeric ones do. */
export const typedField = (form: ItemFormState, name: NameOf<string>) => ({
  value: form.values[name],
  onChange: (text: string) => form.change({ [name]: text }),
  // Without an error, the field keeps a help of its own.
  ...(form.errors[name] && { error: true, helperText: form.errors[name] }),
});

/** The properties that bind a `ChoiceField`. */
export const chosenField = (form: ItemFormState, name: NameOf<number>) => ({
  value: form.values[name],
  onChange: (id: number) => form.change({ [name]: id }),
});

export interface Choice {
  id: number;
  name: string;
}

interface ChoiceFieldProps
  extends Pick<TextFieldProps, 'label' | 'disabled' | 'fullWidth' | 'sx' | 'error' | 'helperText'> {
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
