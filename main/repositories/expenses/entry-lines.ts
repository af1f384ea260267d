import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { asSeen } from '@shared/format/as-seen';
import { cents } from '@shared/format/rounded-amounts';
import { nowDateTime } from '@shared/format/stored-days';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { ItemType } from '@shared/items/item-types';
import { Refusal } from '../refusal';
import { ActivityLogHelper } from '../users/activity-log';
import type { Footer } from './entry-header';
import type { EntryKind } from './kinds';

type EntryLine = NonNullable<ExpenseSavePayload['lines']>[number];

/** The lines, each with the id of its item. A typed name that no item of the kind has becomes a new one. */
export function resolveLineItems(
  db: DataSource,
  kind: EntryKind,
  sent: readonly EntryLine[],
  taxInclusive: number,
): EntryLine[] {
  const known = db.all<{ id: number; key: string }>(
    'SELECT item_id AS id, name_key(item_name) AS key FROM kb_items WHERE item_type = ? ORDER BY item_id DESC',
    kind.itemType,
  );
  const ids = new Set(known.map(({ id }) => id));
  if (sent.some(({ itemId }) => itemId > 0 && !ids.has(itemId)))
    throw new Refusal('VALIDATION', `An item on the ${kind.label} is not an ${kind.label} item.`);

  // Of several with one name the oldest is read last, and stays.
  const idsByName = new Map(known.map(({ key, id }) => [key, id]));
  return sent.map((line) => {
    if (line.itemId > 0) return line;
    const name = line.itemName!.trim();
    let itemId = idsByName.get(asSeen(name));
    if (!itemId) {
      itemId = createItem(db, kind, name, line, taxInclusive);
      idsByName.set(asSeen(name), itemId);
    }
    return { ...line, itemId };
  });
}

function createItem(db: DataSource, kind: EntryKind, name: string, line: EntryLine, taxInclusive: number): number {
  const { isExpense } = kind;
  const now = nowDateTime();
  const userId = currentUserId() ?? null;
  const itemId = insertRow(db, 'kb_items', {
    item_name: name,
    item_type: kind.itemType,
    item_sale_unit_price: 0,
    item_purchase_unit_price: isExpense ? line.pricePerUnit : 0,
    category_id: ItemType.DEFAULT_CATEGORYID,
    item_code: null,
    item_hsn_sac_code: null,
    item_tax_id: (isExpense && line.taxId) || null,
    item_tax_type: ItemType.ITEM_TXN_TAX_EXCLUSIVE,
    item_tax_type_purchase: isExpense ? taxInclusive : ItemType.ITEM_TXN_TAX_EXCLUSIVE,
    item_description: (line.description ?? '').slice(0, 256),
    item_is_active: 1,
    item_catalogue_sale_unit_price: 0,
    item_catalogue_description: '',
    item_date_created: now,
    item_date_modified: now,
    created_by: userId,
    updated_by: userId,
  });
  ActivityLogHelper.insert(db, [itemId], ActivityLogHelper.saveOperation, ActivityLogHelper.Item);
  return itemId;
}

/** Lines and footer must come to the total, give or take a cent. Lines without any quantity are mere notes. */
export function checkLinesTotal(kind: EntryKind, lines: readonly EntryLine[], total: number, footer: Footer): void {
  if (lines.every(({ quantity }) => quantity === 0)) return;
  const sum = lines.reduce((before, { totalAmount }) => before + totalAmount, 0);
  const expected = sum - (footer.discountAmount ?? 0) + (footer.taxAmount ?? 0) + (footer.roundOff ?? 0);
  if (Math.abs(cents(expected) - cents(total)) > 1)
    throw new Refusal('VALIDATION', `The ${kind.label} amount does not match its item lines.`);
}

const columnsOf = (line: EntryLine) => ({
  item_id: line.itemId,
  quantity: line.quantity,
  priceperunit: line.pricePerUnit,
  total_amount: line.totalAmount,
  lineitem_tax_amount: line.taxAmount ?? 0,
  lineitem_discount_amount: line.discountAmount ?? 0,
  lineitem_tax_id: line.taxId || null,
  lineitem_description: line.description ?? '',
  lineitem_discount_percent: line.discountPercent ?? 0,
  lineitem_count: line.count ?? null,
});

/** What the line says of the price of its item. */
export const pricedLine = ({ itemId, pricePerUnit, taxId }: EntryLine) => ({ itemId, rate: pricePerUnit, taxId });

export function insertLines(db: DataSource, txnId: number, lines: readonly EntryLine[]): void {
  for (const line of lines)
    insertRow(db, 'kb_lineitems', { lineitem_txn_id: txnId, ...columnsOf(line), lineitem_mrp: 0 });
}

/** A stored line is kept, with its id, by the first sent line that names it. */
export function replaceLines(db: DataSource, txnId: number, lines: readonly EntryLine[]): void {
  const stored = db.all<{ id: number }>('SELECT lineitem_id AS id FROM kb_lineitems WHERE lineitem_txn_id = ?', txnId);
  const unclaimed = new Set(stored.map(({ id }) => id));
  const added: EntryLine[] = [];
  for (const line of lines) {
    const id = line.lineItemId;
    if (id && unclaimed.delete(id)) updateRow(db, 'kb_lineitems', columnsOf(line), { lineitem_id: id });
    else added.push(line);
  }
  for (const id of unclaimed) db.run('DELETE FROM kb_lineitems WHERE lineitem_id = ?', id);
  insertLines(db, txnId, added);
}
