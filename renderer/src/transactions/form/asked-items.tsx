/*
 * Lays out a question as a column: what it concerns, the names in bold on a line each (`pre-line`
 * keeps the joined breaks), the question, then the children; a long list scrolls at 40% of the
 * window height.
 */
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';
import { weight } from '@renderer/theme/tokens';
import type { ReactNode } from 'react';

interface AskedItemsProps {
  about: string;
  names: readonly string[];
  question: string;
  children?: ReactNode;
}

/** The message of a question about some items of the document. */
export const AskedItems = ({ about, names, question, children }: AskedItemsProps) => (
  <Stack sx={{ gap: 1 }}>
    <Typography>{about}</Typography>
    <Typography sx={{ fontWeight: weight.bold, whiteSpace: 'pre-line', maxHeight: '40vh', overflow: 'auto' }}>
      {names.join('\n')}
    </Typography>
    <Typography>{question}</Typography>
    {children}
  </Stack>
);
