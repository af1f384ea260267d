import type { ReturnSavePayload } from '../schemas/document-save';
import type { ListedPeriod, TxnDeleteArguments, TxnDetail, TxnListRow, TxnSaveAnswer } from './documents';

export interface SaleReturnOperations {
  SALE_RETURN_GET_LIST(period?: ListedPeriod): TxnListRow[];
  SALE_RETURN_GET_BY_ID(txnId: number): TxnDetail;
  SALE_RETURN_SAVE(document: ReturnSavePayload): TxnSaveAnswer;
  SALE_RETURN_DELETE(...request: TxnDeleteArguments): boolean;
}
