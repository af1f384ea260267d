import type { DataSource } from '@main/db/data-source';
import { IS_PARTY } from '@main/repositories/parties/party-sql';
import { isActionAllowed } from '@main/repositories/users/permission-check';
import { shiftDay, todayYmd, upToDay } from '@shared/format/days';
import { sumOf } from '@shared/format/lenient-numbers';
import { MyDate } from '@shared/format/my-date';
import { withoutDust } from '@shared/format/rounded-amounts';
import type {
  CategoryAmounts,
  ExpiringBatch,
  LowStockItem,
  MonthFigures,
  OpenOrderDetails,
  PartyBalances,
  PurchaseAmount,
  SaleDetails,
} from '@shared/ipc/operations/dashboard';
import { ItemType } from '@shared/items/item-types';
import type { ResourceName } from '@shared/permissions/resources';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { HAS_OPEN_STATUS_CLAUSE, idClause, NOT_COMPLETED_CLAUSE, txnClause } from './rules/clauses';
import { INCOME_CATEGORY_ID, TXN_TOTAL } from './rules/columns';
import type { Period } from './rules/query';
import { netTotal, PURCHASE_TYPES, SALE_PURCHASE_TYPES, SALE_TYPES } from './rules/trade';

const CHARTED_MONTHS = 6;
const EXPIRY_WARNING_DAYS = 30;

export const loadSaleDetails = (db: DataSource, period: Period): SaleDetails => ({
  ...db.get<Omit<SaleDetails, 'graphData'>>(
    `SELECT ${netTotal(TXN_TOTAL, SALE_TYPES)} AS totalSaleAmount, count(*) AS salesCount,
       count(*) FILTER (WHERE txn_type = ${Type.TXN_TYPE_SALE}) AS saleInvoiceCount
     FROM kb_transactions AS t WHERE txn_type IN (${SALE_TYPES}) ${txnClause(period)} ${NOT_COMPLETED_CLAUSE}`,
    period,
  )!,
  graphData: latestMonths(db),
});

/** Months without any trade are skipped. The months are found first, so that only their rows are summed. */
function latestMonths(db: DataSource): MonthFigures[] {
  const isCharted = `+txn_type IN (${SALE_PURCHASE_TYPES}, ${Type.TXN_TYPE_EXPENSE}) ${NOT_COMPLETED_CLAUSE}
    AND month IS NOT NULL`;
  const months = db.values<[month: string]>(
    `SELECT DISTINCT strftime('%Y-%m', txn_date) AS month FROM kb_transactions AS t WHERE ${isCharted}
     ORDER BY txn_date DESC LIMIT ${CHARTED_MONTHS}`,
  );
  const firstMonth = months.flat().at(-1);
  if (!firstMonth) return [];
  const may = { purchases: mayView(db, 'PURCHASE_CARD'), expenses: mayView(db, 'EXPENSE_CARD') };
  return db
    .all<Required<MonthFigures>>(
      `SELECT strftime('%Y-%m', txn_date) AS month, ${netTotal(TXN_TOTAL, SALE_TYPES)} AS sales,
         ${netTotal(TXN_TOTAL, PURCHASE_TYPES)} AS purchases,
         total(${TXN_TOTAL}) FILTER (WHERE txn_type = ${Type.TXN_TYPE_EXPENSE}) AS expenses
       FROM kb_transactions AS t WHERE ${isCharted} AND txn_date >= ? GROUP BY 1 ORDER BY 1`,
      `${firstMonth}-01`,
    )
    .map(({ month, sales, purchases, expenses }) => ({
      month: `${MyDate.monthNames[Number(month.slice(5)) - 1]} ${month.slice(0, 4)}`,
      // The chart of a month whose sales all came back would count in the dust.
      sales: withoutDust(sales),
      ...(may.purchases && { purchases: withoutDust(purchases) }),
      ...(may.expenses && { expenses }),
    }));
}

const mayView = (db: DataSource, card: ResourceName): boolean => isActionAllowed(db, card, 'view');

