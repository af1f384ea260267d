import { TxnTypeConstant as shared, txnTypeOptions } from '@shared/vocabulary/transaction-types';

const names = Object.keys(shared) as (keyof typeof shared)[];

export const TxnTypeConstant = {
  ...shared,
  getTxnType: (code: number | string) => names.find((name) => shared[name] === Number(code)),
  getFilterOptions: () =>
    txnTypeOptions([
      'SALE',
      'PURCHASE',
      'ADJ_ADD',
      'ADJ_REDUCE',
      'ADJ_OPENING',
      'DELIVERY_CHALLAN',
      'ESTIMATE',
      'SALE_RETURN',
      'SALE_ORDER',
      'PURCHASE_ORDER',
      'PURCHASE_RETURN',
      'PARTY_TO_PARTY_TRANSFER_RECEIVED',
      'PARTY_TO_PARTY_TRANSFER_PAID',
    ]),
  getFilterOptionsForOrders: (selected?: number) => txnTypeOptions(['SALE_ORDER', 'PURCHASE_ORDER'], selected),
  getFilterOptionsForCheques: () =>
    txnTypeOptions([
      'SALE',
      'PURCHASE',
      'CASHIN',
      'CASHOUT',
      'EXPENSE',
      'SALE_RETURN',
      'PURCHASE_RETURN',
      'SALE_ORDER',
      'PURCHASE_ORDER',
      'OTHER_INCOME',
    ]),
  getFilterOptionsForBankAccounts: () =>
    txnTypeOptions([
      'SALE',
      'PURCHASE',
      'EXPENSE',
      'BANK_OPENING',
      'BANK_ADJ_ADD',
      'BANK_ADJ_REDUCE',
      'BANK_ADJ_ADD_WITHOUT_CASH',
      'BANK_ADJ_REDUCE_WITHOUT_CASH',
      'BANK_TO_BANK',
      'SALE_RETURN',
      'PURCHASE_RETURN',
      'SALE_ORDER',
      'PURCHASE_ORDER',
      'OTHER_INCOME',
      'CASHIN',
      'CASHOUT',
      'LOAN_STARTING_BALANCE',
      'LOAN_PROCESSING_FEE',
      'LOAN_ADJUSTMENT',
      'LOAN_EMI_PAYMENT',
      'LOAN_CHARGES',
    ]),
  getFilterOptionsForLoanAccounts: () =>
    txnTypeOptions([
      'LOAN_STARTING_BALANCE',
      'LOAN_PROCESSING_FEE',
      'LOAN_ADJUSTMENT',
      'LOAN_EMI_PAYMENT',
      'LOAN_CLOSE_BOOK_ADJ',
      'LOAN_CHARGES',
    ]),
};
