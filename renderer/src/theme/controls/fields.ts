import { radiusSx, rem, type, typeStyle } from '../tokens';
import type { Controls, Look } from './look';
import { floatingSurface } from './surfaces';

const LINE = 20;
/** A shrunk label reads 12 px on fields of either size, so the notch is as wide. */
const LABEL_NOTCH = { '& legend': { fontSize: rem(12) } };

/** The border of text and date fields, by the state of the field. */
export const fieldBorder = ({ colors }: Look, outline: string) => ({
  [`& .${outline}`]: { borderColor: colors.outline, ...LABEL_NOTCH },
  [`&:hover:not(.Mui-disabled, .Mui-focused, .Mui-error) .${outline}`]: { borderColor: colors.textSecondary },
  [`&.Mui-focused:not(.Mui-error) .${outline}`]: { borderColor: colors.primary.main, borderWidth: 2 },
  [`&.Mui-disabled .${outline}`]: { borderColor: colors.divider },
});

export const fields = (look: Look): Controls => ({
  MuiTextField: { defaultProps: { size: 'small', variant: 'outlined' } },
  MuiFormControl: { defaultProps: { size: 'small' } },
  MuiSelect: {
    defaultProps: { size: 'small' },
    styleOverrides: { select: { minHeight: LINE, lineHeight: `${LINE}px` } },
  },
  MuiInputBase: {
    styleOverrides: {
      root: {
        lineHeight: `${LINE}px`,
        variants: [{ props: { size: 'small' }, style: { fontSize: rem(13) } }],
      },
      input: {
        height: LINE,
        // The toolkit's faded placeholder is too pale to read.
        '&::placeholder': { color: look.colors.textSecondary, opacity: 1 },
        variants: [{ props: { multiline: true }, style: { height: 'auto' } }],
      },
    },
  },
  MuiOutlinedInput: {
    styleOverrides: {
      root: {
        borderRadius: radiusSx.control,
        ...fieldBorder(look, 'MuiOutlinedInput-notchedOutline'),
        '&.MuiInputBase-readOnly': { backgroundColor: look.colors.subtle },
        variants: [
          { props: { multiline: true }, style: { padding: '8px 12px' } },
          { props: { multiline: true, size: 'small' }, style: { padding: '6px 12px' } },
        ],
        '&.MuiInputBase-adornedStart': { paddingLeft: 12 },
        '&.MuiInputBase-adornedEnd:not(.MuiSelect-root)': { paddingRight: 12 },
      },
      input: {
        padding: '8px 12px',
        variants: [
          { props: { size: 'small' }, style: { padding: '6px 12px' } },
          { props: { multiline: true }, style: { padding: 0 } },
        ],
        '.MuiInputBase-adornedStart > &': { paddingLeft: 0 },
        '.MuiInputBase-adornedEnd:not(.MuiSelect-root) > &': { paddingRight: 0 },
      },
    },
  },
  MuiInputAdornment: {
    styleOverrides: {
      root: {
        // A press on a currency or a unit goes through to its field. Else what is typed next would go nowhere.
        pointerEvents: 'none',
        '& button': { pointerEvents: 'auto' },
        '& .MuiTypography-root': { fontSize: 'inherit' },
      },
    },
  },
  MuiInputLabel: {
    defaultProps: {
      // An empty field that loses the focus pulls its label back in, from under the mouse, and the click is lost.
      onMouseDown: (event) => event.preventDefault(),
    },
    styleOverrides: {
      root: {
        fontSize: rem(14),
        // Only a user's own field moves its label: over a text that the program fills in, it would lie for a moment.
        '&:not(.Mui-focused)': { transition: 'none' },
        variants: [
          { props: { size: 'small' }, style: { fontSize: rem(13) } },
          { props: { variant: 'outlined' }, style: { transform: 'translate(12px, 8px) scale(1)' } },
          { props: { variant: 'outlined', size: 'small' }, style: { transform: 'translate(12px, 7px) scale(1)' } },
          {
            props: { variant: 'outlined', shrink: true },
            style: { transform: `translate(14px, -9px) scale(${12 / 14})` },
          },
          {
            props: { variant: 'outlined', shrink: true, size: 'small' },
            style: { transform: `translate(14px, -9px) scale(${12 / 13})` },
          },
        ],
      },
    },
  },
  MuiFormLabel: {
    styleOverrides: { root: { fontSize: rem(14) }, asterisk: { color: look.colors.error.main } },
  },
  MuiFormHelperText: { styleOverrides: { root: { ...typeStyle(type.caption), marginTop: 4 } } },
  MuiAutocomplete: {
    defaultProps: { size: 'small' },
    styleOverrides: {
      root: {
        '& .MuiOutlinedInput-root': {
          paddingTop: 5,
          paddingBottom: 5,
          paddingLeft: 8,
          '& .MuiAutocomplete-input': { padding: '3px 4px' },
        },
        '& .MuiOutlinedInput-root.MuiInputBase-sizeSmall': {
          paddingTop: 3,
          paddingBottom: 3,
          paddingLeft: 6,
          '& .MuiAutocomplete-input': { padding: '3px 4px 3px 6px' },
        },
      },
      popupIndicator: { minWidth: 24, minHeight: 24 },
      clearIndicator: { minWidth: 24, minHeight: 24 },
      paper: floatingSurface(look, 'menu', radiusSx.menu),
      // The toolkit's own rules for the options stand in the list too, and would win over those of `option`.
      listbox: { '& .MuiAutocomplete-option': { minHeight: 32, fontSize: rem(13), lineHeight: `${LINE}px` } },
    },
  },
});
