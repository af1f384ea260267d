import Box from '@mui/material/Box';
import type { ReactNode, Ref } from 'react';

interface PreviewScrollerProps {
  label: string;
  /** In pixels; less where its place has less. */
  height: number;
  ref?: Ref<HTMLDivElement>;
  children: ReactNode;
}

const SCROLLER_SX = {
  maxHeight: '100%',
  width: '100%',
  overflow: 'auto',
  scrollbarGutter: 'stable',
  containerType: 'inline-size',
  py: 1.5,
  bgcolor: 'background.default',
  // The panel around it would cut off a ring that stands outside.
  outlineOffset: -2,
} as const;

/** The scrolling area around a page or a receipt. It takes the focus, so that the arrow keys can move it. */
export function PreviewScroller({ label, height, ref, children }: PreviewScrollerProps) {
  return (
    <Box ref={ref} role="region" aria-label={label} tabIndex={0} dir="ltr" sx={{ ...SCROLLER_SX, height }}>
      {children}
    </Box>
  );
}
