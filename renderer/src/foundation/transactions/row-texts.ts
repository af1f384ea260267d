import { uiDate } from '@renderer/foundation/reports/cell-texts';
import { MyDate } from '@shared/format/my-date';
import { P2P_TYPES } from '@shared/transactions/document-types';
import { OPENING } from './row-types';

const NO_TIME = [...OPENING, ...P2P_TYPES];

interface DatedRow {
  txnDate?: string | null;
  /** Seconds since midnight. */
  txnTime?: number | null;
  txnTypeId: number;
}

/** "05/03/2024", or with times of day "05/03/2024, 09:30 AM". */
export function partyTxnDateText({ txnDate, txnTime, txnTypeId }: DatedRow, timeOn: boolean): string {
  const day = uiDate(txnDate ?? '');
  if (!timeOn || typeof txnTime !== 'number' || NO_TIME.includes(txnTypeId)) return day;
  return `${day}, ${MyDate.convertSecondsToTimeString(txnTime)}`;
}
