/*
 * Two inputs that let a text grow past its limit and show the problem beneath it. Both take
 * `maxLength` out of the props before these reach the element, since the browser's own attribute
 * would stop the typing there, and give it to `useTextLimit` together with a ref to the field.
 */
import FormHelperText from '@mui/material/FormHelperText';
import OutlinedInput, { type OutlinedInputProps } from '@mui/material/OutlinedInput';
import { useForkRef } from '@mui/material/utils';
import { type ComponentProps, useRef } from 'react';
import { useTextLimit } from './use-text-limit';

/** The input of a text field, whose `maxLength` marks a longer text in place of cutting it. */
export function LimitedInput({ inputProps, inputRef, error, onChange, ...input }: OutlinedInputProps) {
  const { maxLength, ...htmlInput } = inputProps ?? {};
  const field = useRef<HTMLInputElement>(null);
  const { problem, noteTyping } = useTextLimit({ ...input, maxLength }, field);
  return (
    <>
      <OutlinedInput
        {...input}
        inputProps={htmlInput}
        inputRef={useForkRef(field, inputRef)}
        error={Boolean(problem) || error}
        onChange={(event) => {
          noteTyping();
          onChange?.(event);
        }}
      />
      {problem && <FormHelperText error>{problem}</FormHelperText>}
    </>
  );
}

/** The same for the bare input of a table cell. */
export function LimitedCellInput({ maxLength, onChange, ...input }: ComponentProps<'input'>) {
  // The caller's ref arrives among the spread props, so the forked ref has to come after them and
  // serve both.
  const own = useRef<HTMLInputElement>(null);
  const { problem, noteTyping } = useTextLimit({ ...input, maxLength }, own);
  return (
    <>
      <input
        {...input}
        ref={useForkRef(own, input.ref)}
        aria-invalid={Boolean(problem) || input['aria-invalid']}
        title={problem || input.title}
        onChange={(event) => {
          // Typing is noted before the caller's handler can change the value.
          noteTyping();
          onChange?.(event);
        }}
      />
      {problem && <small className="below problem">{problem}</small>}
    </>
  );
}
