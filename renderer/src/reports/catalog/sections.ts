import type { ReportId } from '@shared/reports/registry';
import type { OffReasonKey } from './off-reasons';

interface ReportEntryDef {
  id: ReportId;
  /** What must be on for this report. */
  needs?: OffReasonKey;
}

interface ReportSectionDef {
  id: string;
  /** What must be on for any of its reports. */
  needs?: OffReasonKey;
  entries: readonly ReportEntryDef[];
}

export const SECTIONS: readonly ReportSectionDef[] = [
  {
    id: 'transactions',
    entries: [
      { id: 'sale' },
      { id: 'purchase' },
      { id: 'daybook' },
      { id: 'custom' },
      { id: 'profit-and-loss' },
      { id: 'bill-wise-profit-loss' },
      { id: 'sale-ageing', needs: 'paymentTerms' },
      { id: 'cashflow' },
      { id: 'balance-sheet' },
      { id: 'sale-graph' },
    ],
  },
  {
    id: 'parties',
    entries: [
      { id: 'party-statement' },
      { id: 'party-wise-profit-loss' },
      { id: 'party' },
      { id: 'party-by-item' },
      { id: 'sale-purchase-by-party' },
      { id: 'party-group-sale-purchase', needs: 'partyGroups' },
      { id: 'party-last-activity' },
    ],
  },
  {
    id: 'gst',
    needs: 'gst',
    entries: [{ id: 'gstr1' }, { id: 'gstr2' }, { id: 'gstr3' }, { id: 'gstr4' }, { id: 'gstr9a' }, { id: 'gstr9' }],
  },
  {
    id: 'items-stock',
    entries: [
      { id: 'stock-summary', needs: 'stock' },
      { id: 'serial-number', needs: 'serial' },
      { id: 'item-batch', needs: 'batch' },
      { id: 'item-by-party' },
      { id: 'item-wise-profit-loss' },
      { id: 'low-stock-summary', needs: 'stock' },
      { id: 'stock-detail', needs: 'stock' },
      { id: 'item-detail', needs: 'stock' },
      { id: 'item-category-sale-purchase', needs: 'itemCategory' },
      { id: 'stock-summary-by-item-category', needs: 'stockCategory' },
      { id: 'item-wise-discount' },
    ],
  },
  {
    id: 'business-status',
    entries: [
      { id: 'bank-statement' },
      { id: 'discount', needs: 'discount' },
      { id: 'tax', needs: 'tax' },
      { id: 'tax-rate', needs: 'tax' },
    ],
  },
  {
    id: 'expenses',
    entries: [{ id: 'expense' }, { id: 'expense-category' }, { id: 'expense-item' }, { id: 'expense-graph' }],
  },
  { id: 'orders', needs: 'orders', entries: [{ id: 'order-txn' }, { id: 'order-item' }] },
  {
    id: 'other-income',
    needs: 'otherIncome',
    entries: [{ id: 'other-income' }, { id: 'income-category' }, { id: 'income-item' }],
  },
  { id: 'loans', entries: [{ id: 'loan-statement' }] },
];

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
