import { cents } from '@shared/format/rounded-amounts';
import { PRINTABLE_TXN_TYPES } from '@shared/printing/document-kinds';
import { P2P_TYPES } from '@shared/transactions/document-types';
import { TxnPaymentStatusConstants as Status } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { TxnDeleteChannel } from './invoke-txn-delete';
import { duplicateLink, partyToPartyLink, paymentLink } from './row-links';
import { HISTORY_TYPES, isSaleOrPurchase, OPENING } from './row-types';
import { TXN_DELETE_CHANNEL, txnPreviewRoute, txnRoutes } from './txn-routes';

/** What the actions need to know of a row, in whichever list it stands. */
export interface ActionRow {
  txnId: number;
  txnTypeId: number;
  txnPaymentStatus?: number | null;
  p2pTxnId?: number | null;
  balanceAmount?: number | null;
  txnCurrentBalance?: number | null;
}

export interface PartyTxnActionContext {
  billToBill: boolean;
  saleReturnOn: boolean;
  purchaseReturnOn: boolean;
  paymentOutViewable: boolean;
  salesman: boolean;
  canCall: (channel: string) => boolean;
  canAdd: (txnType: number) => boolean;
  canModify: (txnType: number) => boolean;
  canDelete: (txnType: number) => boolean;
  /** The party's own page offers more than the other lists. */
  partyDetail?: boolean;
}

export interface LabelledAction {
  key: string;
  labelKey: string;
}

/** What every list of transactions does in the same way. */
export type CommonTxnAction = LabelledAction &
  ({ kind: 'navigate'; to: string } | { kind: 'delete'; channel: TxnDeleteChannel; id: number } | { kind: 'history' });

const OPENING_DELETE = 'PARTY_OPENING_BALANCE_DELETE';

export type PartyTxnAction =
  | CommonTxnAction
  | (LabelledAction &
      (
        | { kind: 'editParty' }
        | { kind: 'openPdf' }
        | { kind: 'deleteOpening'; channel: typeof OPENING_DELETE; txnId: number; linked: boolean }
      ));

type Offer = PartyTxnAction | false | undefined | null;

const label = (name: string) => `parties:detail.actions.${name}`;
const leadTo = (key: string, to: string, name = key) => ({ key, labelKey: label(name), kind: 'navigate', to }) as const;

/** Whether payments have settled some of an opening balance. */
export function openingLinked({ balanceAmount, txnCurrentBalance }: ActionRow): boolean {
  const amount = balanceAmount ?? 0;
  return cents(amount - (txnCurrentBalance ?? amount)) > 0;
}

/** What a double click on the row does. */
export function partyTxnOpenAction({ txnId, txnTypeId: type }: ActionRow): PartyTxnAction | undefined {
  if (OPENING.includes(type)) return { key: 'editParty', labelKey: label('open'), kind: 'editParty' };
  if (P2P_TYPES.includes(type)) return leadTo('open', partyToPartyLink(txnId));
  return PRINTABLE_TXN_TYPES.has(type) ? leadTo('open', txnRoutes(type).edit(txnId)) : undefined;
}

/** The menu of a transaction's row. */
export function partyTxnActions(row: ActionRow, context: PartyTxnActionContext): PartyTxnAction[] {
  const offers: Offer[] = [
    partyTxnOpenAction(row),
    !context.salesman && deleteAction(row, context),
    duplicateAction(row, context),
    ...printActions(row, context),
    convertAction(row, context),
    paymentAction(row, context),
    context.billToBill && hasHistory(row) && { key: 'history', labelKey: label('paymentHistory'), kind: 'history' },
  ];
  return offers.filter((offer): offer is PartyTxnAction => Boolean(offer));
}

