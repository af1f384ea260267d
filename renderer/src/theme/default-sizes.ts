import type { Theme } from '@mui/material/styles';

type Size = 'small' | 'medium';

const FIELDS = ['MuiTextField', 'MuiSelect', 'MuiFormControl', 'MuiAutocomplete', 'MuiPickersTextField'] as const;
type Sized = (typeof FIELDS)[number] | 'MuiButton';

/** The surrounding look with another default size for some controls; given to a nested theme provider. */
function withSize(theme: Theme, size: Size, controls: readonly Sized[]): Theme {
  const sized = controls.map((control) => {
    const own = theme.components?.[control];
    return [control, { ...own, defaultProps: { ...own?.defaultProps, size } }];
  });
  return { ...theme, components: { ...theme.components, ...Object.fromEntries(sized) } };
}

export const mediumFields = (theme: Theme): Theme => withSize(theme, 'medium', FIELDS);
export const smallFields = (theme: Theme): Theme => withSize(theme, 'small', FIELDS);
/** Inside a page header every button is small. */
export const headerBarTheme = (theme: Theme): Theme => withSize(theme, 'small', ['MuiButton']);
