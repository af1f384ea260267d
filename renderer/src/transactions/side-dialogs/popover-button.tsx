import Popover from '@mui/material/Popover';
import { ActionIcon } from '@renderer/foundation/page/action-icon';
import { type ReactNode, useState } from 'react';

interface PopoverButtonProps {
  label: string;
  icon: ReactNode;
  /** Marks the button with a dot. */
  filled: boolean;
  width?: number;
  children: ReactNode;
}

/** An icon of the action bar that opens its content above itself. */
export function PopoverButton({ label, icon, filled, width, children }: PopoverButtonProps) {
  const [anchor, setAnchor] = useState<HTMLElement | null>(null);
  return (
    <>
      <ActionIcon label={label} icon={icon} badge={filled} onClick={setAnchor} />
      <Popover
        open={anchor !== null}
        anchorEl={anchor}
        onClose={() => setAnchor(null)}
        anchorOrigin={{ vertical: -8, horizontal: 'left' }}
        transformOrigin={{ vertical: 'bottom', horizontal: 'left' }}
        slotProps={{ paper: { sx: { p: 2, width } } }}
      >
        {children}
      </Popover>
    </>
  );
}
