import Box from '@mui/material/Box';
import Skeleton from '@mui/material/Skeleton';

interface RowSkeletonProps {
  count?: number;
  columns?: number;
}

/** Placeholder rows while a list loads. */
export function RowSkeleton({ count = 8, columns = 5 }: RowSkeletonProps) {
  return (
    <Box aria-hidden>
      {Array.from({ length: count }, (_, line) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the lines are all alike and never move
        <Box key={line} sx={{ display: 'flex', gap: 2, px: 2, py: 1, borderBottom: 1, borderColor: 'divider' }}>
          {Array.from({ length: columns }, (_, bar) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: neither do the bars
            <Skeleton key={bar} variant="text" height={18} sx={{ flex: bar === 0 ? 2 : 1, transform: 'none' }} />
          ))}
        </Box>
      ))}
    </Box>
  );
}
