import type { P2PTransferRow } from '@shared/ipc/operations/party-transfers';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

const DUPLICATE_ROUTE: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_SALE]: '/sale/invoices/new',
  [Type.TXN_TYPE_PURCHASE]: '/purchase/bills/new',
  [Type.TXN_TYPE_SALE_RETURN]: '/sale/returns/new',
  [Type.TXN_TYPE_PURCHASE_RETURN]: '/purchase/returns/new',
  [Type.TXN_TYPE_CASHIN]: '/payments/receive/new',
  [Type.TXN_TYPE_CASHOUT]: '/payments/make/new',
  [Type.TXN_TYPE_SALE_ORDER]: '/orders/new?type=sale',
  [Type.TXN_TYPE_PURCHASE_ORDER]: '/orders/new?type=purchase',
  [Type.TXN_TYPE_ESTIMATE]: '/sale/estimates/new',
  [Type.TXN_TYPE_DELIVERY_CHALLAN]: '/sale/delivery-challan/new',
  [Type.TXN_TYPE_EXPENSE]: '/expenses/new',
  [Type.TXN_TYPE_OTHER_INCOME]: '/other-income/new',
};

/** A new document, filled from a saved one. */
export function duplicateLink(txnType: number, txnId: number): string | null {
  const route = DUPLICATE_ROUTE[txnType];
  return route ? `${route}${route.includes('?') ? '&' : '?'}duplicateOf=${txnId}` : null;
}

interface PaymentLink {
  labelKey: string;
  to: string;
  /** The business pays. */
  out: boolean;
}

/** A new payment that settles the document. */
export function paymentLink(txnType: number, txnId: number): PaymentLink | undefined {
  switch (txnType) {
    case Type.TXN_TYPE_SALE:
    case Type.TXN_TYPE_PURCHASE_RETURN:
      return {
        labelKey: 'parties:detail.actions.receivePayment',
        to: `/payments/receive/new?invoiceId=${txnId}`,
        out: false,
      };
    case Type.TXN_TYPE_PURCHASE:
    case Type.TXN_TYPE_EXPENSE:
    case Type.TXN_TYPE_SALE_RETURN:
      return { labelKey: 'parties:detail.actions.makePayment', to: `/payments/make/new?billId=${txnId}`, out: true };
    default:
      return undefined;
  }
}

/** The list of transfers, which opens the one that `transferByLeg` finds. */
export const partyToPartyLink = (legTxnId: number): string =>
  `/cash-bank/party-to-party-transfers?legTxnId=${legTxnId}`;

export const transferByLeg = <Row extends Pick<P2PTransferRow, 'paidTxnId' | 'receivedTxnId'>>(
  transfers: readonly Row[],
  legTxnId: number,
): Row | undefined =>
  transfers.find(({ paidTxnId, receivedTxnId }) => [paidTxnId, receivedTxnId].map(Number).includes(legTxnId));
