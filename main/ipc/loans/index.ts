import { getRequiredDataSource } from '@main/db/data-source';
import { deleteLoanAccount, getLoanAccount, listLoanAccounts } from '@main/repositories/loans/loan-accounts';
import { deleteLoanTxn, loanTransactionsNewestFirst, saveLoanTxn } from '@main/repositories/loans/loan-transactions';
import { saveLoanAccount } from '@main/repositories/loans/save-loan-account';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { defineArea, type Handlers } from '../area';
import { ok, orFailure, raisingLogged } from '../result';

export const loanHandlers = {
  LOAN_ACCOUNT_GET_LIST: () =>
    raisingLogged('Error fetching loan account list: ', () => listLoanAccounts(getRequiredDataSource())),
  LOAN_ACCOUNT_GET_BY_ID: (accountId) =>
    raisingLogged('Error fetching loan account by id: ', () => getLoanAccount(getRequiredDataSource(), accountId)),
  LOAN_ACCOUNT_SAVE: (account) =>
    orFailure(
      () => ok(saveLoanAccount(getRequiredDataSource(), account)),
      account.accountId ? ErrorCode.ERROR_LOAN_ACCOUNT_UPDATE_FAILED : ErrorCode.ERROR_LOAN_ACCOUNT_SAVE_FAILED,
      'loan-accounts.saveLoanAccount: ',
    ),
  LOAN_TRANSACTIONS_GET: (accountId) =>
    raisingLogged('Error fetching loan transactions: ', () =>
      loanTransactionsNewestFirst(getRequiredDataSource(), accountId),
    ),
  LOAN_TRANSACTION_SAVE: (txn) =>
    orFailure(
      () => ok(saveLoanTxn(getRequiredDataSource(), txn)),
      txn.txnId ? ErrorCode.ERROR_LOAN_TRANSACTION_UPDATE_FAILED : ErrorCode.ERROR_LOAN_TRANSACTION_SAVE_FAILED,
      'loan-accounts.saveLoanTxn: ',
    ),
  LOAN_TRANSACTION_DELETE: (txnId) =>
    orFailure(
      () => ok(deleteLoanTxn(getRequiredDataSource(), txnId)),
      ErrorCode.ERROR_LOAN_TRANSACTION_DELETE_FAILED,
      'loan-accounts.deleteLoanTxn: ',
    ),
  LOAN_ACCOUNT_DELETE: (accountId) =>
    orFailure(
      () => ok(deleteLoanAccount(getRequiredDataSource(), accountId)),
      ErrorCode.ERROR_LOAN_ACCOUNT_DELETE_FAILED,
      'loan.deleteLoanAccount: ',
    ),
} satisfies Handlers;

const area = defineArea(loanHandlers);

export const IMPLEMENTED_LOAN_CHANNELS = area.channels;
export const registerLoanIpcHandlers = area.register;
