import type { SxProps, Theme } from '@mui/material/styles';
import { darkColors, FORCED_COLORS, lightColors } from '@renderer/theme/tokens';

/** Money that comes in, money that goes out, and a figure that no longer matters. */
export type AmountTone = 'receive' | 'pay' | 'idle';

/** Bold, coloured cells by class name. Plain text cells scroll more smoothly than rendered ones. */
export const toneClass = (tone: AmountTone): string => `amount-${tone}`;

/** Often the colour alone tells who owes whom. It must be seen on the system's background, which is dark or light. */
const keptInHighContrast = (role: 'success' | 'error') => ({
  [FORCED_COLORS]: {
    forcedColorAdjust: 'none',
    color: `light-dark(${lightColors[role].main}, ${darkColors[role].main})`,
    colorScheme: 'light dark',
  },
});

export const AMOUNT_TONES_SX: SxProps<Theme> = {
  [`& .${toneClass('receive')}`]: {
    fontWeight: 'fontWeightBold',
    color: 'tokens.positive',
    ...keptInHighContrast('success'),
  },
  [`& .${toneClass('pay')}`]: {
    fontWeight: 'fontWeightBold',
    color: 'tokens.negative',
    ...keptInHighContrast('error'),
  },
  [`& .${toneClass('idle')}`]: { color: 'text.secondary' },
};
