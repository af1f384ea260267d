import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { moneyCol, qtyCol } from '@renderer/foundation/reports/report-columns';
import { compareDays, typeColorCol } from '@renderer/foundation/transactions/row-columns';
import { compareRefNumbers } from '@shared/format/compare-texts';
import type { ItemHistoryRow } from '@shared/ipc/operations/items';
import type { TFunction } from 'i18next';
import { itemTxnDateText, itemTxnPriceText, itemTxnQtyText } from './item-txn-rules';

export function itemTxnColumns(
  t: TFunction<'items'>,
  ofService: boolean,
  timeOn: boolean,
): GridColumn<ItemHistoryRow>[] {
  const header = (name: string) => t(`detail.columns.${name}`);
  const columns: (GridColumn<ItemHistoryRow> | false)[] = [
    typeColorCol<ItemHistoryRow>(({ color }) => color),
    { field: 'type', headerName: header('type'), width: 140 },
    { field: 'name', headerName: header('name'), flex: 1, minWidth: 110 },
    { field: 'invoiceNo', headerName: header('number'), width: 105, sortComparator: compareRefNumbers },
    {
      field: 'date',
      headerName: header('date'),
      width: timeOn ? 175 : 110,
      valueFormatter: (_date, row) => itemTxnDateText(row, timeOn),
      sortComparator: compareDays,
    },
    !ofService && qtyCol('qty', header('quantity'), { width: 110, valueFormatter: (_qty, row) => itemTxnQtyText(row) }),
    moneyCol('pricePerUnit', header('pricePerUnit'), {
      width: 125,
      valueFormatter: (_price, row) => itemTxnPriceText(row),
    }),
    moneyCol('amount', header('amount'), { width: 125 }),
    { field: 'paymentStatus', headerName: header('status'), width: 95 },
  ];
  return columns.filter((column) => column !== false);
}
