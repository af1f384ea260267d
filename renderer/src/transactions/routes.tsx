import { fresh, gate, page, soon, tabs, type Wrapper } from '@renderer/foundation/routes/pages';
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

export const transactionRoutes = [
  page('sale/invoices', soon),
  page('sale/invoices/new', soon, fresh, saleTabs),
  page('sale/new', soon, fresh, saleTabs),
  page('sales/new', soon, fresh, saleTabs),
  page('sale/invoices/:id/edit', soon, fresh, saleTabs),
  page('sale/returns', soon, saleReturns),
  page('sale/returns/new', soon, fresh, saleReturns, saleReturnTabs),
  page('sale/returns/:id/edit', soon, fresh, saleReturns, saleReturnTabs),
  page('sale/estimates', soon, estimates),
  page('sale/estimates/new', soon, fresh, estimates, estimateTabs),
  page('sale/estimates/:id', soon, fresh, estimates, estimateTabs),
  page('sale/delivery-challan', soon, challans),
  page('sale/delivery-challan/new', soon, fresh, challans, challanTabs),
  page('sale/delivery-challan/:id', soon, fresh, challans, challanTabs),
  page('purchase/bills', soon),
  page('purchase/bills/new', soon, fresh, purchaseTabs),
  page('purchase/new', soon, fresh, purchaseTabs),
  page('purchases/new', soon, fresh, purchaseTabs),
  page('purchase/bills/:id', soon, fresh, purchaseTabs),
  page('purchase/returns', soon, purchaseReturns),
  page('purchase/returns/new', soon, fresh, purchaseReturns, purchaseReturnTabs),
  page('purchase/returns/:id/edit', soon, fresh, purchaseReturns, purchaseReturnTabs),
  page('orders', soon, orders),
  page('orders/new', soon, fresh, orders, orderTabs),
  page('orders/:id', soon, fresh, orders, orderTabs),
];
