/*
 * Provides the layout pieces in which gallery samples are shown. Specimen and Row only arrange
 * their children, and Stage gives them a bounded height with the overflow cut off. Frame goes
 * further: it renders a title bar with two empty boxes and hands those elements down through
 * ShellHeaderSlotContext, so that content below it can find its places in the bar. On the first
 * render both places are still null, and they arrive with the render that follows.
 */
import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { ShellHeaderSlotContext } from '@renderer/foundation/page/shell-header';
import { heights, radiusSx, TITLE_BAR_CLASS } from '@renderer/theme/tokens';
import { type ReactNode, useMemo, useState } from 'react';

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

/** Stands in for the application frame: a title bar with the two places for the page's header. */
export function Frame({ children }: { children: ReactNode }) {
  // The state setters serve as ref callbacks, so attaching an element causes a render that passes
  // it on. With plain refs the context would go on offering null.
  const [start, setStart] = useState<HTMLElement | null>(null);
  const [end, setEnd] = useState<HTMLElement | null>(null);
  // Keeps the same object until an element changes; a new one on each render would make every
  // consumer of the context render again.
  const slots = useMemo(() => ({ start, end }), [start, end]);
  return (
    <ShellHeaderSlotContext value={slots}>
      <Box sx={{ display: 'flex', flexDirection: 'column', height: '100%' }}>
        <Box
          className={TITLE_BAR_CLASS}
          sx={{
            display: 'flex',
            alignItems: 'center',
            justifyContent: 'space-between',
            gap: 1,
            px: 1,
            height: heights.shell,
            flexShrink: 0,
            bgcolor: 'background.paper',
            borderBottom: 1,
            borderColor: 'divider',
          }}
        >
          <Box ref={setStart} sx={{ height: '100%', minWidth: 0 }} />
          <Box ref={setEnd} sx={{ flexShrink: 0 }} />
        </Box>
        <Box sx={{ flex: 1, minHeight: 0 }}>{children}</Box>
      </Box>
    </ShellHeaderSlotContext>
  );
}
