import Button from '@mui/material/Button';
import type { ReactNode } from 'react';

/** A button that belongs to the switch above it. */
export function RowButton(button: { disabled?: boolean; onClick: () => void; children: ReactNode }) {
  return <Button {...button} size="small" sx={{ marginInlineStart: 2, mb: 0.5 }} />;
}
