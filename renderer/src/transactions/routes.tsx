import { fresh, gate, page, tabs, type Wrapper } from '@renderer/foundation/routes/pages';
import type { INVOICE_LISTS } from './lists/invoice-kinds';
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

const form = (name: keyof typeof import('./form-view/route-forms')) => async () => {
  const Form = (await import('./form-view/route-forms'))[name];
  return <Form />;
};

const invoices = (kind: keyof typeof INVOICE_LISTS) => () =>
  import('./lists/invoice-list').then(({ InvoiceList }) => <InvoiceList of={kind} />);

const openDocuments = (kind: 'estimates' | 'challans') => () =>
  import('./lists/estimate-challan-list').then(({ EstimateChallanList }) => <EstimateChallanList of={kind} />);

export const loadSaleForm = () => form('SaleInvoiceForm')().then(saleTabs);

export const transactionRoutes = [
  page('sale/invoices', invoices('sales')),
  page('sale/invoices/new', form('SaleInvoiceForm'), fresh, saleTabs),
  page('sale/new', form('SaleInvoiceForm'), fresh, saleTabs),
  page('sales/new', form('SaleInvoiceForm'), fresh, saleTabs),
  page('sale/invoices/:id/edit', form('SaleInvoiceForm'), fresh, saleTabs),
  page('sale/returns', invoices('saleReturns'), saleReturns),
  page('sale/returns/new', form('SaleReturnForm'), fresh, saleReturns, saleReturnTabs),
  page('sale/returns/:id/edit', form('SaleReturnForm'), fresh, saleReturns, saleReturnTabs),
  page('sale/estimates', openDocuments('estimates'), estimates),
  page('sale/estimates/new', form('EstimateForm'), fresh, estimates, estimateTabs),
  page('sale/estimates/:id', form('EstimateForm'), fresh, estimates, estimateTabs),
  page('sale/delivery-challan', openDocuments('challans'), challans),
  page('sale/delivery-challan/new', form('DeliveryChallanForm'), fresh, challans, challanTabs),
  page('sale/delivery-challan/:id', form('DeliveryChallanForm'), fresh, challans, challanTabs),
  page('purchase/bills', invoices('purchases')),
  page('purchase/bills/new', form('PurchaseInvoiceForm'), fresh, purchaseTabs),
  page('purchase/new', form('PurchaseInvoiceForm'), fresh, purchaseTabs),
  page('purchases/new', form('PurchaseInvoiceForm'), fresh, purchaseTabs),
  page('purchase/bills/:id', form('PurchaseInvoiceForm'), fresh, purchaseTabs),
  page('purchase/returns', invoices('purchaseReturns'), purchaseReturns),
  page('purchase/returns/new', form('PurchaseReturnForm'), fresh, purchaseReturns, purchaseReturnTabs),
  page('purchase/returns/:id/edit', form('PurchaseReturnForm'), fresh, purchaseReturns, purchaseReturnTabs),
  page('orders', () => import('./lists/order-list').then(({ OrderList }) => <OrderList />), orders),
  page('orders/new', form('OrderForm'), fresh, orders, orderTabs),
  page('orders/:id', form('OrderForm'), fresh, orders, orderTabs),
];
