import Box from '@mui/material/Box';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useFeature } from '@renderer/foundation/settings/snapshot';
import { findReportByRoute } from '@shared/reports/registry';
import { useTranslation } from 'react-i18next';
import type { BlockProps } from './block';
import { buildListCards, buildPartyCards, type DashboardCard } from './figures/cards';
import type { DashboardPeriod } from './figures/periods';
import type { FigureName } from './figures/requests';
import { type DashboardState, EMPTY_DASHBOARD } from './figures/state';
import { buildDocumentTiles, buildKpiTiles, type DashboardTile } from './figures/tiles';
import { ListCard } from './list-card';
import { StatTile } from './stat-tile';
import { TrendChart } from './trend-chart';

/** A grid of one column, and of the given ones from each width of the dashboard on. */
const grid = (columnsFrom: Record<number, string>) => ({
  display: 'grid',
  gap: 2,
  '&:empty': { display: 'none' },
  ...Object.fromEntries(
    Object.entries(columnsFrom).map(([width, gridTemplateColumns]) => [
      `@container dashboard (min-width: ${width}px)`,
      { gridTemplateColumns },
    ]),
  ),
});

const tileRowSx = {
  ...grid({ 420: 'repeat(2, 1fr)', 620: 'repeat(3, 1fr)', 880: 'repeat(5, 1fr)' }),
  // Five tiles in two or three columns would leave a hole.
  '@container dashboard (420px <= width < 880px)': { '& > :last-of-type': { gridColumn: 'span 2' } },
};
const twoColSx = grid({ 640: '1fr 1fr' });
const chartRowSx = { ...grid({ 880: '2fr 1fr' }), alignItems: 'start' };
const listGridSx = { ...grid({ 616: '1fr 1fr', 932: 'repeat(3, 1fr)' }), alignItems: 'start' };

/** What each tile and card is made of. */
const SOURCES: Record<(DashboardTile | DashboardCard)['key'], FigureName[]> = {
  sales: ['sale'],
  purchases: ['pur'],
  toReceive: ['rec'],
  toPay: ['pay'],
  cashInHand: ['cash'],
  stockValue: ['items', 'costs'],
  saleOrders: ['saleOrders'],
  purchaseOrders: ['purchaseOrders'],
  deliveryChallans: ['challans'],
  openCheques: ['cheques'],
  bankAccounts: ['banks'],
  expenses: ['exp'],
  otherIncome: ['income'],
  loanAccounts: ['loans'],
  lowStocks: ['items'],
  expiringStocks: ['expiring'],
};

interface DashboardViewProps {
  /** None until the first load has ended. */
  state: DashboardState | undefined;
  period: DashboardPeriod;
  loading: boolean;
  /** What the user may not see, or could not be read, is left out: a zero in its place would be believed. */
  isKnown: (name: FigureName) => boolean;
}

export function DashboardView({ state, period, loading, isKnown }: DashboardViewProps) {
  const { t } = useTranslation('dashboard');
  const lowStockAlertsOn = useFeature('low_stock_alert_enabled');
  useCurrencySymbol();
  const figures = state ?? EMPTY_DASHBOARD;
  const [bankCard, ...otherCards] = buildListCards(figures, t, { lowStockAlertsOn });

  const block = (position: number): BlockProps => ({ position, loading, waiting: !state });
  const isShown = ({ key }: DashboardTile | DashboardCard) => SOURCES[key].every(isKnown);
  /** A figure that the user may see can lead to a report that he may not. */
  const { canCall } = useUrpSession();
  const shown = <Shown extends DashboardTile | DashboardCard>(blocks: Shown[]): Shown[] =>
    blocks
      .filter(isShown)
      .map((block) =>
        canCall(findReportByRoute((block.href ?? '').split('?')[0]!)?.channel) ? block : { ...block, href: undefined },
      );
  const cards = (cards: DashboardCard[], first: number) =>
    shown(cards).map((card, place) => <ListCard key={card.key} card={card} {...block(first + place)} />);

  return (
    <Box aria-busy={loading} sx={{ container: 'dashboard / inline-size', display: 'grid', gap: 2 }}>
      <TileRow label={t('keyFigures')} tiles={shown(buildKpiTiles(figures, period, t))} {...block(0)} />
      <Box sx={twoColSx}>{cards(buildPartyCards(figures, t), 5)}</Box>
      <Box sx={chartRowSx}>
        {isKnown('sale') && <TrendChart months={figures.monthlyTrend} {...block(7)} />}
        {cards([bankCard!], 8)}
      </Box>
      <TileRow label={t('documents')} tiles={shown(buildDocumentTiles(figures, t))} {...block(9)} />
      <Box sx={listGridSx}>{cards(otherCards, 14)}</Box>
    </Box>
  );
}

/** `position` is that of its first tile. */
function TileRow({ label, tiles, position, ...block }: BlockProps & { label: string; tiles: DashboardTile[] }) {
  return (
    <Box component="section" aria-label={label} sx={tileRowSx}>
      {tiles.map((tile, place) => (
        <StatTile key={tile.key} tile={tile} position={position + place} {...block} />
      ))}
    </Box>
  );
}
