import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { numberInput, selectAnew } from './number-input';
import { type NumericFilterSpec, NumericFilters, readNumber } from './numeric-filters';
import { useWrongNumber } from './use-wrong-number';

type FieldProps = Omit<TextFieldProps, 'value' | 'onChange' | 'ref'> & {
  /** A number's digits; it may be a number only half. */
  value: string;
  onChange: (figure: string, isWrong: boolean) => void;
  /** Another field was typed in since, and this one shows what comes of that. */
  follows?: boolean;
};

/** The reason lies over what follows, so that a key moves nothing and a row of figures has room for it. */
const PROBLEM_SX = {
  position: 'absolute',
  top: '100%',
  zIndex: 1,
  m: 0,
  px: 0.5,
  whiteSpace: 'nowrap',
  bgcolor: 'background.paper',
} as const;

/**
 * A field for a number. A text that cannot be taken stays in it and is marked, and no form around it is saved until it
 * is mended; meanwhile it counts as an empty field.
 */
export function NumericTextField({
  filter,
  value,
  follows,
  onChange,
  error,
  helperText,
  slotProps,
  ...field
}: FieldProps & { filter: NumericFilterSpec }) {
  const box = useRef<HTMLDivElement>(null);
  const [entry, setEntry] = useState<{ text: string; figure: string; problem?: string; given: string }>();
  const [isTyping, setTyping] = useState(false);
  // Another value comes from the program.
  if (entry && (follows || entry.figure !== value)) setEntry(undefined);
  const shown = entry?.text ?? value;
  const problem = useWrongNumber(
    shown,
    field.disabled ? undefined : entry?.problem,
    isTyping,
    useCallback(() => {
      setTyping(false);
      box.current?.querySelector('input')?.focus();
    }, []),
  );

  const type = (text: string) => {
    const given = entry?.given ?? value;
    const read = readNumber(text, filter, given);
    setEntry({ ...read, text, given });
    // What a scan has changed is put back also where nobody is typing.
    setTyping(box.current?.contains(document.activeElement) ?? false);
    onChange(read.figure, read.problem !== undefined);
  };
  const input = numberInput(shown, type, () => setTyping(false));
  useLayoutEffect(() => selectAnew(box.current?.querySelector('input')));
  return (
    <TextField
      {...field}
      ref={box}
      error={problem !== undefined || error}
      helperText={problem ?? helperText}
      slotProps={{
        ...slotProps,
        htmlInput: { ...input, ...slotProps?.htmlInput },
        formHelperText: problem === undefined || helperText ? undefined : { sx: PROBLEM_SX },
      }}
    />
  );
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
