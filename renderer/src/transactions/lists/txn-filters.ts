import { dateKey, formatDate } from '@renderer/foundation/dates/day-keys';
import { type DayRange, inListPeriod, type ListPeriod } from '@renderer/foundation/lists/list-periods';
import type { ListStateConfig, ListStateControls } from '@renderer/foundation/lists/list-state';
import { onceForEach } from '@renderer/foundation/state/once-for-each';
import { asSought } from '@shared/format/as-seen';
import { todayYmd } from '@shared/format/days';
import { searchedAmount } from '@shared/format/plain-numbers';
import { type ListedTxn, matchesStatus, type TxnListSettings } from './txn-status';

export type TxnListConfig = ListStateConfig & { defaultPeriod: ListPeriod; filters: Readonly<Record<string, string>> };
export type TxnListState = ListStateControls<TxnListConfig>;

/** A choice of the filter row; its first option, the empty value, lets every row pass. */
export interface TxnListChoice {
  /** Its key in the address. */
  name: string;
  label: string;
  options: readonly { value: string; label: string }[];
  width?: number;
}

export interface TxnListFilter {
  search: string;
  range: DayRange;
  /** A firm's id; empty for all firms. */
  firm: string;
  status: string;
  settings: TxnListSettings;
}

/** Made at the first search and kept as long as the row, so that further keys only compare. */
const searchTextOf = onceForEach((row: ListedTxn) => {
  const day = dateKey(row.date);
  const amount = row.totalAmount ?? row.amount;
  // No search holds a line break, so none matches across two of the texts.
  return [
    row.partyName,
    row.refNumber,
    day,
    day && formatDate(day),
    row.paymentType,
    row.description,
    amount === undefined ? '' : searchedAmount(amount),
  ]
    .map(asSought)
    .join('\n');
});

function matchesTxnSearch(row: ListedTxn, search: string): boolean {
  const wanted = asSought(search);
  return wanted === '' || searchTextOf(row).includes(wanted);
}

export function filterTxnRows<Row extends ListedTxn>(
  rows: readonly Row[],
  { search, range, firm, status, settings }: TxnListFilter,
  today = todayYmd(),
): Row[] {
  return rows.filter(
    (row) =>
      inListPeriod(row.date, range) &&
      (!firm || Number(row.firmId) === Number(firm)) &&
      matchesStatus(row, status, settings, today) &&
      matchesTxnSearch(row, search),
  );
}
