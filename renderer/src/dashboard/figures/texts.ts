import { formatCount } from '@renderer/foundation/page/page-header';
import { compactAmount } from '@renderer/reports/trends/axis-labels';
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

/** An amount for the chart's axis: "Rs.2k". One below 1,000 is written out. */
export const shortMoney = (amount: number): string =>
  getCurrencySymbol() + (amount < 1000 ? amount : compactAmount(amount));
