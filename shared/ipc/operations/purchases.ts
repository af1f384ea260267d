import type { TxnSavePayload } from '../schemas/document-save';
import type { ListedPeriod, TxnDeleteArguments, TxnDetail, TxnListRow, TxnSaveAnswer } from './documents';

export interface PurchaseOperations {
  PURCHASE_GET_LIST(period?: ListedPeriod): TxnListRow[];
  PURCHASE_GET_BY_ID(txnId: number): TxnDetail;
  PURCHASE_SAVE(document: TxnSavePayload): TxnSaveAnswer;
  PURCHASE_DELETE(...request: TxnDeleteArguments): boolean;
}
