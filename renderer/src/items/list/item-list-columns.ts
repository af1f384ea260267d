import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import type { ExportColumn } from '@renderer/foundation/lists/list-output';
import { moneyCol } from '@renderer/foundation/reports/report-columns';
import type { ItemListRow } from '@shared/ipc/operations/items';
import type { TFunction } from 'i18next';
import { itemNameCol, itemStockCol } from '../item-cells';
import { isItemActive } from '../item-rows';

export interface ItemColumnsContext {
  t: TFunction<'items'>;
  kind: 'products' | 'services';
  symbol: string;
  /** Without them the list has no column of categories. */
  categoryNames?: ReadonlyMap<number | null, string>;
  /** Purchase prices and the value of the stock. */
  showCosts: boolean;
}

export function itemListColumns(context: ItemColumnsContext): GridColumn<ItemListRow>[] {
  const { t, kind, symbol, categoryNames, showCosts } = context;
  const amountCol = (field: 'salePrice' | 'purchasePrice' | 'stockValue', width: number) =>
    moneyCol(field, t('common:list.amountIn', { label: t(`export.${field}`), currency: symbol }), {
      symbol: false,
      width,
      valueGetter: (amount) => amount ?? 0,
    });
  // Narrow enough that the row menu stays visible on a small screen with all columns shown.
  const columns: (GridColumn<ItemListRow> | false | undefined)[] = [
    itemNameCol(t(`${kind}.columns.name`)),
    { field: 'itemCode', headerName: t('export.itemCode'), flex: 1.3, minWidth: 110 },
    categoryNames && {
      field: 'category',
      headerName: t('categories.columns.category'),
      flex: 1,
      minWidth: 105,
      valueGetter: (_value, { categoryId }) => categoryNames.get(categoryId) ?? '',
    },
    kind === 'products' && { ...itemStockCol(t('products.columns.stock')), width: 90 },
    amountCol('salePrice', 140),
    showCosts && amountCol('purchasePrice', 168),
    showCosts && amountCol('stockValue', 150),
  ];
  return columns.filter((column) => column !== undefined && column !== false);
}

/** The list as it is exported and printed. */
export function itemExportColumns({ t, kind, showCosts }: ItemColumnsContext): ExportColumn<ItemListRow>[] {
  const isProducts = kind === 'products';
  const columns: (ExportColumn<ItemListRow> | false)[] = [
    { header: t(isProducts ? 'export.itemName' : 'export.serviceName'), width: 30, value: (row) => row.itemName },
    { header: t(isProducts ? 'export.itemCode' : 'export.serviceCode'), value: (row) => row.itemCode ?? '' },
    {
      header: t('export.status'),
      width: 12,
      value: (row) => t(isItemActive(row) ? 'list.statusActive' : 'list.statusInactive'),
    },
    isProducts && { header: t('export.stock'), value: (row) => row.qty, format: 'qty' },
    { header: t('export.salePrice'), value: (row) => row.salePrice ?? 0, format: 'money' },
    showCosts && { header: t('export.purchasePrice'), value: (row) => row.purchasePrice ?? 0, format: 'money' },
    showCosts && { header: t('export.stockValue'), value: (row) => row.stockValue ?? 0, format: 'money' },
  ];
  return columns.filter((column) => column !== false);
}
