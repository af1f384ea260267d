import { numberInput } from '@renderer/foundation/forms/number-input';
import { type NumericFilterSpec, NumericFilters } from '@renderer/foundation/forms/numeric-filters';
import { toNum } from '@shared/format/lenient-numbers';
import { roundOffToDecimal } from '@shared/format/my-double';
import { type FocusEvent, useState } from 'react';
import { roundAmount } from '../../amounts/rounding';

interface NumberInputProps {
  cell: string;
  label: string;
  value: number | null | undefined;
  filter?: NumericFilterSpec;
  /** Null when the input was emptied. */
  onChange: (value: number | null) => void;
}

/** A worked-out price may have no end of decimals. The line keeps them, so that its amount stays what it was. */
const shortened = (value: number, places: number) => roundOffToDecimal(value, Math.max(places, 4));

/** A number of a line. While it has the focus it shows what was typed, such as "12." or nothing. */
export function NumberInput({ cell, label, value, filter = NumericFilters.amount(), onChange }: NumberInputProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const isAsTyped = typed !== null && [toNum(typed), roundAmount(toNum(typed))].includes(toNum(value));
  const input = numberInput({
    value: isAsTyped ? typed : String(value ? shortened(value, filter.digitsAfterDecimal) : (value ?? '')),
    filter,
    onChange(text) {
      setTyped(text);
      onChange(text === '' ? null : toNum(text));
    },
  });
  const onBlur = (event: FocusEvent<HTMLInputElement>) => {
    input.onBlur(event);
    setTyped(null);
  };
  return <input {...input} data-cell={cell} aria-label={label} onBlur={onBlur} />;
}
