import { getRequiredDataSource } from '@main/db/data-source';
import { createTransfer, updateTransfer } from '@main/repositories/party-transfers/save-transfer';
import { deleteTransfer, getTransferImage, listTransfers } from '@main/repositories/party-transfers/stored-transfers';
import { defineArea } from '../area';
import { handlerResult, raisingLogged } from '../result';

const area = defineArea({
  PARTY_TO_PARTY_GET_LIST: () =>
    raisingLogged('Error fetching party-to-party transfer list: ', () => listTransfers(getRequiredDataSource())),
  PARTY_TO_PARTY_SAVE: (transfer) =>
    transfer.p2pTxnId
      ? handlerResult('party-to-party.updateTransfer: ', 'Failed to update the transfer. Please try again.', () =>
          updateTransfer(getRequiredDataSource(), transfer),
        )
      : handlerResult('party-to-party.createTransfer: ', 'Failed to save the transfer. Please try again.', () =>
          createTransfer(getRequiredDataSource(), transfer),
        ),
  PARTY_TO_PARTY_GET_IMAGE: readImage,
  PARTY_TO_PARTY_DELETE: (p2pTxnId) =>
    handlerResult('party-to-party.deleteTransfer: ', 'Failed to delete the transfer. Please try again.', () =>
      deleteTransfer(getRequiredDataSource(), p2pTxnId),
    ),
});

export const IMPLEMENTED_PARTY_TO_PARTY_CHANNELS = area.channels;
export const registerPartyToPartyIpcHandlers = area.register;

function readImage(p2pTxnId: number): string | null {
  try {
    return raisingLogged('Error reading the party-to-party transfer image: ', () =>
      getTransferImage(getRequiredDataSource(), p2pTxnId),
    );
  } catch {
    return null;
  }
}
