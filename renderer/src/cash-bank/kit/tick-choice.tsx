import Checkbox from '@mui/material/Checkbox';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { fieldWidth } from '@renderer/theme/tokens';
import { useCashTexts } from '../cash-texts';
import type { Option } from './fields';

interface TickChoiceProps<Value> {
  label: string;
  /** What the field reads while nothing is ticked. */
  none: string;
  options: readonly Option<Value>[];
  value: readonly Value[];
  onChange: (value: Value[]) => void;
  width?: number | string;
}

/** Any number of the options, each with a tick box. */
export function TickChoice<Value extends string | number>(props: TickChoiceProps<Value>) {
  const { label, none, options, value, onChange, width = fieldWidth.lg } = props;
  const chosen = options.filter((option) => value.includes(option.value)).map(({ label }) => label);
  return (
    <TextField
      select
      label={label}
      value={value}
      onChange={({ target }) => onChange(target.value as unknown as Value[])}
      sx={{ width }}
      slotProps={{
        select: { multiple: true, displayEmpty: true, renderValue: () => chosen.join(', ') || none },
        inputLabel: { shrink: true },
      }}
    >
      {options.map((option) => (
        <MenuItem key={option.value} value={option.value}>
          <Checkbox checked={value.includes(option.value)} tabIndex={-1} sx={{ p: 0, marginInlineEnd: 1 }} />
          {option.label}
        </MenuItem>
      ))}
    </TextField>
  );
}

export function TypeFilter<Value extends string | number>(
  choice: Pick<TickChoiceProps<Value>, 'options' | 'value' | 'onChange'>,
) {
  const t = useCashTexts();
  return <TickChoice label={t('entry.type')} none={t('entry.allTypes')} {...choice} />;
}

/** Each label once, as it first occurs. A chosen one stays when its last row is gone, so that it can be unticked. */
export const labelOptions = (labels: readonly string[], chosen: readonly string[]): Option<string>[] =>
  [...new Set([...labels, ...chosen])].map((label) => ({ value: label, label }));
