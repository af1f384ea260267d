import { formatCount } from '@renderer/foundation/page/page-header';
import { getCurrencySymbol } from '@shared/format/my-double';
import type { DashboardText } from './state';

/** Money that comes in; money that goes out, or a shortfall. */
export type Tone = 'receive' | 'pay';

export const toneColor = (tone?: Tone): string =>
  tone ? { receive: 'tokens.positive', pay: 'tokens.negative' }[tone] : 'text.primary';

/** Less than half a cent below 0 is shown as 0, so it is no shortfall. */
export const shortfallTone = (balance: number): Tone | undefined => (balance <= -0.005 ? 'pay' : undefined);

export const countText = (t: DashboardText, what: string, count: number): string =>
  t(`counts.${what}`, { count, n: formatCount(count) });

const SHORT_UNITS = [
  { size: 10_000_000, decimals: 1, name: 'Cr' },
  { size: 100_000, decimals: 1, name: 'L' },
  { size: 1000, decimals: 0, name: 'k' },
];

/** An amount for the chart's axis: "Rs.1.5L". */
export function shortMoney(amount: number): string {
  const unit = SHORT_UNITS.find(({ size }) => amount >= size);
  if (!unit) return `${getCurrencySymbol()}${amount}`;
  // Rounded as a whole number: 1.15 is stored as a little less, and would round down.
  const scale = 10 ** unit.decimals;
  const short = Math.round(amount / (unit.size / scale)) / scale;
  return `${getCurrencySymbol()}${short.toFixed(unit.decimals)}${unit.name}`;
}
