import AccountBalanceWallet from '@mui/icons-material/AccountBalanceWalletOutlined';
import Alarm from '@mui/icons-material/AlarmOutlined';
import Delete from '@mui/icons-material/DeleteOutlined';
import Edit from '@mui/icons-material/EditOutlined';
import OpenInNew from '@mui/icons-material/OpenInNew';
import Payments from '@mui/icons-material/PaymentsOutlined';
import ReceiptLong from '@mui/icons-material/ReceiptLongOutlined';
import ShoppingCart from '@mui/icons-material/ShoppingCartOutlined';
import Summarize from '@mui/icons-material/SummarizeOutlined';
import type { RowAction } from '@renderer/foundation/lists/row-options-menu';
import type { Party } from '@shared/ipc/operations/parties';
import type { TFunction } from 'i18next';
import {
  type PartyListRights,
  type PartyListSwitches,
  type PartyRowActionKey,
  partyRowActionKeys,
} from './party-list-rules';

export interface PartyRowMenuContext {
  t: TFunction<'parties'>;
  rights: PartyListRights;
  switches: PartyListSwitches;
  open: (route: string) => void;
  onEdit: (partyId: number) => void;
  onDelete: (party: Party) => void;
}

/** The menu of a party's row. */
export function partyRowActions(party: Party, context: PartyRowMenuContext): RowAction[] {
  const { t, rights, switches, open, onEdit, onDelete } = context;
  const id = party.nameId;
  const leadTo = (route: string) => () => open(route);
  const entries: Record<PartyRowActionKey, Omit<RowAction, 'key'>> = {
    open: { label: t('list.actions.viewWorkspace'), icon: <OpenInNew />, onClick: leadTo(`/parties/${id}`) },
    edit: { label: t('list.actions.edit'), icon: <Edit />, onClick: () => onEdit(id) },
    sale: {
      label: t('list.actions.createSaleInvoice'),
      icon: <ReceiptLong />,
      onClick: leadTo(`/sale/invoices/new?partyId=${id}`),
    },
    purchase: {
      label: t('list.actions.createPurchaseBill'),
      icon: <ShoppingCart />,
      onClick: leadTo(`/purchase/bills/new?partyId=${id}`),
    },
    receive: {
      label: t('list.actions.receivePayment'),
      icon: <AccountBalanceWallet />,
      onClick: leadTo(`/payments/receive/new?partyId=${id}`),
    },
    make: {
      label: t('list.actions.makePayment'),
      icon: <Payments />,
      onClick: leadTo(`/payments/make/new?partyId=${id}`),
    },
    statement: {
      label: t('list.actions.viewStatement'),
      icon: <Summarize />,
      onClick: leadTo(`/parties/${id}?tab=statement`),
    },
    reminder: {
      label: t('list.actions.paymentReminder'),
      icon: <Alarm />,
      onClick: leadTo(`/parties/payment-reminder?partyId=${id}`),
    },
    delete: { label: t('list.actions.delete'), icon: <Delete />, color: 'error', onClick: () => onDelete(party) },
  };
  const keys = partyRowActionKeys(party, rights, switches);
  // A rule sets the last entry apart.
  return keys.map((key, place) => ({ key, ...entries[key], divider: keys[place + 1] === 'delete' }));
}
