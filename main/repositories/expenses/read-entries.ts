import type { DataSource } from '@main/db/data-source';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import type {
  ExpenseIncomeRecord,
  ExpenseIncomeRecordLine,
  ExpenseItemRow,
  ExpenseListRow,
  IncomeItemRow,
} from '@shared/ipc/operations/expenses';
import { TransactionStatus } from '@shared/vocabulary/statuses';
import { txnImage } from '../transactions/extras/txn-image';
import { ENTRY_CATEGORY_SQL, type EntryKind, EXPENSE, entryCreator, INCOME } from './kinds';

const PARTY_SQL = `iif(txn_type = ${EXPENSE.txnType}, txn_name_id, NULL)`;

/** The newest day first, and within a day the entry made last. */
export const listExpenseIncome = (db: DataSource, kind: EntryKind): ExpenseListRow[] =>
  db.all<ExpenseListRow>(
    `SELECT txn_id AS txnId, txn_date AS date, txn_cash_amount AS amount, ifnull(txn_balance_amount, 0) AS balanceAmount,
       ifnull(txn_status, 1) AS txnStatus, txn_description AS description, txn_payment_type_id AS paymentTypeId,
       category.name_id AS categoryId, category.full_name AS categoryName, party.name_id AS partyId,
       party.full_name AS partyName, ifnull(txn_ref_number_char, '') AS refNumber, ifnull(txn_time, 0) AS txnTime,
       ifnull(txn_payment_status, 1) AS paymentStatus, txn_due_date AS dueDate, paymentType_name AS paymentTypeName,
       ifnull(txn_current_balance, 0) AS currentBalance
     FROM kb_transactions AS txn
       LEFT JOIN kb_names AS category ON category.name_id = ${ENTRY_CATEGORY_SQL}
       LEFT JOIN kb_names AS party ON party.name_id = ${PARTY_SQL}
       LEFT JOIN kb_paymentTypes ON paymentType_id = txn_payment_type_id
     WHERE txn_type = @txnType AND (@creator IS NULL OR txn.created_by = @creator)
     ORDER BY substr(txn_date, 1, 10) DESC, txn_id DESC`,
    { txnType: kind.txnType, creator: entryCreator(kind) },
  );

export function getExpenseIncome(db: DataSource, kind: EntryKind, txnId: number): ExpenseIncomeRecord | null {
  const header = db.get<Omit<ExpenseIncomeRecord, 'image' | 'lines'>>(
    `SELECT txn_id AS txnId, txn_date AS date, nullif(${ENTRY_CATEGORY_SQL}, 0) AS categoryId,
       ifnull(txn_cash_amount, 0) AS amount, ifnull(txn_balance_amount, 0) AS balanceAmount,
       ifnull(txn_current_balance, 0) AS currentBalance,
       ifnull(nullif(txn_payment_type_id, 0), ${CASH_PAYMENT_TYPE_ID}) AS paymentTypeId,
       ifnull(txn_payment_reference, '') AS paymentReference, nullif(${PARTY_SQL}, 0) AS partyId,
       ifnull(txn_description, '') AS description, txn_firm_id AS firmId, ifnull(txn_ref_number_char, '') AS refNumber,
       ifnull(txn_time, 0) AS txnTime, ifnull(txn_round_off_amount, 0) AS roundOffAmount,
       ifnull(txn_discount_amount, 0) AS discountAmount, ifnull(txn_discount_percent, 0) AS discountPercent,
       ifnull(txn_tax_amount, 0) AS taxAmount, nullif(txn_tax_id, 0) AS taxId, ifnull(txn_tax_percent, 0) AS taxPercent
     FROM kb_transactions WHERE txn_id = @txnId AND txn_type = @txnType AND (@creator IS NULL OR created_by = @creator)`,
    { txnId, txnType: kind.txnType, creator: entryCreator(kind) },
  );
  if (!header) return null;
  const lines = db.all<ExpenseIncomeRecordLine>(
    `SELECT lineitem_id AS lineItemId, item_id AS itemId, item_name AS itemName, ifnull(quantity, 0) AS quantity,
       ifnull(priceperunit, 0) AS pricePerUnit, ifnull(total_amount, 0) AS totalAmount, nullif(lineitem_tax_id, 0) AS taxId,
       ifnull(lineitem_tax_amount, 0) AS taxAmount, ifnull(lineitem_discount_amount, 0) AS discountAmount,
       ifnull(lineitem_discount_percent, 0) AS discountPercent, ifnull(lineitem_description, '') AS description,
       lineitem_count AS count
     FROM kb_lineitems LEFT JOIN kb_items USING (item_id) WHERE lineitem_txn_id = ? ORDER BY lineitem_id`,
    txnId,
  );
  return { ...header, image: txnImage(db, txnId), lines };
}

export function listExpenseItems(db: DataSource): ExpenseItemRow[] {
  return db
    .all<Omit<ExpenseItemRow, 'txnIds'> & { txnIds: string }>(
      `SELECT item_id AS itemId, ifnull(item_name, '') AS itemName, ifnull(item_purchase_unit_price, 0) AS purchasePrice,
         nullif(item_tax_id, 0) AS taxId, iif(item_tax_type_purchase = 1, 1, 2) AS taxTypePurchase,
         ifnull(item_hsn_sac_code, '') AS hsnSacCode, ifnull(spent, 0) AS amount, ifnull(txnIds, '[]') AS txnIds
       FROM kb_items LEFT JOIN (
         SELECT item_id,
           total(quantity * priceperunit + ifnull(lineitem_tax_amount, 0) - ifnull(lineitem_discount_amount, 0)) AS spent,
           json_group_array(DISTINCT txn_id) FILTER (WHERE txn_status IS NOT @converted) AS txnIds
         FROM kb_transactions JOIN kb_lineitems ON lineitem_txn_id = txn_id
         WHERE txn_type = @txnType AND txn_category_id IS NOT NULL AND (@creator IS NULL OR created_by = @creator)
         GROUP BY item_id
       ) USING (item_id)
       WHERE item_type = @itemType ORDER BY name_key(item_name), item_id`,
      {
        txnType: EXPENSE.txnType,
        itemType: EXPENSE.itemType,
        converted: TransactionStatus.TXN_ORDER_COMPLETE,
        creator: entryCreator(EXPENSE),
      },
    )
    .map((item) => ({ ...item, txnIds: JSON.parse(item.txnIds) }));
}

export const listIncomeItems = (db: DataSource): IncomeItemRow[] =>
  db.all<IncomeItemRow>(
    `SELECT item_id AS itemId, ifnull(item_name, '') AS itemName, ifnull(item_sale_unit_price, 0) AS salePrice,
       ifnull(item_purchase_unit_price, 0) AS purchasePrice, ifnull(item_is_active, 1) AS isActive
     FROM kb_items WHERE item_type = ? ORDER BY name_key(item_name), item_id`,
    INCOME.itemType,
  );
