import type { Components, Theme } from '@mui/material/styles';
import { type ModeColors, modeColors, type ResolvedMode } from '../tokens';
import { buttons } from './buttons';
import { dateFields } from './date-fields';
import { documentBaseline } from './document';
import { fields } from './fields';
import { surfaces } from './surfaces';
import { tables } from './tables';

export type Controls = Components<Omit<Theme, 'components'>>;

export interface Look {
  mode: ResolvedMode;
  colors: ModeColors;
}

/** The default settings and styles of the toolkit's controls. */
export function controls(mode: ResolvedMode): Controls {
  const look: Look = { mode, colors: modeColors(mode) };
  return {
    ...documentBaseline,
    ...buttons(look),
    ...fields(look),
    ...dateFields(look),
    ...surfaces(look),
    ...tables(look),
  };
}
