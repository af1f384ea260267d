import Box from '@mui/material/Box';
import Checkbox from '@mui/material/Checkbox';
import MenuItem from '@mui/material/MenuItem';
import TextField from '@mui/material/TextField';
import { tr } from '@renderer/foundation/grid/report-texts';
import { useTranslation } from 'react-i18next';
import { optionText } from './active-filters';
import type { ControlProps } from './control-props';
import { findOption, type OptionValue, pickedValues, sameValue } from './filter-spec';

/** What a closed select of the filter row reads. */
export function SelectFace({ label, text }: { label: string; text: string }) {
  return (
    <span title={`${label}: ${text}`}>
      <Box component="span" sx={{ color: 'text.secondary' }}>
        {label}:
      </Box>{' '}
      {text}
    </span>
  );
}

/** A select of one value, or of several where the filter takes them. */
export function ChoiceSelect({ spec, label, value, list: { options, failed }, onChange }: ControlProps) {
  const { t } = useTranslation('reports');
  const { multiple } = spec;
  const all = tr(t, 'text', 'All');
  const picked = pickedValues(value);
  const face = picked.map((one) => optionText(t, spec, findOption(options, one))).join(', ') || all;

  /** In the order of the list, and with the type that each has there. */
  const offeredAmong = (values: readonly OptionValue[]) =>
    options.map((option) => option.value).filter((one) => values.some((other) => sameValue(one, other)));
  const shown = offeredAmong(picked);

  return (
    <TextField
      select
      fullWidth
      error={failed}
      value={multiple ? shown : (shown[0] ?? '')}
      onChange={({ target }) => {
        const next = offeredAmong([target.value].flat());
        onChange(multiple && next.length > 0 ? next : next[0]);
      }}
      slotProps={{
        select: {
          multiple,
          displayEmpty: true,
          renderValue: () => <SelectFace label={label} text={face} />,
          SelectDisplayProps: { 'aria-label': label, 'aria-labelledby': undefined },
        },
      }}
    >
      {!multiple && spec.default === undefined && <MenuItem value="">{all}</MenuItem>}
      {options.map((option) => (
        <MenuItem key={option.value} value={option.value}>
          {multiple && (
            <Checkbox checked={shown.includes(option.value)} tabIndex={-1} sx={{ p: 0, marginInlineEnd: 1 }} />
          )}
          {optionText(t, spec, option)}
        </MenuItem>
      ))}
    </TextField>
  );
}
