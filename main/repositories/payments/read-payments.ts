import type { DataSource } from '@main/db/data-source';
import { dayColumn } from '@main/db/sql';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { fromDay, upToDay } from '@shared/format/days';
import type { ListedPeriod } from '@shared/ipc/operations/documents';
import type {
  PaymentAccountOption,
  PaymentFormRecord,
  PaymentListRow,
  UnlinkedDocument,
} from '@shared/ipc/operations/payments';
import { fullRefNumber } from '@shared/vocabulary/number-prefixes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { openAmount, STATUS_COLUMNS, type StatusRow, statusTotal } from '../transactions/links/open-amount';
import { mayViewTxn, shownCreator } from '../users/txn-visibility';

/** The payments in or out that the signed-in user may see, the newest first. */
export function getPaymentList(db: DataSource, txnType: number, period?: ListedPeriod): PaymentListRow[] {
  return db.all<PaymentListRow>(
    `SELECT txn_id AS id, iif(txn_name_id, ifnull(full_name, ''), 'Cash Payment') AS partyName,
       ${dayColumn('txn_date')} AS date,
       iif(trim(txn_ref_number_char) <> '', trim(ifnull(prefix_value, '') || txn_ref_number_char), '') AS refNumber,
       ifnull(txn_cash_amount, 0) AS amount, coalesce(paymentType_name, paymentType_type, 'Cash') AS paymentMode,
       txn_payment_type_id AS paymentTypeId, txn_firm_id AS firmId, txn_name_id AS nameId,
       ifnull(txn_description, '') AS description
     FROM kb_transactions AS txn
       LEFT JOIN kb_names ON name_id = txn_name_id
       LEFT JOIN kb_paymentTypes ON paymentType_id = txn_payment_type_id
       LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
     WHERE txn_type = @txnType AND (@creator IS NULL OR txn.created_by = @creator)
       AND (@from = '' OR txn_date BETWEEN @from AND @to)
     ORDER BY txn_date DESC, txn_id DESC`,
    { txnType, creator: shownCreator(db, txnType), from: fromDay(period?.fromDate), to: upToDay(period?.toDate) },
  );
}

/** Every part of an account's name may be missing. */
const ACCOUNT_NAME = `coalesce(nullif(paymentType_name, ''), nullif(paymentType_bankName, ''),
  'Account #' || nullif(paymentType_accountNumber, ''), 'Payment Type')`;

export function getPaymentById(db: DataSource, txnId: number): PaymentFormRecord | null {
  const row = db.get<Omit<PaymentFormRecord, 'fullRefNumber'> & { createdBy: number | null }>(
    `SELECT txn_id AS id, txn_id AS txnId, txn_name_id AS nameId, ifnull(full_name, '') AS partyName, txn_date AS date,
       ifnull(txn_cash_amount, 0) AS amount, ifnull(txn_discount_amount, 0) AS discountAmount,
       txn_firm_id AS firmId, iif(paymentType_id IS NULL, '', ${ACCOUNT_NAME}) AS accountName,
       ifnull(txn_payment_type_id, ${CASH_PAYMENT_TYPE_ID}) AS paymentTypeId, ifnull(txn_ref_number_char, '') AS refNumber,
       ifnull(txn_payment_reference, '') AS paymentReference, txn_prefix_id AS txnPrefixId,
       ifnull(prefix_value, '') AS prefixValue, ifnull(txn_description, '') AS description,
       ifnull(txn_current_balance, 0) AS currentBalance, txn_type AS txnType, txn.created_by AS createdBy
     FROM kb_transactions AS txn
       LEFT JOIN kb_names ON name_id = txn_name_id LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
       LEFT JOIN kb_paymentTypes ON paymentType_id = txn_payment_type_id
     WHERE txn_id = ?`,
    txnId,
  );
  if (!row) return null;
  const { createdBy, ...payment } = row;
  if (!mayViewTxn(db, { txn_type: payment.txnType, created_by: createdBy })) return null;
  return { ...payment, fullRefNumber: fullRefNumber(payment.prefixValue, payment.refNumber) };
}

export const listPaymentAccounts = (db: DataSource): PaymentAccountOption[] =>
  db.all<PaymentAccountOption>(
    `SELECT paymentType_id AS id, ${ACCOUNT_NAME} AS name,
       paymentType_type AS type, ifnull(paymentType_bankName, '') AS bankName,
       ifnull(paymentType_accountNumber, '') AS accountNumber
     FROM kb_paymentTypes ORDER BY paymentType_id`,
  );

export const firmOfLastBill = (db: DataSource, nameId: number): number | null =>
  db.get<{ firmId: number | null }>(
    `SELECT txn_firm_id AS firmId FROM kb_transactions
     WHERE txn_name_id = ? AND txn_type IN (${Type.TXN_TYPE_SALE}, ${Type.TXN_TYPE_PURCHASE}, ${Type.TXN_TYPE_EXPENSE})
     ORDER BY txn_date DESC, txn_id DESC LIMIT 1`,
    nameId,
  )?.firmId ?? null;

/**
 * A party's documents of one type that have something open, the oldest first. Whoever takes the money is shown also what
 * others wrote, but of that no more than is open.
 */
export function listUnlinkedDocuments(db: DataSource, nameId: number, txnType: number): UnlinkedDocument[] {
  const creator = shownCreator(db, txnType);
  return db
    .all<StatusRow & { date: string; refNumber: string; createdBy: number | null }>(
      `SELECT ${STATUS_COLUMNS}, txn_date AS date, ifnull(txn_ref_number_char, '') AS refNumber, created_by AS createdBy
       FROM kb_transactions WHERE txn_name_id = ? AND txn_type = ? AND txn_current_balance > 0
       ORDER BY txn_date, txn_id`,
      nameId,
      txnType,
    )
    .map((row) => ({
      id: row.txn_id,
      date: row.date,
      refNumber: row.refNumber,
      totalAmount: creator === null || creator === row.createdBy ? statusTotal(row) : null,
      balanceAmount: openAmount(row),
    }));
}
