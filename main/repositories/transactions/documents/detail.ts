import type { DataSource } from '@main/db/data-source';
import { ExtraChargesRepository } from '@main/repositories/extra-charges/extra-charges';
import type { TxnDetail, TxnHeaderRow } from '@shared/ipc/operations/documents';
import type { DocumentItem, SaleDetail } from '@shared/ipc/operations/sales';
import { ORDER_LIKE_TYPES } from '@shared/items/stock-directions';
import { isPayment } from '@shared/vocabulary/transaction-types';
import { IS_PARTY } from '../../parties/party-sql';
import { mayViewTxn } from '../../users/txn-visibility';
import { txnExtrasOf } from '../extras/extra-fields';
import { adjustedAmount } from '../links/open-amount';
import { formLineItems, LoadTransactionFromId } from '../transaction-rows';
import { convertedToOf } from './conversions';
import { leftToReturn, RETURNABLE_TYPES } from './returned-goods';

/** To the signed-in user, a transaction that he may not see does not exist. */
export function readVisibleHeader(db: DataSource, txnId: number): TxnHeaderRow | null {
  const header = LoadTransactionFromId(db, txnId);
  return header && mayViewTxn(db, header) ? header : null;
}

export function readDocument(db: DataSource, txnId: number): TxnDetail {
  const header = readVisibleHeader(db, txnId);
  if (!header) return { header, lineItems: [], extras: null };
  const isReturnable = RETURNABLE_TYPES.includes(header.txn_type);
  return {
    header,
    lineItems: formLineItems(db, txnId),
    extras: txnExtrasOf(db, header),
    leftToReturn: isReturnable ? leftToReturn(db, txnId) : undefined,
  };
}

export function readSaleDocument(db: DataSource, txnId: number): SaleDetail {
  const detail = readDocument(db, txnId);
  const { header } = detail;
  if (!header) return { ...detail, convertedTo: null };
  return {
    ...detail,
    convertedTo: ORDER_LIKE_TYPES.includes(header.txn_type) ? convertedToOf(db, txnId) : null,
    partyName: partyNameOf(db, header),
    chargeNames: chargeNamesOf(db, header),
    adjustedAmount: isPayment(header.txn_type) ? 0 : adjustedAmount(db, txnId),
    items: itemsOf(db, txnId),
  };
}

const partyNameOf = (db: DataSource, header: TxnHeaderRow): string | undefined =>
  db.get<{ name: string }>(
    `SELECT full_name AS name FROM kb_names WHERE name_id = ? AND ${IS_PARTY}`,
    header.txn_name_id,
  )?.name;

function chargeNamesOf(db: DataSource, header: TxnHeaderRow): SaleDetail['chargeNames'] {
  const amounts = [header.txn_ac1_amount, header.txn_ac2_amount, header.txn_ac3_amount];
  if (!amounts.some(Boolean)) return undefined;
  const names = Object.entries(ExtraChargesRepository.getChargeNames(db));
  return Object.fromEntries(names.filter(([id]) => amounts[Number(id) - 1]));
}

const itemsOf = (db: DataSource, txnId: number): DocumentItem[] =>
  db.all<DocumentItem>(
    `SELECT item_id AS itemId, item_name AS itemName, item_code AS itemCode, item_hsn_sac_code AS hsnSacCode,
       item_type AS itemType
     FROM kb_items WHERE item_id IN (SELECT item_id FROM kb_lineitems WHERE lineitem_txn_id = ?)`,
    txnId,
  );
