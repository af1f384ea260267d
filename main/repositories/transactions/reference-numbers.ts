import type { DataSource } from '@main/db/data-source';
import { logger } from '@main/logger';
import { errorText } from '@main/support/error-text';
import { DEFAULT_PREFIX_FIRM_ID, isPrefixTxnType } from '@shared/vocabulary/number-prefixes';
import { PrefixRepository } from '../prefixes/prefixes';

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

const ofPrefix = ({ prefixId }: Series): string => (prefixId === undefined ? '' : 'AND txn_prefix_id IS @prefixId');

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
