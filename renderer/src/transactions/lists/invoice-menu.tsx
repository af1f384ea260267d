/*
 * Puts together the menu of one row in a list of invoices or returns, and gives the address at
 * which a row opens. Rights, feature switches and the row's stored payment status decide which
 * entries are offered or refused; an entry that is not offered stays in the array as `false`,
 * which `useMenuColumn` drops. Nothing is opened or deleted here: each entry carries an address or
 * a callback of the caller in `does`, to be used when it is picked.
 */
import AssignmentReturnOutlined from '@mui/icons-material/AssignmentReturnOutlined';
import ContentCopyOutlined from '@mui/icons-material/ContentCopyOutlined';
import History from '@mui/icons-material/History';
import LocalShippingOutlined from '@mui/icons-material/LocalShippingOutlined';
import PaymentsOutlined from '@mui/icons-material/PaymentsOutlined';
import { featureOn } from '@renderer/foundation/settings/snapshot';
import { duplicateLink, paymentLink } from '@renderer/foundation/transactions/row-links';
import type { TxnRight } from '@renderer/foundation/transactions/txn-rights';
import { txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import type { TxnListRow } from '@shared/ipc/operations/documents';
import { getUtilitySettings } from '@shared/settings/utility-settings';
import { isStoredAsPaid } from '@shared/transactions/overdue';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { InvoiceListKind } from './invoice-kinds';
import type { ListText } from './list-texts';
import { deleteEntry, editEntry, printEntries, type RowMenu } from './row-menus';

interface InvoiceMenuContext {
  kind: InvoiceListKind;
  text: ListText;
  may: TxnRight;
  onHistory: (txnId: number) => void;
  /** For users who may export it. */
  onEwayBill: false | ((txnId: number) => void);
  onDelete: (row: TxnListRow) => void;
}

/** A sale invoice opens in its preview, every other document in its form. */
export const invoiceOpenRoute = ({ txnType }: InvoiceListKind, txnId: number): string =>
  txnType === Type.TXN_TYPE_SALE ? `/sale/invoices/${txnId}/preview` : txnRoutes(txnType).edit(txnId);

export function invoiceMenu(row: TxnListRow, context: InvoiceMenuContext): RowMenu {
  const { kind, text, may, onHistory, onEwayBill, onDelete } = context;
  const { txnType, returns } = kind;
  const { id } = row;
  const edit = may('modify', txnType) && editEntry(text('edit'), txnRoutes(txnType).edit(id));
  const remove = may('delete', txnType) && deleteEntry(text('delete'), () => onDelete(row));
  // A kind without `returns` gets the short menu. The lines below read `returns` and assert that
  // links exist, so this return has to stay ahead of them.
  if (!returns) return [edit, ...printEntries(id), remove];

  const isSale = txnType === Type.TXN_TYPE_SALE;
  // `payment.out` is read below without a check, so every kind that has `returns` needs a payment
  // link; without one the menu would throw on opening.
  const payment = paymentLink(txnType, id)!;
  // A sale invoice puts its preview first, at the same address as a click on the row: id 7 leads
  // to `/sale/invoices/7/preview`.
  return [
    ...(isSale
      ? [...printEntries(id, { label: text('preview'), does: invoiceOpenRoute(kind, id) }), edit]
      : [edit, ...printEntries(id)]),
    may('add', txnType) && {
      label: text('duplicate'),
      icon: <ContentCopyOutlined />,
      does: duplicateLink(txnType, id)!,
    },
    may('add', payment.out ? Type.TXN_TYPE_CASHOUT : Type.TXN_TYPE_CASHIN) && {
      label: text('pay'),
      icon: <PaymentsOutlined />,
      does: payment.to,
      refusal: isStoredAsPaid(row.paymentStatus) && text('fullyPaid'),
    },
    { label: text('history'), icon: <History />, does: () => onHistory(id) },
    featureOn(returns.feature) &&
      may('add', returns.txnType) && {
        label: text('toReturn'),
        icon: <AssignmentReturnOutlined />,
        does: `${returns.route}${id}`,
      },
    isSale &&
      onEwayBill &&
      getUtilitySettings().getGSTEnabled() && {
        label: text('eway'),
        icon: <LocalShippingOutlined />,
        // `onEwayBill` is a const, so the check above still rules out `false` inside this
        // callback.
        does: () => onEwayBill(id),
      },
    remove,
  ];
}
