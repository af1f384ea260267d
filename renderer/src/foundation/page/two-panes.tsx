import Box from '@mui/material/Box';
import type { ReactNode } from 'react';
import { FILL_COLUMN_SX } from './screens';

/** A list and, beside it, what is picked in it; one above the other, and scrolling, where the window is narrow. */
export function TwoPanes({ listWidth = 360, children }: { listWidth?: number | string; children: ReactNode }) {
  return (
    <Box
      sx={{
        ...FILL_COLUMN_SX,
        flexDirection: 'row',
        gap: 2,
        '& > :first-child': { flex: '0 1', flexBasis: listWidth },
        '& > :nth-child(2)': { flex: '1 0 400px' },
        '@media (max-width: 999.98px)': {
          flexDirection: 'column',
          overflow: 'hidden auto',
          '& > :first-child': { flex: '1 0 220px' },
          '& > :nth-child(2)': { flex: '1 0 300px' },
        },
      }}
    >
      {children}
    </Box>
  );
}
