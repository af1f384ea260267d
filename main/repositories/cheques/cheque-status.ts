import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { CHEQUE_ACCOUNT_ID } from '@shared/cash-bank/payment-accounts';
import {
  CHEQUE_ALREADY_CLOSED,
  CHEQUE_BLOCK_MESSAGE,
  CHEQUE_INTO_CHEQUE_ACCOUNT,
  chequeBlock,
  chequeTooEarlyMessage,
  chequeTransferTooEarly,
  isTxnDay,
} from '@shared/cheques/cheque-rules';
import { nowDateTime, txnDateTime } from '@shared/format/stored-days';
import type { ChequeStatusUpdate } from '@shared/ipc/operations/cheques';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { ChequeStatus } from '@shared/vocabulary/statuses';
import { CHEQUES } from '../cash-bank/cheque-sql';
import { Refusal } from '../refusal';

const failed = () => new Refusal('VALIDATION', ErrorCode.ERROR_CHEQUE_STATUS_UPDATE_FAILED);

/** Deposits or withdraws a cheque, or opens it again. */
export function updateChequeStatus(db: DataSource, update: ChequeStatusUpdate): void {
  const { chequeId, chequeCurrentStatus: status } = update;
  if (status !== ChequeStatus.OPEN && status !== ChequeStatus.CLOSE) throw failed();
  db.transaction(() => {
    const stored = db.get<{ status: number | null }>(
      'SELECT cheque_current_status AS status FROM kb_cheque_status WHERE cheque_id = ?',
      chequeId,
    );
    if (!stored) throw failed();
    const closes = status === ChequeStatus.CLOSE;
    if (closes && stored.status === ChequeStatus.CLOSE) throw new Refusal('CONFLICT', CHEQUE_ALREADY_CLOSED);
    const now = nowDateTime();
    const { accountId, date, note } = closes
      ? checkedTransfer(db, update)
      : { accountId: CHEQUE_ACCOUNT_ID, date: now, note: '' };
    const row = {
      cheque_current_status: status,
      transferred_To_Account: accountId,
      cheque_transfer_date: date,
      cheque_close_desc: note,
      check_modification_date: now,
    };
    updateRow(db, 'kb_cheque_status', row, { cheque_id: chequeId });
  });
}

/** Where and when the cheque goes. One that has lost its transaction has no day to be compared with. */
function checkedTransfer(db: DataSource, update: ChequeStatusUpdate) {
  const accountId = update.transferredToAccount ?? 0;
  if (accountId <= 0) throw new Refusal('VALIDATION', ErrorCode.ERROR_CHEQUE_CLOSE_ACCOUNT_EMPTY);
  if (accountId === CHEQUE_ACCOUNT_ID) throw new Refusal('VALIDATION', CHEQUE_INTO_CHEQUE_ACCOUNT);

  const txn = db.get<{ txnType: number; txnDate: string | null }>(
    `SELECT txnType, txnDate FROM ${CHEQUES} WHERE chequeId = ?`,
    update.chequeId,
  );
  const block = txn && chequeBlock(txn.txnType);
  if (block) throw new Refusal('CONFLICT', CHEQUE_BLOCK_MESSAGE[block]);
  if (!db.get('SELECT 1 FROM kb_paymentTypes WHERE paymentType_id = ?', accountId)) throw failed();
  if (!update.transferDate || (txn && !isTxnDay(txn.txnDate))) throw failed();

  const date = txnDateTime(update.transferDate);
  if (chequeTransferTooEarly(date, txn?.txnDate)) throw new Refusal('VALIDATION', chequeTooEarlyMessage(txn?.txnDate));
  return { accountId, date, note: update.chequeCloseDescription ?? '' };
}
