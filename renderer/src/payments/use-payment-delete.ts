import { useListTexts } from '@renderer/transactions/lists/list-texts';
import { useDocumentDelete } from '@renderer/transactions/lists/use-document-delete';
import { DIRECTIONS, type Direction } from './directions';

export function usePaymentDelete(direction: Direction, onDeleted: () => void, onFailed?: (failure: string) => void) {
  const text = useListTexts('payments:deletion');
  return useDocumentDelete({ txnType: DIRECTIONS[direction].txnType, text, onDeleted, onFailed });
}
