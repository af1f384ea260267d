import type { DataSource } from '@main/db/data-source';
import { dayColumn, orZero } from '@main/db/sql';
import { todayYmd } from '@shared/format/days';
import { withoutDust } from '@shared/format/rounded-amounts';
import type { BillWiseProfitRow, CostLine } from '@shared/reports/rows/profit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { txnClause } from './rules/clauses';
import { JOIN_PREFIX, LINE_TAX, orEmpty, TXN_TOTAL } from './rules/columns';
import { entryOf } from './rules/figures';
import { nameLookup } from './rules/names';
import type { Period, Query } from './rules/query';
import { costOf, drawGoods, loadSoldGoods, type SoldGoods } from './sale-costing';

export type Sale = Pick<BillWiseProfitRow, 'id' | 'nameId' | 'totalSaleAmount' | 'totalTax' | 'profitAmount'>;

export const SALE_COLUMNS = `txn_id, ${orZero('txn_name_id')}, ${TXN_TOTAL}, ${orZero('txn_tax_amount')}`;
export type SaleValues = [id: number, nameId: number, total: number, tax: number];

export const saleClause = (period: Period): string => `+txn_type = ${Type.TXN_TYPE_SALE} ${txnClause(period)}`;

/** Oldest first, still without their lines' tax and cost. */
function loadInvoices(db: DataSource, period: Period): BillWiseProfitRow[] {
  const nameOf = nameLookup(db);
  const invoices: BillWiseProfitRow[] = [];
  // biome-ignore format: in the order of the columns
  type Stored = [...SaleValues, date: string, number: string, firmId: number, ac1: number, ac2: number, ac3: number, roundOff: number];
  db.scan<Stored>(
    `SELECT ${SALE_COLUMNS}, ${dayColumn('txn_date')}, ${orEmpty('prefix_value')} || ${orEmpty('txn_ref_number_char')},
       ${['txn_firm_id', 'txn_ac1_amount', 'txn_ac2_amount', 'txn_ac3_amount', 'txn_round_off_amount'].map(orZero)}
     FROM kb_transactions AS t ${JOIN_PREFIX} WHERE ${saleClause(period)} ORDER BY txn_date, txn_id`,
    period,
    ([id, nameId, total, tax, date, fullRefNumber, firmId, ac1Amount, ac2Amount, ac3Amount, roundOffAmount]) =>
      invoices.push({
        id,
        txnId: id,
        nameId,
        partyName: nameOf(nameId),
        date,
        fullRefNumber,
        firmId,
        totalSaleAmount: total,
        totalTax: tax,
        costPrice: 0,
        profitAmount: 0,
        ac1Amount,
        ac2Amount,
        ac3Amount,
        roundOffAmount,
        lineItemCosts: [],
      }),
  );
  return invoices;
}

/** A list for each column: a record for each line costs more than reading it. */
type SaleLines = Record<'saleIds' | 'itemIds' | 'quantities' | 'taxes', number[]>;

/** The lines of the sales, newest first. */
function getSaleLineItems(db: DataSource, period: Period): SaleLines {
  const lines: SaleLines = { saleIds: [], itemIds: [], quantities: [], taxes: [] };
  db.scan<[saleId: number, itemId: number, quantity: number, tax: number]>(
    `SELECT txn_id, item_id, ${orZero('quantity')} + ${orZero('lineitem_free_quantity')}, ${LINE_TAX}
     FROM kb_transactions AS t CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id
     WHERE ${saleClause(period)} ORDER BY txn_date DESC, txn_id DESC`,
    period,
    ([saleId, itemId, quantity, tax]) => {
      lines.saleIds.push(saleId);
      lines.itemIds.push(itemId);
      lines.quantities.push(quantity);
      lines.taxes.push(tax);
    },
  );
  return lines;
}

/** By item, in the order of its newest line. */
function getSaleQtyInPeriod({ itemIds, quantities }: SaleLines): Map<number, number> {
  const sold = new Map<number, number>();
  for (const [line, itemId] of itemIds.entries()) sold.set(itemId, (sold.get(itemId) ?? 0) + quantities[line]!);
  return sold;
}

/** Goods of one item that a party returned. */
interface ReturnedGoods {
  nameId: number;
  itemId: number;
  quantity: number;
}

