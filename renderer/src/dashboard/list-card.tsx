import ArrowForward from '@mui/icons-material/ArrowForward';
import Box from '@mui/material/Box';
import Button from '@mui/material/Button';
import Paper from '@mui/material/Paper';
import Skeleton from '@mui/material/Skeleton';
import Typography from '@mui/material/Typography';
import { EmptyState } from '@renderer/foundation/page/empty-state';
import { ScreenLink } from '@renderer/foundation/page/screen-link';
import { fadeInSx, rowEnter, valueChange } from '@renderer/theme/motion';
import { MIRROR_IN_RTL_SX, radiusSx } from '@renderer/theme/tokens';
import { useTranslation } from 'react-i18next';
import { type BlockProps, blockSx } from './block';
import type { CardRow, DashboardCard } from './figures/cards';
import { toneColor } from './figures/texts';

const CARD_SX = {
  pt: 1.5,
  '& [role="status"]': fadeInSx,
  // The note of an empty card must not outweigh its title.
  '& [role="status"] > *': { typography: 'secondary' },
} as const;

const CARD_HEADER_SX = { display: 'flex', alignItems: 'center', gap: 1, mb: 1 } as const;

const ROW_SX = {
  display: 'flex',
  alignItems: 'center',
  gap: 1,
  px: 1.5,
  py: 0.5,
  borderRadius: radiusSx.menu,
  bgcolor: 'action.hover',
} as const;

/** The first rows of a list, and the link to all of them for whoever may open it. */
export function ListCard({ card, ...block }: BlockProps & { card: DashboardCard }) {
  const { t } = useTranslation('dashboard');
  const { title, summary, rows } = card;
  return (
    <Paper variant="outlined" component="section" aria-label={title} sx={[blockSx(block), CARD_SX]}>
      <Box sx={CARD_HEADER_SX}>
        <Box sx={{ display: 'flex', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 1, flex: 1, minWidth: 0 }}>
          <Typography variant="sectionTitle" component="h2" noWrap>
            {title}
          </Typography>
          {summary && (
            <Typography key={summary} variant="secondary" sx={valueChange}>
              {summary}
            </Typography>
          )}
        </Box>
        {card.href && (
          <Button
            size="small"
            component={ScreenLink}
            to={card.href}
            endIcon={<ArrowForward sx={MIRROR_IN_RTL_SX} />}
            sx={{ flexShrink: 0, marginInlineEnd: -1 }}
          >
            {t('viewAll')}
          </Button>
        )}
      </Box>
      {block.waiting ? (
        <Skeleton variant="rounded" animation={false} height={82} sx={{ bgcolor: 'action.hover' }} />
      ) : rows.length === 0 ? (
        <EmptyState compact title={card.empty} />
      ) : (
        <Box component="ul" sx={{ display: 'flex', flexDirection: 'column', gap: 0.5, m: 0, p: 0 }}>
          {rows.map((row, place) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two batches of one item have the same name
            <Row key={place} row={row} place={place} />
          ))}
        </Box>
      )}
    </Paper>
  );
}

function Row({ row: { name, tag, sub, value, tone }, place }: { row: CardRow; place: number }) {
  return (
    <Box component="li" sx={[ROW_SX, rowEnter(place)]}>
      <Box sx={{ flex: 1, minWidth: 0 }}>
        <Box sx={{ display: 'flex', alignItems: 'baseline', gap: 0.5 }}>
          <Typography variant="body2" noWrap title={name}>
            {name}
          </Typography>
          {tag && (
            <Typography variant="caption" sx={{ flexShrink: 0, fontWeight: 'fontWeightBold', color: toneColor('pay') }}>
              {tag}
            </Typography>
          )}
        </Box>
        {sub && (
          <Typography variant="caption" component="div" color="textSecondary">
            {sub}
          </Typography>
        )}
      </Box>
      <Typography
        key={value}
        variant="amount"
        sx={{ ...valueChange, flexShrink: 0, fontWeight: 'fontWeightBold', color: toneColor(tone) }}
      >
        {value}
      </Typography>
    </Box>
  );
}
