import AssignmentReturnOutlined from '@mui/icons-material/AssignmentReturnOutlined';
import ContentCopyOutlined from '@mui/icons-material/ContentCopyOutlined';
import History from '@mui/icons-material/History';
import LocalShippingOutlined from '@mui/icons-material/LocalShippingOutlined';
import PaymentsOutlined from '@mui/icons-material/PaymentsOutlined';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { duplicateLink, paymentLink } from '@renderer/foundation/transactions/row-links';
import { txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import type { TxnListRow } from '@shared/ipc/operations/documents';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { InvoiceListKind } from './invoice-kinds';
import type { ListText } from './list-texts';
import { deleteEntry, editEntry, printEntries, type RowMenu } from './row-menus';
import { isStoredAsPaid } from './txn-status';

interface InvoiceMenuContext {
  kind: InvoiceListKind;
  text: ListText;
  onHistory: (txnId: number) => void;
  onEwayBill: (txnId: number) => void;
  onDelete: (row: TxnListRow) => void;
}

/** A sale invoice opens in its preview, every other document in its form. */
export const invoiceOpenRoute = ({ txnType }: InvoiceListKind, txnId: number): string =>
  txnType === Type.TXN_TYPE_SALE ? `/sale/invoices/${txnId}/preview` : txnRoutes(txnType).edit(txnId);

export function invoiceMenu(row: TxnListRow, context: InvoiceMenuContext): RowMenu {
  const { kind, text, onHistory, onEwayBill, onDelete } = context;
  const { txnType, returns } = kind;
  const { id } = row;
  const edit = editEntry(text('edit'), txnRoutes(txnType).edit(id));
  const remove = deleteEntry(text('delete'), () => onDelete(row));
  if (!returns) return [edit, ...printEntries(id), remove];

  const isSale = txnType === Type.TXN_TYPE_SALE;
  return [
    ...(isSale
      ? [...printEntries(id, { label: text('preview'), does: invoiceOpenRoute(kind, id) }), edit]
      : [edit, ...printEntries(id)]),
    { label: text('duplicate'), icon: <ContentCopyOutlined />, does: duplicateLink(txnType, id)! },
    {
      label: text('pay'),
      icon: <PaymentsOutlined />,
      does: paymentLink(txnType, id)!.to,
      refusal: isStoredAsPaid(row) && text('fullyPaid'),
    },
    { label: text('history'), icon: <History />, does: () => onHistory(id) },
    featureOn(returns.feature) && {
      label: text('toReturn'),
      icon: <AssignmentReturnOutlined />,
      does: `${returns.route}${id}`,
    },
    isSale &&
      getUtilitySettings().getGSTEnabled() && {
        label: text('eway'),
        icon: <LocalShippingOutlined />,
        does: () => onEwayBill(id),
      },
    remove,
  ];
}
