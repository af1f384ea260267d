import Box from '@mui/material/Box';
import { formatCurrency } from '@shared/format/currency';
import { partyBalanceView } from './balance';

/** A balance without a sign; its colour shows who owes whom. */
export function Balance({ amount }: { amount: number | null }) {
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
