import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { ymd } from '@shared/format/days';
import { shownUnitPrice } from '@shared/format/unit-price';
import type { ItemHistoryRow } from '@shared/ipc/operations/items';
import { AdjustmentType } from '@shared/items/item-types';
import { TXN_TYPE_URP_RESOURCE } from '@shared/permissions/txn-resources';
import { txnTypeLabel } from '@shared/reports/txn-type-label';
import { ColorConstants } from '@shared/txn-colors';
import { TransactionStatus, TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { visibleCreator } from '../users/own-records';
import { isActionAllowed } from '../users/permission-check';
import { mayViewType } from '../users/txn-visibility';
import { IS_OPENING_OF_SERVICE } from './item-columns';
import { canSeeItemPurchasePrice } from './item-rights';
import { LINE_AMOUNT } from './line-amounts';

const PAYMENT_STATUS_TYPES = new Set<number>([
  Type.TXN_TYPE_SALE,
  Type.TXN_TYPE_SALE_ORDER,
  Type.TXN_TYPE_SALE_RETURN,
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_PURCHASE_ORDER,
  Type.TXN_TYPE_PURCHASE_RETURN,
  Type.TXN_TYPE_CASHIN,
  Type.TXN_TYPE_CASHOUT,
  Type.TXN_TYPE_ROPENBALANCE,
  Type.TXN_TYPE_POPENBALANCE,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
]);

/** Everything that tells what the item cost. */
const PURCHASE_SIDE = [
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_PURCHASE_ORDER,
  Type.TXN_TYPE_PURCHASE_RETURN,
  Type.TXN_TYPE_CASHOUT,
  ...Object.values(AdjustmentType),
];

const colors: Readonly<Record<number, string | undefined>> = ColorConstants;

/** What the signed-in user's role leaves of the history, of a service as of a product. */
const itemTransactionScope = (db: DataSource) => ({
  creator: visibleCreator(db, 'SALE'),
  showsCosts: Number(canSeeItemPurchasePrice(db)),
  hiddenTypes: JSON.stringify([
    ...(isActionAllowed(db, 'PURCHASE', 'view') ? [] : PURCHASE_SIDE),
    ...[...TXN_TYPE_URP_RESOURCE.keys()].filter((type) => !mayViewType(db, type)),
  ]),
});

/** Quantities and the price are still in the base unit. */
interface Movement extends Omit<ItemHistoryRow, 'id' | 'type' | 'invoiceNo' | 'qty' | 'paymentStatus' | 'color'> {
  conversionRate: number | null;
}

const MOVEMENTS = `
  SELECT txn_date AS date, txn_id AS txnId, lineitem_id AS lineItemId, NULL AS adjId, txn_type AS typeNum,
    ifnull(full_name, '') AS name, nullif(txn_name_id, 0) AS partyId, ifnull(txn_ref_number_char, '') AS txnRefNumber,
    iif(txn_ref_number_char <> '', ifnull(prefix_value, ''), '') AS txnPrefix, txn_time AS txnTime,
    ${orZero('quantity')} AS lineQty, ${orZero('lineitem_free_quantity')} AS freeQty,
    ifnull(unit_short_name, '') AS unitShortName, conversion_rate AS conversionRate, priceperunit AS pricePerUnit,
    ${LINE_AMOUNT} AS amount, txn_payment_status AS paymentStatusId, txn_status AS txnStatus
  FROM kb_lineitems CROSS JOIN kb_transactions ON txn_id = lineitem_txn_id
    LEFT JOIN kb_names ON name_id = txn_name_id
    LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
    LEFT JOIN kb_item_units ON unit_id = lineitem_unit_id
    LEFT JOIN kb_item_units_mapping ON unit_mapping_id = lineitem_unit_mapping_id
  WHERE item_id = @itemId AND txn_status IS NOT ${TransactionStatus.TXN_ORDER_COMPLETE}
    AND (@creator IS NULL OR kb_transactions.created_by = @creator)
    AND txn_type NOT IN (SELECT value FROM json_each(@hiddenTypes))
  UNION ALL
  SELECT item_adj_date, NULL, NULL, item_adj_id, item_adj_type, ifnull(item_adj_description, ''), NULL, '', '', NULL,
    ${orZero('item_adj_quantity')}, 0, ifnull(unit_short_name, ''), conversion_rate,
    iif(@showsCosts AND item_adj_atprice >= 0, item_adj_atprice, NULL),
    iif(@showsCosts AND item_adj_atprice > 0, ${orZero('item_adj_quantity * item_adj_atprice')}, 0), NULL, NULL
  FROM kb_item_adjustments
    LEFT JOIN kb_item_units ON unit_id = item_adj_unit_id
    LEFT JOIN kb_item_units_mapping ON unit_mapping_id = item_adj_unit_mapping_id
  WHERE item_adj_item_id = @itemId AND item_adj_type NOT IN (SELECT value FROM json_each(@hiddenTypes))
    AND NOT ${IS_OPENING_OF_SERVICE}
  ORDER BY date DESC, txnId DESC NULLS LAST, lineItemId DESC, adjId DESC
  LIMIT @count OFFSET @start`;

function toHistoryRow(row: Movement): ItemHistoryRow {
  const { typeNum, conversionRate, pricePerUnit, paymentStatusId } = row;
  const rate = conversionRate && conversionRate > 0 ? conversionRate : 1;
  return {
    id: row.adjId === null ? `li-${row.lineItemId}` : `adj-${row.adjId}`,
    txnId: row.txnId,
    lineItemId: row.lineItemId,
    adjId: row.adjId,
    typeNum,
    type: txnTypeLabel(typeNum),
    name: row.name,
    partyId: row.partyId,
    invoiceNo: row.txnPrefix + row.txnRefNumber,
    txnRefNumber: row.txnRefNumber,
    txnPrefix: row.txnPrefix,
    date: ymd(String(row.date ?? '')),
    txnTime: row.txnTime,
    qty: row.lineQty * rate,
    freeQty: row.freeQty * rate,
    lineQty: row.lineQty,
    unitShortName: row.unitShortName,
    ...(pricePerUnit === null ? { pricePerUnit } : shownUnitPrice(pricePerUnit, rate)),
    amount: row.amount,
    paymentStatusId,
    paymentStatus: PAYMENT_STATUS_TYPES.has(typeNum)
      ? TxnPaymentStatusConstants.getPaymentStatusForUI(typeNum, paymentStatusId)
      : '',
    txnStatus: row.txnStatus,
    color: colors[typeNum] ?? '',
  };
}

/** The item's lines and adjustments, newest first; a count of -1 is all of them. A converted order is left out. */
export const listItemTransactions = (db: DataSource, itemId: number, start = 0, count = -1): ItemHistoryRow[] =>
  db.all<Movement>(MOVEMENTS, { itemId, start, count, ...itemTransactionScope(db) }).map(toHistoryRow);
