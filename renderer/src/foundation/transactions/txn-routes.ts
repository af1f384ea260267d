import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { TxnDeleteChannel } from './invoke-txn-delete';

interface TxnRoutes {
  /** What a button that leads back to the list says. */
  listName: string;
  list: string;
  edit: (txnId: number) => string;
}

/** A transaction is edited at its list's path, followed by its id and the ending. */
const routes = (listName: string, list: string, ending = ''): TxnRoutes => ({
  listName,
  list,
  edit: (txnId) => `${list.split('?')[0]}/${txnId}${ending}`,
});

const SALE_ROUTES = routes('Sale Invoices', '/sale/invoices', '/edit');

const ROUTES: Readonly<Record<number, TxnRoutes>> = {
  [Type.TXN_TYPE_SALE]: SALE_ROUTES,
  [Type.TXN_TYPE_PURCHASE]: routes('Purchase Bills', '/purchase/bills'),
  [Type.TXN_TYPE_SALE_RETURN]: routes('Sale Returns', '/sale/returns', '/edit'),
  [Type.TXN_TYPE_PURCHASE_RETURN]: routes('Purchase Returns', '/purchase/returns', '/edit'),
  [Type.TXN_TYPE_CASHIN]: routes('Payments In', '/payments/receive', '/edit'),
  [Type.TXN_TYPE_CASHOUT]: routes('Payments Out', '/payments/make', '/edit'),
  [Type.TXN_TYPE_EXPENSE]: routes('Expenses', '/expenses'),
  [Type.TXN_TYPE_OTHER_INCOME]: routes('Other Income', '/other-income'),
  [Type.TXN_TYPE_SALE_ORDER]: routes('Sale Orders', '/orders?type=sale'),
  [Type.TXN_TYPE_PURCHASE_ORDER]: routes('Purchase Orders', '/orders?type=purchase'),
  [Type.TXN_TYPE_ESTIMATE]: routes('Estimates', '/sale/estimates'),
  [Type.TXN_TYPE_DELIVERY_CHALLAN]: routes('Delivery Challans', '/sale/delivery-challan'),
};

type AnyType = number | string | null | undefined;

export const hasTxnRoutes = (txnType: AnyType): boolean => Number(txnType) in ROUTES;

/** A type without screens of its own gets those of a sale; ask `hasTxnRoutes` first where that would mislead. */
export const txnRoutes = (txnType?: AnyType): TxnRoutes => ROUTES[Number(txnType)] ?? SALE_ROUTES;

export const txnPreviewRoute = (txnId: number, action?: 'print' | 'challan' | ''): string =>
  `/transactions/${txnId}/preview${action ? `?${action}=1` : ''}`;

/** The two legs of a transfer between parties are deleted together, by the id of the transfer. */
export const TXN_DELETE_CHANNEL: Readonly<Record<number, TxnDeleteChannel>> = {
  [Type.TXN_TYPE_SALE]: 'SALE_DELETE',
  [Type.TXN_TYPE_PURCHASE]: 'PURCHASE_DELETE',
  [Type.TXN_TYPE_SALE_RETURN]: 'SALE_RETURN_DELETE',
  [Type.TXN_TYPE_PURCHASE_RETURN]: 'PURCHASE_RETURN_DELETE',
  [Type.TXN_TYPE_CASHIN]: 'PAYMENT_RECEIVE_DELETE',
  [Type.TXN_TYPE_CASHOUT]: 'PAYMENT_MAKE_DELETE',
  [Type.TXN_TYPE_EXPENSE]: 'EXPENSE_DELETE',
  [Type.TXN_TYPE_OTHER_INCOME]: 'INCOME_DELETE',
  [Type.TXN_TYPE_SALE_ORDER]: 'ORDERS_ESTIMATES_DELETE',
  [Type.TXN_TYPE_PURCHASE_ORDER]: 'ORDERS_ESTIMATES_DELETE',
  [Type.TXN_TYPE_ESTIMATE]: 'ORDERS_ESTIMATES_DELETE',
  [Type.TXN_TYPE_DELIVERY_CHALLAN]: 'ORDERS_ESTIMATES_DELETE',
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED]: 'PARTY_TO_PARTY_DELETE',
  [Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID]: 'PARTY_TO_PARTY_DELETE',
};
