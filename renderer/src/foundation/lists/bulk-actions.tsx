/*
 * Gives a list its bar of actions for ticked rows and the dialog that tells afterwards what became
 * of them. The bar is a size container, and the buttons in it drop their names by its width, not
 * by that of the window. The dialog takes a finished outcome and splits it into what was done and
 * what was refused, with a reason for each refusal. Neither keeps the selection: clearing and
 * closing are left to the callbacks.
 */
import Close from '@mui/icons-material/Close';
import Alert from '@mui/material/Alert';
import Box from '@mui/material/Box';
import Button, { type ButtonProps } from '@mui/material/Button';
import List from '@mui/material/List';
import ListItem from '@mui/material/ListItem';
import ListItemText from '@mui/material/ListItemText';
import Stack from '@mui/material/Stack';
import { Modal } from '@renderer/foundation/forms/dialogs';
import { formatCount } from '@renderer/foundation/page/page-header';
import { useLast } from '@renderer/foundation/state/use-last';
import { heights, sp } from '@renderer/theme/tokens';
import type { ReactNode } from 'react';
import type { BulkOutcome } from './run-per-row';

/** Where a bar of all buttons has no room for their names. */
const NARROW = '@container (max-width: 700px)';

/**
 * Only these three button properties can be passed, so a caller cannot replace the size or the
 * narrow styling.
 */
interface BulkButtonProps extends Pick<ButtonProps, 'color' | 'disabled' | 'onClick'> {
  label: string;
  icon: ReactNode;
}

export function BulkButton({ label, icon, ...button }: BulkButtonProps) {
  // In a bar of 700px or less the name is not displayed, and hidden text names nothing for a
  // screen reader; `aria-label` and the tooltip still carry it. Outside a size container the query
  // never matches, and the name stays.
  return (
    <Button
      size="small"
      aria-label={label}
      title={label}
      startIcon={icon}
      sx={{ flexShrink: 0, [NARROW]: { minWidth: 0, px: 0.75, '& .MuiButton-startIcon': { m: 0 } } }}
      {...button}
    >
      <Box component="span" sx={{ [NARROW]: { display: 'none' } }}>
        {label}
      </Box>
    </Button>
  );
}

interface BulkActionBarProps {
  /**
   * Shown as given, zero too: the bar does not hide itself, so whoever draws it decides when.
   */
  count: number;
  onClear: () => void;
  /** The buttons that act on the selected rows. */
  children?: ReactNode;
}

/**
 * For a grid's `summary`, whose place it takes while rows are ticked: anywhere above the rows it would move them, and the
 * second tick would hit another one.
 */
export function BulkActionBar({ count, onClear, children }: BulkActionBarProps) {
  // `containerType` is what the buttons' container query measures. Without it they would keep
  // their names however narrow the bar is.
  return (
    <Box
      role="toolbar"
      aria-label="Bulk actions"
      sx={{
        containerType: 'inline-size',
        display: 'flex',
        alignItems: 'center',
        gap: 0.5,
        px: sp.sm,
        height: heights.pager,
        bgcolor: 'primary.50',
      }}
    >
      <Box component="span" sx={{ fontWeight: 'fontWeightBold', marginInlineEnd: 0.5 }}>
        {formatCount(count)} selected
      </Box>
      {children}
      <Box sx={{ flex: 1 }} />
      <BulkButton label="Clear selection" icon={<Close />} onClick={onClear} />
    </Box>
  );
}

export interface BulkResult {
  /**
   * Heading of the dialog.
   */
  title: string;
  /** A past participle: "deleted". */
  verb: string;
  /**
   * Either list may be empty, and its alert is then left out. The `id` of each refused row serves
   * as a React key, so it must be unique among them.
   */
  outcome: BulkOutcome;
}

interface BulkResultDialogProps {
  result: BulkResult | null | undefined;
  onClose: () => void;
}

export function BulkResultDialog({ result, onClose }: BulkResultDialogProps) {
  // The text comes from here, but `open` follows `result` itself. If both hung on `result`,
  // clearing it would remove the dialog at once instead of closing it.
  const shown = useLast(result);
  if (!shown) return null;
  // The verb has to fit two sentences: with "deleted", 3 done and 2 refused read "3 deleted." and
  // "2 could not be deleted:".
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
