import { toneClass } from '@renderer/foundation/grid/amount-tones';
import type { ReportSummaryCard } from '@renderer/foundation/reports/summary-cards';
import { useSettingsSnapshot } from '@renderer/foundation/settings/snapshot';
import { Queries } from '@shared/settings/keys';
import { getter, isOne } from '@shared/settings/stored-settings';
import { fieldSum } from '../row-sums';

export function useTaxSwitch(): boolean {
  const read = getter(useSettingsSnapshot());
  return isOne(read, Queries.SETTING_TAX_ENABLED) || isOne(read, Queries.SETTING_ITEMWISE_TAX_ENABLED);
}

/** A loss is red and a profit green. */
export function profitClass({ value }: { value?: number }): string {
  return value ? toneClass(value < 0 ? 'pay' : 'receive') : '';
}

interface SaleAndProfit {
  totalSaleAmount: number;
  profitAmount: number;
}

export const marginOf = ({ totalSaleAmount, profitAmount }: SaleAndProfit): number =>
  totalSaleAmount > 0 ? (profitAmount / totalSaleAmount) * 100 : 0;

/** Sale, the given costs, profit and margin. */
export function profitCards(rows: readonly SaleAndProfit[], ...costs: ReportSummaryCard[]): ReportSummaryCard[] {
  const sums = { totalSaleAmount: fieldSum(rows, 'totalSaleAmount'), profitAmount: fieldSum(rows, 'profitAmount') };
  return [
    { label: 'Total Sale', value: sums.totalSaleAmount, totalField: 'totalSaleAmount' },
    ...costs,
    { label: 'Total Profit', value: sums.profitAmount, totalField: 'profitAmount', accounting: true },
    { label: 'Profit Margin', value: marginOf(sums), format: 'percent' },
  ];
}
