import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, statusCodeFailure } from '@renderer/foundation/requests/failures';
import { chequeTooEarlyMessage, chequeTransferTooEarly } from '@shared/cheques/cheque-rules';
import { isDay } from '@shared/format/days';
import type { ChequeRow, ChequeStatusUpdate } from '@shared/ipc/operations/cheques';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { ChequeStatus } from '@shared/vocabulary/statuses';
import { cashText } from '../cash-texts';

export const readCheques = async () => accepted(await borvik.db.CHEQUE_GET_LIST());

export const chequeReopenRequest = ({ id }: ChequeRow): ChequeStatusUpdate => ({
  chequeId: id,
  chequeCurrentStatus: ChequeStatus.OPEN,
});

/** Where and when a cheque is closed. */
interface ChequeTransfer {
  accountId: number | undefined;
  day: string;
  description: string;
}

export function chequeTransferError({ accountId, day }: ChequeTransfer, chequeDay: string): string | null {
  if (!accountId) return ErrorCode.ERROR_CHEQUE_CLOSE_ACCOUNT_EMPTY;
  if (!isDay(day)) return cashText('entry.invalidDate');
  return chequeTransferTooEarly(day, chequeDay) ? chequeTooEarlyMessage(chequeDay) : null;
}

export const chequeTransferRequest = ({ id }: ChequeRow, transfer: ChequeTransfer): ChequeStatusUpdate => ({
  chequeId: id,
  chequeCurrentStatus: ChequeStatus.CLOSE,
  transferredToAccount: transfer.accountId,
  transferDate: transfer.day,
  chequeCloseDescription: transfer.description,
});

/** Closes or re-opens a cheque and says so; raises the reason when the core does not. */
export async function updateCheque(update: ChequeStatusUpdate): Promise<void> {
  const done = ErrorCode.ERROR_CHEQUE_STATUS_UPDATE_SUCCESS;
  const failure = statusCodeFailure(
    await borvik.db.CHEQUE_UPDATE_STATUS(update),
    done,
    cashText('cheques.updateFailed'),
  );
  if (failure) throw new Error(failure);
  showToast.success(done);
}
