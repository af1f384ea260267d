import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import type { ReactNode } from 'react';
import { radiusSx } from '../theme/tokens';

export const LONG_NAME =
  'Muhammad Abdul Rehman & Sons Wholesale Traders, Importers and General Order Suppliers (Private) Limited, Shah Alam Market, Lahore';

/** A titled sample of the gallery. */
export function Specimen({ title, children }: { title: string; children: ReactNode }) {
  return (
    <Box component="section" aria-label={title}>
      <Typography variant="sectionTitle" component="h2" sx={{ mb: 1 }}>
        {title}
      </Typography>
      {children}
    </Box>
  );
}

/** Controls side by side. */
export function Row({ children }: { children: ReactNode }) {
  return <Box sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'center', gap: 2 }}>{children}</Box>;
}

/** A place of a fixed height, for the screens that fill theirs. */
export function Stage({ height, children }: { height: number; children: ReactNode }) {
  return (
    <Box
      sx={{
        display: 'flex',
        flexDirection: 'column',
        height,
        overflow: 'hidden',
        border: 1,
        borderColor: 'divider',
        borderRadius: radiusSx.surface,
        bgcolor: 'background.default',
      }}
    >
      {children}
    </Box>
  );
}
