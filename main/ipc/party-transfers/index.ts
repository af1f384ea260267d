import { getRequiredDataSource } from '@main/db/data-source';
import { PartyToPartyRepository as Transfers } from '@main/repositories/party-transfers/party-transfers';
import { defineArea } from '../area';
import { ok, orAnswer, orFailure, raisingLogged } from '../result';

const area = defineArea({
  PARTY_TO_PARTY_GET_LIST: () =>
    raisingLogged('Error fetching party-to-party transfer list: ', () => Transfers.getList(getRequiredDataSource())),
  PARTY_TO_PARTY_SAVE: (transfer) =>
    transfer.p2pTxnId
      ? orFailure(
          () => ok(Transfers.updateTransfer(getRequiredDataSource(), transfer)),
          'Failed to update the transfer. Please try again.',
          'party-to-party.updateTransfer: ',
        )
      : orFailure(
          () => ok(Transfers.createTransfer(getRequiredDataSource(), transfer)),
          'Failed to save the transfer. Please try again.',
          'party-to-party.createTransfer: ',
        ),
  PARTY_TO_PARTY_GET_IMAGE: (p2pTxnId) =>
    orAnswer(
      () => Transfers.getImage(getRequiredDataSource(), p2pTxnId),
      () => null,
      'Error reading the party-to-party transfer image: ',
    ),
  PARTY_TO_PARTY_DELETE: (p2pTxnId) =>
    orFailure(
      () => ok(Transfers.deleteTransfer(getRequiredDataSource(), p2pTxnId)),
      'Failed to delete the transfer. Please try again.',
      'party-to-party.deleteTransfer: ',
    ),
});

export const IMPLEMENTED_PARTY_TO_PARTY_CHANNELS = area.channels;
export const registerPartyToPartyIpcHandlers = area.register;
