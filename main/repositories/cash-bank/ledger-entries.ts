/** What every ledger of the cash and of the banks has in common. */
import { compareTexts } from '@shared/format/compare-texts';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/** A row with the moment at which it was made: that orders it among those of its day. */
export interface LedgerEntry<Row> {
  row: Row;
  made: string;
}

const OPENINGS: readonly number[] = [Type.TXN_TYPE_BANK_OPENING, Type.TXN_TYPE_CASH_OPENINGBALANCE];

/**
 * What an account opens with comes before the rest of its day, whenever it was entered. Old adjustments do not tell
 * their moment: they end their day, after the sales that fill the till.
 */
export function madeAt(type: number, stored: string | null, day: string): string {
  if (OPENINGS.includes(type)) return '';
  const moment = String(stored ?? '').replace('T', ' ');
  return moment.length < 19 ? `${day} 23:59:59` : moment.slice(0, 19);
}

/** Rows of the same moment stay in the order in which they came. */
export const oldestFirst = <Row extends { date: string }>(entries: LedgerEntry<Row>[]): Row[] =>
  entries
    .sort((one, other) => compareTexts(one.row.date, other.row.date) || compareTexts(one.made, other.made))
    .map(({ row }) => row);

/** How an expense is named: "Ali (Rent)", or by its category alone. */
export const expenseName = (payee: string | null, category: string | null): string =>
  payee ? `${payee} (${category ?? ''})` : (category ?? '');
