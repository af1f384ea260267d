import Box from '@mui/material/Box';
import Typography from '@mui/material/Typography';
import { sp } from '@renderer/theme/tokens';
import type { ReactNode } from 'react';

interface SettingGroupProps {
  id?: string;
  title?: string;
  help?: string;
  children: ReactNode;
}

export function SettingGroup({ id, title, help, children }: SettingGroupProps) {
  return (
    <Box component="section" id={id} sx={{ mb: sp.md }}>
      {title && (
        <Typography
          variant="caption"
          component="h3"
          color="textSecondary"
          sx={{ fontWeight: 'fontWeightBold', py: sp.xs }}
        >
          {title}
        </Typography>
      )}
      {help && <SettingNote>{help}</SettingNote>}
      {children}
    </Box>
  );
}

export function SettingNote({ children }: { children: ReactNode }) {
  return (
    <Typography variant="caption" component="p" color="textSecondary" sx={{ mb: sp.xs }}>
      {children}
    </Typography>
  );
}
