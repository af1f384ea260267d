/*
 * Shows sale and purchase orders on one screen, where `type` in the address picks the tab. Both
 * kinds come from one load and are split by type; the rows of the tab pass through `useTxnList`
 * for the filters and reach `TxnListScreen` together with columns, menu and figures. Converting
 * opens the form of the document the order becomes, with the order's id as `convertFrom`. Deleting
 * runs through the dialogs of `useDocumentDelete`, after which the rows are loaded again.
 */
import Transform from '@mui/icons-material/Transform';
import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { PageTabs } from '@renderer/foundation/page/page-tabs';
import { useUrpAccess } from '@renderer/foundation/rights/access';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useTxnRight } from '@renderer/foundation/transactions/txn-rights';
import { txnPreviewRoute } from '@renderer/foundation/transactions/txn-routes';
import { toNum } from '@shared/format/lenient-numbers';
import type { OrderListRow } from '@shared/ipc/operations/documents';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate, useSearchParams } from 'react-router';
import { txnFormKind } from '../kinds/form-kinds';
import { useListTexts } from './list-texts';
import { isConverted, OPEN_DOCUMENTS_PERIOD, orderListStatus, useOrderStatusChoice } from './order-status';
import { deleteEntry, editEntry, printEntries, useMenuColumn } from './row-menus';
import { dateColumn, moneyColumn, numberColumn, partyColumn, paymentTypeColumn, statusColumn } from './txn-columns';
import { TxnListScreen } from './txn-list-screen';
import { txnTotals } from './txn-totals';
import { useDocumentDelete } from './use-document-delete';
import { useKeptRows } from './use-kept-rows';
import { useTxnList } from './use-txn-list';

const TABS = ['sale', 'purchase'] as const;
/**
 * `becomes` is the type that an order is converted to. It selects both the form that opens and the
 * right that is checked, since converting adds a document of that type.
 */
const KINDS = {
  sale: { txnType: Type.TXN_TYPE_SALE_ORDER, becomes: Type.TXN_TYPE_SALE },
  purchase: { txnType: Type.TXN_TYPE_PURCHASE_ORDER, becomes: Type.TXN_TYPE_PURCHASE },
};
/**
 * The column stays in the list of columns and is only hidden at first.
 */
const HIDDEN = ['paymentType'];
const CHECKS = {
  sale: { resource: 'SALE_ORDER', action: 'view' },
  purchase: { resource: 'PURCHASE_ORDER', action: 'view' },
} as const;

