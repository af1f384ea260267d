import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import type { PartyWiseProfitRow } from '@shared/reports/rows/profit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import {
  billWiseRange,
  getCostPriceForSaleTransactions,
  loadReturnedGoods,
  profitOf,
  SALE_COLUMNS,
  type Sale,
  type SaleValues,
  saleClause,
} from './bill-wise-profit';
import { txnClause } from './rules/clauses';
import { LINE_TAX, orEmpty, TXN_TOTAL } from './rules/columns';
import { entryOf } from './rules/figures';
import { nameLookup } from './rules/names';
import { sortByName } from './rules/order';
import type { Period, Query } from './rules/query';
import { costOf } from './sale-costing';

/** The sales of the period with no more than their profit needs. */
function loadSales(db: DataSource, period: Period): Sale[] {
  const sales: Sale[] = [];
  db.scan<SaleValues>(
    `SELECT ${SALE_COLUMNS} FROM kb_transactions AS t WHERE ${saleClause(period)} ORDER BY txn_date, txn_id`,
    period,
    ([id, nameId, totalSaleAmount, totalTax]) => sales.push({ id, nameId, totalSaleAmount, totalTax, profitAmount: 0 }),
  );
  return sales;
}

interface Refund {
  nameId: number;
  total: number;
  tax: number;
}

/** What each party got back for its returns. */
const loadRefunds = (db: DataSource, period: Period): Refund[] =>
  db.all<Refund>(
    `SELECT ${orZero('txn_name_id')} AS nameId, total(${TXN_TOTAL}) AS total, total(${orZero('txn_tax_amount')}
       + (SELECT total(${LINE_TAX}) FROM kb_lineitems WHERE lineitem_txn_id = txn_id)) AS tax
     FROM kb_transactions AS t WHERE +txn_type = ${Type.TXN_TYPE_SALE_RETURN} ${txnClause(period)} GROUP BY 1`,
    period,
  );

/** The profit on the sales of the period, less that on the returns: goods come back at what they cost. */
export function getPartyWiseProfitAndLoss(db: DataSource, query: Query<'nameId'>): PartyWiseProfitRow[] {
  const { roundAmount } = reportRounding(db);
  const period = billWiseRange(query);
  const parties = new Map<number, Pick<PartyWiseProfitRow, 'totalSaleAmount' | 'profitAmount'>>();
  const add = (nameId: number, amount: number, profit: number) => {
    const party = entryOf(parties, nameId, () => ({ totalSaleAmount: 0, profitAmount: 0 }));
    party.totalSaleAmount += amount;
    party.profitAmount += profit;
  };

  const returned = loadReturnedGoods(db, period);
  const goods = getCostPriceForSaleTransactions(db, loadSales(db, period), returned, period, (sale, costs) =>
    add(sale.nameId, sale.totalSaleAmount, profitOf(sale, costOf(costs))),
  );
  for (const { nameId, total, tax } of loadRefunds(db, period)) add(nameId, -total, tax - total);
  for (const { nameId, itemId, quantity } of returned)
    add(nameId, 0, quantity * (goods.get(itemId)?.returnedPrice ?? 0));

  const nameOf = nameLookup(db);
  const phones = new Map(db.values<[number, string]>(`SELECT name_id, ${orEmpty('phone_number')} FROM kb_names`));
  const rows = [...parties]
    .filter(([nameId]) => !(query.nameId > 0) || nameId === query.nameId)
    .map(([nameId, { totalSaleAmount, profitAmount }]) => ({
      id: nameId,
      nameId,
      partyName: nameOf(nameId),
      partyPhone: phones.get(nameId) ?? '',
      totalSaleAmount: roundAmount(totalSaleAmount),
      profitAmount: roundAmount(profitAmount),
    }));
  return sortByName(rows, (row) => row.partyName);
}
