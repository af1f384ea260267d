/** One entry of a filter list. */
export interface FilterOption {
  label: string;
  value: number;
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
export type TxnType = (typeof types)[TxnTypeName][0];

const entries = Object.entries(types) as [TxnTypeName, readonly [TxnType, string]][];
const codes = Object.fromEntries(entries.map(([name, [code]]) => [name, code])) as {
  readonly [Name in TxnTypeName]: (typeof types)[Name][0];
};
const labels = new Map<number, string>(entries.map(([, [code, label]]) => [code, label]));

const CHEQUE = codes.TXN_TYPE_CHEQUE_TRANSFER;
/** The documents whose cheques pay money out. */
const CHEQUES_PAID_OUT = new Set([2, 7, 4, 21, 28]);
/** What a salesman may filter by. */
const SALESMAN_TYPES = new Set([1, 3, 21, 24, 27, 30, 7]);

function getTxnType(code: number | string): TxnTypeName | undefined {
  return entries.find(([, [known]]) => known === Number(code))?.[0];
}

/** The label of a type; the sub type (the type of the document that a cheque belongs to) matters only for cheques. */
function getTxnTypeForUI(code: number | string | null | undefined, subType?: number | string | null): string {
  const type = Number(code);
  if (type === CHEQUE && CHEQUES_PAID_OUT.has(Number(subType || 0))) return 'Cheque Withdraw';
  return labels.get(type) ?? '';
}

function options(values: readonly TxnType[], selected?: number): FilterOption[] {
  return values.map((value) => ({ label: getTxnTypeForUI(value), value, selected: value === selected }));
}

export const filterOptionsForSA = (all: readonly FilterOption[]): FilterOption[] =>
  all.filter((option) => SALESMAN_TYPES.has(option.value));

export const TxnTypeConstant = {
  ...codes,
  getTxnType,
  getTxnTypeForUI,
  getPrintCenterFilterOptions(restrictedAccess = false): FilterOption[] {
    const all = options([1, 2, 3, 4, 21, 23, 24, 28, 27, 30, 7, 29]);
    return restrictedAccess ? filterOptionsForSA(all) : all;
  },
  getFilterOptions: () => options([1, 2, 11, 12, 10, 30, 27, 21, 24, 28, 23, 50, 51]),
  getFilterOptionsForOrders: (selected?: number) => options([24, 28], selected),
  getFilterOptionsForParties: () => options([1, 2, 21, 23, 24, 28, 3, 4, 27, 30, 5, 6, 50, 51]),
  getFilterOptionsForCheques: () => options([1, 2, 3, 4, 7, 21, 23, 24, 28, 29]),
  getFilterOptionsForCashInHand: () =>
    options([1, 2, 3, 4, 7, 14, 15, 19, 20, 21, 22, 23, 24, 26, 28, 29, 40, 41, 42, 43, 45, 50, 51]).map((option) =>
      option.value === CHEQUE ? { ...option, label: 'CHEQUE' } : option,
    ),
  getFilterOptionsForBankAccounts: () =>
    options([1, 2, 7, 13, 14, 15, 17, 18, 25, 21, 23, 24, 28, 29, 3, 4, 40, 41, 42, 43, 45]),
  getFilterOptionsForLoanAccounts: () => options([40, 41, 42, 43, 44, 45]),
  isLoanTxnType: (code: number | string): boolean => Number(code) >= 40 && Number(code) < 50,
};
