import type { ReportId } from '@shared/reports/registry';
import type { OffReasonKey } from './off-reasons';

export interface ReportSectionDef {
  id: string;
  /** What must be on for any of its reports. */
  needs?: OffReasonKey;
  reports: readonly ReportId[];
}

export const SECTIONS: readonly ReportSectionDef[] = [
  {
    id: 'transactions',
    reports: [
      'sale',
      'purchase',
      'daybook',
      'custom',
      'profit-and-loss',
      'bill-wise-profit-loss',
      'sale-ageing',
      'cashflow',
      'balance-sheet',
      'sale-graph',
    ],
  },
  {
    id: 'parties',
    reports: [
      'party-statement',
      'party-wise-profit-loss',
      'party',
      'party-by-item',
      'sale-purchase-by-party',
      'party-group-sale-purchase',
      'party-last-activity',
    ],
  },
  { id: 'gst', needs: 'gst', reports: ['gstr1', 'gstr2', 'gstr3', 'gstr4', 'gstr9a', 'gstr9'] },
  {
    id: 'items-stock',
    reports: [
      'stock-summary',
      'serial-number',
      'item-batch',
      'item-by-party',
      'item-wise-profit-loss',
      'low-stock-summary',
      'stock-detail',
      'item-detail',
      'item-category-sale-purchase',
      'stock-summary-by-item-category',
      'item-wise-discount',
    ],
  },
  { id: 'business-status', reports: ['bank-statement', 'discount', 'tax', 'tax-rate'] },
  { id: 'expenses', reports: ['expense', 'expense-category', 'expense-item', 'expense-graph'] },
  { id: 'orders', needs: 'orders', reports: ['order-txn', 'order-item'] },
  { id: 'other-income', needs: 'otherIncome', reports: ['other-income', 'income-category', 'income-item'] },
  { id: 'loans', reports: ['loan-statement'] },
];

/** What must be on for a single report. */
export const REPORT_NEEDS: Partial<Record<ReportId, OffReasonKey>> = {
  'sale-ageing': 'paymentTerms',
  'party-group-sale-purchase': 'partyGroups',
  'stock-summary': 'stock',
  'low-stock-summary': 'stock',
  'stock-detail': 'stock',
  'item-detail': 'stock',
  'serial-number': 'serial',
  'item-batch': 'batch',
  'item-category-sale-purchase': 'itemCategory',
  'stock-summary-by-item-category': 'stockCategory',
  discount: 'discount',
  tax: 'tax',
  'tax-rate': 'tax',
};

/** These show a notice while they are off. Every other report only leaves the menus, and still opens by its address. */
export const GATED_REPORT_IDS: readonly ReportId[] = [
  'tax',
  'tax-rate',
  'gstr1',
  'gstr2',
  'gstr3',
  'gstr4',
  'gstr9',
  'gstr9a',
];

export const SALESMAN_SECTIONS: readonly string[] = ['transactions', 'expenses', 'orders'];

/** A salesman sees sale orders only, and these reports say so in their titles. */
export const SALESMAN_TITLES: Partial<Record<ReportId, string>> = {
  'order-txn': 'order-txn-salesman',
  'order-item': 'order-item-salesman',
};

export const RELATED_REPORTS: Partial<Record<ReportId, readonly ReportId[]>> = {
  sale: ['sale-purchase-by-party', 'item-wise-profit-loss', 'party-statement'],
  purchase: ['sale-purchase-by-party', 'party-statement', 'stock-summary'],
  daybook: ['cashflow', 'bank-statement'],
  custom: ['daybook', 'party-statement'],
  'profit-and-loss': ['item-wise-profit-loss', 'party-wise-profit-loss', 'expense-category'],
  'bill-wise-profit-loss': ['party-wise-profit-loss', 'item-wise-profit-loss'],
  'sale-ageing': ['party-statement', 'party'],
  cashflow: ['bank-statement', 'expense'],
  'balance-sheet': ['party', 'stock-summary', 'bank-statement'],
  'party-statement': ['sale-ageing', 'discount'],
  'party-wise-profit-loss': ['bill-wise-profit-loss', 'profit-and-loss'],
  party: ['sale-ageing', 'party-statement'],
  'party-by-item': ['item-by-party', 'item-detail'],
  'sale-purchase-by-party': ['sale', 'purchase'],
  'party-last-activity': ['party-statement'],
  'stock-summary': ['item-wise-profit-loss', 'balance-sheet'],
  'item-by-party': ['party-by-item', 'stock-detail'],
  'item-wise-profit-loss': ['profit-and-loss', 'bill-wise-profit-loss'],
  'stock-detail': ['stock-summary', 'sale'],
  'item-detail': ['stock-summary', 'party-by-item'],
  'item-wise-discount': ['discount'],
  'bank-statement': ['cashflow', 'daybook'],
  discount: ['item-wise-discount', 'party-statement'],
  expense: ['profit-and-loss', 'cashflow'],
  'expense-category': ['profit-and-loss'],
  'order-txn': ['sale', 'purchase'],
  'other-income': ['profit-and-loss'],
  'loan-statement': ['bank-statement', 'profit-and-loss'],
};
