import ReceiptLongOutlined from '@mui/icons-material/ReceiptLongOutlined';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useTxnRight } from '@renderer/foundation/transactions/txn-rights';
import { useListTexts } from '@renderer/transactions/lists/list-texts';
import { deleteEntry, editEntry, printEntries, useMenuColumn } from '@renderer/transactions/lists/row-menus';
import { dateColumn, moneyColumn, numberColumn, partyColumn } from '@renderer/transactions/lists/txn-columns';
import { TxnListScreen } from '@renderer/transactions/lists/txn-list-screen';
import { useKeptRows } from '@renderer/transactions/lists/use-kept-rows';
import { useTxnList } from '@renderer/transactions/lists/use-txn-list';
import { compareNames } from '@shared/format/compare-texts';
import { sumOf } from '@shared/format/lenient-numbers';
import type { PaymentListRow } from '@shared/ipc/operations/payments';
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { DIRECTIONS, type Direction } from './directions';
import { usePaymentDelete } from './use-payment-delete';

const modeOf = ({ paymentMode }: PaymentListRow) => paymentMode || 'Cash';
const hasMode = (row: PaymentListRow, mode: string) => modeOf(row) === mode;

/** The payments received, or those made. */
export function PaymentList({ direction }: { direction: Direction }) {
  const { list: request, listRoute, txnType } = DIRECTIONS[direction];
  const { t } = useTranslation(['common', 'payments']);
  const text = useListTexts(`payments:${direction}`);

  const loaded = useKeptRows(request, t('errors.failedToLoad', { title: text('title') }));
  const modes = useMemo(() => [...new Set(loaded.rows.map(modeOf))].sort(compareNames), [loaded.rows]);
  const view = useTxnList(loaded.rows, {
    gridId: `payments_${direction}`,
    searchPlaceholder: t('payments:searchPlaceholder'),
    ownChoice: {
      name: 'mode',
      label: t('list.mode'),
      options: [{ value: '', label: t('list.allModes') }, ...modes.map((mode) => ({ value: mode, label: mode }))],
      match: hasMode,
    },
  });
  const summaryOf = useCallback(
    (rows: readonly PaymentListRow[]) => [
      { id: 'total', label: t('list.total'), amount: sumOf(rows, ({ amount }) => amount) },
    ],
    [t],
  );

  const may = useTxnRight();
  const deletion = usePaymentDelete(direction, loaded.reload);
  const detailRoute = ({ id }: PaymentListRow) => `${listRoute}/${id}`;
  const menu = useMenuColumn((row: PaymentListRow) => [
    { label: t('payments:actions.view'), icon: <ReceiptLongOutlined />, does: detailRoute(row) },
    may('modify', txnType) && editEntry(t('payments:actions.edit'), `${detailRoute(row)}/edit`),
    ...printEntries(row.id),
    may('delete', txnType) && deleteEntry(t('payments:actions.delete'), () => deletion.ask(row)),
  ]);

  const symbol = useCurrencySymbol();
  const columns = useMemo<GridColumn<PaymentListRow>[]>(
    () => [
      partyColumn(t('columns.party'), { fallback: t('payments:noParty') }),
      dateColumn(t('columns.date')),
      numberColumn(t('columns.refNumber')),
      { field: 'paymentMode', headerName: t('list.mode'), width: 140, valueGetter: (_value, row) => modeOf(row) },
      { field: 'description', headerName: t('columns.description'), flex: 1.4, minWidth: 130 },
      moneyColumn('amount', t('columns.amount'), symbol),
      menu,
    ],
    [t, symbol, menu],
  );

  return (
    <TxnListScreen
      text={text}
      newRoute={may('add', txnType) && `${listRoute}/new`}
      loaded={loaded}
      view={view}
      columns={columns}
      summaryOf={summaryOf}
      openRoute={detailRoute}
    >
      {deletion.dialogs}
    </TxnListScreen>
  );
}
