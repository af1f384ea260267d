import type { ChequeBlock, ChequeDirection } from '../../cheques/cheque-rules';
import type { Payload } from '../schemas';

export type ChequeStatusUpdate = Payload<'CHEQUE_UPDATE_STATUS'>;

export interface ChequeRow {
  id: number;
  /** None once a close of the books has removed the transaction; `closedTxnRefId` then names what is kept of it. */
  txnId: number | null;
  closedTxnRefId: number | null;
  txnType: number;
  name: string;
  /** As `name`, but for an expense without the category beside the party. */
  dialogName: string;
  refNumber: string;
  date: string;
  /** Seconds since midnight. */
  txnTime: number | null;
  amount: number;
  status: 0 | 1;
  /** Where a closed cheque went. */
  accountId: number | null;
  accountName: string | null;
  transferDate: string | null;
  closeDesc: string;
  direction: ChequeDirection;
  block: ChequeBlock | null;
}

export type ChequeTotal = [count: number, amount: number];

export interface ChequeOperations {
  CHEQUE_GET_LIST(): ChequeRow[];
  /** Answers `ERROR_CHEQUE_STATUS_UPDATE_SUCCESS`, or the text to show. */
  CHEQUE_UPDATE_STATUS(update: ChequeStatusUpdate): string;
}
