/*
 * Shows the transfers between parties in a grid with a search, a period filter and a total. The
 * loaded rows pass through the period filter and then the search; useListScreen takes the result
 * together with the columns, and the grid and the total are fed from what it returns. One dialog
 * state serves every way in: with a row the modal edits that transfer, without one it starts a new
 * one. Saving goes on to the link step and deleting through a confirmation, and both are given
 * reload to bring the list up to date.
 */
import { borvik } from '@renderer/bridge';
import { formatDate } from '@renderer/foundation/dates/day-keys';
import { BusinessDataGrid } from '@renderer/foundation/grid/business-data-grid';
import { FilterToolbar } from '@renderer/foundation/lists/filter-toolbar';
import { filterByPeriod } from '@renderer/foundation/lists/list-periods';
import { type ListStateConfig, useListState } from '@renderer/foundation/lists/list-state';
import { PeriodFilter } from '@renderer/foundation/lists/period-filter';
import { menuColumn } from '@renderer/foundation/lists/row-options-menu';
import { searchRows } from '@renderer/foundation/lists/search-rows';
import { useListScreen } from '@renderer/foundation/lists/use-list-screen';
import { ListScreen, ListSummary } from '@renderer/foundation/page/screens';
import { showToast } from '@renderer/foundation/page/toasts';
import { useAddressRequest } from '@renderer/foundation/page/use-address-request';
import { accepted, ipcRefusal } from '@renderer/foundation/requests/failures';
import { useRows } from '@renderer/foundation/requests/use-loaded';
import { useUrpSession } from '@renderer/foundation/rights/session';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { useDialog } from '@renderer/foundation/state/use-dialog';
import { invokeTxnDelete } from '@renderer/foundation/transactions/invoke-txn-delete';
import { transferByLeg } from '@renderer/foundation/transactions/row-links';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import { dateColumn, moneyColumn } from '@renderer/transactions/lists/txn-columns';
import { formatCurrency } from '@shared/format/currency';
import { sumOf } from '@shared/format/lenient-numbers';
import { searchedAmount } from '@shared/format/plain-numbers';
import type { P2PTransferRow as Row } from '@shared/ipc/operations/party-transfers';
import { useMemo } from 'react';
import { useCashTexts } from '../cash-texts';
import { AddButton, textColumn } from '../kit/list-parts';
import { useTransferAccess } from '../rights';
import { PartyToPartyTransferModal } from './party-transfer-modal';
import { useTransferLinks } from './use-transfer-links';

/**
 * The latest transfers come first, and no period is left out until the user picks one. With
 * satisfies the shape is checked while the literal types are kept, which an annotation would
 * widen.
 */
const LIST = {
  gridId: 'party_to_party',
  defaultPeriod: 'all',
  defaultSort: [{ field: 'date', sort: 'desc' }],
} satisfies ListStateConfig;

/**
 * Stands outside the component so that useRows is given the same function on every render.
 */
const fetchTransfers = async () => accepted(await borvik.db.PARTY_TO_PARTY_GET_LIST());

const idOf = ({ p2pTxnId }: Row) => p2pTxnId;
/**
 * The texts a search is matched against. The amount and the date go in as formatted text, so the
 * date is found in the form that formatDate gives it and not in the stored one.
 */
const searched = (row: Row) => [
  row.fromNameText,
  row.toNameText,
  row.description,
  searchedAmount(row.amount),
  formatDate(row.date),
];

