import TextField from '@mui/material/TextField';
import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import { useCallback, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { typedTime } from './typed-time';

interface TimeFieldProps {
  label: string;
  /** "hh:mm" on a 24-hour clock, or the empty text. */
  value: string;
  onChange: (time: string) => void;
  /** Whether the field may be left empty. */
  clearable?: boolean;
}

/** A text that is no time stays in the field and is marked, and no form around it is saved until it is mended. */
export function TimeField({ label, value, onChange, clearable = false }: TimeFieldProps) {
  const { t } = useTranslation();
  const input = useRef<HTMLInputElement>(null);
  /** The text, and the time from before it. */
  const [typed, setTyped] = useState<{ text: string; before: string } | null>(null);
  const [isTyping, setTyping] = useState(false);
  const read = (text: string) => (clearable && text.trim() === '' ? '' : typedTime(text));
  const isWrong = typed !== null && read(typed.text) === undefined;
  useWrongEntry(
    isWrong,
    useCallback(() => {
      setTyping(false);
      input.current?.focus();
    }, []),
  );
  const type = (text: string) => {
    const before = typed?.before ?? value;
    setTyped({ text, before });
    setTyping(true);
    onChange(read(text) ?? before);
  };
  const leave = () => {
    setTyping(false);
    if (!isWrong) setTyped(null);
  };
  const isShownWrong = isWrong && !isTyping;
  return (
    <TextField
      label={label}
      inputRef={input}
      value={typed?.text ?? value}
      onChange={({ target }) => type(target.value)}
      onFocus={({ target }) => target.select()}
      onBlur={leave}
      error={isShownWrong}
      helperText={isShownWrong && t('errors.invalidTime')}
      placeholder="hh:mm"
      autoComplete="off"
    />
  );
}
