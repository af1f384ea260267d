import type { ItemColumnId } from '@shared/printing/item-columns';
import type { FeatureName } from '@shared/settings/feature-switches';
import type { KeyPart } from '@shared/settings/keys';
import { isFeature, type PageValues } from '../model/page-values';

/** The switches of the item table, without the beginning that their names share. */
export type ColumnSwitch = KeyPart<FeatureName, 'print_show_'>;

/** A column prints while any of its switches is on. The item's name has none. */
const COLUMN_SWITCHES: Partial<Record<ItemColumnId, readonly ColumnSwitch[]>> = {
  si: ['si_no'],
  code: ['item_code'],
  hsn: ['hsn'],
  count: ['count'],
  batch: ['batch'],
  exp: ['expiry'],
  mfg: ['mfg_date'],
  mrp: ['mrp'],
  size: ['size'],
  qty: ['qty', 'unit'],
  price: ['rate'],
  disc: ['discount', 'discount_pct'],
  taxablePrice: ['taxable_price'],
  taxable: ['taxable_amount'],
  tax: ['tax', 'tax_pct'],
  final: ['final_rate'],
  amount: ['total_amount'],
};

export const isColumnOn = (values: PageValues, id: ItemColumnId): boolean =>
  COLUMN_SWITCHES[id]?.some((name) => isFeature(values, `print_show_${name}`)) ?? true;

/** The order after a column has passed the next one that prints; the same order when there is none. */
export function movedColumn(
  values: PageValues,
  order: readonly ItemColumnId[],
  id: ItemColumnId,
  step: -1 | 1,
): readonly ItemColumnId[] {
  const index = order.indexOf(id);
  let target = index + step;
  while (order[target] && !isColumnOn(values, order[target]!)) target += step;
  return order[target] ? order.toSpliced(index, 1).toSpliced(target, 0, id) : order;
}
