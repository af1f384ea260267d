const LABEL_KEYS: Readonly<Record<string, string>> = {
  'Bill Number': 'billNumber',
  'Order No.': 'orderNo',
  'Ref No.': 'refNo',
  'Challan No.': 'challanNo',
  'Invoice Date': 'invoiceDate',
  'Bill Date': 'billDate',
  'Order Date': 'orderDate',
  RECEIVED: 'received',
  PAID: 'paid',
  'PAID AMOUNT': 'paidAmount',
  'ADVANCE AMOUNT': 'advanceAmount',
};

/** The key of the text that stands for a label of `txnTransactionSettings`. */
export const labelKey = (label: string): string => `labels.${LABEL_KEYS[label] ?? 'invoiceNumber'}`;
