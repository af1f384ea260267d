import type { DataSource } from '@main/db/data-source';
import { updateRow } from '@main/db/rows';
import { cents } from '@shared/format/rounded-amounts';
import type { ExpenseSavePayload } from '@shared/ipc/schemas/expense-save';
import { ItemType } from '@shared/items/item-types';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { refuseClosedCheque } from '../cheques/cheque-records';
import { fixNameBalanceForParty } from '../parties/balance-rule';
import { Refusal } from '../refusal';
import { resolveTxnFirmId } from '../settings/default-firm';
import { moveToFirm } from '../transactions/documents/moved-to-firm';
import { assertPartyMayChange } from '../transactions/links/add-links';
import { remainder } from '../transactions/links/open-amount';
import { readPricedDocument } from '../transactions/taught-prices';
import { writeBackPrices } from '../transactions/write-back';
import { type Footer, footerOf, headerColumns, partyOf, sentOr } from './entry-header';
import { checkLinesTotal, pricedLine, replaceLines, resolveLineItems } from './entry-lines';
import { type EntryKind, entryCreator } from './kinds';

/** By how much a balance may fall short of what is linked to it. */
const LINKED_TOLERANCE = 0.001;

interface StoredEntry extends Footer {
  nameId: number | null;
  amount: number | null;
  balance: number | null;
  open: number | null;
  reference: string | null;
  refNumber: string | null;
  firmId: number | null;
  date: string | null;
  dueDate: string | null;
  time: number | null;
  taxInclusive: number | null;
  hasLines: number;
}

/** Changes a stored entry, and its lines when they are sent, within the caller's transaction. */
export function updateHeader(db: DataSource, kind: EntryKind, txnId: number, entry: ExpenseSavePayload): void {
  const stored = readStoredEntry(db, kind, txnId);
  refuseClosedCheque(db, txnId, 'edit');

  const partyId = partyOf(kind, entry);
  const balance = partyId ? sentOr(entry.balanceAmount, 0, stored.balance ?? 0) : 0;
  const total = entry.amount + balance;
  const footer = footerOf(db, entry, stored);
  checkTotalWithoutLines(kind, entry, total, stored);
  const lines =
    entry.lines && resolveLineItems(db, kind, entry.lines, stored.taxInclusive || ItemType.ITEM_TXN_TAX_EXCLUSIVE);
  if (lines) checkLinesTotal(kind, lines, total, footer);

  const linked = remainder(stored.balance ?? 0, stored.open ?? 0);
  if (balance - linked < -LINKED_TOLERANCE)
    throw new Refusal('VALIDATION', ErrorCode.ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_CASHIN);
  const formerPartyId = kind.isExpense ? stored.nameId : null;
  assertPartyMayChange(db, txnId, formerPartyId, partyId);
  const open = remainder(balance, linked);

  const columns = headerColumns(kind, entry, footer, stored);
  const row = {
    ...columns,
    // The form asks for one date alone.
    txn_due_date: !stored.dueDate || stored.dueDate === stored.date ? columns.txn_date : stored.dueDate,
    txn_time: entry.txnTime ?? stored.time,
    txn_balance_amount: keepingGap(balance, stored.balance),
    txn_current_balance: keepingGap(open, stored.open),
    txn_payment_status: TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(open, total),
  };
  moveToFirm(db, txnId, resolveTxnFirmId(db, entry.firmId || stored.firmId) ?? null);
  const former = readPricedDocument(db, txnId);
  updateRow(db, 'kb_transactions', row, { txn_id: txnId });
  if (lines) {
    replaceLines(db, txnId, lines);
    writeBackPrices(db, txnId, lines.map(pricedLine), former);
  }
  if (formerPartyId && formerPartyId !== partyId) fixNameBalanceForParty(db, formerPartyId);
}

/** Older builds store no amount where there is none, and tell that from 0. */
const keepingGap = (amount: number, stored: number | null): number | null =>
  amount === 0 && stored === null ? null : amount;

function readStoredEntry(db: DataSource, kind: EntryKind, txnId: number): StoredEntry {
  const stored = db.get<StoredEntry>(
    `SELECT txn_name_id AS nameId, txn_cash_amount AS amount, txn_balance_amount AS balance, txn_current_balance AS open,
       txn_payment_reference AS reference, txn_ref_number_char AS refNumber, txn_firm_id AS firmId,
       txn_date AS date, txn_due_date AS dueDate, txn_time AS time, txn_tax_inclusive AS taxInclusive, txn_round_off_amount AS roundOff,
       txn_discount_amount AS discountAmount, txn_discount_percent AS discountPercent, txn_tax_amount AS taxAmount,
       txn_tax_id AS taxId, txn_tax_percent AS taxPercent,
       EXISTS (SELECT 1 FROM kb_lineitems WHERE lineitem_txn_id = txn_id) AS hasLines
     FROM kb_transactions WHERE txn_id = @txnId AND txn_type = @txnType AND (@creator IS NULL OR created_by = @creator)`,
    { txnId, txnType: kind.txnType, creator: entryCreator(kind) },
  );
  if (!stored) throw new Refusal('NOT_FOUND', `This ${kind.label} no longer exists.`);
  return stored;
}

/** A total neither drops to nothing by accident when the last line goes, nor parts from lines that stay. */
function checkTotalWithoutLines(kind: EntryKind, entry: ExpenseSavePayload, total: number, stored: StoredEntry): void {
  if (cents(total) === cents((stored.amount ?? 0) + (stored.balance ?? 0))) return;
  if (entry.lines?.length === 0 && cents(total) === 0 && entry.amountTyped !== true)
    throw new Refusal('VALIDATION', `This ${kind.label} has no item lines; enter its total to save it.`);
  if (!entry.lines && stored.hasLines) {
    throw new Refusal(
      'VALIDATION',
      `This ${kind.label} was entered with items; its amount is their total. Change the item lines to change it.`,
    );
  }
}
