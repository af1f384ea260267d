import { createTransfer, updateTransfer } from './save-transfer';
import { deleteTransfer, getImage, getList } from './stored-transfers';

export const PartyToPartyRepository = { createTransfer, updateTransfer, deleteTransfer, getList, getImage };
