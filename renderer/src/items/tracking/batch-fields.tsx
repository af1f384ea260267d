import TableCell from '@mui/material/TableCell';
import TextField from '@mui/material/TextField';
import { atMost } from '@renderer/foundation/forms/at-most';
import {
  AmountTextField,
  type AmountTextFieldProps,
  QuantityTextField,
} from '@renderer/foundation/forms/numeric-fields';
import { CODE_FIELD } from '@renderer/foundation/input/scans/hear-keys';
import { fieldWidth } from '@renderer/theme/tokens';
import type { TrackingConfig } from '@shared/items/tracking';
import type { BatchValues } from '@shared/items/tracking-schemas';
import { type BatchDraft, batchFieldText, isDateField, shownFields } from './batch-values';
import { datePlaceholder } from './tracking-dates';

/** Lets all six values and a quantity share one line in a narrow window. */
const DENSE_WIDTH = 72;
const SIZE_MAX_LENGTH = 100;
const VALUE_MAX_LENGTH = 30;
const CODES: readonly (keyof BatchValues)[] = ['batchNumber', 'modelNumber'];

interface BatchFieldInputsProps {
  cfg: TrackingConfig;
  draft: BatchDraft;
  onChange: (draft: BatchDraft) => void;
  dense?: boolean;
  autoFocus?: boolean;
}

/** One input for each batch value that the company uses, to stand in a row. */
export function BatchFieldInputs({ cfg, draft, onChange, dense = false, autoFocus = false }: BatchFieldInputsProps) {
  return shownFields(cfg).map((shown, place) => {
    const { field } = shown;
    const take = (text: string) => onChange({ ...draft, [field]: text });
    const look = {
      autoFocus: autoFocus && place === 0,
      label: shown.name,
      value: draft[field],
      sx: { flex: `1 1 ${dense ? DENSE_WIDTH : fieldWidth.sm}px` },
    };
    if (field === 'mrp') return <AmountTextField key={field} {...look} onChange={take} />;
    return (
      <TextField
        key={field}
        {...look}
        {...(CODES.includes(field) && CODE_FIELD)}
        placeholder={isDateField(shown) ? datePlaceholder(shown.monthYear) : undefined}
        onChange={({ target }) => take(target.value)}
        {...atMost(field === 'size' ? SIZE_MAX_LENGTH : VALUE_MAX_LENGTH)}
      />
    );
  });
}

export const batchCells = (cfg: TrackingConfig, batch: BatchValues) =>
  shownFields(cfg).map((shown) => <TableCell key={shown.field}>{batchFieldText(batch, shown)}</TableCell>);

type BatchQuantityFieldProps = Pick<
  AmountTextFieldProps,
  'label' | 'placeholder' | 'value' | 'onChange' | 'decimalPlaces' | 'inputRef' | 'error' | 'helperText'
> & {
  /** The name of a field without a label. */
  ariaLabel?: string;
};

export function BatchQuantityField({ ariaLabel, ...field }: BatchQuantityFieldProps) {
  return (
    <QuantityTextField
      {...field}
      slotProps={{
        htmlInput: { 'aria-label': ariaLabel },
        inputLabel: field.placeholder ? { shrink: true } : undefined,
      }}
      sx={{ flex: 'none', width: ariaLabel ? fieldWidth.xs : fieldWidth.xs + 16 }}
    />
  );
}
