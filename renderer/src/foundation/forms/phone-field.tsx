import TextField, { type TextFieldProps } from '@mui/material/TextField';
import { useWrongEntry } from '@renderer/foundation/state/wrong-entries';
import { acceptPhoneInput, typedPhone } from '@shared/parties/contact-texts';
import { useCallback, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';

type PhoneFieldProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  value: string;
  onChange: (phone: string) => void;
};

/**
 * A field for a phone number. It takes every key: without the stroke between them, two numbers would become one. What is
 * no number is marked and holds the save.
 */
export function PhoneField({ value, onChange, error, helperText, ...field }: PhoneFieldProps) {
  const { t } = useTranslation();
  const input = useRef<HTMLInputElement>(null);
  // One that was stored earlier may be written in any way.
  const [isTyped, setTyped] = useState(false);
  const isWrong = isTyped && !acceptPhoneInput(value.trim());
  useWrongEntry(
    isWrong,
    useCallback(() => input.current?.focus(), []),
  );
  return (
    <TextField
      {...field}
      inputRef={input}
      value={value}
      error={isWrong || error}
      helperText={isWrong ? t('errors.invalidPhone') : helperText}
      onChange={({ target, nativeEvent }) => {
        setTyped(true);
        // An input method writes a figure once more when it is changed before its end.
        onChange((nativeEvent as InputEvent).isComposing ? target.value : typedPhone(target.value));
      }}
      onCompositionEnd={({ target }) => onChange(typedPhone((target as HTMLInputElement).value))}
    />
  );
}
