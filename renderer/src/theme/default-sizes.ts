import type { Theme } from '@mui/material/styles';

const FIELDS = ['MuiTextField', 'MuiSelect', 'MuiFormControl', 'MuiAutocomplete', 'MuiPickersTextField'] as const;
type Sized = (typeof FIELDS)[number] | 'MuiButton';

/**
 * The surrounding look with another default size for some controls, for a nested theme provider.
 * Made once for each theme: the toolkit works its styles out anew for every theme it has not seen.
 */
function withSize(size: 'small' | 'medium', controls: readonly Sized[]): (theme: Theme) => Theme {
  const made = new WeakMap<Theme, Theme>();
  return (theme) => {
    const known = made.get(theme);
    if (known) return known;
    const sized = controls.map((control) => {
      const own = theme.components?.[control];
      return [control, { ...own, defaultProps: { ...own?.defaultProps, size } }];
    });
    const result = { ...theme, components: { ...theme.components, ...Object.fromEntries(sized) } };
    made.set(theme, result);
    return result;
  };
}

export const mediumFields = withSize('medium', FIELDS);
export const smallFields = withSize('small', FIELDS);
/** Inside a page header every button is small. */
export const headerBarTheme = withSize('small', ['MuiButton']);
