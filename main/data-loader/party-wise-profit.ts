import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import type { PartyWiseProfitRow } from '@shared/reports/rows/profit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import {
  billWiseRange,
  costOf,
  getCostPriceForSaleTransactions,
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

/** Goods that a party returned, with what it bought of them in the period. */
interface ReturnedGoods {
  nameId: number;
  itemId: number;
  returned: number;
  bought: number;
  cost: number;
}

const loadReturnedGoods = (db: DataSource, period: Period): ReturnedGoods[] =>
  db.all<ReturnedGoods>(
    `SELECT ${orZero('txn_name_id')} AS nameId, item_id AS itemId,
       total(${orZero('quantity')} + ${orZero('lineitem_free_quantity')}) AS returned, 0 AS bought, 0 AS cost
     FROM kb_transactions AS t JOIN kb_lineitems ON lineitem_txn_id = txn_id
     WHERE +txn_type = ${Type.TXN_TYPE_SALE_RETURN} ${txnClause(period)} GROUP BY 1, 2`,
    period,
  );

/**
 * The profit on the sales of the period, less that on the returns. Goods come back at what they cost when the party
 * bought them; those of an earlier sale at what was sold last.
 */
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
  const returnedBy = new Map<number, Map<number, ReturnedGoods>>();
  for (const line of returned) entryOf(returnedBy, line.nameId, () => new Map()).set(line.itemId, line);
  const goods = getCostPriceForSaleTransactions(
    db,
    loadSales(db, period),
    period,
    (sale, costs) => {
      add(sale.nameId, sale.totalSaleAmount, profitOf(sale, costOf(costs)));
      const ofParty = returnedBy.get(sale.nameId);
      if (!ofParty) return;
      for (const { itemId, quantity, purchasePrice } of costs) {
        const line = ofParty.get(itemId);
        if (!line) continue;
        line.bought += quantity;
        line.cost += quantity * purchasePrice;
      }
    },
    returned.map(({ itemId }) => itemId),
  );
  for (const { nameId, total, tax } of loadRefunds(db, period)) add(nameId, -total, tax - total);
  for (const { nameId, itemId, returned: quantity, bought, cost } of returned) {
    const item = goods.get(itemId);
    const price = bought > 0 ? cost / bought : (item?.layers.at(-1)?.price ?? item?.shortfallPrice ?? 0);
    add(nameId, 0, quantity * price);
  }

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
