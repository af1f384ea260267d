import Search from '@mui/icons-material/Search';
import CircularProgress from '@mui/material/CircularProgress';
import InputAdornment from '@mui/material/InputAdornment';
import TextField, { type TextFieldProps } from '@mui/material/TextField';

type SearchFieldProps = Pick<TextFieldProps, 'value' | 'placeholder' | 'onKeyDown'> & {
  onType: (text: string) => void;
  searching: boolean;
  inputProps: React.ComponentProps<'input'>;
};

import { CODE_FIELD } from '@renderer/foundation/input/scans/hear-keys';

/** Takes the focus as it appears. */
export function SearchField({ onType, searching, inputProps, ...field }: SearchFieldProps) {
  return (
    <TextField
      {...field}
      fullWidth
      autoFocus
      onChange={(event) => onType(event.target.value)}
      slotProps={{
        htmlInput: { ...CODE_FIELD, autoComplete: 'off', ...inputProps },
        input: {
          startAdornment: (
            <InputAdornment position="start">
              <Search />
            </InputAdornment>
          ),
          endAdornment: searching && (
            <InputAdornment position="end">
              <CircularProgress size={16} />
            </InputAdornment>
          ),
        },
      }}
    />
  );
}
