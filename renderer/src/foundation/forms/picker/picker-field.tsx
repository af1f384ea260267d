/*
 * Draws the text field of a picker, with an arrow button that opens or closes the list and, where
 * something can be cleared, a cross. The state lives in the picker; this component only passes its
 * input props on and keeps the focus in the field while its buttons are pressed.
 */
import ArrowDropDown from '@mui/icons-material/ArrowDropDown';
import Close from '@mui/icons-material/Close';
import IconButton from '@mui/material/IconButton';
import TextField, { type TextFieldProps } from '@mui/material/TextField';
import type { MouseEvent, ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { atMost } from '../at-most';
import type { Picker } from './use-picker';

type PickerFieldProps = Omit<TextFieldProps, 'value' | 'onChange'> & {
  /**
   * None of these four members mentions the row type, so a picker of any rows fits here.
   */
  picker: Pick<Picker<unknown>, 'field' | 'inputProps' | 'toggle' | 'reset'>;
  /** Absent while nothing is chosen. */
  onClear?: () => void;
  maxLength?: number;
  /** The element that says what is wrong with it. */
  noteId?: string;
};

/** The outlined text field of a picker. */
export function PickerField({ picker, onClear, maxLength, noteId, ...field }: PickerFieldProps) {
  const { t } = useTranslation();
  const { value, onChange, ...inputProps } = picker.inputProps;
  const htmlInput = { ...inputProps, 'aria-describedby': noteId };
  const focusField = (event: MouseEvent) => {
    // Otherwise the press would move the focus to the button, and the field's blur would count as
    // leaving it and reset the picker.
    event.preventDefault();
    picker.field.current?.focus();
  };
  const button = (label: string, icon: ReactNode, onClick: () => void) => (
    <IconButton
      aria-label={label}
      tabIndex={-1}
      disabled={field.disabled}
      onMouseDown={focusField}
      onClick={onClick}
      sx={{ p: 0, minWidth: 24, minHeight: 24 }}
    >
      {icon}
    </IconButton>
  );
  const clear = () => {
    // Drops the typed draft and closes the list; without it the draft would still be shown after
    // the value is cleared.
    picker.reset();
    onClear?.();
  };
  const endAdornment = (
    <>
      {onClear && !field.disabled && button(t('actions.clear'), <Close sx={{ fontSize: 16 }} />, clear)}
      {button(t('actions.select'), <ArrowDropDown />, picker.toggle)}
    </>
  );
  return (
    <TextField
      fullWidth
      {...field}
      value={value}
      onChange={onChange}
      {...atMost(maxLength, { htmlInput, input: { endAdornment, style: { paddingInlineEnd: 6 } } })}
    />
  );
}
