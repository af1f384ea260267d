import Popover, { type PopoverProps } from '@mui/material/Popover';

type DropPanelProps = Pick<PopoverProps, 'children' | 'keepMounted' | 'onClose'> & {
  /** The button under which it opens; nothing while it is closed. */
  anchor: HTMLElement | null;
  name: string;
};

export function DropPanel({ anchor, name, ...panel }: DropPanelProps) {
  return (
    <Popover
      {...panel}
      open={Boolean(anchor)}
      anchorEl={anchor}
      anchorOrigin={{ vertical: 'bottom', horizontal: 'left' }}
      slotProps={{ paper: { role: 'dialog', 'aria-label': name, sx: { mt: 0.5 } } }}
    />
  );
}
