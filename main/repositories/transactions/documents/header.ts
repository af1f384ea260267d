import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { type DateValue, nowDateTime, secondsSinceMidnight, txnDateTime } from '@shared/format/stored-days';
import type { TxnRow } from '@shared/ipc/operations/documents';
import type { TxnSavePayload } from '@shared/ipc/schemas/document-save';
import { ItemType } from '@shared/items/item-types';
import { ORDER_LIKE_TYPES } from '@shared/items/stock-directions';
import { TransactionStatus, TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { TxnSubtypeConstant, TxnTypeConstant } from '@shared/vocabulary/transaction-types';
import { PrefixRepository } from '../../prefixes/prefixes';
import { resolveTxnFirmId } from '../../settings/default-firm';
import { transportText } from '../extras/extra-fields';
import { releaseSurplus } from '../links/fit-links';
import { linkedAmount, openAfterLinks } from '../links/open-amount';

export type StoredHeader = Pick<TxnRow, 'txn_id' | 'txn_type' | 'txn_name_id' | 'txn_firm_id'>;

/** A column that is undefined is not written. */
type Columns = Partial<TxnRow>;

const LAST_SECOND = 86_399;

/** Answers the id of the new document. */
export function insertTxnHeader(db: DataSource, txnType: number, document: TxnSavePayload, partyId: number): number {
  const now = new Date();
  return insertRow(db, 'kb_transactions', {
    txn_type: txnType,
    txn_status: ORDER_LIKE_TYPES.includes(txnType) ? TransactionStatus.TXN_ORDER_OPEN : TransactionStatus.TXN_OPEN,
    txn_date_created: nowDateTime(now),
    created_by: currentUserId() ?? null,
    txn_firm_id: resolveTxnFirmId(db, document.firmId) ?? null,
    txn_time: secondsSinceMidnight(now),
    txn_discount_percent: 0,
    txn_payment_term_id: defaultPaymentTermId(db),
    ...headerColumns(document, partyId, document.balanceAmount, now),
    ...headerExtras(db, txnType, document),
  });
}

/** The type and the status of the document stay, and its links give back what it no longer needs. Answers its id. */
export function updateTxnHeader(
  db: DataSource,
  stored: StoredHeader,
  document: TxnSavePayload,
  partyId: number,
): number {
  const { balanceAmount } = document;
  releaseSurplus(db, stored.txn_id, balanceAmount);
  const open = openAfterLinks(balanceAmount, linkedAmount(db, stored.txn_id));
  writeColumns(db, stored.txn_id, {
    ...headerColumns(document, partyId, open, new Date()),
    ...headerExtras(db, stored.txn_type, document),
  });
  return stored.txn_id;
}

export function writeColumns(db: DataSource, txnId: number, columns: Columns): void {
  updateRow(db, 'kb_transactions', columns, { txn_id: txnId });
}

/** What every save writes, whether it was sent or not. */
function headerColumns(document: TxnSavePayload, partyId: number, open: number, now: Date): Columns {
  const { cashAmount, balanceAmount } = document;
  const date = storedDate(document.date) ?? txnDateTime(nowDateTime(now));
  return {
    txn_name_id: partyId,
    txn_date: date,
    txn_due_date: storedDate(document.dueDate) ?? date,
    txn_ref_number_char: document.refNumber ?? '',
    txn_description: document.description ?? '',
    txn_payment_type_id: document.paymentTypeId || CASH_PAYMENT_TYPE_ID,
    txn_cash_amount: cashAmount,
    txn_balance_amount: balanceAmount,
    txn_current_balance: open,
    txn_payment_status: TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(open, cashAmount + balanceAmount),
    txn_discount_amount: document.discountAmount,
    txn_tax_amount: document.taxAmount,
    txn_round_off_amount: document.roundOffAmount ?? 0,
    txn_tax_inclusive: taxInclusiveOf(document),
    txn_reverse_charge: Number(Number(document.reverseCharge) === 1),
    txn_ac1_amount: charge(document.ac1Amount),
    txn_ac2_amount: charge(document.ac2Amount),
    txn_ac3_amount: charge(document.ac3Amount),
    txn_date_modified: nowDateTime(now),
    updated_by: currentUserId() ?? null,
  };
}

/** What is written only when it was sent; null clears. */
function headerExtras(db: DataSource, txnType: number, document: TxnSavePayload): Columns {
  const { txnTime } = document;
  const taxInvoice = txnType === TxnTypeConstant.TXN_TYPE_SALE ? document.taxInvoice : undefined;
  return onlySent({
    txn_sub_type: ifSent(taxInvoice, (is) => TxnSubtypeConstant[is ? 'TAX_INVOICE' : 'INVOICE']),
    txn_prefix_id: ifSent(document.txnPrefixId, (id) => PrefixRepository.resolveForSave(db, id, txnType)),
    txn_discount_percent: document.discountPercent ?? undefined,
    txn_display_name: sentText(document.displayName, 256),
    txn_billing_address: sentText(document.billingAddress, 10_000),
    txn_shipping_address: sentText(document.shippingAddress, 10_000),
    txn_payment_reference: sentText(document.paymentReference, 50),
    txn_po_ref_number: sentText(document.poNumber, 50),
    txn_po_date: ifSent(document.poDate, storedDate),
    txn_payment_term_id: ifSent(document.paymentTermId, (id) => id || null),
    txn_place_of_supply: sentText(document.placeOfSupply, 256),
    txn_eway_bill_number: sentText(document.ewayBillNumber, 50),
    txn_custom_field: ifSent(document.transportDetails, (values) => transportText(values ?? [])),
    txn_time: typeof txnTime === 'number' ? Math.min(Math.max(Math.floor(txnTime), 0), LAST_SECOND) : undefined,
  });
}

const onlySent = (columns: Columns): Columns =>
  Object.fromEntries(Object.entries(columns).filter(([, value]) => value !== undefined));

export const ifSent = <Sent, Stored>(value: Sent | undefined, store: (value: Sent) => Stored): Stored | undefined =>
  value === undefined ? undefined : store(value);

export const sentText = (text: string | null | undefined, most: number): string | undefined =>
  ifSent(text, (sent) => (sent ?? '').slice(0, most));

/** The day as it is stored; null for none, and for what names no day. */
export function storedDate(value: DateValue | null | undefined): string | null {
  try {
    return value ? txnDateTime(value) : null;
  } catch {
    return null;
  }
}

export const taxInclusiveOf = ({ taxInclusive }: TxnSavePayload): number =>
  Number(taxInclusive) === ItemType.ITEM_TXN_TAX_INCLUSIVE
    ? ItemType.ITEM_TXN_TAX_INCLUSIVE
    : ItemType.ITEM_TXN_TAX_EXCLUSIVE;

function charge(sent: unknown): number {
  const amount = Number(sent);
  return Number.isFinite(amount) && amount > 0 ? amount : 0;
}

const defaultPaymentTermId = (db: DataSource): number | null =>
  db.get<{ id: number | null }>('SELECT min(payment_term_id) AS id FROM kb_payment_terms WHERE is_default = 1')!.id;
