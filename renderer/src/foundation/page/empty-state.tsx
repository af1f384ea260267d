import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import type { ReactNode } from 'react';

/** 2.5 times the root font size. */
const EMPTY_STATE_ICON_SIZE = '2.5rem';
const TEXT_MAX_WIDTH = 360;

export interface EmptyStateProps {
  icon?: ReactNode;
  title: string;
  description?: string;
  /** An element, such as a button. */
  action?: ReactNode;
  compact?: boolean;
}

/** What a page or a grid shows when there is nothing to show. */
export function EmptyState({ icon, title, description, action, compact = false }: EmptyStateProps) {
  return (
    <Stack
      role="status"
      aria-label={title}
      sx={{
        alignItems: 'center',
        justifyContent: 'center',
        textAlign: 'center',
        gap: 1,
        px: 2,
        py: compact ? 4 : 8,
        '& > .MuiSvgIcon-root': { fontSize: EMPTY_STATE_ICON_SIZE, color: 'text.disabled' },
      }}
    >
      {icon}
      <Typography variant="sectionTitle">{title}</Typography>
      {description && (
        <Typography variant="secondary" sx={{ maxWidth: TEXT_MAX_WIDTH }}>
          {description}
        </Typography>
      )}
      {action}
    </Stack>
  );
}
