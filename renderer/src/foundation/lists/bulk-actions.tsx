import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import ListItemText from '@mui/material/ListItemText';
import Stack from '@mui/material/Stack';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { formatCount } from '@renderer/foundation/page/page-header';
import { useLast } from '@renderer/foundation/state/use-last';
import { radiusSx, sp } from '@renderer/theme/tokens';
import type { ReactNode } from 'react';
import type { BulkOutcome } from './run-per-row';

interface BulkActionBarProps {
  count: number;
  onClear: () => void;
  /** The buttons that act on the selected rows. */
  children?: ReactNode;
}

export function BulkActionBar({ count, onClear, children }: BulkActionBarProps) {
  if (count <= 0) return null;
  return (
    <Box
      role="toolbar"
      aria-label="Bulk actions"
      sx={{
        display: 'flex',
        flexWrap: 'wrap',
        alignItems: 'center',
        gap: 1,
        px: sp.sm,
        py: 1,
        bgcolor: 'primary.50',
        borderRadius: radiusSx.menu,
      }}
    >
      <Box component="span" sx={{ fontWeight: 'fontWeightBold' }}>
        {formatCount(count)} selected
      </Box>
      {children}
      <Box sx={{ flex: 1 }} />
      <Button size="small" onClick={onClear}>
        Clear selection
      </Button>
    </Box>
  );
}

export interface BulkResult {
  title: string;
  /** A past participle: "deleted". */
  verb: string;
  outcome: BulkOutcome;
}

interface BulkResultDialogProps {
  result: BulkResult | null | undefined;
  onClose: () => void;
}

export function BulkResultDialog({ result, onClose }: BulkResultDialogProps) {
  const shown = useLast(result);
  if (!shown) return null;
  const { title, verb, outcome } = shown;
  const { done, refused } = outcome;
  return (
    <Modal
      open={Boolean(result)}
      title={title}
      onClose={onClose}
      disableCloseButton
      cancelLabel={false}
      primaryAction={{ label: 'OK', onClick: onClose, autoFocus: true }}
    >
      <Stack sx={{ gap: 1 }}>
        {done.length > 0 && (
          <Alert severity="success">
            {formatCount(done.length)} {verb}.
          </Alert>
        )}
        {refused.length > 0 && (
          <Alert severity="warning">
            {formatCount(refused.length)} could not be {verb}:
            <List dense disablePadding>
              {refused.map(({ id, label, reason }) => (
                <ListItem key={id} disableGutters>
                  <ListItemText primary={label} secondary={reason} />
                </ListItem>
              ))}
            </List>
          </Alert>
        )}
      </Stack>
    </Modal>
  );
}
