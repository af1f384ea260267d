import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import { DEFAULT_PREFIX_FIRM_ID, isPrefixTxnType } from '@shared/vocabulary/number-prefixes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { PrefixRepository } from '../prefixes/prefixes';
import { isSwitchedOn } from '../settings/settings-store';

/** The documents that a new number continues. Those without a firm belong to the series of every firm. */
interface Series {
  txnType: number;
  firmId: number;
  /** Null for the numbers without a prefix; absent for the types that know none, whatever their rows hold. */
  prefixId?: number | null;
}

/**
 * The number to propose for a new document. There is no counter: it follows from the stored numbers. Without a prefix
 * id the firm's default prefix is meant; 0 stands for the numbers that have none.
 */
export function getNextTxnRefNumberForType(
  db: DataSource,
  txnType: number,
  firmId?: number | null,
  prefixId?: number | null,
): string {
  const series: Series = { txnType, firmId: firmId || DEFAULT_PREFIX_FIRM_ID };
  if (isPrefixTxnType(txnType)) series.prefixId = (prefixId ?? defaultPrefixOf(db, series)) || null;
  try {
    return nextNumber(db, series);
  } catch (error) {
    logger.error(`Error fetching last txn ref number: ${errorText(error)}`);
    return '1';
  }
}

/** Whether the program numbers such documents. A supplier's bill and his receipt bring numbers of their own. */
export const isNumberedHere = (db: DataSource, txnType: number): boolean =>
  txnType === Type.TXN_TYPE_SALE_RETURN ||
  txnType === Type.TXN_TYPE_PURCHASE_RETURN ||
  (isPrefixTxnType(txnType) && isSwitchedOn(db, 'auto_numbering_enabled'));

/** The number of a stored document in a firm: its own, or the next one there if it comes from another and that is taken. */
export function numberInFirm(db: DataSource, txnId: number, firmId: number | null): string | null {
  const { number, ...stored } = db.get<{
    txnType: number;
    firmId: number | null;
    prefixId: number | null;
    number: string | null;
  }>(
    `SELECT txn_type AS txnType, txn_firm_id AS firmId, txn_prefix_id AS prefixId, txn_ref_number_char AS number
     FROM kb_transactions WHERE txn_id = ?`,
    txnId,
  )!;
  const comes = firmId && stored.firmId && firmId !== stored.firmId;
  if (!number || !comes || !isNumberedHere(db, stored.txnType)) return number;
  const series: Series = { ...stored, firmId };
  if (!isPrefixTxnType(stored.txnType)) delete series.prefixId;
  const taken = db.get(
    `SELECT 1 FROM kb_transactions
     WHERE txn_type = @txnType AND ifnull(txn_firm_id, @firmId) = @firmId ${ofPrefix(series)}
       AND txn_ref_number_char = @number LIMIT 1`,
    { ...series, number },
  );
  return taken ? nextNumber(db, series) : number;
}

/** Gives a document to a firm, and the next number there if its own is taken. */
export function giveToFirm(db: DataSource, txnId: number, firmId: number | null): void {
  const row = { txn_firm_id: firmId, txn_ref_number_char: numberInFirm(db, txnId, firmId) };
  updateRow(db, 'kb_transactions', row, { txn_id: txnId });
}

/** When it cannot be read, the numbers without a prefix are continued. */
function defaultPrefixOf(db: DataSource, { firmId, txnType }: Series) {
  try {
    return PrefixRepository.getDefaultPrefixId(db, firmId, txnType);
  } catch (error) {
    logger.error(`Error reading the default prefix: ${errorText(error)}`);
    return null;
  }
}

function nextNumber(db: DataSource, series: Series): string {
  const largest = largestNumber(db, series);
  if (largest === null) return '1';
  if (largest <= 0 || !Number.isFinite(largest)) return incrementRefNumber(newestNumber(db, series));
  return String(Number.isInteger(largest) ? BigInt(largest) + 1n : largest + 1);
}

/** Each firm has prefixes of its own. What came from another one counts where its prefix reads the same. */
function ofPrefix({ prefixId }: Series): string {
  if (prefixId === undefined) return '';
  if (!prefixId) return 'AND txn_prefix_id IS NULL';
  return `AND txn_prefix_id IN (SELECT same.prefix_id FROM kb_prefix AS own JOIN kb_prefix AS same
    ON same.prefix_value IS own.prefix_value WHERE own.prefix_id = @prefixId)`;
}

/** A number counts by the figures it begins with. Each half is one step into an index; joined by OR they are not. */
const largestNumber = (db: DataSource, series: Series): number | null => {
  const largestOf = (firm: string) =>
    `SELECT max(CAST(txn_ref_number_char AS NUMERIC)) AS number FROM kb_transactions
     WHERE txn_type = @txnType AND txn_firm_id IS ${firm} ${ofPrefix(series)}`;
  return db.get<{ largest: number | null }>(
    `SELECT max(number) AS largest FROM (${largestOf('@firmId')} UNION ALL ${largestOf('NULL')})`,
    series,
  )!.largest;
};

/** Walking back from the newest transaction meets it sooner than sorting the series would. */
const newestNumber = (db: DataSource, series: Series): string =>
  db.get<{ number: string }>(
    `SELECT txn_ref_number_char AS number FROM kb_transactions NOT INDEXED
     WHERE txn_type = @txnType AND ifnull(txn_firm_id, @firmId) = @firmId ${ofPrefix(series)}
       AND txn_ref_number_char <> ''
     ORDER BY txn_id DESC LIMIT 1`,
    series,
  )?.number ?? '';

/** INV-0099 is followed by INV-0100, ABC by ABC-1. */
function incrementRefNumber(lastRef: string): string {
  const last = lastRef.trim();
  if (last === '') return '1';
  if (!/\d$/.test(last)) return `${last}-1`;
  return last.replace(/\d+$/, (digits) => String(BigInt(digits) + 1n).padStart(digits.length, '0'));
}
