import Add from '@mui/icons-material/Add';
import Button, { type ButtonProps } from '@mui/material/Button';
import type { GridValidRowModel } from '@mui/x-data-grid';
import type { AmountTone } from '@renderer/foundation/grid/amount-tones';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { CellTabStop } from '@renderer/foundation/page/cell-tab-stop';
import { BalanceChip } from '@renderer/foundation/page/screens';
import { moneyColumn } from '@renderer/transactions/lists/txn-columns';
import { formatCurrency } from '@shared/format/currency';
import { cents } from '@shared/format/rounded-amounts';
import { use } from 'react';

/** A sum that is 0 but for its last binary digits must not turn red. */
export const isOverdrawn = (amount: number): boolean => cents(amount) < 0;

export const signTone = (amount: number): AmountTone => (isOverdrawn(amount) ? 'pay' : 'receive');

export const textColumn = <Row extends GridValidRowModel>(
  field: string,
  headerName: string,
  options?: Partial<GridColumn<Row>>,
): GridColumn<Row> => ({ field, headerName, flex: 1, minWidth: 90, ...options });

/** An account's balance in the header; a dash while it is not known. */
export function BalanceHeadline({ title, balance }: { title: string; balance: number | undefined }) {
  if (balance === undefined) return <BalanceChip title={title} label="—" />;
  return (
    <BalanceChip title={title} label={formatCurrency(balance)} tone={isOverdrawn(balance) ? 'error' : 'success'} />
  );
}

export function AddButton({ label, onClick }: { label: string; onClick: () => void }) {
  return (
    <Button variant="contained" startIcon={<Add />} onClick={() => onClick()}>
      {label}
    </Button>
  );
}

/** An amount with the currency symbol in its cells rather than in its header. */
export const currencyColumn = <Row extends GridValidRowModel>(
  field: string,
  headerName: string,
  options?: Partial<GridColumn<Row>>,
): GridColumn<Row> =>
  moneyColumn<Row>(field, headerName, '', {
    minWidth: 120,
    valueFormatter: (amount) => formatCurrency(amount),
    ...options,
  });

/** A button in a row; Tab reaches it only while its cell has the focus. */
export const CellButton = (button: ButtonProps) => <Button size="small" tabIndex={use(CellTabStop)} {...button} />;
