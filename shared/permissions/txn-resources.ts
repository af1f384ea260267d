import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';
import type { ResourceName } from './resources';

/** What rights a type of transaction stands under. Every other type has no resource of its own. */
export const TXN_TYPE_URP_RESOURCE: ReadonlyMap<number, ResourceName> = new Map([
  [Type.TXN_TYPE_SALE, 'SALE'],
  [Type.TXN_TYPE_PURCHASE, 'PURCHASE'],
  [Type.TXN_TYPE_CASHIN, 'PAYMENT_IN'],
  [Type.TXN_TYPE_CASHOUT, 'PAYMENT_OUT'],
  [Type.TXN_TYPE_EXPENSE, 'EXPENSES'],
  [Type.TXN_TYPE_SALE_RETURN, 'CREDIT_NOTE'],
  [Type.TXN_TYPE_PURCHASE_RETURN, 'DEBIT_NOTE'],
  [Type.TXN_TYPE_SALE_ORDER, 'SALE_ORDER'],
  [Type.TXN_TYPE_ESTIMATE, 'ESTIMATE_QUOTATION'],
  [Type.TXN_TYPE_PURCHASE_ORDER, 'PURCHASE_ORDER'],
  [Type.TXN_TYPE_OTHER_INCOME, 'OTHER_INCOME'],
  [Type.TXN_TYPE_DELIVERY_CHALLAN, 'DELIVERY_CHALLAN'],
]);

/**
 * The resource that guards the payment links of a transaction. Opening balances and transfers between parties have links
 * too; a transfer is read and changed under the two rights that its own screen asks for.
 */
export function resourceOfLinks(txnType: number, action: 'view' | 'modify'): ResourceName | undefined {
  switch (txnType) {
    case Type.TXN_TYPE_ROPENBALANCE:
    case Type.TXN_TYPE_POPENBALANCE:
      return 'PARTY_OPENING_BALANCE';
    case Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED:
    case Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID:
      return action === 'view' ? 'P2P_RECEIVED' : 'P2P_PAID';
    default:
      return TXN_TYPE_URP_RESOURCE.get(txnType);
  }
}
