import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { plainAmount } from '@shared/format/plain-numbers';
import { nowDateTime, secondsSinceMidnight, txnDateTime } from '@shared/format/stored-days';
import { PAYMENT_LINKED_FLOOR, type SavedPayment } from '@shared/ipc/operations/payments';
import type { PaymentSavePayload } from '@shared/ipc/schemas/payments';
import { AMOUNT_TOLERANCE, TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { assertPaymentAccount } from '../cash-bank/payment-account';
import { refuseClosedCheque, syncChequeRecord } from '../cheques/cheque-records';
import { fixNameBalanceForParty } from '../parties/balance-rule';
import { withTxnParty } from '../parties/txn-party';
import { PrefixRepository } from '../prefixes/prefixes';
import { Refusal } from '../refusal';
import { resolveTxnFirmId } from '../settings/default-firm';
import { assertPartyMayChange } from '../transactions/links/add-links';
import { openAmount, readLinkSide, remainder, statusTotal } from '../transactions/links/open-amount';

/** Saves a payment in or out, new or edited, with its party, its cheque and the balances that it moves. */
export function createPaymentTransaction(db: DataSource, payment: PaymentSavePayload, txnType: number): SavedPayment {
  if (!payment.nameId && !payment.newPartyName?.trim()) throw new Refusal('VALIDATION', 'Party is required');
  if (!(payment.amount > 0)) throw new Refusal('VALIDATION', 'Amount must be greater than 0');
  const date = txnDateTime(payment.date);
  const prefixId = PrefixRepository.resolveForSave(db, payment.txnPrefixId, txnType);

  return withTxnParty(db, payment, (nameId) => {
    assertPaymentAccount(db, payment.paymentTypeId, payment.txnId);
    const columns: Columns = {
      txnType,
      nameId,
      date,
      prefixId,
      amount: payment.amount,
      refNumber: payment.refNumber ?? '',
      description: payment.description ?? '',
      firmId: payment.firmId || null,
      accountId: payment.paymentTypeId || CASH_PAYMENT_TYPE_ID,
      reference: paymentReferenceOf(payment),
      now: nowDateTime(),
      userId: currentUserId(),
    };
    const txnId = payment.txnId
      ? updatePayment(db, payment.txnId, payment, columns)
      : insertPayment(db, payment, columns);
    syncChequeRecord(db, txnId);
    fixNameBalanceForParty(db, nameId);
    return { txnId, nameId };
  });
}

/** What a new payment and an edit write alike. */
interface Columns {
  txnType: number;
  nameId: number;
  date: string;
  prefixId: number | null;
  amount: number;
  refNumber: string;
  description: string;
  firmId: number | null;
  accountId: number;
  reference: string;
  now: string;
  userId: number | undefined;
}

/** Cash has no reference. */
const paymentReferenceOf = ({ paymentTypeId, paymentReference }: PaymentSavePayload): string =>
  (paymentTypeId || CASH_PAYMENT_TYPE_ID) === CASH_PAYMENT_TYPE_ID ? '' : (paymentReference ?? '').trim().slice(0, 50);

const asDiscount = (value: unknown): number => Math.max(0, Number(value) || 0);

function insertPayment(db: DataSource, payment: PaymentSavePayload, columns: Columns): number {
  const { lastInsertRowid } = db.run(
    `INSERT INTO kb_transactions (txn_type, txn_name_id, txn_date, txn_due_date, txn_time, txn_cash_amount,
       txn_discount_amount, txn_balance_amount, txn_tax_amount, txn_round_off_amount, txn_current_balance,
       txn_payment_status, txn_status, txn_payment_type_id, txn_payment_reference, txn_ref_number_char, txn_prefix_id,
       txn_description, txn_firm_id, txn_date_created, txn_date_modified, created_by, updated_by)
     VALUES (@txnType, @nameId, @date, @date, @time, @amount, @discount, 0, 0, 0, @amount + @discount, 1, 1, @accountId,
       @reference, @refNumber, @prefixId, @description, @firmId, @now, @now,
       @userId, @userId)`,
    {
      ...columns,
      firmId: resolveTxnFirmId(db, columns.firmId),
      time: secondsSinceMidnight(),
      discount: asDiscount(payment.discountAmount),
    },
  );
  return Number(lastInsertRowid);
}

/** The links stay, so the payment cannot fall below them. Firm, discount, reference and prefix stay unless they are sent. */
function updatePayment(db: DataSource, txnId: number, payment: PaymentSavePayload, columns: Columns): number {
  const stored = readLinkSide(db, txnId);
  if (stored?.txn_type !== columns.txnType) throw new Refusal('NOT_FOUND', `Transaction ${txnId} not found`);
  refuseClosedCheque(db, txnId, 'edit');

  const discount = asDiscount(payment.discountAmount ?? stored.txn_discount_amount);
  const total = payment.amount + discount;
  const linked = remainder(statusTotal(stored), openAmount(stored));
  if (total < linked - AMOUNT_TOLERANCE)
    throw new Refusal('VALIDATION', `${PAYMENT_LINKED_FLOOR}:${plainAmount(linked)}`);
  assertPartyMayChange(db, txnId, stored.txn_name_id, columns.nameId);

  const open = remainder(total, linked);
  db.run(
    `UPDATE kb_transactions SET txn_name_id = @nameId, txn_date = @date, txn_due_date = @date, txn_cash_amount = @amount,
       txn_discount_amount = @discount, txn_current_balance = @open, txn_payment_status = @status,
       txn_ref_number_char = @refNumber, txn_description = @description, txn_firm_id = ifnull(@firmId, txn_firm_id),
       txn_payment_type_id = @accountId, txn_payment_reference = iif(@referenceSent, @reference, txn_payment_reference),
       txn_prefix_id = iif(@prefixSent, @prefixId, txn_prefix_id), txn_date_modified = @now, updated_by = @userId
     WHERE txn_id = @txnId`,
    {
      ...columns,
      txnId,
      discount,
      open,
      status: TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(open, total),
      referenceSent: Number(payment.paymentReference !== undefined),
      prefixSent: Number(payment.txnPrefixId !== undefined),
    },
  );
  if (stored.txn_name_id && stored.txn_name_id !== columns.nameId) fixNameBalanceForParty(db, stored.txn_name_id);
  return txnId;
}
