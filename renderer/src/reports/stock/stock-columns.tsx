import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { useReportText } from '@renderer/foundation/grid/report-texts';
import { moneyCol, textCol } from '@renderer/foundation/reports/report-columns';
import { type ComponentType, useMemo } from 'react';
import { itemPageLink, masterLinkColumn } from '../row-links';

export const stockItemCol = (minWidth: number) => textCol('itemName', 'Item Name', { flex: 1, minWidth });
export const ITEM_CODE = textCol('itemCode', 'Code', { width: 100 });
export const CATEGORY = textCol('categoryName', 'Category', { width: 130 });
export const UNIT = textCol('unitName', 'Unit', { width: 90 });
export const STOCK_VALUE = moneyCol('stockValue', 'Stock Value (FIFO)', { width: 160 });

export const statusChipCol = (width: number, StatusChip: ComponentType<{ status: string }>) =>
  textCol('status', 'Status', { width, renderCell: ({ value }) => <StatusChip status={value} /> });

/** For the grid: the columns, and a button to the item's page. */
export function useWithItemLink(columns: readonly GridColumn[]): GridColumn[] {
  const label = useReportText()('Open item');
  return useMemo(() => [...columns, masterLinkColumn(label, ({ itemId }) => itemPageLink(itemId))], [columns, label]);
}
