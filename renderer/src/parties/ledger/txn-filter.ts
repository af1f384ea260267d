import { txnInDateRange, withEveryWord } from '@renderer/foundation/transactions/row-filters';
import { partyTxnDateText } from '@renderer/foundation/transactions/row-texts';
import { searchedAmount } from '@shared/format/plain-numbers';
import type { PartyTxnRow } from '@shared/ipc/operations/parties';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { partyTxnStatus, partyTxnStatusValue } from './txn-status';

/** An empty list of types or statuses lets all of them pass. */
export interface PartyTxnFilter {
  search: string;
  fromDate?: string;
  toDate?: string;
  types: readonly number[];
  statuses: readonly number[];
}

export const partyTxnTypeOptions = (): { value: number; label: string }[] =>
  Type.getFilterOptionsForParties().map(({ value, label }) => ({ value, label }));

const partyTxnSearchText = (row: PartyTxnRow, timeOn: boolean, today: Date) => [
  txnTypeLabel(row.txnTypeId),
  row.txnRefNo,
  partyTxnDateText(row, timeOn),
  ...[row.totalAmount, row.balanceColumn].map((amount) => searchedAmount(Number(amount) || 0)),
  partyTxnStatus(row, today),
];

export function filterPartyTxns(
  rows: readonly PartyTxnRow[],
  { search, fromDate, toDate, types, statuses }: PartyTxnFilter,
  timeOn: boolean,
  today = new Date(),
): readonly PartyTxnRow[] {
  const showsWantedStatus = (row: PartyTxnRow) =>
    partyTxnStatus(row, today) !== '' && statuses.includes(partyTxnStatusValue(row, today)!);
  const chosen = rows.filter(
    (row) =>
      txnInDateRange(row.txnDate, fromDate, toDate) &&
      (types.length === 0 || types.includes(row.txnTypeId)) &&
      (statuses.length === 0 || showsWantedStatus(row)),
  );
  return withEveryWord(chosen, search, (row) => partyTxnSearchText(row, timeOn, today));
}
