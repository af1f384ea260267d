import { formatMoney, formatQty } from '@renderer/foundation/reports/cell-texts';
import type { ItemListRow } from '@shared/ipc/operations/items';
import { isService } from '../item-rows';

interface HeaderOptions {
  stockOn: boolean;
  /** Purchase prices and the value of the stock. */
  showCosts: boolean;
  /** Each is given only while its switch is on. */
  categoryName?: string;
  unitText?: string;
}

/** What describes a product, after its prices and quantities. */
const productHeaderExtras = (item: ItemListRow, { stockOn, categoryName, unitText }: HeaderOptions) => ({
  code: item.itemCode,
  category: categoryName,
  unit: unitText,
  minStock: stockOn && item.minStock > 0 && formatQty(item.minStock),
  location: item.location,
});

/** The figures beside the tabs of an item's page, each under the key of its label. The stock has a chip of its own. */
export function productHeaderFields(item: ItemListRow, options: HeaderOptions): { key: string; text: string }[] {
  const { stockOn, showCosts } = options;
  const salePrice = formatMoney(item.salePrice ?? 0);
  if (isService(item)) return [{ key: 'salePrice', text: salePrice }];
  const hasReserved = stockOn && item.reservedQty > 0;
  const figures = {
    salePrice,
    purchasePrice: showCosts && formatMoney(item.purchasePrice ?? 0),
    stockValue: showCosts && stockOn && formatMoney(item.stockValue ?? 0),
    available: hasReserved && formatQty(item.availableQty),
    reserved: hasReserved && formatQty(item.reservedQty),
    ...productHeaderExtras(item, options),
  };
  return Object.entries(figures)
    .map(([key, text]) => ({ key, text: (text || '').trim() }))
    .filter(({ text }) => text !== '');
}
