import type { SxProps, Theme } from '@mui/material/styles';

/** Money that comes in, money that goes out, and a figure that no longer matters. */
export type AmountTone = 'receive' | 'pay' | 'idle';

/** Bold, coloured cells by class name. Plain text cells scroll more smoothly than rendered ones. */
export const toneClass = (tone: AmountTone): string => `amount-${tone}`;

export const AMOUNT_TONES_SX: SxProps<Theme> = {
  [`& .${toneClass('receive')}`]: { fontWeight: 'fontWeightBold', color: 'tokens.positive' },
  [`& .${toneClass('pay')}`]: { fontWeight: 'fontWeightBold', color: 'tokens.negative' },
  [`& .${toneClass('idle')}`]: { color: 'text.secondary' },
};
