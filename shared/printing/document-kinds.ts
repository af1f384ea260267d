import type { KeyPart, SettingKey } from '../settings/keys';
import { raw, type SettingReader } from '../settings/stored-settings';
import { isPayment, TxnTypeConstant as T } from '../vocabulary/transaction-types';
import type { InvoicePrintData } from './print-data';

/** How one type of transaction is worded on paper. */
interface TxnPrintKind {
  /** A sale has none: its title depends on its tax. */
  heading?: string;
  /** The setting that holds the company's own name for it. */
  customNameKey: SettingKey;
  refLabel: string;
  partyLabel: string;
  settledLabel: string;
  /** Without lines it prints one line with its amount. */
  amountOnly?: boolean;
  /** It is not split into a paid and an open part. */
  noBalance?: boolean;
}

const kind = (
  heading: string | undefined,
  name: KeyPart<SettingKey, 'BORVIK.CUSTOMNAMEFOR'>,
  [refLabel, partyLabel, settledLabel]: [string, string, string],
  flags?: Pick<TxnPrintKind, 'amountOnly' | 'noBalance'>,
): TxnPrintKind => ({
  heading,
  customNameKey: `BORVIK.CUSTOMNAMEFOR${name}`,
  refLabel,
  partyLabel,
  settledLabel,
  ...flags,
});

const AMOUNT = { amountOnly: true };
const PAYMENT = { amountOnly: true, noBalance: true };

export const KINDS: Readonly<Record<number, TxnPrintKind>> = {
  [T.TXN_TYPE_SALE]: kind(undefined, 'SALE', ['Invoice No.', 'Bill To', 'Received']),
  [T.TXN_TYPE_PURCHASE]: kind('Bill', 'PURCHASE', ['Bill No.', 'Bill From', 'Paid']),
  [T.TXN_TYPE_CASHIN]: kind('Payment Receipt', 'CASHIN', ['Receipt No.', 'Received From', 'Received'], PAYMENT),
  [T.TXN_TYPE_CASHOUT]: kind('Payment Out', 'CASHOUT', ['Receipt No.', 'Paid To', 'Paid'], PAYMENT),
  [T.TXN_TYPE_EXPENSE]: kind('Expense', 'EXPENSE', ['Expense No.', 'Expense Category', 'Paid'], AMOUNT),
  [T.TXN_TYPE_SALE_RETURN]: kind('Credit Note', 'SALERETURN', ['Return No.', 'Bill To', 'Paid']),
  [T.TXN_TYPE_PURCHASE_RETURN]: kind('Debit Note', 'PURCHASERETURN', ['Return No.', 'Bill From', 'Received']),
  [T.TXN_TYPE_SALE_ORDER]: kind('Sale Order', 'ORDERFORM', ['Order No.', 'Bill To', 'Received']),
  [T.TXN_TYPE_ESTIMATE]: kind('Estimate', 'ESTIMATE', ['Estimate No.', 'Bill To', 'Received']),
  [T.TXN_TYPE_PURCHASE_ORDER]: kind('Purchase Order', 'PURCHASEORDER', ['Order No.', 'Bill From', 'Paid']),
  [T.TXN_TYPE_OTHER_INCOME]: kind('Other Income', 'INCOME', ['No.', 'Income Category', 'Received'], AMOUNT),
  [T.TXN_TYPE_DELIVERY_CHALLAN]: kind('Delivery Challan', 'DELIVERYCHALLAN', ['Challan No.', 'Ship To', 'Received']),
};

export const txnPrintKind = (txnType: number): TxnPrintKind | undefined => KINDS[txnType];

export const PRINTABLE_TXN_TYPES: ReadonlySet<number> = new Set(Object.keys(KINDS).map(Number));

/** The company's own name for a type, else its usual one. */
export function txnHeading(txnType: number, get: SettingReader): string | undefined {
  const printed = txnPrintKind(txnType);
  return printed && (raw(get, printed.customNameKey).trim() || printed.heading);
}

type Document = Pick<InvoicePrintData, 'transaction'>;

export const txnTypeOf = ({ transaction }: Document): number => Number(transaction.txnType) || T.TXN_TYPE_SALE;

/** The kinds that list items. */
export const ITEM_TYPES: ReadonlySet<number> = new Set([...PRINTABLE_TXN_TYPES].filter((type) => !isPayment(type)));

/** A delivery challan, or a sale printed as one. */
export const printsAsChallan = (document: Document): boolean =>
  txnTypeOf(document) === T.TXN_TYPE_DELIVERY_CHALLAN || Boolean(document.transaction.asDeliveryChallan);

/** The kinds that may end in a slip to sign and tear off, with the word for them on it. */
export const ACKNOWLEDGED_AS: Readonly<Record<number, string>> = {
  [T.TXN_TYPE_SALE]: 'Invoice',
  [T.TXN_TYPE_SALE_ORDER]: 'Order',
  [T.TXN_TYPE_CASHOUT]: 'Receipt',
};
