import {
  isAllowedNumericText,
  type NumericFilterSpec,
  NumericFilters,
} from '@renderer/foundation/forms/numeric-filters';
import { toNum } from '@shared/format/lenient-numbers';
import { useState } from 'react';
import { fourPlaces, roundAmount } from '../../amounts/rounding';

interface NumberInputProps {
  cell: string;
  label: string;
  value: number | null | undefined;
  filter?: NumericFilterSpec;
  /** Null when the input was emptied. */
  onChange: (value: number | null) => void;
}

/** A worked-out price may have no end of decimals. The line keeps them, so that its amount stays what it was. */
const shortened = (value: number) => (roundAmount(value) === value ? value : fourPlaces(value));

/** A number of a line. While it has the focus it shows what was typed, such as "12." or nothing. */
export function NumberInput({ cell, label, value, filter = NumericFilters.amount(), onChange }: NumberInputProps) {
  const [typed, setTyped] = useState<string | null>(null);
  const isAsTyped = typed !== null && [toNum(typed), roundAmount(toNum(typed))].includes(toNum(value));
  const shown = isAsTyped ? typed : String(value ? shortened(value) : (value ?? ''));
  // A saved value may have more decimals than can be typed; it can still be edited, as long as it gains none.
  const digitsAfterDecimal = Math.max(filter.digitsAfterDecimal, shown.split('.')[1]?.length ?? 0);
  return (
    <input
      data-cell={cell}
      aria-label={label}
      inputMode="decimal"
      autoComplete="off"
      value={shown}
      onFocus={({ target }) => target.select()}
      onBlur={() => setTyped(null)}
      onChange={({ target: { value: text } }) => {
        if (!isAllowedNumericText(text, { ...filter, digitsAfterDecimal })) return;
        setTyped(text);
        onChange(text === '' ? null : toNum(text));
      }}
    />
  );
}
