import { asSeen } from '@shared/format/as-seen';
import { AdjustmentType } from '@shared/items/item-types';
import { PURCHASE_SIDE, SALE_SIDE } from '@shared/items/stock-directions';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

export interface SerialEntry {
  number: string;
  ticked: boolean;
}

const NEW_UNIT_TYPES: readonly number[] = [...PURCHASE_SIDE, AdjustmentType.ADD];

/** Where pieces come in new, their numbers are typed; elsewhere they are ticked. No type means the opening stock. */
export const bringsNewPieces = (txnType?: number | null): boolean => !txnType || NEW_UNIT_TYPES.includes(txnType);

const STOCK_TAKING_TYPES: readonly number[] = [...SALE_SIDE, Type.TXN_TYPE_PURCHASE_RETURN, AdjustmentType.REDUCE];

/** Where pieces leave, the numbers in stock are offered, and a typed one may not be among them. */
export const takesFromStock = (txnType?: number | null): boolean => STOCK_TAKING_TYPES.includes(txnType ?? 0);

/** The entries, followed by those of the offered numbers that are not among them. */
export function withOffered(entries: readonly SerialEntry[], offered: readonly string[]): SerialEntry[] {
  const listed = new Set(entries.map(({ number }) => asSeen(number)));
  const further = offered.filter((number) => !listed.has(asSeen(number)));
  return [...entries, ...further.map((number) => ({ number, ticked: false }))];
}

export const tickedOf = (entries: readonly SerialEntry[]): string[] =>
  entries.filter(({ ticked }) => ticked).map(({ number }) => number);

export const withTick = (entries: readonly SerialEntry[], entry: SerialEntry, ticked: boolean): SerialEntry[] =>
  entries.map((other) => (other === entry ? { ...entry, ticked } : other));

/** The entries with a typed number ticked, or put first when it is new. Null when it is ticked already. */
export function withTyped(entries: readonly SerialEntry[], number: string): SerialEntry[] | null {
  const found = entries.find((entry) => asSeen(entry.number) === asSeen(number));
  if (!found) return [{ number, ticked: true }, ...entries];
  return found.ticked ? null : withTick(entries, found, true);
}
