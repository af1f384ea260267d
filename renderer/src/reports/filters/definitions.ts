import {
  findReportByRoute,
  REPORT_REGISTRY,
  type ReportChannel,
  type ReportId,
  type ReportRoute,
} from '@shared/reports/registry';
import {
  activeItems,
  balanceType,
  bank,
  batchFilters,
  checkbox,
  customTypes,
  expenseCategory,
  expenseType,
  firm,
  inactiveItems,
  incomeCategory,
  item,
  itemName,
  itemsInStock,
  minIdleDays,
  orderStatus,
  orderType,
  party,
  partyGroup,
  partyGroupIfOn,
  paymentStatus,
  paymentType,
  purchaseTypes,
  saleTypes,
  search,
  stockCategory,
  udfField,
  udfValue,
  user,
  viewMode,
} from './common-specs';
import type { ReportFilterSpec } from './filter-spec';

const SALE_FILTERS = [search, firm, party, user, saleTypes, paymentType, paymentStatus];
const EXPENSE_FILTERS = [firm, user, expenseCategory, paymentType, paymentStatus, expenseType];

/** The filters of every report, in the order they are shown. A chart has those of its table. */
export const REPORT_DEFINITIONS: Readonly<Record<ReportId, readonly ReportFilterSpec[]>> = {
  sale: SALE_FILTERS,
  purchase: [search, firm, party, user, purchaseTypes, paymentType, paymentStatus],
  daybook: [firm],
  custom: [firm, customTypes, paymentStatus, user, party, udfField, udfValue],
  'profit-and-loss': [],
  'bill-wise-profit-loss': [party],
  'sale-ageing': [firm, partyGroupIfOn],
  cashflow: [firm, checkbox('showZeroCashAmountTransaction', 'Show Zero Cash Transactions')],
  'balance-sheet': [],
  'sale-graph': SALE_FILTERS,
  'party-statement': [party, viewMode, firm],
  'party-wise-profit-loss': [party],
  party: [balanceType, partyGroupIfOn, checkbox('showZeroBalance', 'Show 0 Balance Party', true)],
  'party-by-item': [item, stockCategory, firm],
  'sale-purchase-by-party': [firm, partyGroupIfOn],
  'party-group-sale-purchase': [firm],
  'party-last-activity': [
    firm,
    partyGroup,
    minIdleDays,
    checkbox('includeNoActivity', 'Include Parties With No Activity'),
  ],
  gstr1: [],
  gstr2: [],
  gstr3: [],
  gstr4: [],
  gstr9: [],
  gstr9a: [],
  'stock-summary': [stockCategory, activeItems, itemsInStock],
  'serial-number': [itemName, checkbox('showOnlyStockItem', 'Show Only Serial Numbers In Stock', true), item],
  'item-batch': [
    itemName,
    ...batchFilters.slice(0, 1),
    checkbox('showOnlyStockItem', 'Show Only Items In Stock', true),
    inactiveItems,
    item,
    ...batchFilters.slice(1),
  ],
  'item-by-party': [party, firm],
  'item-wise-profit-loss': [checkbox('showOnlyActiveRows', 'Items Having Sale'), inactiveItems],
  'low-stock-summary': [stockCategory, itemsInStock, inactiveItems],
  'stock-detail': [stockCategory, activeItems, item],
  'item-detail': [item, checkbox('showOnlyActiveRows', 'Hide Inactive Dates')],
  'item-category-sale-purchase': [party, firm, checkbox('includeUncategorized', 'Include Uncategorised Items')],
  'stock-summary-by-item-category': [],
  'item-wise-discount': [firm, item, stockCategory, party],
  'bank-statement': [firm, bank],
  discount: [firm, checkbox('hideZeroDiscount', 'Hide Zero-Discount Parties')],
  tax: [firm, checkbox('hideZeroTax', 'Hide Zero-Tax Parties')],
  'tax-rate': [firm],
  expense: EXPENSE_FILTERS,
  'expense-category': [firm, user],
  'expense-item': [firm, user],
  'expense-graph': EXPENSE_FILTERS,
  'order-txn': [orderType, orderStatus, party, firm, user],
  'order-item': [orderType, orderStatus, party, firm, user],
  'other-income': [firm, incomeCategory],
  'income-category': [firm],
  'income-item': [firm],
  'loan-statement': [firm],
};

/** Without these a report asks for a pick instead of showing its content. */
const REQUIRED_FILTERS: Partial<Record<ReportId, readonly string[]>> = {
  'party-statement': [party.key],
  'bank-statement': [bank.key],
  'item-detail': [item.key],
};

interface ReportDefinition {
  id: ReportId;
  channel: ReportChannel;
  filters: readonly ReportFilterSpec[];
  requiredKeys: readonly string[];
}

export function getReportDefinition(route: ReportRoute): ReportDefinition {
  const { id, channel } = findReportByRoute(route)!;
  return { id, channel, filters: REPORT_DEFINITIONS[id], requiredKeys: REQUIRED_FILTERS[id] ?? [] };
}

/** The operations by whose rights reports and choices are offered. */
export const REPORT_CHANNELS: readonly string[] = [
  ...REPORT_REGISTRY.map(({ channel }) => channel),
  ...Object.values(REPORT_DEFINITIONS)
    .flat()
    .flatMap(({ narrowUnless }) => narrowUnless?.channel ?? []),
];
