import Chip from '@mui/material/Chip';
import { actionsCol, type GridColumn } from '@renderer/foundation/grid/grid-column';
import { dateColumn, moneyColumn } from '@renderer/transactions/lists/txn-columns';
import { ymd } from '@shared/format/days';
import type { ChequeRow as Row } from '@shared/ipc/operations/cheques';
import { cashText } from '../cash-texts';
import { CellButton, textColumn } from '../kit/list-parts';
import { chequeDateText, chequeDirectionText, chequeStatusText, chequeTypeLabel, isOpenCheque } from './cheque-rows';

/** Without `onAction` the rows have no button. */
export const chequeColumns = (symbol: string, timeOn: boolean, onAction?: (row: Row) => void): GridColumn<Row>[] => [
  textColumn('type', cashText('entry.type'), {
    flex: 0.9,
    valueGetter: (_type, row) => chequeTypeLabel(row),
  }),
  textColumn('name', cashText('entry.name')),
  textColumn('refNumber', cashText('cheques.refNumber'), { flex: 0.7, minWidth: 76 }),
  dateColumn(cashText('entry.date'), 'date', {
    width: timeOn ? 170 : 100,
    valueGetter: (_date, row) => ymd(row.date),
    valueFormatter: (_day, row) => chequeDateText(row, timeOn),
  }),
  moneyColumn('amount', cashText('entry.amount'), symbol, { flex: 1, minWidth: 112 }),
  {
    field: 'direction',
    headerName: '',
    width: 92,
    valueGetter: (_direction, row) => chequeDirectionText(row),
    renderCell: ({ value, row }) => (
      <Chip variant="outlined" size="small" label={value} color={row.direction === 'withdraw' ? 'error' : 'success'} />
    ),
  },
  textColumn('status', cashText('cheques.statusHeader'), {
    flex: 2,
    minWidth: 80,
    valueGetter: (_status, row) => chequeStatusText(row),
  }),
  {
    ...actionsCol<Row>(
      (row) =>
        onAction && (
          <CellButton variant={isOpenCheque(row) ? 'contained' : 'outlined'} onClick={() => onAction(row)}>
            {cashText(isOpenCheque(row) ? `cheques.${row.direction}.action` : 'cheques.reopen')}
          </CellButton>
        ),
      100,
    ),
    headerName: cashText('cheques.action'),
  },
];
