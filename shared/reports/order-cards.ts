import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

/** The type of document that a card of the dashboard counts. An unknown card counts sale orders. */
export function orderTypeOfCard(card: unknown): number {
  if (card === 'purchaseOrders') return Type.TXN_TYPE_PURCHASE_ORDER;
  return card === 'deliveryChallans' ? Type.TXN_TYPE_DELIVERY_CHALLAN : Type.TXN_TYPE_SALE_ORDER;
}
