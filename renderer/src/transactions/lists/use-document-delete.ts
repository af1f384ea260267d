import { goneWithDocument } from '@renderer/foundation/transactions/gone-with-document';
import { invokeTxnDelete } from '@renderer/foundation/transactions/invoke-txn-delete';
import { TXN_DELETE_CHANNEL } from '@renderer/foundation/transactions/txn-routes';
import { useConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import type { ListText } from './list-texts';
import type { ListedTxn } from './txn-status';

interface DocumentDelete {
  txnType: number;
  /** Looks up `deleteTitle`, `deleteMessage` and `deleteFailed`. */
  text: ListText;
  /** The question stays until the document is gone, so that "Yes" can be tried again. */
  staysOpen?: boolean;
  onDeleted: () => void;
  /** Without it a failure is told in a toast. */
  onFailed?: (failure: string) => void;
}

export function useDocumentDelete({ txnType, text, staysOpen, onDeleted, onFailed }: DocumentDelete) {
  const channel = TXN_DELETE_CHANNEL[txnType]!;
  const { ask, dialogs } = useConfirmedDelete(onDeleted, { yesOrNo: true, staysOpen, onFailed });
  return {
    dialogs,
    ask: ({ id, refNumber }: ListedTxn) =>
      ask({
        title: text('deleteTitle'),
        message: text('deleteMessage', { ref: refNumber || id }),
        consequence: () => goneWithDocument(channel, id),
        send: (passcode) => invokeTxnDelete(channel, id, passcode),
        failed: text('deleteFailed'),
      }),
  };
}
