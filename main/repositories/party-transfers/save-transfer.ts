import { currentUserId } from '@main/access/signed-in-user';
import type { DataSource } from '@main/db/data-source';
import { insertRow, updateRow } from '@main/db/rows';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import { asSeen } from '@shared/format/as-seen';
import { nowDateTime, txnDateTime } from '@shared/format/stored-days';
import type { P2PTransferInput, P2PTransferRow } from '@shared/ipc/operations/party-transfers';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { AMOUNT_TOLERANCE, TransactionStatus, TxnPaymentStatusConstants } from '@shared/vocabulary/statuses';
import { TxnSubtypeConstant, TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { assertPaymentAccount } from '../cash-bank/payment-account';
import { fixNameBalanceForParty } from '../parties/balance-rule';
import { findPartyIdByName } from '../parties/party-names';
import { createTypedParty } from '../parties/party-records';
import { IS_PARTY } from '../parties/party-sql';
import { addPicture, deletePictureUnlessUsed } from '../pictures';
import { Refusal } from '../refusal';
import { resolveTxnFirmId } from '../settings/default-firm';
import { remainder } from '../transactions/links/open-amount';
import { ActivityLogHelper } from '../users/activity-log';
import { readTransfer, writeTransfer } from './stored-transfers';

const SAME_PARTY = 'The paying and receiving party must be different.';

/** Answers the id of the new transfer. */
export function createTransfer(db: DataSource, transfer: P2PTransferInput): number {
  validateInput(transfer);
  return writeTransfer(db, 'createTransfer', () => {
    const { from, to } = resolveParties(db, transfer);
    assertPaymentAccount(db, transfer.paymentTypeId);
    const { leg, own } = columnsOf(db, transfer, transfer.firmId);
    const insertLeg = (txnType: number, nameId: number) => {
      const txnId = insertRow(db, 'kb_transactions', {
        ...leg,
        txn_type: txnType,
        txn_name_id: nameId,
        txn_current_balance: transfer.amount,
        txn_payment_status: TxnPaymentStatusConstants.UNPAID,
        txn_time: 0,
        txn_status: TransactionStatus.TXN_OPEN,
        txn_image_id: addPicture(db, transfer.image),
        txn_sub_type: TxnSubtypeConstant.INVOICE,
        txn_due_date: leg.txn_date_modified,
        txn_date_created: leg.txn_date_modified,
        created_by: leg.updated_by,
      });
      ActivityLogHelper.txnSaved(db, txnId, txnType, false);
      return txnId;
    };
    const transferId = insertRow(db, 'party_to_party_transfer', {
      ...own,
      p_received_txn_id: insertLeg(Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED, from),
      p_paid_txn_id: insertLeg(Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID, to),
      p_txn_image_id: addPicture(db, transfer.image),
      p_txn_date_created: own.p_txn_date_modified,
    });
    for (const nameId of [from, to]) fixNameBalanceForParty(db, nameId);
    return transferId;
  });
}

/** The links of the legs stay, and so do the pictures unless `image` is sent. */
export function updateTransfer(db: DataSource, transfer: P2PTransferInput): undefined {
  const { p2pTxnId, image } = transfer;
  if (!p2pTxnId) throw new Refusal('VALIDATION', 'Transfer id is required to update a transfer.');
  validateInput(transfer);
  writeTransfer(db, 'updateTransfer', () => {
    const stored = readTransfer(db, p2pTxnId);
    const { from, to } = resolveParties(db, transfer);
    const firmId = transfer.firmId || stored.firmId;
    checkLinkedLegs(stored, { amount: transfer.amount, from, to, firmId });
    assertPaymentAccount(db, transfer.paymentTypeId, stored.receivedTxnId);
    const formerPictures = image === undefined ? [] : picturesOf(db, stored);
    const { leg, own } = columnsOf(db, transfer, firmId);
    const pictureIn = (column: string) => (image === undefined ? {} : { [column]: addPicture(db, image) });
    const updateLeg = (txnId: number, nameId: number, linked: number) => {
      const open = remainder(transfer.amount, linked);
      const row = {
        ...leg,
        txn_name_id: nameId,
        txn_current_balance: open,
        txn_payment_status: TxnPaymentStatusConstants.getPaymentStatusBasedOnAmount(open, transfer.amount),
        ...pictureIn('txn_image_id'),
      };
      updateRow(db, 'kb_transactions', row, { txn_id: txnId });
      ActivityLogHelper.txnSaved(db, txnId, Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID, true);
    };

    updateLeg(stored.receivedTxnId, from, stored.receivedLinked);
    updateLeg(stored.paidTxnId, to, stored.paidLinked);
    updateRow(db, 'party_to_party_transfer', { ...own, ...pictureIn('p_txn_image_id') }, { p_txn_id: p2pTxnId });
    for (const imageId of formerPictures) deletePictureUnlessUsed(db, imageId);
    for (const nameId of new Set([from, to, stored.fromNameId, stored.toNameId]))
      if (nameId) fixNameBalanceForParty(db, nameId);
  });
}

function validateInput(transfer: P2PTransferInput): void {
  const refuse = (message: string) => new Refusal('VALIDATION', message);
  const from = transfer.fromNameId || asSeen(transfer.fromNewPartyName);
  const to = transfer.toNameId || asSeen(transfer.toNewPartyName);
  if (!from) throw refuse('Please select the party paying the amount.');
  if (!to) throw refuse('Please select the party receiving the amount.');
  if (from === to) throw refuse(SAME_PARTY);
  if (!(transfer.amount > 0)) throw refuse('Amount must be greater than zero.');
  if (!transfer.date) throw refuse('Date is required.');
}

function resolveParties(db: DataSource, transfer: P2PTransferInput): { from: number; to: number } {
  const from = resolveParty(db, transfer.fromNameId, transfer.fromNewPartyName);
  const to = resolveParty(db, transfer.toNameId, transfer.toNewPartyName);
  if (from === to) throw new Refusal('VALIDATION', SAME_PARTY);
  return { from, to };
}

function resolveParty(db: DataSource, nameId?: number | null, typedName?: string | null): number {
  if (!nameId) return findPartyIdByName(db, typedName) ?? createTypedParty(db, typedName ?? '');
  if (!db.get(`SELECT 1 FROM kb_names WHERE name_id = ? AND ${IS_PARTY}`, nameId))
    throw new Refusal('NOT_FOUND', ErrorCode.ERROR_NAME_DOESNT_EXIST);
  return nameId;
}

function checkLinkedLegs(
  { receivedLinked, paidLinked, ...stored }: P2PTransferRow,
  wanted: { amount: number; from: number; to: number; firmId: number | null },
): void {
  const linked = Math.max(receivedLinked, paidLinked);
  if (linked === 0) return;
  if (wanted.amount < linked - AMOUNT_TOLERANCE)
    throw new Refusal('VALIDATION', ErrorCode.ERROR_TXN_LINKED_PAYMENTS_AMOUNT_NEGATIVE_PARTY_TO_PARTY_TRANSACTION);
  if ((receivedLinked > 0 && wanted.from !== stored.fromNameId) || (paidLinked > 0 && wanted.to !== stored.toNameId))
    throw new Refusal('VALIDATION', 'The party of a linked transfer cannot be changed.');
  if (wanted.firmId !== stored.firmId)
    throw new Refusal('VALIDATION', 'You can not change firm when transaction is linked');
}

/** What is written alike when a transfer is new and when it is changed: in each leg, and in the transfer's own row. */
function columnsOf(db: DataSource, transfer: P2PTransferInput, requestedFirmId: number | null | undefined) {
  const { amount } = transfer;
  const date = txnDateTime(transfer.date);
  const description = transfer.description ?? '';
  const firmId = resolveTxnFirmId(db, requestedFirmId) ?? null;
  const now = nowDateTime();
  const leg = {
    txn_cash_amount: amount,
    txn_balance_amount: 0,
    txn_discount_percent: 0,
    txn_tax_percent: 0,
    txn_discount_amount: 0,
    txn_tax_amount: 0,
    txn_date: date,
    txn_description: description,
    txn_firm_id: firmId,
    txn_payment_type_id: transfer.paymentTypeId || CASH_PAYMENT_TYPE_ID,
    txn_date_modified: now,
    updated_by: currentUserId() ?? null,
  };
  const own = {
    p_amount: amount,
    p_txn_description: description,
    p_txn_date: date,
    p_txn_firm_id: firmId,
    p_txn_date_modified: now,
  };
  return { leg, own };
}

/** The transfer and each leg have a copy of their own. */
function picturesOf(db: DataSource, { receivedTxnId, paidTxnId, imageId }: P2PTransferRow): number[] {
  const legs = db.all<{ imageId: number | null }>(
    'SELECT txn_image_id AS imageId FROM kb_transactions WHERE txn_id IN (?, ?)',
    receivedTxnId,
    paidTxnId,
  );
  return [...legs, { imageId }].flatMap((holder) => holder.imageId || []);
}
