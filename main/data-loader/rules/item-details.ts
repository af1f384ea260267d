import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { LINE_AMOUNT } from '@main/repositories/items/line-amounts';
import { roundOffToDecimal } from '@shared/format/my-double';
import { typedAmount } from '@shared/format/plain-numbers';
import { shownUnitPrice } from '@shared/format/unit-price';

type Line = [
  txnId: number,
  name: string,
  unit: string,
  factor: number,
  quantity: number,
  free: number,
  price: number,
  total: number,
];

const quantityText = (quantity: number): string => String(roundOffToDecimal(quantity, 5));

/** Lines are stored in the base unit; the factor brings them back to the unit in which they were entered. */
function lineText([, name, unit, factor, quantity, free, price, total]: Line): string {
  const freeText = free === 0 ? '' : ` + ${quantityText(free * factor)}`;
  const sold = `${name} ${quantityText(quantity * factor)}${freeText}${unit && ` ${unit}`}`;
  const { pricePerUnit, pricePlaces } = shownUnitPrice(price, factor);
  return `${sold} x ${typedAmount(pricePerUnit, pricePlaces)} = ${typedAmount(total)}`;
}

/** The lines of each transaction that has any, as one text: "Tea 2 + 1 Box x 50.00 = 100.00; …". */
export function itemDetailsByTxn(db: DataSource, txns: readonly { txnId: number | null }[]): Map<number, string> {
  const lines = db.values<Line>(
    `SELECT lineitem_txn_id, ifnull(item_name, ''), ifnull(unit_short_name, ''),
       iif(conversion_rate > 0, conversion_rate, 1), ${orZero('quantity')}, ${orZero('lineitem_free_quantity')},
       ${orZero('priceperunit')}, ${LINE_AMOUNT}
     FROM kb_lineitems JOIN kb_transactions ON txn_id = lineitem_txn_id LEFT JOIN kb_items USING (item_id)
       LEFT JOIN kb_item_units AS unit ON unit.unit_id = lineitem_unit_id AND lineitem_unit_id > 0
       LEFT JOIN kb_item_units_mapping AS mapping
         ON mapping.unit_mapping_id = lineitem_unit_mapping_id AND lineitem_unit_mapping_id > 0
     WHERE lineitem_txn_id IN (SELECT value FROM json_each(?)) ORDER BY lineitem_id`,
    JSON.stringify(txns.map(({ txnId }) => txnId)),
  );
  const texts = new Map<number, string>();
  for (const line of lines) {
    const before = texts.get(line[0]);
    texts.set(line[0], before === undefined ? lineText(line) : `${before}; ${lineText(line)}`);
  }
  return texts;
}