function deleteAction(row: ActionRow, { canCall, canDelete, partyDetail }: PartyTxnActionContext): Offer {
  const { txnId, txnTypeId: type, p2pTxnId } = row;
  const labelKey = label('delete');
  if (OPENING.includes(type)) {
    if (!partyDetail || !canCall(OPENING_DELETE)) return null;
    const linked = openingLinked(row);
    return { key: 'deleteOpening', labelKey, kind: 'deleteOpening', channel: OPENING_DELETE, txnId, linked };
  }
  const channel = TXN_DELETE_CHANNEL[type];
  // A leg of a transfer goes only with the whole transfer.
  const id = P2P_TYPES.includes(type) ? p2pTxnId : txnId;
  if (!channel || !id || !canCall(channel) || !canDelete(type)) return null;
  return { key: 'delete', labelKey, kind: 'delete', channel, id };
}

function duplicateAction({ txnId, txnTypeId: type }: ActionRow, { partyDetail, canAdd }: PartyTxnActionContext): Offer {
  const to = duplicateLink(type, txnId);
  return to !== null && (partyDetail || isSaleOrPurchase(type)) && canAdd(type) && leadTo('duplicate', to);
}

function printActions({ txnId, txnTypeId: type }: ActionRow, { partyDetail }: PartyTxnActionContext): Offer[] {
  if (!PRINTABLE_TXN_TYPES.has(type)) return [];
  return [
    partyDetail && { key: 'openPdf', labelKey: label('openPdf'), kind: 'openPdf' },
    leadTo('preview', txnPreviewRoute(txnId)),
    leadTo('print', txnPreviewRoute(txnId, 'print')),
    partyDetail && type === Type.TXN_TYPE_SALE && leadTo('previewChallan', txnPreviewRoute(txnId, 'challan')),
  ];
}

function convertAction({ txnId, txnTypeId: type }: ActionRow, context: PartyTxnActionContext): Offer {
  const { canAdd, saleReturnOn, purchaseReturnOn } = context;
  switch (type) {
    case Type.TXN_TYPE_ESTIMATE:
    case Type.TXN_TYPE_DELIVERY_CHALLAN:
    case Type.TXN_TYPE_SALE_ORDER:
      return (
        canAdd(Type.TXN_TYPE_SALE) && leadTo('convert', `/sale/invoices/new?convertFrom=${txnId}`, 'convertToSale')
      );
    case Type.TXN_TYPE_PURCHASE_ORDER:
      return (
        canAdd(Type.TXN_TYPE_PURCHASE) &&
        leadTo('convert', `/purchase/bills/new?convertFrom=${txnId}`, 'convertToPurchase')
      );
    case Type.TXN_TYPE_SALE:
      return (
        saleReturnOn &&
        canAdd(Type.TXN_TYPE_SALE_RETURN) &&
        leadTo('convert', `/sale/returns/new?invoiceId=${txnId}`, 'convertToReturn')
      );
    case Type.TXN_TYPE_PURCHASE:
      return (
        purchaseReturnOn &&
        canAdd(Type.TXN_TYPE_PURCHASE_RETURN) &&
        leadTo('convert', `/purchase/returns/new?billId=${txnId}`, 'convertToReturn')
      );
    default:
      return null;
  }
}

function paymentAction(row: ActionRow, { partyDetail, paymentOutViewable, canAdd }: PartyTxnActionContext): Offer {
  const link = paymentLink(row.txnTypeId, row.txnId);
  if (!link || row.txnPaymentStatus === Status.PAID || (link.out && !paymentOutViewable)) return null;
  if (!canAdd(link.out ? Type.TXN_TYPE_CASHOUT : Type.TXN_TYPE_CASHIN)) return null;
  const { labelKey, to } = link;
  return (partyDetail || isSaleOrPurchase(row.txnTypeId)) && { key: 'payment', labelKey, kind: 'navigate', to };
}

const hasHistory = ({ txnTypeId, txnPaymentStatus }: ActionRow) =>
  HISTORY_TYPES.includes(txnTypeId) && (txnPaymentStatus === Status.PARTIAL || txnPaymentStatus === Status.PAID);
