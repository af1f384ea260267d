import type { TextFieldProps } from '@mui/material/TextField';
import { LimitedInput } from './limited-input';

/**
 * Spread into a text field, so that a text of more characters is marked and holds the save. Nothing is cut off. What
 * else the field's parts are given goes into `slotProps`.
 */
export const atMost = (maxLength: number | undefined, slotProps: TextFieldProps['slotProps'] = {}) => ({
  slots: { input: LimitedInput },
  slotProps: { ...slotProps, htmlInput: { ...slotProps.htmlInput, maxLength } },
});
