import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { heights } from '@renderer/theme/tokens';
import type { ReactNode } from 'react';

/** Names the category or unit that is picked; its button stands at the end. */
export function PaneHeading({ title, subtitle, children }: { title: string; subtitle: string; children?: ReactNode }) {
  return (
    <Box sx={{ display: 'flex', alignItems: 'center', gap: 2, minHeight: heights.bar, flexShrink: 0 }}>
      <Box sx={{ flex: 1, minWidth: 0 }}>
        <Typography variant="sectionTitle" component="h2" noWrap title={title}>
          {title}
        </Typography>
        <Typography variant="secondary" component="p" noWrap>
          {subtitle}
        </Typography>
      </Box>
      {children}
    </Box>
  );
}
