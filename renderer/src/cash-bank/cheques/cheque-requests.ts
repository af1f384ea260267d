import { borvik } from '@renderer/bridge';
import { showToast } from '@renderer/foundation/page/toasts';
import { accepted, statusCodeFailure } from '@renderer/foundation/requests/failures';
import type { ChequeStatusUpdate } from '@shared/ipc/operations/cheques';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { cashText } from '../cash-texts';

export const readCheques = async () => accepted(await borvik.db.CHEQUE_GET_LIST());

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