export const loadReturnedGoods = (db: DataSource, period: Period): ReturnedGoods[] =>
  db.all<ReturnedGoods>(
    `SELECT ${orZero('txn_name_id')} AS nameId, item_id AS itemId,
       total(${orZero('quantity')} + ${orZero('lineitem_free_quantity')}) AS quantity
     FROM kb_transactions AS t JOIN kb_lineitems ON lineitem_txn_id = txn_id
     WHERE +txn_type = ${Type.TXN_TYPE_SALE_RETURN} ${txnClause(period)} GROUP BY 1, 2`,
    period,
  );

/**
 * Adds the tax of its lines to each sale, and hands it on with the cost of its goods, newest sale first. The sales of all
 * parties are costed even when one is asked for, since each takes goods away from the others. Answers the goods, those
 * that were only returned among them.
 */
export function getCostPriceForSaleTransactions<Row extends Sale>(
  db: DataSource,
  sales: readonly Row[],
  returned: readonly ReturnedGoods[],
  period: Period,
  take: (sale: Row, costs: CostLine[], goods: ReadonlyMap<number, SoldGoods>) => void,
): ReadonlyMap<number, SoldGoods> {
  const lines = getSaleLineItems(db, period);
  const sold = getSaleQtyInPeriod(lines);
  const returnedOfItem = new Map<number, number>();
  const returnedBy = new Map<number, Map<number, number>>();
  for (const { nameId, itemId, quantity } of returned) {
    if (!sold.has(itemId)) sold.set(itemId, 0);
    returnedOfItem.set(itemId, (returnedOfItem.get(itemId) ?? 0) + quantity);
    entryOf(returnedBy, nameId, () => new Map()).set(itemId, quantity);
  }
  const goods = loadSoldGoods(db, sold, returnedOfItem, period.toDate);
  const { saleIds, itemIds, quantities, taxes } = lines;

  // Lines and sales are walked side by side.
  let line = 0;
  for (const sale of sales.toReversed()) {
    const costs: CostLine[] = [];
    const cameBack = returnedBy.get(sale.nameId);
    for (; saleIds[line] === sale.id; line++) {
      const item = goods.get(itemIds[line]!);
      if (item) drawGoods(item, quantities[line]! - drawReturned(item, quantities[line]!, costs, cameBack), costs);
      sale.totalTax += taxes[line]!;
    }
    take(sale, costs, goods);
  }
  return goods;
}

/** Costs what of a line its party has brought back, and answers how much that is. */
function drawReturned(
  { itemId, itemName, returnedPrice }: SoldGoods,
  sold: number,
  costs: CostLine[],
  cameBack: Map<number, number> | undefined,
): number {
  const left = cameBack?.get(itemId);
  if (!left) return 0;
  const quantity = Math.min(sold, left);
  cameBack!.set(itemId, left - quantity);
  costs.push({ itemId, itemName, quantity, purchasePrice: returnedPrice });
  return quantity;
}

export const profitOf = (sale: Sale, cost: number): number => sale.totalSaleAmount - sale.totalTax - cost;

/** The period ends today unless it is told otherwise. */
export const billWiseRange = ({ fromDate, toDate }: Period): Period => ({ fromDate, toDate: toDate || todayYmd() });

const ofParty = <Row extends Sale>(sales: Row[], nameId: number): Row[] =>
  nameId > 0 ? sales.filter((sale) => sale.nameId === nameId) : sales;

/** The sales of the period. Returns play no part, but for what goods cost that came back. */
export function getBillWiseProfitAndLoss(db: DataSource, query: Query<'nameId'>): BillWiseProfitRow[] {
  const period = billWiseRange(query);
  const invoices = loadInvoices(db, period);
  getCostPriceForSaleTransactions(db, invoices, loadReturnedGoods(db, period), period, (invoice, costs, goods) => {
    invoice.costPrice = costOf(costs);
    invoice.profitAmount = withoutDust(profitOf(invoice, invoice.costPrice));
    invoice.lineItemCosts = costs.toSorted((one, other) => goods.get(one.itemId)!.rank - goods.get(other.itemId)!.rank);
  });
  return ofParty(invoices, query.nameId);
}

/** The names of the three additional charges, in capitals. */
export function additionalChargeLabels(db: DataSource): string[] {
  const names = new Map(
    db.values<[number, string | null]>('SELECT extra_charges_id, extra_charges_name FROM kb_extra_charges'),
  );
  return [1, 2, 3].map((id) => names.get(id)?.toUpperCase() ?? '');
}
