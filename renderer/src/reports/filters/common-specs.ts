import {
  CUSTOM_REPORT_EXTRA_TXN_TYPES,
  CUSTOM_REPORT_TXN_TYPES,
  CUSTOM_REPORT_TXN_TYPES_WITHOUT_P2P_VIEW,
} from '@shared/reports/custom-report-types';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { TxnPaymentStatusConstants as Status, TransactionStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { FilterType, OptionValue, ReportFilterSpec } from './filter-spec';

const spec = (type: FilterType, key: string, label: string, more?: Partial<ReportFilterSpec>): ReportFilterSpec => ({
  type,
  key,
  label,
  ...more,
});

const choices = (...pairs: [OptionValue, string][]) => pairs.map(([value, label]) => ({ value, label }));
const typeChoices = (...types: number[]) => types.map((value) => ({ value, label: txnTypeLabel(value) }));

export const checkbox = (key: string, label: string, on = false) => spec('checkbox', key, label, { default: on });

export const search = spec('text', 'search', 'Search');
export const firm = spec('firm', 'firmId', 'Firm');
export const party = spec('party', 'nameId', 'Party');
export const item = spec('item', 'itemId', 'Item');
export const itemName = spec('text', 'itemName', 'Item Name');
export const stockCategory = spec('itemCategory', 'categoryId', 'Category', { feature: 'item_category_enabled' });
export const expenseCategory = spec('expenseCategory', 'categoryId', 'Category');
export const incomeCategory = spec('incomeCategory', 'nameId', 'Category');
export const bank = spec('bank', 'bankId', 'Bank Account');
export const partyGroup = spec('partyGroup', 'partyGroupId', 'Party Group');
export const partyGroupIfOn: ReportFilterSpec = { ...partyGroup, feature: 'party_group_enabled' };
export const user = spec('user', 'createdBy', 'User');
export const paymentType = spec('paymentType', 'paymentTypeId', 'Payment Type', { multiple: true });
export const inactiveItems = checkbox('showInactiveItems', 'Show Inactive Items');
export const activeItems = checkbox('showOnlyActiveItems', 'Active Items Only', true);
export const itemsInStock = checkbox('showOnlyStockItem', 'Show Items In Stock');

const PAYMENT_STATUS_OPTIONS = choices(
  [Status.UNPAID, 'Unpaid'],
  [Status.PARTIAL, 'Partial'],
  [Status.PAID, 'Paid'],
  [Status.OVERDUE, 'Overdue'],
);
export const paymentStatus = spec('paymentStatus', 'paymentStatus', 'Payment Status', {
  options: PAYMENT_STATUS_OPTIONS,
});

/** Of a type filter that names no types of its own. */
const TXN_TYPE_OPTIONS = typeChoices(
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_CASHIN,
  Type.TXN_TYPE_CASHOUT,
  Type.TXN_TYPE_EXPENSE,
  Type.TXN_TYPE_OTHER_INCOME,
);
const txnTypes = (...types: number[]) =>
  spec('txnType', 'txnType', 'Type', { options: types.length > 0 ? typeChoices(...types) : TXN_TYPE_OPTIONS });
export const saleTypes = txnTypes(Type.TXN_TYPE_SALE, Type.TXN_TYPE_SALE_RETURN);
export const purchaseTypes = txnTypes(Type.TXN_TYPE_PURCHASE, Type.TXN_TYPE_PURCHASE_RETURN);
export const customTypes: ReportFilterSpec = {
  ...txnTypes(...CUSTOM_REPORT_TXN_TYPES, ...CUSTOM_REPORT_EXTRA_TXN_TYPES),
  narrowUnless: { channel: 'PARTY_TO_PARTY_GET_LIST', values: CUSTOM_REPORT_TXN_TYPES_WITHOUT_P2P_VIEW },
};

export const expenseType = spec('select', 'expenseType', 'Expense Type', {
  options: choices([1, 'Direct Expense'], [2, 'Indirect Expense']),
});
export const viewMode = spec('select', 'viewMode', 'View', {
  default: 'borvik',
  options: choices(['borvik', 'Borvik'], ['accounting', 'Accounting']),
});
export const balanceType = spec('select', 'balanceType', 'Balance', {
  options: choices([1, 'Receivable'], [2, 'Payable']),
});
export const minIdleDays = spec('select', 'minIdleDays', 'Idle', {
  options: [30, 60, 90, 180, 365].map((value) => ({ value, label: `${value}+ days` })),
});

/** Its screen fills in the company's own fields. */
export const udfField = spec('select', 'udfField', 'Additional Field', { options: [], rawOptions: true });
export const udfValue = spec('text', 'udfValue', 'Field Value', { maxLength: 150 });

const ORDER_TYPE_OPTIONS = typeChoices(Type.TXN_TYPE_SALE_ORDER, Type.TXN_TYPE_PURCHASE_ORDER);
export const orderType = spec('orderType', 'orderType', 'Order Type', {
  default: Type.TXN_TYPE_SALE_ORDER,
  options: ORDER_TYPE_OPTIONS,
  hideForSalesman: true,
});
const ORDER_STATUS_OPTIONS = choices(
  [TransactionStatus.TXN_ORDER_OPEN, 'Open Orders'],
  [TransactionStatus.TXN_ORDER_COMPLETE, 'Close Orders'],
);
export const orderStatus = spec('orderStatus', 'txnStatus', 'Order Status', { options: ORDER_STATUS_OPTIONS });

export const batchFilters = [
  spec('text', 'batchNumber', 'Batch No.'),
  spec('text', 'modelNumber', 'Model No.'),
  spec('text', 'size', 'Size'),
  spec('date', 'mfgFrom', 'Mfg. Date From'),
  spec('date', 'mfgTo', 'Mfg. Date To'),
  spec('date', 'expFrom', 'Exp. Date From'),
  spec('date', 'expTo', 'Exp. Date To'),
];
