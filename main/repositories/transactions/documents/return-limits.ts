import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { sumOf } from '@shared/format/lenient-numbers';
import { plainAmount } from '@shared/format/plain-numbers';
import { dayText } from '@shared/printing/print-text';
import { fullRefNumber } from '@shared/vocabulary/number-prefixes';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { LINE_AMOUNT } from '../../items/line-amounts';
import { Refusal } from '../../refusal';
import { reportDecimals } from '../../settings/report-rounding';
import { mayViewTxn } from '../../users/txn-visibility';
import { type Bill, QUANTITY_TOLERANCE, readReturned, returnIds, SOURCE_TYPE } from './returned-goods';
import { keepReturnsSettled } from './settled-returns';

const PERCENT_TOLERANCE = 0.0001;

interface Excess {
  most: number;
  returned: number;
  refusal: (most: string, returned: string) => string;
}

const TEXTS = {
  [Type.TXN_TYPE_SALE]: { doc: 'invoice', sold: 'sold', back: 'come back' },
  [Type.TXN_TYPE_PURCHASE]: { doc: 'bill', sold: 'bought', back: 'gone back' },
};

/**
 * How far rounding has moved the lines and the discounts of these documents. Some may be from when the company counted in
 * larger steps, though in none above 1.
 */
const roundedBy = (db: DataSource, bills: readonly Bill[]): number =>
  db.get<{ amount: number }>(
    `SELECT total(amount) AS amount FROM (
       SELECT total(min(abs(${orZero('total_amount')} - ${orZero('lineitem_additional_cess')} - quantity * priceperunit
           * (1 - ${orZero('lineitem_discount_percent')} / 100.0) * (1 + ifnull(tax_rate, 0) / 100.0)), 1))
         + min(abs(${orZero('txn_discount_amount')} - total(${LINE_AMOUNT}) * ${orZero('txn_discount_percent')} / 100.0), 1) AS amount
       FROM kb_transactions JOIN kb_lineitems ON lineitem_txn_id = txn_id LEFT JOIN kb_tax_code ON tax_code_id = lineitem_tax_id
       WHERE txn_id IN (SELECT value FROM json_each(?)) GROUP BY txn_id)`,
    JSON.stringify(bills.map(({ txnId }) => txnId)),
  )!.amount;

/** Where more was returned than the invoice holds: by item, and under 0 in money. */
function excessesOf(db: DataSource, invoiceId: number): Map<number, Excess> {
  const excesses = new Map<number, Excess>();
  const returned = readReturned(db, invoiceId);
  if (!returned) return excesses;
  const { invoice, returns, items } = returned;
  const { doc, ...words } = TEXTS[invoice.txnType as keyof typeof TEXTS];
  const note = (id: number, excess: Excess, tolerance: number) => {
    if (excess.returned > excess.most + tolerance) excesses.set(id, excess);
  };
  for (const { itemId, itemName, isService, unit, sold, back } of items) {
    // A penalty or a lower price is credited as a service, which need not have been on the invoice.
    if (isService) continue;
    const [most, all] = [sold, back].map((piles) => sumOf(piles, ({ quantity }) => quantity));
    const measure = unit && ` ${unit}`;
    const refusal: Excess['refusal'] = (most, all) =>
      sold.length === 0
        ? `${itemName} was not ${words.sold} on this ${doc}.`
        : `Only ${most}${measure} ${itemName} were ${words.sold} on this ${doc}, and ${all}${measure} would have ${words.back}.`;
    note(itemId, { most: most!, returned: all!, refusal }, QUANTITY_TOLERANCE);
  }
  const beforeRoundOff = ({ total, roundOff }: Bill) => total - roundOff;
  // Each line was rounded by itself, and so was the percent of the discount.
  const lines = sumOf(items, ({ back }) => back.length);
  const tolerance =
    lines * 10 ** -reportDecimals(db).amount +
    beforeRoundOff(invoice) * PERCENT_TOLERANCE +
    roundedBy(db, [invoice, ...returns]);
  const refusal: Excess['refusal'] = (most, all) =>
    `This ${doc} comes to ${most}, and its returns would come to ${all}.`;
  note(0, { most: beforeRoundOff(invoice), returned: sumOf(returns, beforeRoundOff), refusal }, tolerance);
  return excesses;
}

/**
 * Writes an invoice or one of its returns, and settles them anew. Refuses a write that would leave more returned than
 * there was; what old files hold already may stay, but not grow.
 */
export function keepReturnsWithin<Result>(db: DataSource, invoiceId: number | undefined, write: () => Result): Result {
  if (!invoiceId) return write();
  const before = excessesOf(db, invoiceId);
  const result = keepReturnsSettled(db, [invoiceId], write);
  for (const [id, { most, returned, refusal }] of excessesOf(db, invoiceId)) {
    const former = before.get(id);
    const grown = returned - most - (former ? former.returned - former.most : 0);
    if (grown > QUANTITY_TOLERANCE) throw new Refusal('VALIDATION', refusal(plainAmount(most), plainAmount(returned)));
  }
  return result;
}

interface Note {
  txn_type: number;
  created_by: number | null;
  date: string;
  prefix: string | null;
  number: string | null;
}

const nameOf = ({ txn_type, date, prefix, number }: Note): string =>
  `${Type.getTxnTypeForUI(txn_type)} ${fullRefNumber(prefix, number) || `of ${dayText(date, 'd/m/y')}`}`;

/** Without its invoice a return would leave its goods and its money in the books, though neither was ever sold. */
export function refuseReturned(db: DataSource, txnId: number): void {
  const returns = db.all<Note>(
    `SELECT txn_type, created_by, txn_date AS date, prefix_value AS prefix, txn_ref_number_char AS number
     FROM kb_transactions LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
     WHERE txn_id IN (SELECT value FROM json_each(?)) ORDER BY txn_date, txn_id`,
    JSON.stringify(returnIds(db, txnId)),
  );
  if (returns.length === 0) return;
  const names = returns.filter((note) => mayViewTxn(db, note)).map(nameOf);
  throw new Refusal('CONFLICT', `Its goods were returned. Delete ${names.join(', ') || 'the return'} first.`);
}

/** The invoice whose returns an edit of this document may bring out of bounds: itself, or what it returns. */
export function returnedInvoiceId(db: DataSource, txnId: number): number | undefined {
  const stored = db.get<{ type: number; sourceId: number | null }>(
    `SELECT txn_type AS type, (SELECT txn_source_id FROM kb_linked_transactions WHERE txn_destination_id = txn_id) AS sourceId
     FROM kb_transactions WHERE txn_id = ?`,
    txnId,
  );
  if (!stored) return undefined;
  return stored.type in SOURCE_TYPE ? (stored.sourceId ?? undefined) : txnId;
}
