/** One entry of a filter list. */
export interface FilterOption {
  label: string;
  /**
   * The stored code from the table below, which the filters compare with.
   */
  value: number;
  /**
   * True for the entry whose code was asked for; without such a code it is false throughout the
   * list.
   */
  selected: boolean;
}

/** Every kind of record: its stored code and its label on screens. */
const types = {
  TXN_TYPE_SALE: [1, 'Sale'],
  TXN_TYPE_PURCHASE: [2, 'Purchase'],
  TXN_TYPE_CASHIN: [3, 'Payment-In'],
  TXN_TYPE_CASHOUT: [4, 'Payment-Out'],
  TXN_TYPE_ROPENBALANCE: [5, 'Receivable Opening Balance'],
  TXN_TYPE_POPENBALANCE: [6, 'Payable Opening Balance'],
  TXN_TYPE_EXPENSE: [7, 'Expense'],
  TXN_TYPE_BEGINNING_BALANCE_PAYABLE: [8, 'Payable Beginning Balance'],
  TXN_TYPE_BEGINNING_BALANCE_RECEIVABLE: [9, 'Receivable Beginning Balance'],
  TXN_TYPE_ADJ_OPENING: [10, 'Opening Stock'],
  TXN_TYPE_ADJ_ADD: [11, 'Add Adjustment '],
  TXN_TYPE_ADJ_REDUCE: [12, 'Reduce Adjustment '],
  TXN_TYPE_BANK_OPENING: [13, 'Opening Balance'],
  TXN_TYPE_BANK_ADJ_ADD: [14, 'Cash Deposit'],
  TXN_TYPE_BANK_ADJ_REDUCE: [15, 'Cash Withdraw'],
  TXN_TYPE_BANK_BALANCE_FORWARD: [16, 'Bank balance forward'],
  TXN_TYPE_BANK_ADJ_ADD_WITHOUT_CASH: [17, 'Bank Adj Increase'],
  TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH: [18, 'Bank Adj Reduce'],
  TXN_TYPE_CASH_ADJ_ADD: [19, 'Cash Increase'],
  TXN_TYPE_CASH_ADJ_REDUCE: [20, 'Cash Reduce'],
  TXN_TYPE_SALE_RETURN: [21, 'Credit Note'],
  TXN_TYPE_CHEQUE_TRANSFER: [22, 'Cheque Deposit'],
  TXN_TYPE_PURCHASE_RETURN: [23, 'Debit Note'],
  TXN_TYPE_SALE_ORDER: [24, 'Sale Order'],
  TXN_TYPE_BANK_TO_BANK: [25, 'Bank To Bank'],
  TXN_TYPE_CASH_OPENINGBALANCE: [26, 'Opening Cash in Hand'],
  TXN_TYPE_ESTIMATE: [27, 'Estimate'],
  TXN_TYPE_PURCHASE_ORDER: [28, 'Purchase Order'],
  TXN_TYPE_OTHER_INCOME: [29, 'Other Income'],
  TXN_TYPE_DELIVERY_CHALLAN: [30, 'Delivery Challan'],
  TXN_TYPE_LINKED_CASHIN_OPENINGBALANCE: [31, 'Prev. linked amount(Payment-in)'],
  TXN_TYPE_LINKED_CASHOUT_OPENINGBALANCE: [32, 'Prev. linked amount(Payment-out)'],
  TXN_TYPE_LOAN_STARTING_BALANCE: [40, 'Opening Loan'],
  TXN_TYPE_LOAN_PROCESSING_FEE: [41, 'Processing Fee'],
  TXN_TYPE_LOAN_ADJUSTMENT: [42, 'Loan Adjustment'],
  TXN_TYPE_LOAN_EMI_PAYMENT: [43, 'EMI Paid'],
  TXN_TYPE_LOAN_CLOSE_BOOK_ADJ: [44, 'Starting Balance'],
  TXN_TYPE_LOAN_CHARGES: [45, 'Charges on Loan'],
  TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED: [50, 'Party to Party [Received]'],
  TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID: [51, 'Party to Party [Paid]'],
} as const;

type TxnTypeName = keyof typeof types;
/**
 * The union of the code numbers, read from the table, so a new row extends it by itself.
 */
type TxnType = (typeof types)[TxnTypeName][0];

/**
 * `Object.entries` forgets the exact key and value types; the cast brings them back.
 */
const entries = Object.entries(types) as [TxnTypeName, readonly [TxnType, string]][];
/**
 * Turns the rows into name and number, so `TXN_TYPE_SALE` gives 1. The cast keeps the exact number
 * for each name, which a plain `fromEntries` would widen.
 */
const codes = Object.fromEntries(entries.map(([name, [code]]) => [name, code])) as {
  readonly [Name in TxnTypeName]: (typeof types)[Name][0];
};
/**
 * Keyed by code, so codes have to be unique: of two rows with the same code, the later label would
 * win.
 */
const labels = new Map<number, string>(entries.map(([, [code, label]]) => [code, label]));

/**
 * The names without their prefix, so that lists can say "SALE". A misspelt name fails the type
 * check.
 */
type ShortName = TxnTypeName extends `TXN_TYPE_${infer Name}` ? Name : never;
const codesOf = (names: readonly ShortName[]): number[] => names.map((name) => codes[`TXN_TYPE_${name}`]);

