import type { SxProps, Theme } from '@mui/material/styles';

/** Money that comes in, and money that goes out. */
export type AmountTone = 'receive' | 'pay';

/** Bold, coloured cells by class name. Plain text cells scroll more smoothly than rendered ones. */
export const toneClass = (tone: AmountTone): string => `amount-${tone}`;

export const AMOUNT_TONES_SX: SxProps<Theme> = {
  [`& .${toneClass('receive')}`]: { fontWeight: 'fontWeightBold', color: 'tokens.positive' },
  [`& .${toneClass('pay')}`]: { fontWeight: 'fontWeightBold', color: 'tokens.negative' },
};
