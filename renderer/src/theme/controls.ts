import type { Components, Theme } from '@mui/material/styles';
import type { ResolvedMode } from './tokens';

/** How the theme dresses each of the toolkit's controls. */
export function controls(_mode: ResolvedMode): Components<Omit<Theme, 'components'>> {
  return {
    MuiTextField: { defaultProps: { size: 'small' } },
  };
}