const CHEQUE = codes.TXN_TYPE_CHEQUE_TRANSFER;
/** The documents whose cheques pay money out. */
const CHEQUES_PAID_OUT = new Set(codesOf(['PURCHASE', 'EXPENSE', 'CASHOUT', 'SALE_RETURN', 'PURCHASE_ORDER']));
/** What a salesman may filter by. */
const SALESMAN_TYPES = new Set(
  codesOf(['SALE', 'CASHIN', 'SALE_RETURN', 'SALE_ORDER', 'ESTIMATE', 'DELIVERY_CHALLAN', 'EXPENSE']),
);

/** The label of a type; the sub type (the type of the document that a cheque belongs to) matters only for cheques. */
function getTxnTypeForUI(code: number | string | null | undefined, subType?: number | string | null): string {
  // Codes may come as text: "3" becomes 3. Undefined becomes NaN and null becomes 0, neither of
  // which has a label, so both end as an empty text.
  const type = Number(code);
  // A missing or empty sub type counts as 0, which is in no set, so the cheque keeps its label
  // from the table. With 22 and "4" the set holds 4, and the result is "Cheque Withdraw".
  if (type === CHEQUE && CHEQUES_PAID_OUT.has(Number(subType || 0))) return 'Cheque Withdraw';
  return labels.get(type) ?? '';
}

/** The entries of a filter list, in the order of the names. */
export function txnTypeOptions(names: readonly ShortName[], selected?: number): FilterOption[] {
  // The label function must not be handed to `map` directly, as it would take the index for a sub
  // type: a cheque at index 2 would read "Cheque Withdraw".
  return codesOf(names).map((value) => ({ label: getTxnTypeForUI(value), value, selected: value === selected }));
}

/**
 * Picks from a finished list, so the order of that list stays.
 */
const filterOptionsForSA = (all: readonly FilterOption[]): FilterOption[] =>
  all.filter((option) => SALESMAN_TYPES.has(option.value));

/**
 * The codes are spread into the same object as the functions. None of these functions uses `this`,
 * so they can be passed on by themselves.
 */
export const TxnTypeConstant = {
  ...codes,
  getTxnTypeForUI,
  getPrintCenterFilterOptions(restrictedAccess = false): FilterOption[] {
    const all = txnTypeOptions([
      'SALE',
      'PURCHASE',
      'CASHIN',
      'CASHOUT',
      'SALE_RETURN',
      'PURCHASE_RETURN',
      'SALE_ORDER',
      'PURCHASE_ORDER',
      'ESTIMATE',
      'DELIVERY_CHALLAN',
      'EXPENSE',
      'OTHER_INCOME',
    ]);
    // Of the twelve entries a restricted user keeps seven; both purchase documents, the debit note
    // included, fall away along with payments out and other income.
    return restrictedAccess ? filterOptionsForSA(all) : all;
  },
  getFilterOptionsForParties: () =>
    txnTypeOptions([
      'SALE',
      'PURCHASE',
      'SALE_RETURN',
      'PURCHASE_RETURN',
      'SALE_ORDER',
      'PURCHASE_ORDER',
      'CASHIN',
      'CASHOUT',
      'ESTIMATE',
      'DELIVERY_CHALLAN',
      'ROPENBALANCE',
      'POPENBALANCE',
      'PARTY_TO_PARTY_TRANSFER_RECEIVED',
      'PARTY_TO_PARTY_TRANSFER_PAID',
    ]),
  // A cheque in this list may be a deposit or a withdrawal, and the table's label would name just
  // one of them. The entry is therefore copied with a neutral label, while its value stays 22.
  getFilterOptionsForCashInHand: () =>
    txnTypeOptions([
      'SALE',
      'PURCHASE',
      'CASHIN',
      'CASHOUT',
      'EXPENSE',
      'BANK_ADJ_ADD',
      'BANK_ADJ_REDUCE',
      'CASH_ADJ_ADD',
      'CASH_ADJ_REDUCE',
      'SALE_RETURN',
      'CHEQUE_TRANSFER',
      'PURCHASE_RETURN',
      'SALE_ORDER',
      'CASH_OPENINGBALANCE',
      'PURCHASE_ORDER',
      'OTHER_INCOME',
      'LOAN_STARTING_BALANCE',
      'LOAN_PROCESSING_FEE',
      'LOAN_ADJUSTMENT',
      'LOAN_EMI_PAYMENT',
      'LOAN_CHARGES',
      'PARTY_TO_PARTY_TRANSFER_RECEIVED',
      'PARTY_TO_PARTY_TRANSFER_PAID',
    ]).map((option) => (option.value === CHEQUE ? { ...option, label: 'CHEQUE' } : option)),
  // The band runs from 40 up to but not including 50, where the party transfers begin. Codes 46 to
  // 49 count as loans although they have no label. Text such as "43" is converted first.
  isLoanTxnType: (code: number | string): boolean => Number(code) >= 40 && Number(code) < 50,
};

/** A sale of the second kind is titled as a tax invoice. */
export const TxnSubtypeConstant = { INVOICE: 1, TAX_INVOICE: 2 } as const;

/**
 * Compares strictly, so the code has to be a number here: the text "3" would not count as a
 * payment.
 */
export const isPayment = (txnType: number): boolean =>
  txnType === TxnTypeConstant.TXN_TYPE_CASHIN || txnType === TxnTypeConstant.TXN_TYPE_CASHOUT;
