import { formatCurrency } from '@shared/format/currency';
import { ymd } from '@shared/format/days';
import { plainAmount } from '@shared/format/plain-numbers';
import { cap, type DashboardState, type DashboardText } from './state';
import { countText, shortfallTone, type Tone } from './texts';
import { KPI_LINKS } from './tiles';

/** Where each card's "View all" leads. */
const CARD_LINKS = {
  toReceive: KPI_LINKS.toReceive,
  toPay: KPI_LINKS.toPay,
  bankAccounts: '/cash-bank/bank-accounts',
  expenses: '/expenses',
  otherIncome: '/other-income',
  loanAccounts: '/cash-bank/loan-accounts',
  lowStocks: '/reports/low-stock-summary',
  expiringStocks: '/reports/item-batch',
};

export interface CardRow {
  name: string;
  value: string;
  tone?: Tone;
  tag?: string;
  sub?: string;
}

export interface DashboardCard {
  key: keyof typeof CARD_LINKS;
  title: string;
  href?: string;
  summary?: string;
  rows: CardRow[];
  empty: string;
}

const cardOf = (t: DashboardText, key: DashboardCard['key'], rows: CardRow[], summary?: string): DashboardCard => ({
  key,
  title: t(`cards.${key}.title`),
  href: CARD_LINKS[key],
  summary,
  rows: cap(rows),
  empty: t(`cards.${key}.empty`),
});

const moneyRow = (name: string, amount: number, tone?: Tone): CardRow => ({
  name,
  value: formatCurrency(amount),
  tone,
});

export const buildPartyCards = ({ topCustomers, topVendors }: DashboardState, t: DashboardText): DashboardCard[] => [
  cardOf(
    t,
    'toReceive',
    topCustomers.map(({ name, balance }) => moneyRow(name, balance, 'receive')),
  ),
  cardOf(
    t,
    'toPay',
    topVendors.map(({ name, balance }) => moneyRow(name, balance, 'pay')),
  ),
];

/** The bank accounts come first. */
export function buildListCards(
  state: DashboardState,
  t: DashboardText,
  { lowStockAlertsOn }: { lowStockAlertsOn: boolean },
): DashboardCard[] {
  // The total of a single row would only repeat it.
  const totalled = (key: DashboardCard['key'], total: number, rows: CardRow[]) =>
    cardOf(t, key, rows, rows.length > 1 ? formatCurrency(total) : undefined);
  const counted = (key: DashboardCard['key'], what: string, count: number, rows: CardRow[]) =>
    cardOf(t, key, rows, count > 0 ? countText(t, what, count) : undefined);

  const banks = state.bankAccounts.map(({ name, balance }) => moneyRow(name, balance, shortfallTone(balance)));
  const expenses = state.expenseCategories.map(({ name, amount }) => moneyRow(name, amount));
  const income = state.otherIncomeCategories.map(({ name, amount }) => moneyRow(name, amount));
  const loans = state.loanAccounts.map(({ name, balance }) => moneyRow(name, balance));
  const low = state.lowStockItems.map(
    ({ name, stock, unit }): CardRow => ({
      name,
      value: `${plainAmount(stock)} ${unit}`,
      ...(stock < 0 && { tag: t('rows.negativeStock'), tone: 'pay' }),
    }),
  );
  const expiring = cap(state.expiringStocks).map(({ name, quantity, expiryDate }) => ({
    name,
    value: t('rows.quantity', { n: plainAmount(quantity) }),
    sub: expiryDate ? t('rows.expires', { date: ymd(expiryDate) }) : undefined,
  }));

  return [
    totalled('bankAccounts', state.totalBankBalance, banks),
    totalled('expenses', state.totalExpenses, expenses),
    totalled('otherIncome', state.otherIncome, income),
    totalled('loanAccounts', state.loanTotal, loans),
    ...(lowStockAlertsOn ? [counted('lowStocks', 'items', state.lowStockCount, low)] : []),
    counted('expiringStocks', 'batches', state.expiringStocks.length, expiring),
  ];
}
