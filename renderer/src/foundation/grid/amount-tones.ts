import type { SxProps, Theme } from '@mui/material/styles';

/** Money that comes in, and money that goes out. */
export type AmountTone = 'receive' | 'pay';

/** Makes the cells of a column bold and gives them the colour of the tone; drawing text alone, they scroll smoothly. */
export const toneClass = (tone: AmountTone): string => `amount-${tone}`;

export const AMOUNT_TONES_SX: SxProps<Theme> = {
  [`& .${toneClass('receive')}`]: { fontWeight: 'fontWeightBold', color: 'tokens.positive' },
  [`& .${toneClass('pay')}`]: { fontWeight: 'fontWeightBold', color: 'tokens.negative' },
};
