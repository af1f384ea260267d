import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { orZero } from '@main/db/sql';
import { closedChequeDirection } from '@shared/cash-bank/money-direction';
import { CASH_PAYMENT_TYPE_ID, CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import { withoutDust } from '@shared/format/rounded-amounts';
import { nowDateTime } from '@shared/format/stored-days';
import { LoanTxnType } from '@shared/loans/loan-rules';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { getBankBalanceForAllBanks, getCashInHandAmount } from '../cash-bank/balances';
import { CHEQUE_CLOSED, CHEQUES } from '../cash-bank/cheque-sql';
import { getLoanAccountBalances } from '../loans/loan-accounts';
import { type Closing, isPastCutOff } from './closing';

/** The balance at the close becomes the opening balance. An opening balance dated later is not in it, and is added. */
export function condenseBanks(db: DataSource, closing: Closing): void {
  for (const [bankId, balance] of getBankBalanceForAllBanks(db, closing.day, true)) {
    db.run(
      `UPDATE kb_paymentTypes SET paymentType_opening_date = @stamp, paymentType_opening_balance = @balance
         + iif(${isPastCutOff('paymentType_opening_date')}, ${orZero('paymentType_opening_balance')}, 0)
       WHERE paymentType_id = @bankId AND paymentType_id > ${CHEQUE_ACCOUNT_ID}`,
      { ...closing, bankId, balance: withoutDust(balance) },
    );
  }
}

/** The same for the cash. It comes after the banks, because it deletes the bank entries too. */
export function condenseCashInHand(db: DataSource, closing: Closing): void {
  const cash = withoutDust(getCashInHandAmount(db, closing.day, true) - cashOfChequesThatStay(db, closing));
  const { changes } = db.run(
    `UPDATE kb_cash_adjustments SET cash_adj_date = @stamp,
       cash_adj_amount = @cash + iif(${isPastCutOff('cash_adj_date')}, ${orZero('cash_adj_amount')}, 0)
     WHERE cash_adj_id = (
       SELECT min(cash_adj_id) FROM kb_cash_adjustments WHERE cash_adj_type = ${Type.TXN_TYPE_CASH_OPENINGBALANCE})`,
    { ...closing, cash },
  );
  if (changes === 0 && cash !== 0) {
    insertRow(db, 'kb_cash_adjustments', {
      cash_adj_type: Type.TXN_TYPE_CASH_OPENINGBALANCE,
      cash_adj_amount: cash,
      cash_adj_date: closing.stamp,
      cash_adj_description: 'Opening Cash in hand',
    });
  }
  db.run('DELETE FROM kb_cash_adjustments WHERE cash_adj_date <= @cutOff', closing);
  db.run('DELETE FROM kb_bank_adjustments WHERE bank_adj_date <= @cutOff', closing);
}

/** In old files a cheque may be cashed before the day of its transaction. It stays with that, and would count twice. */
const cashOfChequesThatStay = (db: DataSource, closing: Closing): number =>
  db
    .values<[type: number, amount: number]>(
      `SELECT txnType, amount FROM ${CHEQUES} WHERE ${CHEQUE_CLOSED} AND accountId = ${CASH_PAYMENT_TYPE_ID}
         AND transferDate <= @cutOff AND txnId IS NOT NULL AND ${isPastCutOff('txnDate')}`,
      closing,
    )
    .reduce((sum, [type, amount]) => sum + closedChequeDirection(type) * amount, 0);

/** Each loan that had begun by the closing day, or that owes anything then, starts again with what is owed. */
export function condenseLoans(db: DataSource, closing: Closing): void {
  const begun = db.values<[accountId: number]>(
    `SELECT loan_account_id FROM loan_accounts AS account WHERE @day >= substr(coalesce(
       (SELECT max(txn_date) FROM loan_transactions
        WHERE loan_account_id = account.loan_account_id AND loan_txn_type = ${LoanTxnType.CARRY_FORWARD}),
       opening_date), 1, 10)`,
    closing,
  );
  const hasBegun = new Set(begun.flat());
  const balances = getLoanAccountBalances(db, closing.day);
  db.run('DELETE FROM loan_transactions WHERE txn_date <= @cutOff', closing);
  for (const { accountId, balance } of balances) {
    const owed = withoutDust(balance);
    if (!hasBegun.has(accountId) && owed === 0) continue;
    const now = nowDateTime();
    insertRow(db, 'loan_transactions', {
      loan_account_id: accountId,
      loan_txn_type: LoanTxnType.CARRY_FORWARD,
      principal_amount: owed,
      interest_amount: 0,
      payment_acc_id: CASH_PAYMENT_TYPE_ID,
      txn_date: closing.stamp,
      loan_txn_created_date: now,
      loan_txn_modified_date: now,
    });
  }
}
