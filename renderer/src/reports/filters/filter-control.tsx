import Box from '@mui/material/Box';
import Checkbox from '@mui/material/Checkbox';
import FormControlLabel from '@mui/material/FormControlLabel';
import TextField from '@mui/material/TextField';
import Tooltip from '@mui/material/Tooltip';
import { AppDateInput } from '@renderer/foundation/dates/app-date-input';
import { tr } from '@renderer/foundation/grid/report-texts';
import { CODE_FIELD } from '@renderer/foundation/input/scans/hear-keys';
import { useTranslation } from 'react-i18next';
import { filterLabel } from './active-filters';
import { ChoiceSelect } from './choice-select';
import type { ControlProps, FilterState } from './control-props';
import { optionListOf } from './filter-options';
import { isChoiceType, LONGEST_FILTER_TEXT, type ReportFilterSpec } from './filter-spec';
import { OptionPicker } from './option-picker';
import { LEAST_WIDTH } from './row-layout';
import { useTypedText } from './use-typed-text';

interface FilterControlProps {
  spec: ReportFilterSpec;
  filters: FilterState;
  width: number | string;
  autoFocus?: boolean;
}

/** The control of one filter, of the kind that its type calls for. */
export function FilterControl({ spec, filters, width, autoFocus }: FilterControlProps) {
  const { t } = useTranslation('reports');
  const list = optionListOf(spec, filters.lists);
  const Control = controlFor(spec);
  return (
    <Tooltip title={list.failed && tr(t, 'text', 'The list could not be loaded.')} describeChild>
      <Box sx={{ width, minWidth: LEAST_WIDTH }}>
        <Control
          spec={spec}
          label={filterLabel(t, spec)}
          value={filters.values[spec.key]}
          list={list}
          onChange={(value) => filters.onChange({ [spec.key]: value })}
          autoFocus={autoFocus}
        />
      </Box>
    </Tooltip>
  );
}

function controlFor({ type, month, multiple }: ReportFilterSpec) {
  if (type === 'checkbox') return TickBox;
  if (type === 'text') return TextBox;
  if (type === 'date') return month ? MonthBox : DayBox;
  return multiple || isChoiceType(type) || type === 'paymentType' ? ChoiceSelect : OptionPicker;
}

function TickBox({ label, value, onChange }: ControlProps) {
  const box = <Checkbox checked={Boolean(value)} onChange={(_event, checked) => onChange(checked)} />;
  return <FormControlLabel control={box} label={label} slotProps={{ typography: { variant: 'body2' } }} />;
}

function useTextBox({ value = '', onChange }: ControlProps) {
  const [text, type] = useTypedText(String(value));
  return {
    fullWidth: true,
    value: text,
    onChange({ target }: { target: { value: string } }) {
      type(target.value);
      onChange(target.value.trim() ? target.value : undefined);
    },
  };
}

function TextBox(props: ControlProps) {
  const { label, spec } = props;
  const htmlInput = { ...CODE_FIELD, 'aria-label': label, maxLength: spec.maxLength ?? LONGEST_FILTER_TEXT };
  return <TextField {...useTextBox(props)} type="search" placeholder={label} slotProps={{ htmlInput }} />;
}

function MonthBox(props: ControlProps) {
  const slotProps = { htmlInput: { max: '9999-12' }, inputLabel: { shrink: true } };
  return <TextField {...useTextBox(props)} type="month" label={props.label} slotProps={slotProps} />;
}

function DayBox({ label, value = '', onChange }: ControlProps) {
  return (
    <AppDateInput
      clearable
      fullWidth
      label={label}
      value={String(value)}
      onChange={(day) => onChange(day || undefined)}
    />
  );
}