export const loadPurchaseAmount = (db: DataSource, period: Period): PurchaseAmount =>
  db.get<PurchaseAmount>(
    `SELECT ${netTotal(TXN_TOTAL, PURCHASE_TYPES)} AS totalAmount, count(*) AS userCount,
       count(*) FILTER (WHERE txn_type = ${Type.TXN_TYPE_PURCHASE}) AS purchaseBillCount
     FROM kb_transactions AS t WHERE txn_type IN (${PURCHASE_TYPES}) ${txnClause(period)}`,
    period,
  )!;

function partyBalances(db: DataSource, sign: 1 | -1, unnamed: string): PartyBalances {
  const partyList = db.all<PartyBalances['partyList'][number]>(
    `SELECT ifnull(nullif(full_name, ''), @unnamed) AS name, amount * @sign AS balance FROM kb_names
     WHERE ${IS_PARTY} AND balance > 0 ORDER BY balance DESC, name_id`,
    { sign, unnamed },
  );
  return { totalAmount: sumOf(partyList, ({ balance }) => balance), userCount: partyList.length, partyList };
}

export const loadReceivables = (db: DataSource): PartyBalances => partyBalances(db, 1, 'Customer');
export const loadPayables = (db: DataSource): PartyBalances => partyBalances(db, -1, 'Vendor');

const EXPENSES = { type: Type.TXN_TYPE_EXPENSE, categoryId: 'txn_category_id', unnamed: 'General Expense' };
const INCOMES = { type: Type.TXN_TYPE_OTHER_INCOME, categoryId: INCOME_CATEGORY_ID, unnamed: 'Other Income' };

function categoryAmounts(db: DataSource, period: Period, kind: typeof EXPENSES | typeof INCOMES): CategoryAmounts {
  const categories = db.all<CategoryAmounts['categories'][number]>(
    `SELECT ifnull(nullif(full_name, ''), @unnamed) AS name, total(${TXN_TOTAL}) AS amount
     FROM kb_transactions AS t LEFT JOIN kb_names ON name_id = ${kind.categoryId}
     WHERE txn_type = ${kind.type} ${txnClause(period)} GROUP BY 1`,
    { ...period, unnamed: kind.unnamed },
  );
  return { totalAmount: sumOf(categories, ({ amount }) => amount), categories };
}

export const loadExpenseDetails = (db: DataSource, period: Period) => categoryAmounts(db, period, EXPENSES);
export const loadOtherIncome = (db: DataSource, period: Period) => categoryAmounts(db, period, INCOMES);

export const loadOpenOrders = (db: DataSource, txnType: number, createdBy: number): OpenOrderDetails =>
  db.get<OpenOrderDetails>(
    `SELECT count(*) AS count, total(${TXN_TOTAL}) AS amount FROM kb_transactions AS t
     WHERE txn_type = @txnType ${HAS_OPEN_STATUS_CLAUSE} ${idClause({ createdBy }, 'createdBy', 't.created_by')}`,
    { txnType, createdBy },
  )!;

/** What has expired already is listed too. */
export const loadExpiringStock = (db: DataSource): ExpiringBatch[] =>
  db.all<ExpiringBatch>(
    `SELECT item_name AS name, ist_current_quantity AS quantity, ist_expiry_date AS expiryDate
     FROM kb_item_stock_tracking JOIN kb_items ON item_id = ist_item_id
     WHERE ist_expiry_date <> '' AND ist_expiry_date <= ? AND item_is_active = 1 AND ist_current_quantity > 0
     ORDER BY ist_expiry_date, ist_id`,
    upToDay(shiftDay(todayYmd(), EXPIRY_WARNING_DAYS)),
  );

export const loadLowStockItems = (db: DataSource): LowStockItem[] =>
  db.all<LowStockItem>(
    `SELECT item_id AS id, item_name AS itemName, item_stock_quantity AS itemStockQuantity,
       item_min_stock_quantity AS minStockAlert
     FROM kb_items WHERE item_type = ${ItemType.ITEM_TYPE_INVENTORY} AND item_min_stock_quantity + 0 > 0
       AND item_stock_quantity <= item_min_stock_quantity`,
  );
