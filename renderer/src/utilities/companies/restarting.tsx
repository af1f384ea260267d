/*
 * Shows a spinner above a centred text; the status role announces the text to screen readers, from
 * which the spinner is hidden.
 */
import CircularProgress from '@mui/material/CircularProgress';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';

export function Restarting({ text }: { text: string }) {
  return (
    <Stack role="status" sx={{ alignItems: 'center', gap: 2, py: 3, textAlign: 'center' }}>
      <CircularProgress aria-hidden />
      <Typography>{text}</Typography>
    </Stack>
  );
}
