/*
 * Gives each kind of document a component without props, all of them drawing the same `TxnForm`.
 * The type is fixed for each, except for orders, which take it from a context, and the id of an
 * edited document comes from the route.
 */
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { use } from 'react';
import { useRouteEditId } from '../form/one-shot-query';
import { OrderTypeContext } from '../order-form-tabs';
import { TxnForm, type TxnFormProps } from './txn-form';

/** The form for a new document, or for the one that the address names. */
function RoutedForm(props: Omit<TxnFormProps, 'editId'>) {
  // Used as the `key` too, so another id mounts a new form and no state of the former document is
  // carried over.
  const editId = useRouteEditId();
  return <TxnForm key={editId} {...props} editId={editId} />;
}

export const SaleInvoiceForm = () => <RoutedForm txnType={Type.TXN_TYPE_SALE} />;
export const EstimateForm = () => <RoutedForm txnType={Type.TXN_TYPE_ESTIMATE} />;
export const DeliveryChallanForm = () => <RoutedForm txnType={Type.TXN_TYPE_DELIVERY_CHALLAN} />;
export const SaleReturnForm = () => <RoutedForm txnType={Type.TXN_TYPE_SALE_RETURN} />;
export const PurchaseInvoiceForm = () => <RoutedForm txnType={Type.TXN_TYPE_PURCHASE} />;
export const PurchaseReturnForm = () => <RoutedForm txnType={Type.TXN_TYPE_PURCHASE_RETURN} />;
/**
 * The context's value is spread as props, so it must carry `txnType` and may carry the form's
 * other props.
 */
export const OrderForm = () => <RoutedForm {...use(OrderTypeContext)} />;
