import type { ReturnSavePayload } from '../schemas/document-save';
import type { ListedPeriod, TxnDeleteArguments, TxnDetail, TxnListRow, TxnSaveAnswer } from './documents';

export interface PurchaseReturnOperations {
  PURCHASE_RETURN_GET_LIST(period?: ListedPeriod): TxnListRow[];
  PURCHASE_RETURN_GET_BY_ID(txnId: number): TxnDetail;
  PURCHASE_RETURN_SAVE(document: ReturnSavePayload): TxnSaveAnswer;
  PURCHASE_RETURN_DELETE(...request: TxnDeleteArguments): boolean;
}