export function PartyToPartyTransferList() {
  const t = useCashTexts();
  const symbol = useCurrencySymbol();
  const list = useListState(LIST);
  const loaded = useRows(fetchTransfers, t('transfers.loadFailed'));
  const { rows, reload } = loaded;
  // Filters again only when the rows, the period or the search change. Other renders, such as
  // those for opening the dialog, keep the same array.
  const shown = useMemo(
    () =>
      searchRows(
        filterByPeriod(rows, list.period, (row) => row.date),
        list.search,
        searched,
      ),
    [rows, list.period, list.search],
  );

  const { ready, allowed } = useTransferAccess();
  // Deleting depends on the right to call this very operation, apart from the rights to add and
  // modify that come from useTransferAccess.
  const mayDelete = useUrpSession().canCall('PARTY_TO_PARTY_DELETE');
  const form = useDialog<Row>();
  // links.offer is the modal's onSaved, so it receives the transfer's id and whether it is new,
  // before the modal closes or is emptied.
  const links = useTransferLinks(reload, allowed.modify, form.open);
  // Without the right to add, the request opens nothing.
  useAddressRequest('new', ready, () => allowed.add && form.show());
  // The address names a transfer by one of its legs, and only the loaded rows can tell which
  // transfer that is. The request is therefore tied to a list that has loaded without an error;
  // otherwise a transfer that exists could be reported as not found. The id is turned into a
  // number for the search.
  useAddressRequest('legTxnId', !loaded.loading && !loaded.error, (legTxnId) => {
    const transfer = transferByLeg(rows, Number(legTxnId));
    if (transfer) form.show(transfer);
    else showToast.error(t('parties:detail.transferNotFound'));
  });

  const { ask, dialogs } = useConfirmedDelete(reload, { yesOrNo: true, staysOpen: true });
  // The menu callback holds on to the rights, the texts and the symbol of the render it was made
  // in, so the columns have to be rebuilt when one of these changes.
  const columns = useMemo(() => {
    const askToDelete = (row: Row) =>
      ask({
        title: t('transfers.delete'),
        message: t('transfers.deleteMessage', {
          amount: formatCurrency(row.amount),
          from: row.fromNameText,
          to: row.toNameText,
        }),
        // Sends the id of the transfer as a whole, not that of a leg, along with the passcode
        // handed in by the confirmation.
        send: (passcode) => invokeTxnDelete('PARTY_TO_PARTY_DELETE', row.p2pTxnId, passcode),
        failureOf: (answer) => ipcRefusal(answer, t('transfers.deleteFailed')),
        done: t('transfers.deleted'),
        failed: t('transfers.deleteFailed'),
      });
    // The two party columns are worded from the side of the business: money is received from the
    // 'from' party and paid to the 'to' party. In the menu, a missing right leaves false in the
    // place of its entry.
    return [
      dateColumn<Row>(t('entry.date')),
      textColumn<Row>('fromNameText', t('transfers.receivedFrom')),
      textColumn<Row>('toNameText', t('transfers.paidTo')),
      moneyColumn<Row>('amount', t('entry.amount'), symbol),
      textColumn<Row>('description', t('entry.description')),
      {
        ...menuColumn<Row>((row) => [
          allowed.modify && { key: 'edit', label: t('transfers.edit'), onClick: () => form.show(row) },
          mayDelete && { key: 'delete', label: t('transfers.delete'), color: 'error', onClick: () => askToDelete(row) },
        ]),
        headerName: t('entry.actions'),
        width: 80,
      },
    ];
  }, [t, symbol, allowed, mayDelete, form.show, ask]);
  const screen = useListScreen({ title: t('transfers.title'), list, loaded, rows, shown, idOf, columns });
  // Adds up what the list screen hands back as seen and not all the loaded rows, so the total
  // belongs to the list as it is narrowed at the moment.
  const total = sumOf(screen.seen, ({ amount }) => amount);

  return (
    <ListScreen
      header={{
        ...screen.header,
        info: t('transfers.info'),
        primaryAction: allowed.add && <AddButton label={t('transfers.new')} onClick={form.show} />,
      }}
      filters={
        <FilterToolbar {...screen.toolbar} searchPlaceholder={t('transfers.search')}>
          <PeriodFilter value={list.period} onChange={list.setPeriod} />
        </FilterToolbar>
      }
    >
      <BusinessDataGrid
        {...screen.grid}
        search={{ text: list.search, onClear: () => list.setSearch('') }}
        onRowOpen={form.show}
        emptyTitle={t('transfers.empty')}
        summary={<ListSummary items={[{ id: 'total', label: t('common:list.total'), amount: total }]} />}
      />
      <PartyToPartyTransferModal open={form.open} transfer={form.subject} onClose={form.close} onSaved={links.offer} />
      {links.dialog}
      {dialogs}
    </ListScreen>
  );
}
