import Box from '@mui/material/Box';
import { formatCurrency } from '@shared/format/currency';
import { partyBalanceView } from './balance';

/** What a party, or several, owe or are owed: the colour tells which, not a sign. */
export function Balance({ amount }: { amount: number }) {
  const { unsigned, tone } = partyBalanceView(amount);
  return (
    <Box
      component="span"
      sx={{ fontWeight: 'fontWeightBold', color: tone === 'pay' ? 'tokens.negative' : 'tokens.positive' }}
    >
      {formatCurrency(unsigned)}
    </Box>
  );
}
