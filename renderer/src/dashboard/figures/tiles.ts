import { partyListLink } from '@renderer/parties/list/party-list-rules';
import { formatCurrency } from '@shared/format/currency';
import { type DashboardPeriod, getDateRangeFromFilter } from './periods';
import type { DashboardState, DashboardText } from './state';
import { countText, shortfallTone, type Tone } from './texts';

/** Where each of the key figures leads. */
export const KPI_LINKS = {
  sales: '/reports/sale',
  purchases: '/reports/purchase',
  toReceive: partyListLink('receive'),
  toPay: partyListLink('pay'),
  cashInHand: '/cash-bank/cash-in-hand',
};

const TILE_LINKS = {
  ...KPI_LINKS,
  stockValue: '/reports/stock-summary',
  saleOrders: '/orders?type=sale',
  purchaseOrders: '/orders?type=purchase',
  deliveryChallans: '/sale/delivery-challan',
  openCheques: '/cash-bank/cheques',
};

export type TileKey = keyof typeof TILE_LINKS;

export interface DashboardTile {
  key: TileKey;
  label: string;
  href?: string;
  value: string;
  count?: string;
  growth?: { up: boolean; text: string };
  tone?: Tone;
  /** Shown in place of the one figure. */
  lines?: { label: string; value: string; tone?: Tone }[];
}

const tileOf = (
  t: DashboardText,
  key: TileKey,
  amount: number,
  counted?: [what: string, count: number],
): DashboardTile => ({
  key,
  label: t(`tiles.${key}`),
  href: TILE_LINKS[key],
  value: formatCurrency(amount),
  count: counted && countText(t, ...counted),
});

function growthOf(percent: number | null, t: DashboardText): DashboardTile['growth'] {
  if (percent === null) return undefined;
  const up = percent >= 0;
  return { up, text: t('growth', { pct: `${up ? '+' : ''}${percent.toFixed(1)}` }) };
}

/** A report names its period, or it would show the one that it remembers. */
function overPeriod(tile: DashboardTile, period: DashboardPeriod): DashboardTile {
  const { fromDate: from = '', toDate: to = '' } = getDateRangeFromFilter(period, new Date());
  return { ...tile, href: `${tile.href}?${from ? `from=${from}&to=${to}` : 'period=allTime'}` };
}

export const buildKpiTiles = (state: DashboardState, period: DashboardPeriod, t: DashboardText): DashboardTile[] => [
  {
    ...overPeriod(tileOf(t, 'sales', state.totalSales, ['saleInvoices', state.saleInvoiceCount]), period),
    growth: growthOf(state.salesGrowth, t),
  },
  overPeriod(tileOf(t, 'purchases', state.totalPurchases, ['purchaseBills', state.purchaseBillCount]), period),
  { ...tileOf(t, 'toReceive', state.receivables, ['parties', state.receivablesCount]), tone: 'receive' },
  { ...tileOf(t, 'toPay', state.payables, ['parties', state.payablesCount]), tone: 'pay' },
  { ...tileOf(t, 'cashInHand', state.cashInHand), tone: shortfallTone(state.cashInHand) },
];

export function buildDocumentTiles(state: DashboardState, t: DashboardText): DashboardTile[] {
  const chequeLine = (what: string, count: number, amount: number, tone: Tone) => ({
    label: countText(t, what, count),
    value: formatCurrency(amount),
    tone: amount > 0 ? tone : undefined,
  });
  const lines = [
    chequeLine('received', state.openChequesReceivedCount, state.openChequesReceived, 'receive'),
    chequeLine('paid', state.openChequesPaidCount, state.openChequesPaid, 'pay'),
  ];
  return [
    tileOf(t, 'stockValue', state.stockValue, ['products', state.totalItemsCount]),
    tileOf(t, 'saleOrders', state.saleOrdersAmount, ['open', state.saleOrdersCount]),
    tileOf(t, 'purchaseOrders', state.purchaseOrdersAmount, ['open', state.purchaseOrdersCount]),
    tileOf(t, 'deliveryChallans', state.deliveryChallansAmount, ['open', state.deliveryChallansCount]),
    { ...tileOf(t, 'openCheques', 0), value: '', lines },
  ];
}
