import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { plainAmount } from '@shared/format/plain-numbers';
import { nowDateTime, secondsSinceMidnight, txnDateTime } from '@shared/format/stored-days';
import { PAYMENT_LINKED_FLOOR, type SavedPayment } from '@shared/ipc/operations/payments';
import type { PaymentSavePayload } from '@shared/ipc/schemas/payments';
import { AMOUNT_TOLERANCE, TransactionStatus, TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { assertPaymentAccount } from '../cash-bank/payment-account';
import { refuseClosedCheque, syncChequeRecord } from '../cheques/cheque-records';
import { fixNameBalanceForParty } from '../parties/balance-rule';
import { withTxnParty } from '../parties/txn-party';
import { PrefixRepository } from '../prefixes/prefixes';
import { Refusal } from '../refusal';
import { resolveTxnFirmId } from '../settings/default-firm';
import { assertPartyMayChange } from '../transactions/links/add-links';
import { openAmount, readLinkSide, remainder, statusTotal } from '../transactions/links/open-amount';
import { ActivityLogHelper } from '../users/activity-log';

/** Saves a payment in or out, new or edited, with its party, its cheque and the balances that it moves. */
export function createPaymentTransaction(db: DataSource, payment: PaymentSavePayload, txnType: number): SavedPayment {
  if (!payment.nameId && !payment.newPartyName?.trim()) throw new Refusal('VALIDATION', 'Party is required');
  if (!(payment.amount > 0)) throw new Refusal('VALIDATION', 'Amount must be greater than 0');
  const date = txnDateTime(payment.date);
  const prefixId = PrefixRepository.resolveForSave(db, payment.txnPrefixId, txnType);

  return withTxnParty(db, payment, (nameId) => {
    assertPaymentAccount(db, payment.paymentTypeId, payment.txnId);
    const columns = columnsOf(payment, txnType, nameId, date, prefixId);
    const txnId = payment.txnId
      ? updatePayment(db, payment.txnId, payment, columns)
      : insertPayment(db, payment, columns);
    syncChequeRecord(db, txnId);
    fixNameBalanceForParty(db, nameId);
    ActivityLogHelper.txnSaved(db, txnId, txnType, Boolean(payment.txnId));
    return { txnId, nameId };
  });
}

/** What both a new payment and an edit write. */
const columnsOf = (
  payment: PaymentSavePayload,
  txnType: number,
  nameId: number,
  date: string,
  prefixId: number | null,
) => ({
  txn_type: txnType,
  txn_name_id: nameId,
  txn_date: date,
  txn_due_date: date,
  txn_cash_amount: payment.amount,
  txn_ref_number_char: payment.refNumber ?? '',
  txn_prefix_id: prefixId,
  txn_description: payment.description ?? '',
  txn_payment_type_id: payment.paymentTypeId || CASH_PAYMENT_TYPE_ID,
  txn_payment_reference: paymentReferenceOf(payment),
  txn_date_modified: nowDateTime(),
  updated_by: currentUserId() ?? null,
});
type Columns = ReturnType<typeof columnsOf>;

/** Cash has no reference. */
const paymentReferenceOf = ({ paymentTypeId, paymentReference }: PaymentSavePayload): string =>
  (paymentTypeId || CASH_PAYMENT_TYPE_ID) === CASH_PAYMENT_TYPE_ID ? '' : (paymentReference ?? '').trim().slice(0, 50);

const asDiscount = (value: unknown): number => Math.max(0, Number(value) || 0);

function insertPayment(db: DataSource, payment: PaymentSavePayload, columns: Columns): number {
  const discount = asDiscount(payment.discountAmount);
  return insertRow(db, 'kb_transactions', {
    ...columns,
    txn_time: secondsSinceMidnight(),
    txn_discount_amount: discount,
    txn_balance_amount: 0,
    txn_tax_amount: 0,
    txn_round_off_amount: 0,
    txn_current_balance: payment.amount + discount,
    txn_payment_status: TxnPaymentStatusConstants.UNPAID,
    txn_status: TransactionStatus.TXN_OPEN,
    txn_firm_id: resolveTxnFirmId(db, payment.firmId) ?? null,
    txn_date_created: columns.txn_date_modified,
    created_by: columns.updated_by,
  });
}

/** The links stay, so the payment cannot fall below them. Firm, discount, reference and prefix stay unless they are sent. */
function updatePayment(db: DataSource, txnId: number, payment: PaymentSavePayload, columns: Columns): number {
  const stored = readLinkSide(db, txnId);
  if (stored?.txn_type !== columns.txn_type) throw new Refusal('NOT_FOUND', `Transaction ${txnId} not found`);
  refuseClosedCheque(db, txnId, 'edit');

  const discount = asDiscount(payment.discountAmount ?? stored.txn_discount_amount);
  const total = payment.amount + discount;
  const linked = remainder(statusTotal(stored), openAmount(stored));
  if (total < linked - AMOUNT_TOLERANCE)
    throw new Refusal('VALIDATION', `${PAYMENT_LINKED_FLOOR}:${plainAmount(linked)}`);
  assertPartyMayChange(db, txnId, stored.txn_name_id, columns.txn_name_id);

  const open = remainder(total, linked);
  const { txn_payment_reference, txn_prefix_id, ...others } = columns;
  const row = {
    ...others,
    txn_discount_amount: discount,
    txn_current_balance: open,
    txn_payment_status: TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(open, total),
    ...(payment.firmId && { txn_firm_id: payment.firmId }),
    ...(payment.paymentReference !== undefined && { txn_payment_reference }),
    ...(payment.txnPrefixId !== undefined && { txn_prefix_id }),
  };
  updateRow(db, 'kb_transactions', row, { txn_id: txnId });
  if (stored.txn_name_id && stored.txn_name_id !== columns.txn_name_id) fixNameBalanceForParty(db, stored.txn_name_id);
  return txnId;
}
