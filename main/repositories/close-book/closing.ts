import { shiftDay, upToDay } from '@shared/format/days';
import { ORDER_LIKE_TYPES } from '@shared/items/stock-directions';
import { TransactionStatus } from '@shared/vocabulary/statuses';

/** The days of one close. The record is bound as it is: SQL says `@cutOff` and `@stamp`. */
export interface Closing {
  day: string;
  /** The last moment of the closing day, as dates are stored. */
  cutOff: string;
  openingDay: string;
  /** The date of every opening row. */
  stamp: string;
}

export function closingAt(day: string): Closing {
  const openingDay = shiftDay(day, 1);
  // After the year 9999 the opening rows would sort before the cut-off, and be deleted with the history.
  if (openingDay <= day) throw new RangeError('Invalid time value');
  return { day, cutOff: upToDay(day), openingDay, stamp: `${openingDay} 00:00:00` };
}

/** Orders, estimates and delivery challans. */
export const IS_ORDER_LIKE = `ifnull(txn_type, 0) IN (${ORDER_LIKE_TYPES})`;

/** A transaction that the close removes. What is still to be delivered or billed stays. */
export const IS_CONDENSED = `txn_date <= @cutOff
  AND (NOT ${IS_ORDER_LIKE} OR txn_status = ${TransactionStatus.TXN_ORDER_COMPLETE})`;

/** A date that the figures at the close leave out: a later one, or none at all, as in some old files. */
export const isPastCutOff = (column: string): string => `ifnull(${column} > @cutOff, 1)`;
