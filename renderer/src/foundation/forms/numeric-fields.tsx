import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { numberInput } from './number-input';
import { type NumericFilterSpec, NumericFilters } from './numeric-filters';

type FieldProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  /** As typed; it may be a number only half. */
  value: string;
  onChange: (text: string) => void;
};

/** A text field that ignores every key after which it would hold no number of its shape. */
export function NumericTextField({
  filter,
  value,
  onChange,
  slotProps,
  ...field
}: FieldProps & { filter: NumericFilterSpec }) {
  const htmlInput = { ...numberInput({ value, filter, onChange }), ...slotProps?.htmlInput };
  return <TextField {...field} slotProps={{ ...slotProps, htmlInput }} />;
}

export interface AmountTextFieldProps extends Omit<FieldProps, 'color'> {
  decimalPlaces?: number;
  allowNegative?: boolean;
}

export function AmountTextField({ decimalPlaces, allowNegative, ...field }: AmountTextFieldProps) {
  return <NumericTextField {...field} filter={NumericFilters.amount(decimalPlaces, allowNegative)} />;
}

export function QuantityTextField({ decimalPlaces, allowNegative, ...field }: AmountTextFieldProps) {
  return <NumericTextField {...field} filter={NumericFilters.quantity(decimalPlaces, allowNegative)} />;
}

export function PercentageTextField(field: FieldProps) {
  return <NumericTextField {...field} filter={NumericFilters.percentage()} />;
}
