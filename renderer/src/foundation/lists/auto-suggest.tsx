import Autocomplete, { createFilterOptions } from '@mui/material/Autocomplete';
import TextField from '@mui/material/TextField';
import type { FilterOptionsState } from '@mui/material/useAutocomplete';
import { withPlainApostrophes } from '@shared/format/as-seen';
import { type ReactNode, useState } from 'react';

/** Nobody reads more suggestions than this, and drawing thousands would slow down typing. */
const MOST_SUGGESTIONS = 200;

const plain = (text = '') => withPlainApostrophes(text).trim().toLowerCase();

/**
 * Finds an option by its label or by its code. Those that are typed in full come before those that only hold the text.
 * What was typed for finds copies: the list would mark the chosen option itself wherever it stands, and Enter would take
 * that one again in place of the first match.
 */
export function partyOptionFilter<Option extends object>(
  labelOf: (option: Option) => string,
  codeOf?: (option: Option) => string | undefined,
) {
  const search = createFilterOptions<Option>({
    limit: MOST_SUGGESTIONS,
    trim: true,
    stringify: (option) => plain(`${labelOf(option)} ${codeOf?.(option) ?? ''}`),
  });
  return (options: Option[], state: FilterOptionsState<Option>): Option[] => {
    const typed = plain(state.inputValue);
    const meant = typed
      ? [labelOf, codeOf].flatMap((textOf) => options.filter((option) => plain(textOf?.(option)) === typed))
      : [];
    const found = [...new Set([...meant, ...search(options, { ...state, inputValue: typed })])];
    return typed ? found.map((option) => ({ ...option })) : found;
  };
}

interface AutoSuggestProps<Option extends object> {
  options: readonly Option[];
  /** One of the options itself. */
  value: Option | null;
  /** Given an option or a copy of it. */
  onChange: (picked: Option | null) => void;
  getOptionLabel: (option: Option) => string;
  /** The typed text is looked for in this too. */
  getOptionCode?: (option: Option) => string;
  label?: string;
  placeholder?: string;
  disabled?: boolean;
  required?: boolean;
  autoFocus?: boolean;
  fullWidth?: boolean;
  size?: 'small' | 'medium';
  /** What an entry of the list shows in place of its label. */
  renderOptionContent?: (option: Option) => ReactNode;
  onInputChange?: (typed: string) => void;
  noOptionsText?: string;
}

/** A text field with a list to pick from, narrowed as the user types. */
export function AutoSuggest<Option extends object>({
  options,
  onChange,
  getOptionLabel,
  getOptionCode,
  label,
  placeholder,
  required = false,
  autoFocus,
  fullWidth = true,
  renderOptionContent = getOptionLabel,
  onInputChange,
  ...field
}: AutoSuggestProps<Option>) {
  const [typed, setTyped] = useState('');
  // Enter takes the first match. Who goes on to the next field means only a whole name.
  const namesOne =
    typed.trim() !== '' && options.filter((option) => plain(getOptionLabel(option)) === plain(typed)).length === 1;
  return (
    <Autocomplete
      {...field}
      autoHighlight={typed.trim() !== ''}
      autoSelect={namesOne}
      options={options}
      getOptionLabel={getOptionLabel}
      fullWidth={fullWidth}
      filterOptions={partyOptionFilter(getOptionLabel, getOptionCode)}
      onChange={(_event, picked) => onChange(picked)}
      onInputChange={(_event, typed, reason) => {
        setTyped(reason === 'input' ? typed : '');
        if (reason === 'input' || reason === 'clear') onInputChange?.(typed);
      }}
      // Two options may have the same label, so labels cannot be the keys.
      renderOption={({ key: _label, ...entry }, option, { index }) => (
        <li key={index} {...entry}>
          {renderOptionContent(option)}
        </li>
      )}
      renderInput={(input) => (
        <TextField {...input} label={label} placeholder={placeholder} required={required} autoFocus={autoFocus} />
      )}
    />
  );
}
