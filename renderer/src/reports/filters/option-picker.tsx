import Autocomplete, { type AutocompleteProps, type AutocompleteRenderInputParams } from '@mui/material/Autocomplete';
import CircularProgress from '@mui/material/CircularProgress';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import Typography from '@mui/material/Typography';
import { partyOptionFilter } from '@renderer/foundation/lists/auto-suggest';
import { useTranslation } from 'react-i18next';
import { filterLabel } from './active-filters';
import type { ControlProps, FilterState } from './control-props';
import { optionListOf } from './filter-options';
import { findOption, LONGEST_FILTER_TEXT, type ReportFilterOption, type ReportFilterSpec } from './filter-spec';
import { LEAST_WIDTH } from './row-layout';
import { useTypedText } from './use-typed-text';

const partyFilter = partyOptionFilter<ReportFilterOption>(
  ({ label }) => label,
  ({ hint }) => hint,
);

const OPTION_LIST = {
  filterOptions: partyFilter,
  // Two options may have the same label, so labels cannot be the keys.
  renderOption: ({ key: _label, ...entry }, { value, label, hint }) => (
    <li key={value} {...entry}>
      {label}
      {hint && (
        <Typography variant="caption" color="textSecondary" sx={{ marginInlineStart: 1 }}>
          {hint}
        </Typography>
      )}
    </li>
  ),
  slotProps: { popper: { placement: 'bottom-start', sx: { minWidth: 260 } } },
} satisfies Partial<AutocompleteProps<ReportFilterOption, false, false, false>>;

type PickerInputProps = Pick<TextFieldProps, 'error' | 'autoFocus'> & {
  input: AutocompleteRenderInputParams;
  label: string;
  loading?: boolean;
};

function PickerInput({ input, label, loading, ...field }: PickerInputProps) {
  const given = input.slotProps;
  const endAdornment = (
    <>
      {loading && <CircularProgress size={16} color="inherit" />}
      {given.input.endAdornment}
    </>
  );
  const htmlInput = { ...given.htmlInput, 'aria-label': label, maxLength: LONGEST_FILTER_TEXT };
  return (
    <TextField
      {...input}
      {...field}
      placeholder={label}
      slotProps={{ ...given, htmlInput, input: { ...given.input, endAdornment } }}
    />
  );
}

/** Picks one of the company's parties, items, accounts and the like. */
export function OptionPicker({ label, value, list: { options, loading, failed }, onChange, autoFocus }: ControlProps) {
  return (
    <Autocomplete
      {...OPTION_LIST}
      autoHighlight
      options={options}
      loading={loading}
      value={(value !== undefined && findOption(options, value)) || null}
      onChange={(_event, picked) => onChange(picked?.value)}
      renderInput={(input) => (
        <PickerInput input={input} label={label} loading={loading} error={failed} autoFocus={autoFocus} />
      )}
    />
  );
}

interface ItemNameOrItemProps {
  nameSpec: ReportFilterSpec;
  itemSpec: ReportFilterSpec;
  filters: FilterState;
  width: number | string;
}

/** One box for two filters: a typed text narrows by name, a pick from the list by that one item. */
export function ItemNameOrItemControl({ nameSpec, itemSpec, filters, width }: ItemNameOrItemProps) {
  const { t } = useTranslation('reports');
  const { options, loading } = optionListOf(itemSpec, filters.lists);
  const picked = findOption(options, filters.values[itemSpec.key]);
  const [text, type] = useTypedText(picked?.label ?? String(filters.values[nameSpec.key] ?? ''));
  const change = (shown: string, item?: ReportFilterOption) => {
    type(shown);
    filters.onChange({ [nameSpec.key]: item || !shown.trim() ? undefined : shown, [itemSpec.key]: item?.value });
  };
  return (
    <Autocomplete
      {...OPTION_LIST}
      freeSolo
      options={options}
      loading={loading}
      value={picked ?? null}
      inputValue={text}
      onInputChange={(_event, typed, reason) => (reason === 'input' || reason === 'clear') && change(typed)}
      onChange={(_event, item) => item && typeof item === 'object' && change(item.label, item)}
      sx={{ width, minWidth: LEAST_WIDTH }}
      renderInput={(input) => <PickerInput input={input} label={filterLabel(t, itemSpec)} loading={loading} />}
    />
  );
}
