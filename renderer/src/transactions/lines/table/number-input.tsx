import { numberInput, selectAnew } from '@renderer/foundation/forms/number-input';
import { type NumericFilterSpec, NumericFilters, readNumber } from '@renderer/foundation/forms/numeric-filters';
import { useWrongNumber } from '@renderer/foundation/forms/use-wrong-number';
import { texts } from '@renderer/texts/texts';
import { toNum } from '@shared/format/lenient-numbers';
import { roundOffToDecimal } from '@shared/format/my-double';
import { useCallback, useLayoutEffect, useRef, useState } from 'react';
import { type TxnLineRow, withWrong } from '../../amounts/line-row';
import { roundAmount } from '../../amounts/rounding';

type WrongTexts = Pick<TxnLineRow, 'wrong'>;

interface NumberInputProps {
  row: WrongTexts;
  cell: string;
  label: string;
  value: number | null | undefined;
  required?: boolean;
  filter?: NumericFilterSpec;
  /** Null when the input was emptied. `wrong` is part of the line's change: a text that cannot be taken. */
  onChange: (value: number | null, wrong: WrongTexts) => void;
}

/** A worked-out price may have no end of decimals. The line keeps them, so that its amount stays what it was. */
const shortened = (value: number, places: number) => roundOffToDecimal(value, Math.max(places, 4));

/**
 * A number of a line. While it has the focus it shows what was typed, such as "12." or nothing. What cannot be taken
 * counts as nothing, and the line keeps it, for a long bill draws only the lines in sight.
 */
export function NumberInput({
  row,
  cell,
  label,
  value,
  required,
  filter = NumericFilters.amount(),
  onChange,
}: NumberInputProps) {
  const [typed, setTyped] = useState<{ text: string; value: number; given: string } | null>(null);
  const wrong = value ? undefined : row.wrong?.[cell];
  const isAsTyped = typed !== null && [typed.value, roundAmount(typed.value)].includes(toNum(value));
  const held = String(value ? shortened(value, filter.digitsAfterDecimal) : (value ?? ''));
  const shown = wrong ?? (isAsTyped ? typed.text : held);
  const type = (text: string) => {
    const given = typed?.given ?? held;
    const { figure, problem } = readNumber(text, filter, given);
    setTyped({ text, value: toNum(figure), given });
    onChange(figure === '' ? null : toNum(figure), withWrong(row, cell, problem && text));
  };
  const leave = () => setTyped(null);
  const field = useRef<HTMLInputElement>(null);
  useLayoutEffect(() => selectAnew(field.current));
  const problem = wrong && (readNumber(wrong, filter).problem ?? texts.t('errors.invalidValue'));
  return (
    <>
      <input
        {...numberInput(shown, type, leave)}
        ref={field}
        data-cell={cell}
        aria-label={label}
        required={required}
        aria-invalid={problem ? true : undefined}
        title={problem}
      />
      {problem && <Problem text={shown} problem={problem} isTyping={typed !== null} onShown={setTyped} />}
    </>
  );
}

interface ProblemProps {
  text: string;
  problem: string;
  isTyping: boolean;
  onShown: (typed: null) => void;
}

/** Says under a cell's text why it cannot be taken. Only a wrong cell has one, so that the others stay cheap to draw. */
function Problem({ text, problem, isTyping, onShown }: ProblemProps) {
  const note = useRef<HTMLElement>(null);
  const focus = useCallback(() => {
    onShown(null);
    note.current?.parentElement?.querySelector('input')?.focus();
  }, [onShown]);
  const shown = useWrongNumber(text, problem, isTyping, focus);
  return (
    <small ref={note} role="alert" hidden={!shown} className="below problem">
      {shown}
    </small>
  );
}
