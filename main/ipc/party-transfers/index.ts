import { getRequiredDataSource } from '@main/db/data-source';
import { createTransfer, updateTransfer } from '@main/repositories/party-transfers/save-transfer';
import { deleteTransfer, getTransferImage, listTransfers } from '@main/repositories/party-transfers/stored-transfers';
import { defineArea } from '../area';
import { ok, orAnswer, orFailure, raisingLogged } from '../result';

const area = defineArea({
  PARTY_TO_PARTY_GET_LIST: () =>
    raisingLogged('Error fetching party-to-party transfer list: ', () => listTransfers(getRequiredDataSource())),
  PARTY_TO_PARTY_SAVE: (transfer) =>
    transfer.p2pTxnId
      ? orFailure(
          () => ok(updateTransfer(getRequiredDataSource(), transfer)),
          'Failed to update the transfer. Please try again.',
          'party-to-party.updateTransfer: ',
        )
      : orFailure(
          () => ok(createTransfer(getRequiredDataSource(), transfer)),
          'Failed to save the transfer. Please try again.',
          'party-to-party.createTransfer: ',
        ),
  PARTY_TO_PARTY_GET_IMAGE: (p2pTxnId) =>
    orAnswer(
      () => getTransferImage(getRequiredDataSource(), p2pTxnId),
      () => null,
      'Error reading the party-to-party transfer image: ',
    ),
  PARTY_TO_PARTY_DELETE: (p2pTxnId) =>
    orFailure(
      () => ok(deleteTransfer(getRequiredDataSource(), p2pTxnId)),
      'Failed to delete the transfer. Please try again.',
      'party-to-party.deleteTransfer: ',
    ),
});

export const IMPLEMENTED_PARTY_TO_PARTY_CHANNELS = area.channels;
export const registerPartyToPartyIpcHandlers = area.register;
