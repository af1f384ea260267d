import { dateCol, moneyCol, qtyCol, refNumberCol, textCol } from '@renderer/foundation/reports/report-columns';

/** `label` is for the chart and the cards. */
export const BUCKETS = [
  { field: 'currentAmount', label: 'Current', header: 'Current' },
  { field: 'bucket1_30', label: '1-30 Days', header: '1 - 30 Days' },
  { field: 'bucket31_45', label: '31-45 Days', header: '31 - 45 Days' },
  { field: 'bucket46_60', label: '46-60 Days', header: '46 - 60 Days' },
  { field: 'bucketOver60', label: 'Over 60 Days', header: '> 60 Days' },
] as const;

const PARTY_NAME = textCol('partyName', 'Party Name', { flex: 1, minWidth: 180 });

const PARTY_AMOUNTS = [
  ...BUCKETS.map(({ field, header }) => moneyCol(field, header, { width: 140 })),
  moneyCol('totalPending', 'Total Outstanding', { width: 170 }),
  moneyCol('unusedPayment', 'Unused Payment', { width: 160 }),
  moneyCol('partyBalance', 'Party Balance', { width: 160 }),
];
export const PARTY_TOTALS = PARTY_AMOUNTS.map(({ field }) => field);

export const partyColumns = (groupsOn: boolean) => [
  PARTY_NAME,
  ...(groupsOn ? [textCol('groupName', 'Party Group', { width: 140 })] : []),
  textCol('partyPhone', 'Phone', { width: 140 }),
  ...PARTY_AMOUNTS,
];

export const INVOICE_COLUMNS = [
  refNumberCol('invoiceNo', 'Invoice No.', { width: 130 }),
  dateCol('date', 'Date'),
  dateCol('dueDate', 'Due Date'),
  qtyCol('dueDays', 'Days Overdue', { width: 130 }),
  moneyCol('amount', 'Invoice Amount'),
  moneyCol('balance', 'Balance', { width: 140 }),
];
export const ALL_INVOICES_COLUMNS = [PARTY_NAME, ...INVOICE_COLUMNS];
export const INVOICE_TOTALS = ['amount', 'balance'];
