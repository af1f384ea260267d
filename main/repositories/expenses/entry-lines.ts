import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { cents } from '@shared/format/rounded-amounts';
import { nowDateTime } from '@shared/format/stored-days';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { ItemType } from '@shared/items/item-types';
import { Refusal } from '../refusal';
import { ActivityLogHelper } from '../users/activity-log';
import type { EntryKind } from './kinds';

type EntryLine = NonNullable<ExpenseSavePayload['lines']>[number];

export const TAX_EXCLUSIVE = ItemType.ITEM_TXN_TAX_EXCLUSIVE;

/** The lines, each with the id of its item. A typed name that no item of the kind has becomes a new one. */
export function resolveLineItems(
  db: DataSource,
  kind: EntryKind,
  sent: readonly EntryLine[],
  taxInclusive: number,
): { lines: EntryLine[]; createdItemIds: Set<number> } {
  const known = db.all<{ id: number; key: string }>(
    'SELECT item_id AS id, name_key(item_name) AS key FROM kb_items WHERE item_type = ? ORDER BY item_id DESC',
    kind.itemType,
  );
  const ids = new Set(known.map(({ id }) => id));
  if (sent.some(({ itemId }) => itemId > 0 && !ids.has(itemId)))
    throw new Refusal('VALIDATION', `An item on the ${kind.label} is not an ${kind.label} item.`);

  // Of several with one name the oldest is read last, and stays.
  const idsByName = new Map(known.map(({ key, id }) => [key, id]));
  const createdItemIds = new Set<number>();
  const lines = sent.map((line) => {
    if (line.itemId > 0) return line;
    const name = line.itemName!.trim();
    let itemId = idsByName.get(name.toLowerCase());
    if (!itemId) {
      itemId = createItem(db, kind, name, line, taxInclusive);
      idsByName.set(name.toLowerCase(), itemId);
      createdItemIds.add(itemId);
    }
    return { ...line, itemId };
  });
  return { lines, createdItemIds };
}

function createItem(db: DataSource, kind: EntryKind, name: string, line: EntryLine, taxInclusive: number): number {
  const purchase = kind.isExpense
    ? { price: line.pricePerUnit, taxId: line.taxId || null, taxInclusive }
    : { price: 0, taxId: null, taxInclusive: TAX_EXCLUSIVE };
  const { lastInsertRowid } = db.run(
    `INSERT INTO kb_items (item_name, item_type, item_sale_unit_price, item_purchase_unit_price, category_id, item_code,
       item_hsn_sac_code, item_tax_id, item_tax_type, item_tax_type_purchase, item_description, item_is_active,
       item_catalogue_sale_unit_price, item_catalogue_description, item_date_created, item_date_modified, created_by,
       updated_by)
     VALUES (@name, @type, 0, @price, 1, NULL, NULL, @taxId, ${TAX_EXCLUSIVE}, @taxInclusive, @description, 1, 0, '', @now,
       @now, @userId, @userId)`,
    {
      ...purchase,
      name,
      type: kind.itemType,
      description: (line.description ?? '').slice(0, 256),
      now: nowDateTime(),
      userId: currentUserId(),
    },
  );
  const itemId = Number(lastInsertRowid);
  ActivityLogHelper.insert(db, [itemId], ActivityLogHelper.saveOperation, ActivityLogHelper.Item);
  return itemId;
}

/** Lines and footer must come to the total, give or take a cent. Lines without any quantity are mere notes. */
export function checkLinesTotal(
  kind: EntryKind,
  lines: readonly EntryLine[],
  total: number,
  footer: { discountAmount: number | null; taxAmount: number | null; roundOff: number | null },
): void {
  if (lines.every(({ quantity }) => quantity === 0)) return;
  const sum = lines.reduce((before, { totalAmount }) => before + totalAmount, 0);
  const expected = sum - (footer.discountAmount ?? 0) + (footer.taxAmount ?? 0) + (footer.roundOff ?? 0);
  if (Math.abs(cents(expected) - cents(total)) > 1)
    throw new Refusal('VALIDATION', `The ${kind.label} amount does not match its item lines.`);
}

const columnsOf = (txnId: number, line: EntryLine) => ({
  txnId,
  itemId: line.itemId,
  quantity: line.quantity,
  price: line.pricePerUnit,
  total: line.totalAmount,
  taxAmount: line.taxAmount ?? 0,
  discountAmount: line.discountAmount ?? 0,
  taxId: line.taxId || null,
  description: line.description ?? '',
  discountPercent: line.discountPercent ?? 0,
  count: line.count ?? null,
});

export function insertLines(db: DataSource, txnId: number, lines: readonly EntryLine[]): void {
  for (const line of lines) {
    db.run(
      `INSERT INTO kb_lineitems (lineitem_txn_id, item_id, quantity, priceperunit, total_amount, lineitem_tax_amount,
         lineitem_discount_amount, lineitem_tax_id, lineitem_description, lineitem_discount_percent, lineitem_mrp,
         lineitem_count)
       VALUES (@txnId, @itemId, @quantity, @price, @total, @taxAmount, @discountAmount, @taxId, @description,
         @discountPercent, 0, @count)`,
      columnsOf(txnId, line),
    );
  }
}

/** A stored line is kept, with its id, by the first sent line that names it. */
export function replaceLines(db: DataSource, txnId: number, lines: readonly EntryLine[]): void {
  const stored = db.all<{ id: number }>('SELECT lineitem_id AS id FROM kb_lineitems WHERE lineitem_txn_id = ?', txnId);
  const unclaimed = new Set(stored.map(({ id }) => id));
  const added: EntryLine[] = [];
  for (const line of lines) {
    if (line.lineItemId && unclaimed.delete(line.lineItemId)) updateLine(db, txnId, line);
    else added.push(line);
  }
  for (const id of unclaimed) db.run('DELETE FROM kb_lineitems WHERE lineitem_id = ?', id);
  insertLines(db, txnId, added);
}

function updateLine(db: DataSource, txnId: number, line: EntryLine): void {
  db.run(
    `UPDATE kb_lineitems SET item_id = @itemId, quantity = @quantity, priceperunit = @price, total_amount = @total,
       lineitem_tax_amount = @taxAmount, lineitem_discount_amount = @discountAmount, lineitem_tax_id = @taxId,
       lineitem_description = @description, lineitem_discount_percent = @discountPercent, lineitem_count = @count
     WHERE lineitem_id = @lineId AND lineitem_txn_id = @txnId`,
    { ...columnsOf(txnId, line), lineId: line.lineItemId },
  );
}
