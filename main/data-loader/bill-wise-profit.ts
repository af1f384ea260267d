import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import type { BillWiseProfitRow, CostLine, PartyWiseProfitRow } from '@shared/reports/rows/profit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { txnClause } from './rules/clauses';
import { dayColumn, JOIN_PARTY, JOIN_PREFIX, LINE_TAX, orEmpty, TXN_TOTAL } from './rules/columns';
import { todayYmd } from './rules/days';
import { entryOf, sumOf } from './rules/figures';
import { sortByName } from './rules/order';
import type { Period, Query } from './rules/query';
import { drawGoods, loadSoldGoods } from './sale-costing';

const saleClause = (period: Period): string => `+txn_type = ${Type.TXN_TYPE_SALE} ${txnClause(period)}`;

/** Oldest first, still without their lines' tax and cost. */
const loadInvoices = (db: DataSource, period: Period): BillWiseProfitRow[] =>
  db.all<BillWiseProfitRow>(
    `SELECT txn_id AS id, txn_id AS txnId, ${orZero('txn_name_id')} AS nameId, ${orEmpty('full_name')} AS partyName,
       ${dayColumn('txn_date')} AS date, ${orEmpty('prefix_value')} || ${orEmpty('txn_ref_number_char')} AS fullRefNumber,
       ${orZero('txn_firm_id')} AS firmId, ${TXN_TOTAL} AS totalSaleAmount, ${orZero('txn_tax_amount')} AS totalTax,
       0 AS costPrice, 0 AS profitAmount, ${orZero('txn_ac1_amount')} AS ac1Amount,
       ${orZero('txn_ac2_amount')} AS ac2Amount, ${orZero('txn_ac3_amount')} AS ac3Amount,
       ${orZero('txn_round_off_amount')} AS roundOffAmount, NULL AS lineItemCosts
     FROM kb_transactions AS t ${JOIN_PREFIX} ${JOIN_PARTY}
     WHERE ${saleClause(period)} ORDER BY txn_date, txn_id`,
    period,
  );

/** Gives each invoice the tax and the cost of its lines, and with them its profit. */
function addLines(db: DataSource, invoices: readonly BillWiseProfitRow[], period: Period): void {
  const lines = db.values<[txnId: number, itemId: number, quantity: number, tax: number]>(
    `SELECT txn_id, item_id, ${orZero('quantity')} + ${orZero('lineitem_free_quantity')}, ${LINE_TAX}
     FROM kb_transactions AS t CROSS JOIN kb_lineitems ON lineitem_txn_id = txn_id
     WHERE ${saleClause(period)} ORDER BY txn_date DESC, txn_id DESC`,
    period,
  );
  const sold = new Map<number, number>();
  for (const [, itemId, quantity] of lines) sold.set(itemId, (sold.get(itemId) ?? 0) + quantity);
  const goods = loadSoldGoods(db, sold, period.toDate);
  const rankOf = ({ itemId }: CostLine) => goods.get(itemId)!.rank;

  // Lines and invoices are walked side by side, newest first.
  let next = 0;
  for (const invoice of invoices.toReversed()) {
    const costs: CostLine[] = [];
    while (lines[next]?.[0] === invoice.id) {
      const [, itemId, quantity, tax] = lines[next++]!;
      const item = goods.get(itemId);
      if (item) drawGoods(item, quantity, costs);
      invoice.totalTax += tax;
    }
    invoice.lineItemCosts = costs.toSorted((one, other) => rankOf(one) - rankOf(other));
    invoice.costPrice = sumOf(costs, (cost) => cost.quantity * cost.purchasePrice);
    invoice.profitAmount = invoice.totalSaleAmount - invoice.totalTax - invoice.costPrice;
  }
}

/**
 * The sales of the period, which ends today unless it is told otherwise; returns play no part. The sales of all parties
 * are costed even when one is asked for, since each takes goods away from the others.
 */
export function getBillWiseProfitAndLoss(
  db: DataSource,
  { fromDate, toDate, nameId }: Query<'nameId'>,
): BillWiseProfitRow[] {
  const period = { fromDate, toDate: toDate || todayYmd() };
  const invoices = loadInvoices(db, period);
  addLines(db, invoices, period);
  return nameId > 0 ? invoices.filter((invoice) => invoice.nameId === nameId) : invoices;
}

export function getPartyWiseProfitAndLoss(db: DataSource, query: Query<'nameId'>): PartyWiseProfitRow[] {
  const { roundAmount } = reportRounding(db);
  const phones = new Map(db.values<[number, string]>(`SELECT name_id, ${orEmpty('phone_number')} FROM kb_names`));
  const byParty = new Map<number, BillWiseProfitRow[]>();
  for (const invoice of getBillWiseProfitAndLoss(db, query)) entryOf(byParty, invoice.nameId, () => []).push(invoice);
  const rows = [...byParty].map(([nameId, invoices]) => ({
    id: nameId,
    nameId,
    partyName: invoices[0]!.partyName,
    partyPhone: phones.get(nameId) ?? '',
    totalSaleAmount: roundAmount(sumOf(invoices, (invoice) => invoice.totalSaleAmount)),
    profitAmount: roundAmount(sumOf(invoices, (invoice) => invoice.profitAmount)),
  }));
  return sortByName(rows, (row) => row.partyName);
}

/** The names of the three additional charges, in capitals. */
export function additionalChargeLabels(db: DataSource): string[] {
  const names = new Map(
    db.values<[number, string | null]>('SELECT extra_charges_id, extra_charges_name FROM kb_extra_charges'),
  );
  return [1, 2, 3].map((id) => names.get(id)?.toUpperCase() ?? '');
}
