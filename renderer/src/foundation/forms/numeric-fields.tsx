import TextField, { type TextFieldProps } from '@mui/material/TextField';

/** The shape of a number while it is typed. */
export interface NumericFilter {
  digitsBeforeDecimal: number;
  digitsAfterDecimal: number;
  allowNegative: boolean;
}

export function isAllowedNumericText(text: string, filter: NumericFilter): boolean {
  const { digitsBeforeDecimal, digitsAfterDecimal, allowNegative } = filter;
  const sign = allowNegative ? '[+-]?' : '';
  return new RegExp(`^${sign}\\d{0,${digitsBeforeDecimal}}(\\.\\d{0,${digitsAfterDecimal}})?$`).test(text);
}

type FieldProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  /** As typed; it may be a number only half. */
  value: string;
  onChange: (text: string) => void;
};

/** A text field that ignores every key after which it would hold no number of its shape. */
export function NumericTextField({ filter, onChange, slotProps, ...field }: FieldProps & { filter: NumericFilter }) {
  return (
    <TextField
      {...field}
      onChange={({ target }) => {
        if (isAllowedNumericText(target.value, filter)) onChange(target.value);
      }}
      slotProps={{ ...slotProps, htmlInput: { inputMode: 'decimal', ...slotProps?.htmlInput } }}
    />
  );
}

export interface AmountTextFieldProps extends Omit<FieldProps, 'color'> {
  decimalPlaces?: number;
  allowNegative?: boolean;
}

export function AmountTextField({ decimalPlaces = 2, allowNegative = false, ...field }: AmountTextFieldProps) {
  const filter = { digitsBeforeDecimal: 10, digitsAfterDecimal: decimalPlaces, allowNegative };
  return <NumericTextField {...field} filter={filter} />;
}
