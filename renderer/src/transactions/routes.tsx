import { fresh, gate, page, tabs, type Wrapper } from '@renderer/foundation/routes/pages';
import type { ComponentType } from 'react';
import { OrderFormTabs } from './order-form-tabs';

const saleReturns = gate('credit_note_enabled', 'Credit notes (sale returns)');
const estimates = gate('estimate_enabled', 'Estimate / Quotation');
const challans = gate('delivery_challan_enabled', 'Delivery Challan');
const purchaseReturns = gate('debit_note_enabled', 'Debit notes (purchase returns)');
const orders = gate('order_form_enabled', 'Orders');
const saleTabs = tabs({ title: 'Sale', listRoute: '/sale/invoices', listLabel: 'sale.invoices' });
const saleReturnTabs = tabs({ title: 'Sale Return', listRoute: '/sale/returns', listLabel: 'sale.returns' });
const estimateTabs = tabs({ title: 'Estimate', listRoute: '/sale/estimates', listLabel: 'sale.estimates' });
const challanTabs = tabs({
  title: 'Delivery Challan',
  listRoute: '/sale/delivery-challan',
  listLabel: 'sale.deliveryChallan',
});
const purchaseTabs = tabs({ title: 'Purchase', listRoute: '/purchase/bills', listLabel: 'purchase.bills' });
const purchaseReturnTabs = tabs({
  title: 'Purchase Return',
  listRoute: '/purchase/returns',
  listLabel: 'purchase.returns',
});
const orderTabs: Wrapper = (form) => <OrderFormTabs>{form}</OrderFormTabs>;

/** Picks a screen by its name out of a file that is read when the first of them is needed. */
const screensOf =
  <Name extends string>(load: () => Promise<Record<Name, ComponentType>>) =>
  (name: Name) =>
  async () => {
    const Screen: ComponentType = (await load())[name];
    return <Screen />;
  };

const form = screensOf(() => import('./form-view/route-forms'));
const invoices = screensOf(() => import('./lists/invoice-list'));
const openDocuments = screensOf(() => import('./lists/estimate-challan-list'));

export const loadSaleForm = () => form('SaleInvoiceForm')().then(saleTabs);

export const transactionRoutes = [
  page('sale/invoices', invoices('SaleInvoiceList')),
  page('sale/invoices/new', form('SaleInvoiceForm'), fresh, saleTabs),
  page('sale/new', form('SaleInvoiceForm'), fresh, saleTabs),
  page('sales/new', form('SaleInvoiceForm'), fresh, saleTabs),
  page('sale/invoices/:id/edit', form('SaleInvoiceForm'), fresh, saleTabs),
  page('sale/returns', invoices('SaleReturnList'), saleReturns),
  page('sale/returns/new', form('SaleReturnForm'), fresh, saleReturns, saleReturnTabs),
  page('sale/returns/:id/edit', form('SaleReturnForm'), fresh, saleReturns, saleReturnTabs),
  page('sale/estimates', openDocuments('EstimateList'), estimates),
  page('sale/estimates/new', form('EstimateForm'), fresh, estimates, estimateTabs),
  page('sale/estimates/:id', form('EstimateForm'), fresh, estimates, estimateTabs),
  page('sale/delivery-challan', openDocuments('DeliveryChallanList'), challans),
  page('sale/delivery-challan/new', form('DeliveryChallanForm'), fresh, challans, challanTabs),
  page('sale/delivery-challan/:id', form('DeliveryChallanForm'), fresh, challans, challanTabs),
  page('purchase/bills', invoices('PurchaseInvoiceList')),
  page('purchase/bills/new', form('PurchaseInvoiceForm'), fresh, purchaseTabs),
  page('purchase/new', form('PurchaseInvoiceForm'), fresh, purchaseTabs),
  page('purchases/new', form('PurchaseInvoiceForm'), fresh, purchaseTabs),
  page('purchase/bills/:id', form('PurchaseInvoiceForm'), fresh, purchaseTabs),
  page('purchase/returns', invoices('PurchaseReturnList'), purchaseReturns),
  page('purchase/returns/new', form('PurchaseReturnForm'), fresh, purchaseReturns, purchaseReturnTabs),
  page('purchase/returns/:id/edit', form('PurchaseReturnForm'), fresh, purchaseReturns, purchaseReturnTabs),
  page('orders', () => import('./lists/order-list').then(({ OrderList }) => <OrderList />), orders),
  page('orders/new', form('OrderForm'), fresh, orders, orderTabs),
  page('orders/:id', form('OrderForm'), fresh, orders, orderTabs),
];
