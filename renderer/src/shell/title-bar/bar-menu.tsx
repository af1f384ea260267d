/*
 * A menu that is open as long as it has an anchor, so the caller opens it by setting one and must
 * set it to null in `onClose`.
 */
import Menu from '@mui/material/Menu';
import { useTheme } from '@mui/material/styles';
import { useCloseOnLeave } from '@renderer/foundation/page/leave-guards';
import type { ReactNode } from 'react';

const MIN_WIDTH = 220;

interface BarMenuProps {
  anchor: HTMLElement | null;
  onClose: () => void;
  children: ReactNode;
}

/** A menu under a button at the end of the title bar. */
export function BarMenu({ anchor, onClose, children }: BarMenuProps) {
  useCloseOnLeave(onClose);
  // The origins below name physical sides, so the end is worked out from the direction: left in a
  // right-to-left theme, right otherwise.
  const end = useTheme().direction === 'rtl' ? 'left' : 'right';
  return (
    <Menu
      open={anchor !== null}
      anchorEl={anchor}
      onClose={onClose}
      anchorOrigin={{ vertical: 'bottom', horizontal: end }}
      transformOrigin={{ vertical: 'top', horizontal: end }}
      slotProps={{ paper: { sx: { minWidth: MIN_WIDTH } } }}
    >
      {children}
    </Menu>
  );
}
