import { buildDateRangeClause, buildFirmClause, idClause } from '@main/data-loader/rules/clauses';
import type { DataSource } from '@main/db/data-source';
import { insertRow } from '@main/db/rows';
import { UpdateChequeRecord } from '@main/ipc/cheques';
import { CHEQUE_CLOSED, CHEQUES, IS_IN_REGISTER } from '@main/repositories/cash-bank/cheque-sql';
import { cutOffOf, NOT_COMPLETED, upToCutOff } from '@main/repositories/cash-bank/money-sql';
import { getOpenChequeStatus, listChequeRows } from '@main/repositories/cheques/cheque-register';
import { migrateOpenCheques } from '@main/repositories/close-book/cheques';
import { closingAt } from '@main/repositories/close-book/closing';
import { deleteUnusedClosedLinks } from '@main/repositories/transactions/links/remove-links';
import { closedChequeDirection } from '@shared/cash-bank/money-direction';
import { CASH_PAYMENT_TYPE_ID, CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import { sumOf } from '@shared/format/lenient-numbers';
import { calendarDay } from '@shared/format/stored-days';
import type { ChequeStatusUpdate } from '@shared/ipc/operations/cheques';
import { ChequeStatus, TransactionStatus } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import {
  answering,
  firstValue,
  type OptionalDay,
  onOpenCompany,
  orElse,
  requireChange,
  strictPeriod,
  trueOrFalse,
  type WithTexts,
  withNumbers,
} from './operations';
import { ErrorCode } from './vocabulary/status-messages';

export const CHEQUE_PAYMENT_TYPE_ID = CHEQUE_ACCOUNT_ID;

const STORED_CHEQUES = `${CHEQUES} JOIN kb_cheque_status ON cheque_id = chequeId`;

const MONEY =
  'cheque_transfer_date, cheque_close_desc, txnDate AS txn_date, amount AS txn_cash_amount, txnType AS txn_type';
const DETAILS = `${MONEY}, cheque_current_status, transferred_To_Account, check_creation_date, check_modification_date,
  nameId AS txn_name_id, categoryId AS txn_category_id`;
const SELECT_RAW = `SELECT cheque_id, cheque_txn_id, ${DETAILS}, paymentReference AS txn_payment_reference,
  cheque_closed_txn_ref_id FROM ${STORED_CHEQUES}`;

/** It raises without a day: null would else be read as 1970. */
const closingOf = (endDate: OptionalDay) => closingAt(calendarDay(endDate ?? Number.NaN));

const deletedOrNot = answering(ErrorCode.ERROR_CHEQUE_DELETE_SUCCESS, ErrorCode.ERROR_CHEQUE_DELETE_FAILED);

const NUMBERS = ['chequeCurrentStatus', 'transferredToAccount'] as const;
type NumberName = (typeof NUMBERS)[number];

export const ChequeRepository = {
  /** -1 is neither a status nor an account. */
  UpdateChequeRecord: (update: WithTexts<ChequeStatusUpdate, NumberName>) =>
    UpdateChequeRecord(withNumbers<ChequeStatusUpdate, NumberName>(update, NUMBERS, -1)),
  ...onOpenCompany(
    'cheque',
    {
      listChequeRows,
      /** A second record would count the money twice, so a transaction keeps the one that it has. */
      createChequeRecord: orElse(0, (db, cheque: { getChequeTxnId(): number }) => {
        const txnId = cheque.getChequeTxnId();
        return (
          firstValue(db, 'SELECT cheque_id FROM kb_cheque_status WHERE cheque_txn_id = ?', txnId) ??
          insertRow(db, 'kb_cheque_status', { cheque_txn_id: txnId })
        );
      }),
      deleteAllClosedCheques: trueOrFalse(deleteAllClosedCheques),
      deleteChequeForTxn: deletedOrNot((db, txnId: number) =>
        requireChange(db.run('DELETE FROM kb_cheque_status WHERE cheque_txn_id = ?', txnId)),
      ),
      getAllCheques: (db) => db.all(`${SELECT_RAW} WHERE ${IS_IN_REGISTER} ORDER BY transferDate DESC, modified DESC`),
      getChequeTransferForDayBook: (db, day?: OptionalDay, firmId?: number) =>
        transfers(db, DETAILS, { ...strictPeriod(day, day), firmId: firmId ?? 0, accountId: 0 }),
      getClosedChequeToCash: (db, from?: OptionalDay, to?: OptionalDay, firmId?: number) =>
        transfers(db, MONEY, { ...strictPeriod(from, to), firmId: firmId ?? 0, accountId: CASH_PAYMENT_TYPE_ID }),
      getClosedCheques,
      getOpenChequeStatus,
      loadChequeById: (db, chequeId?: number) => db.get(`${SELECT_RAW} WHERE chequeId = ?`, chequeId) ?? null,
      migrateOpenCheques: trueOrFalse((db, endDate: OptionalDay) => migrateOpenCheques(db, closingOf(endDate))),
    },
    { raisesInvalidDates: true },
  ),
};

/** Unlike the step of today's close, it may run alone: a cheque that is still waiting for its money stays. */
function deleteAllClosedCheques(db: DataSource, endDate: OptionalDay): void {
  const paidByCheque = `SELECT txn_id FROM kb_transactions WHERE txn_payment_type_id = ${CHEQUE_PAYMENT_TYPE_ID}`;
  db.run(
    `DELETE FROM kb_cheque_status
     WHERE (cheque_txn_id IS NULL AND cheque_current_status = ${ChequeStatus.CLOSE} AND cheque_transfer_date <= @cutOff)
       OR cheque_id IN (SELECT chequeId FROM ${CHEQUES}
         WHERE txnDate <= @cutOff AND txnId IN (${paidByCheque}) AND (${CHEQUE_CLOSED}
           OR txnStatus = ${TransactionStatus.TXN_ORDER_COMPLETE}
             AND txnType IN (${Type.TXN_TYPE_SALE_ORDER}, ${Type.TXN_TYPE_PURCHASE_ORDER})))`,
    closingOf(endDate),
  );
  deleteUnusedClosedLinks(db);
}

/** The cheques closed within the period. One whose transaction was condensed names its stand-in, and has no firm. */
function transfers(
  db: DataSource,
  columns: string,
  query: ReturnType<typeof strictPeriod> & { firmId: number; accountId: number },
) {
  return db.all(
    `SELECT cheque_id, ifnull(txnId, closedTxnRefId) AS cheque_txn_id, ${columns} ${query.firmId > 0 ? ', txn_firm_id' : ''}
     FROM ${STORED_CHEQUES} LEFT JOIN kb_transactions ON txn_id = txnId
     WHERE ${CHEQUE_CLOSED} AND txnStatus ${NOT_COMPLETED} AND amount > 0 ${buildDateRangeClause(query, 'transferDate')}
       ${idClause(query, 'accountId', 'accountId')} ${buildFirmClause(query, 'txn_firm_id')}`,
    query,
  );
}

/** What the cheques of condensed transactions bring in, less what they take out. */
function getClosedCheques(db: DataSource, endDate?: OptionalDay): number {
  const totals = db.values<[type: number, amount: number]>(
    `SELECT txnType, total(amount) FROM ${CHEQUES} WHERE txnId IS NULL AND ${upToCutOff('txnDate')} GROUP BY 1`,
    { cutOff: cutOffOf(endDate) },
  );
  return sumOf(totals, ([type, amount]) => closedChequeDirection(type) * amount);
}
