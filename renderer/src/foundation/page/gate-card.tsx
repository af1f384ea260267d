import Box, { type BoxProps } from '@mui/material/Box';
import type { PaperProps } from '@mui/material/Paper';
import Paper from '@mui/material/Paper';
import { heights, radiusSx, sp, space } from '@renderer/theme/tokens';
import type { MenuType } from '@shared/ipc/menu-type';
import type { ElementType, ReactNode } from 'react';
import { useClaimTitleBar } from './title-bar-claims';

/** A fixed gate covers the application frame; the title strip is drawn one level higher. */
export const GATE_Z_INDEX = 20000;

interface GateCardProps {
  maxWidth?: number;
  fixed?: boolean;
  /** The application menu; the help menu by default. */
  menu?: MenuType;
  /** For the area behind the card, such as drawing it as a form. */
  rootProps?: BoxProps & { component?: ElementType };
  cardProps?: PaperProps;
  children: ReactNode;
}

/** The card of the full-window screens before the application frame. */
export function GateCard({ maxWidth = 420, fixed = false, menu, rootProps, cardProps, children }: GateCardProps) {
  useClaimTitleBar('strip', 'canvas', true, menu);
  return (
    <Box
      {...rootProps}
      sx={{
        display: 'flex',
        alignItems: 'center',
        justifyContent: 'center',
        bgcolor: 'background.default',
        px: sp.md,
        pb: sp.md,
        pt: `${heights.shell + space.md}px`,
        ...(fixed ? { position: 'fixed', inset: 0, zIndex: GATE_Z_INDEX, overflow: 'auto' } : { minHeight: '100vh' }),
      }}
    >
      <Paper
        variant="outlined"
        {...cardProps}
        sx={{ width: '100%', maxWidth, p: sp.xl, my: 'auto', borderRadius: radiusSx.dialog }}
      >
        {children}
      </Paper>
    </Box>
  );
}
