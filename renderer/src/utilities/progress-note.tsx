import LinearProgress from '@mui/material/LinearProgress';
import Stack from '@mui/material/Stack';
import Typography from '@mui/material/Typography';

/** The width of a utility that is one column of panels. */
export const UTILITY_PAGE_WIDTH = 880;

/** Says what the core is doing while the user waits for it. */
export function ProgressNote({ children }: { children: string }) {
  return (
    <Stack role="status" sx={{ gap: 1, mt: 2 }}>
      <LinearProgress />
      <Typography variant="body2" color="textSecondary">
        {children}
      </Typography>
    </Stack>
  );
}
