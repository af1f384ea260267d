/*
 * Tells a transaction form, from its type number, which routes lead to it, which channels load and
 * save it and which text titles it. The table is filled once, when the module loads, by joining
 * the routes of txnRoutes with a channel pair, and txnFormKind looks a type up there. The
 * remaining functions answer smaller questions from the same number, such as which label the party
 * field gets.
 */
import { txnRoutes } from '@renderer/foundation/transactions/txn-routes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/**
 * Orders, estimates and challans go through this pair too, the purchase order included.
 */
const sale = { getChannel: 'SALE_GET_BY_ID', saveChannel: 'SALE_SAVE' } as const;
const purchase = { getChannel: 'PURCHASE_GET_BY_ID', saveChannel: 'PURCHASE_SAVE' } as const;
const saleReturn = { getChannel: 'SALE_RETURN_GET_BY_ID', saveChannel: 'SALE_RETURN_SAVE' } as const;
const purchaseReturn = { getChannel: 'PURCHASE_RETURN_GET_BY_ID', saveChannel: 'PURCHASE_RETURN_SAVE' } as const;

type Channels = typeof sale | typeof purchase | typeof saleReturn | typeof purchaseReturn;

type TxnFormKind = Channels & {
  /** Under "sales:txnForm.titles". */
  titleKey: string;
  listRoute: string;
  newRoute: string;
  editRoute: (txnId: number) => string;
};

/** The two kinds of order share their paths; the query of the list tells them apart everywhere. */
function kind(txnType: number, titleKey: string, channels: Channels): [number, TxnFormKind] {
  const { list, edit } = txnRoutes(txnType);
  // For type 28 the list '/orders?type=purchase' splits into '/orders' and '?type=purchase', which
  // gives '/orders/new?type=purchase' and '/orders/7?type=purchase'. Without a '?' the query is
  // empty and the routes stay plain.
  const path = list.split('?')[0]!;
  const query = list.slice(path.length);
  const editRoute = (txnId: number) => edit(txnId) + query;
  return [txnType, { titleKey, listRoute: list, newRoute: `${path}/new${query}`, editRoute, ...channels }];
}

export const TXN_FORM_KINDS: Readonly<Record<number, TxnFormKind>> = Object.fromEntries([
  kind(Type.TXN_TYPE_SALE, 'sale', sale),
  kind(Type.TXN_TYPE_SALE_ORDER, 'saleOrder', sale),
  kind(Type.TXN_TYPE_PURCHASE_ORDER, 'purchaseOrder', sale),
  kind(Type.TXN_TYPE_ESTIMATE, 'estimate', sale),
  kind(Type.TXN_TYPE_DELIVERY_CHALLAN, 'challan', sale),
  kind(Type.TXN_TYPE_PURCHASE, 'purchase', purchase),
  kind(Type.TXN_TYPE_SALE_RETURN, 'saleReturn', saleReturn),
  kind(Type.TXN_TYPE_PURCHASE_RETURN, 'purchaseReturn', purchaseReturn),
]);

/**
 * A missing type and one without an entry, such as 7, both end at the sale, so callers get a kind
 * for any number.
 */
export const txnFormKind = (txnType?: number): TxnFormKind =>
  TXN_FORM_KINDS[txnType ?? Type.TXN_TYPE_SALE] ?? TXN_FORM_KINDS[Type.TXN_TYPE_SALE]!;

export const isSale = (txnType: number): boolean => txnType === Type.TXN_TYPE_SALE;

export const isReturn = (
  txnType: number,
): txnType is typeof Type.TXN_TYPE_SALE_RETURN | typeof Type.TXN_TYPE_PURCHASE_RETURN =>
  txnType === Type.TXN_TYPE_SALE_RETURN || txnType === Type.TXN_TYPE_PURCHASE_RETURN;

export function partyLabelKey(txnType: number, cashSale: boolean) {
  if (!isSale(txnType)) return 'party';
  return cashSale ? 'customerOptional' : 'customer';
}

export const showsPartyBalanceRows = isSale;