/** Sale orders and purchase orders, on a tab each. */
export function OrderList() {
  const { t } = useTranslation();
  const text = useListTexts('orders:orderList');
  const statusWord = useListTexts('orders:status');
  const navigate = useNavigate();
  const [query] = useSearchParams();
  const { allowed } = useUrpAccess(CHECKS);
  // Any other value, or none, means the sale tab, so `tab` can index `KINDS` and `rowsOf` without
  // a check.
  const tab = query.get('type') === 'purchase' ? 'purchase' : 'sale';

  // One load serves both tabs: a switch only picks the other rows, and both counts are known at
  // once.
  const loaded = useKeptRows('ORDERS_GET_LIST', text('loadFailed'), OPEN_DOCUMENTS_PERIOD);
  // Memoized so that each tab's array stays the same object until the loaded rows change.
  const rowsOf = useMemo(() => {
    const ofType = (type: number) => loaded.rows.filter(({ txnType }) => txnType === type);
    return { sale: ofType(KINDS.sale.txnType), purchase: ofType(KINDS.purchase.txnType) };
  }, [loaded.rows]);
  const view = useTxnList(rowsOf[tab], {
    gridId: 'orders_list',
    searchPlaceholder: text('search'),
    defaultPeriod: OPEN_DOCUMENTS_PERIOD,
    ownChoice: useOrderStatusChoice(),
  });
  // `TxnListScreen` recomputes the figures whenever this function changes, so it has to keep its
  // identity between renders.
  const summaryOf = useCallback(
    (rows: readonly OrderListRow[]) => {
      // Nothing is linked to an order: its balance is what the advance left.
      const totals = txnTotals(rows, { balanceOf: (row) => toNum(row.balanceAmount) });
      return [
        { id: 'total', label: t('list.total'), amount: totals.total },
        { id: 'advance', label: text('advance'), amount: totals.paid },
        { id: 'balance', label: t('list.balance'), amount: totals.unpaid },
      ];
    },
    [t, text],
  );

  // From here on, rights, routes and deletion follow the type of the current tab.
  const { txnType, becomes } = KINDS[tab];
  const { newRoute, editRoute } = txnFormKind(txnType);
  // A failed deletion is put where a failed load is, so the screen shows it in the same alert
  // above the rows.
  const deletion = useDocumentDelete({
    txnType,
    text,
    onDeleted: loaded.reload,
    onFailed: loaded.setFailure,
  });
  const may = useTxnRight();
  const menu = useMenuColumn((row: OrderListRow) => {
    // A converted order keeps its edit and convert entries, but they are disabled with this text
    // as the reason. For other orders this is `false` and both can be chosen. Printing and
    // deleting do not depend on it.
    const refusal = isConverted(row) && text(`${tab}.completed`);
    return [
      may('modify', txnType) && editEntry(text('edit'), editRoute(row.id), refusal),
      may('add', becomes) && {
        label: text(`${tab}.convert`),
        icon: <Transform />,
        does: `${txnFormKind(becomes).newRoute}?convertFrom=${row.id}`,
        refusal,
      },
      ...printEntries(row.id),
      may('delete', txnType) && deleteEntry(text('delete'), () => deletion.ask(row)),
    ];
  });

  const symbol = useCurrencySymbol();
  // `tab` is no dependency, as both kinds share these columns, and `menu` stays the same object
  // while still acting on the current tab.
  const columns = useMemo<GridColumn<OrderListRow>[]>(
    () => [
      partyColumn(t('columns.party'), { fallback: t('orders:noParty') }),
      dateColumn(t('columns.date')),
      dateColumn(text('deliveryDate'), 'dueDate', { width: 130 }),
      numberColumn(text('number'), 'ORD-'),
      paymentTypeColumn(),
      moneyColumn('totalAmount', t('columns.amount'), symbol),
      moneyColumn('cashAmount', text('advance'), symbol),
      moneyColumn('balanceAmount', t('columns.balance'), symbol),
      statusColumn<OrderListRow>('status', orderListStatus, statusWord, 110),
      menu,
    ],
    [t, text, statusWord, symbol, menu],
  );

  // The current tab is shown even without the right to view it, so that `value` always has a tab
  // to point to. The count takes in all rows of the tab, before search and filters. Picking a tab
  // replaces the history entry, so Back does not step through the tabs, and the new address holds
  // `type` alone.
  const tabs = (
    <PageTabs
      label={text('title')}
      value={tab}
      tabs={TABS.filter((value) => value === tab || allowed[value]).map((value) => ({
        value,
        label: text(`${value}.tab`),
        count: loaded.value && rowsOf[value].length,
      }))}
      onChange={(picked) => navigate(`/orders?type=${picked}`, { replace: true })}
    />
  );
  // Only `new` has a wording for each tab, such as `sale.new`; the other keys are looked up as
  // they are. A converted order opens in its preview, in keeping with the refused edit entry of
  // its menu.
  return (
    <TxnListScreen
      text={(key) => text(key === 'new' ? `${tab}.new` : key)}
      newRoute={may('add', txnType) && newRoute}
      loaded={{ ...loaded, rows: rowsOf[tab] }}
      view={view}
      columns={columns}
      defaultHidden={HIDDEN}
      tabs={{ control: tabs, title: text(`${tab}.tab`) }}
      summaryOf={summaryOf}
      openRoute={(row) => (isConverted(row) ? txnPreviewRoute(row.id) : editRoute(row.id))}
    >
      {deletion.dialogs}
    </TxnListScreen>
  );
}
