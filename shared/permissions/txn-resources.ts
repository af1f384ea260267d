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
