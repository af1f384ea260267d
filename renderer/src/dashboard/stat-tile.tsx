import ArrowDownward from '@mui/icons-material/ArrowDownward';
import ArrowUpward from '@mui/icons-material/ArrowUpward';
import Box from '@mui/material/Box';
import Paper from '@mui/material/Paper';
import Skeleton from '@mui/material/Skeleton';
import Typography from '@mui/material/Typography';
import { ScreenLink } from '@renderer/foundation/page/screen-link';
import { hoverLift, valueChange } from '@renderer/theme/motion';
import { type BlockProps, blockSx } from './block';
import { toneColor } from './figures/texts';
import type { DashboardTile } from './figures/tiles';
import { TileIcon } from './tile-icon';

const TILE_SX = {
  containerType: 'inline-size',
  color: 'inherit',
  textDecoration: 'none',
  py: 1.5,
  '&:focus-visible': { outline: '2px solid', outlineColor: 'tokens.focusRing', outlineOffset: 2 },
} as const;

const LINE_SX = {
  display: 'flex',
  flexWrap: 'wrap',
  alignItems: 'center',
  justifyContent: 'space-between',
  columnGap: 1,
} as const;

/** One figure, and the link to the screen that explains it for whoever may open that. */
export function StatTile({ tile, ...block }: BlockProps & { tile: DashboardTile }) {
  return (
    <Paper
      variant="outlined"
      {...(tile.href && { component: ScreenLink, to: tile.href })}
      sx={[blockSx(block), TILE_SX, Boolean(tile.href) && hoverLift]}
    >
      <Box sx={{ ...LINE_SX, flexWrap: 'nowrap', mb: 0.25 }}>
        <Typography variant="secondary" noWrap sx={{ fontWeight: 'fontWeightMedium' }}>
          {tile.label}
        </Typography>
        <TileIcon of={tile.key} />
      </Box>
      {block.waiting ? (
        <>
          <Skeleton animation={false} width="75%" height={28} />
          <Skeleton animation={false} width="40%" height={16} />
        </>
      ) : tile.lines ? (
        <Lines lines={tile.lines} />
      ) : (
        <Figure tile={tile} />
      )}
    </Paper>
  );
}

function Figure({ tile: { value, tone, count, growth } }: { tile: DashboardTile }) {
  const Arrow = growth?.up ? ArrowUpward : ArrowDownward;
  return (
    <>
      <Typography
        key={value}
        variant="kpi"
        component="div"
        noWrap
        title={value}
        sx={{ ...valueChange, fontSize: 'clamp(0.95rem, 11.5cqi, 1.25rem)', color: toneColor(tone) }}
      >
        {value}
      </Typography>
      <Box sx={{ ...LINE_SX, typography: 'caption', minHeight: 16, color: 'text.secondary' }}>
        <span>{count}</span>
        {growth && (
          <Box
            component="span"
            sx={{
              display: 'flex',
              alignItems: 'center',
              fontWeight: 'fontWeightBold',
              color: toneColor(growth.up ? 'receive' : 'pay'),
            }}
          >
            <Arrow fontSize="inherit" />
            {growth.text}
          </Box>
        )}
      </Box>
    </>
  );
}

function Lines({ lines }: Required<Pick<DashboardTile, 'lines'>>) {
  return lines.map(({ label, value, tone }) => (
    <Box key={label + value} sx={{ ...LINE_SX, ...valueChange, minHeight: 22 }}>
      <Typography variant="caption" color="textSecondary">
        {label}
      </Typography>
      <Typography variant="amount" sx={{ fontWeight: 'fontWeightBold', color: toneColor(tone) }}>
        {value}
      </Typography>
    </Box>
  ));
}
