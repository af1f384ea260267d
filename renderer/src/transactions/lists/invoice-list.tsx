import type { GridColumn } from '@renderer/foundation/grid/grid-column';
import { useCurrencySymbol } from '@renderer/foundation/settings/currency-symbol';
import { PaymentLinksDialog } from '@renderer/foundation/transactions/payment-links-dialog';
import { useTxnRight } from '@renderer/foundation/transactions/txn-rights';
import type { TxnListRow } from '@shared/ipc/operations/documents';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { txnFormKind } from '../kinds/form-kinds';
import { INVOICE_LISTS, type InvoiceListKind } from './invoice-kinds';
import { invoiceMenu, invoiceOpenRoute } from './invoice-menu';
import { useListTexts } from './list-texts';
import { useMenuColumn } from './row-menus';
import {
  dateColumn,
  moneyColumn,
  numberColumn,
  partyColumn,
  paymentStatusColumn,
  txnExtraColumns,
} from './txn-columns';
import { TxnListScreen } from './txn-list-screen';
import { useTxnListSettings } from './txn-status';
import { useTxnSummary } from './txn-totals';
import { useDocumentDelete } from './use-document-delete';
import { useEwayBill } from './use-eway-bill';
import { useKeptRows } from './use-kept-rows';
import { useTxnList } from './use-txn-list';

/** Sale invoices, purchase bills, or the returns of either. */
function InvoiceList({ of }: { of: keyof typeof INVOICE_LISTS }) {
  const kind: InvoiceListKind = INVOICE_LISTS[of];
  const { t } = useTranslation();
  const text = useListTexts(kind.texts);
  const loaded = useKeptRows(kind.request, text('loadFailed'));
  const view = useTxnList(loaded.rows, { gridId: kind.gridId, searchPlaceholder: text('search') });
  const summaryOf = useTxnSummary(text('paid'));

  const [historyOf, setHistoryOf] = useState<number | null>(null);
  const ewayBill = useEwayBill();
  const deletion = useDocumentDelete({
    txnType: kind.txnType,
    text,
    staysOpen: kind.returns !== undefined,
    onDeleted: loaded.reload,
    onFailed: loaded.setFailure,
  });
  const may = useTxnRight();
  const menu = useMenuColumn((row: TxnListRow) =>
    invoiceMenu(row, {
      kind,
      text,
      may,
      onHistory: setHistoryOf,
      onEwayBill: ewayBill.allowed && ewayBill.open,
      onDelete: deletion.ask,
    }),
  );

  const symbol = useCurrencySymbol();
  const settings = useTxnListSettings();
  const columns = useMemo<GridColumn<TxnListRow>[]>(
    () => [
      partyColumn(text('party'), { fallback: text('noParty', { defaultValue: '' }) }),
      dateColumn(t('columns.date')),
      numberColumn(t('columns.refNumber'), kind.fallbackPrefix),
      ...txnExtraColumns<TxnListRow>(settings),
      moneyColumn('totalAmount', t('columns.amount'), symbol),
      moneyColumn('currentBalance', t('columns.balance'), symbol, { tone: (open) => (open > 0 ? 'pay' : 'receive') }),
      paymentStatusColumn(settings),
      menu,
    ],
    [t, text, kind, settings, symbol, menu],
  );

  return (
    <TxnListScreen
      text={text}
      newRoute={may('add', kind.txnType) && txnFormKind(kind.txnType).newRoute}
      loaded={loaded}
      view={view}
      columns={columns}
      summaryOf={summaryOf}
      openRoute={({ id }) => invoiceOpenRoute(kind, id)}
    >
      <PaymentLinksDialog
        open={historyOf !== null}
        txnId={historyOf}
        onClose={() => setHistoryOf(null)}
        onChanged={loaded.reload}
      />
      {ewayBill.dialog}
      {deletion.dialogs}
    </TxnListScreen>
  );
}

export const SaleInvoiceList = () => <InvoiceList of="sales" />;
export const SaleReturnList = () => <InvoiceList of="saleReturns" />;
export const PurchaseInvoiceList = () => <InvoiceList of="purchases" />;
export const PurchaseReturnList = () => <InvoiceList of="purchaseReturns" />;
