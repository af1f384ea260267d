/*
 * Turns loan transactions into the type, account and amount of moved money, singly or for a whole
 * loan. The amount includes interest: a principal of 1000 with 200 interest moves 1200.
 */
import { borvik } from '@renderer/bridge';
import { accepted } from '@renderer/foundation/requests/failures';
import type { MovedMoney } from '@renderer/foundation/transactions/balance-changes';
import type { LoanTxnRow } from '@shared/ipc/operations/loans';
import { loanTxnTotal } from './loan-rows';

export const loanMoney = (row: LoanTxnRow): MovedMoney => ({
  type: row.loan_txn_type,
  accountId: row.payment_acc_id,
  amount: loanTxnTotal(row),
});

/** All that was borrowed and paid on the account. */
export const moneyOfLoan = async (accountId: number): Promise<MovedMoney[]> =>
  accepted(await borvik.db.LOAN_TRANSACTIONS_GET(accountId)).map(loanMoney);
