import AssignmentReturnOutlined from '@mui/icons-material/AssignmentReturnOutlined';
import Transform from '@mui/icons-material/Transform';
import { borvik } from '@renderer/bridge';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { ipcErrorMessage } from '@renderer/foundation/requests/failures';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { useTxnRight } from '@renderer/foundation/transactions/txn-rights';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import type { OrderListRow } from '@shared/ipc/operations/documents';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { txnFormKind } from '../kinds/form-kinds';
import { useListTexts } from './list-texts';
import { docStatus, isConverted, OPEN_DOCUMENTS_PERIOD, useDocStatusChoice } from './order-status';
import { deleteEntry, editEntry, printEntries, useMenuColumn } from './row-menus';
import { dateColumn, moneyColumn, numberColumn, partyColumn, statusColumn } from './txn-columns';
import { TxnListScreen } from './txn-list-screen';
import { txnTotals } from './txn-totals';
import { useDocumentDelete } from './use-document-delete';
import { useKeptRows } from './use-kept-rows';
import { useTxnList } from './use-txn-list';

const KINDS = {
  estimates: {
    txnType: Type.TXN_TYPE_ESTIMATE,
    request: 'ESTIMATES_GET_LIST',
    gridId: 'estimates_list',
    texts: 'orders:estimateList',
    fallbackPrefix: 'EST-',
  },
  challans: {
    txnType: Type.TXN_TYPE_DELIVERY_CHALLAN,
    request: 'CHALLANS_GET_LIST',
    gridId: 'delivery_challans_list',
    texts: 'orders:challanList',
    fallbackPrefix: 'CHL-',
  },
} as const;

/** Estimates or delivery challans: each is open until it has been converted. */
function EstimateChallanList({ of }: { of: keyof typeof KINDS }) {
  const { txnType, request, gridId, texts, fallbackPrefix } = KINDS[of];
  const { newRoute, editRoute } = txnFormKind(txnType);
  const { t } = useTranslation();
  const text = useListTexts(texts);
  const statusWord = useListTexts('orders:status');

  const loaded = useKeptRows(request, text('loadFailed'), OPEN_DOCUMENTS_PERIOD);
  const { reload, setFailure } = loaded;
  const view = useTxnList(loaded.rows, {
    gridId,
    searchPlaceholder: text('search'),
    defaultPeriod: OPEN_DOCUMENTS_PERIOD,
    ownChoice: useDocStatusChoice(),
  });
  const summaryOf = useCallback(
    (rows: readonly OrderListRow[]) => [{ id: 'total', label: t('list.total'), amount: txnTotals(rows).total }],
    [t],
  );

  // A refusal for want of a right is told by the notice that comes with it.
  const returnGoods = (txnId: number) =>
    borvik.db
      .CONVERT_CHALLAN_TO_RETURN(txnId)
      .then(reload, (error) => setFailure(ipcErrorMessage(error, text('returnFailed'))));
  const deletion = useDocumentDelete({
    txnType,
    text,
    onDeleted: reload,
    onFailed: setFailure,
  });
  const may = useTxnRight();
  const menu = useMenuColumn((row: OrderListRow) => {
    const { id } = row;
    const refusal = isConverted(row) && text('converted');
    return [
      may('modify', txnType) && editEntry(text('edit'), editRoute(id), refusal && text('notEditable')),
      ...printEntries(id),
      may('add', Type.TXN_TYPE_SALE) && {
        label: t('orders:toInvoice'),
        icon: <Transform />,
        does: `/sale/invoices/new?convertFrom=${id}`,
        refusal,
      },
      of === 'challans' &&
        featureOn('delivery_challan_return_enabled') &&
        may('add', Type.TXN_TYPE_SALE_RETURN) && {
          label: text('returnGoods'),
          icon: <AssignmentReturnOutlined />,
          does: () => returnGoods(id),
          refusal,
        },
      may('delete', txnType) && deleteEntry(text('delete'), () => deletion.ask(row)),
    ];
  });

  const symbol = useCurrencySymbol();
  const columns = useMemo<GridColumn<OrderListRow>[]>(
    () => [
      partyColumn(t('orders:partyName'), { fallback: t('orders:noParty') }),
      dateColumn(t('columns.date')),
      numberColumn(text('number'), fallbackPrefix, 120),
      moneyColumn('totalAmount', t('columns.amount'), symbol),
      statusColumn<OrderListRow>('status', docStatus, statusWord, 110),
      menu,
    ],
    [t, text, statusWord, fallbackPrefix, symbol, menu],
  );

  return (
    <TxnListScreen
      text={text}
      newRoute={may('add', txnType) && newRoute}
      loaded={loaded}
      view={view}
      columns={columns}
      summaryOf={summaryOf}
      openRoute={(row) => (isConverted(row) ? txnPreviewRoute(row.id) : editRoute(row.id))}
    >
      {deletion.dialogs}
    </TxnListScreen>
  );
}

export const EstimateList = () => <EstimateChallanList of="estimates" />;
export const DeliveryChallanList = () => <EstimateChallanList of="challans" />;
