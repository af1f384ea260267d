import { borvik } from '@renderer/bridge';
import { accepted, ipcErrorMessage, ipcFailure } from '@renderer/foundation/requests/failures';
import { invokeTxnDelete } from '@renderer/foundation/transactions/invoke-txn-delete';
import type { ConfirmedDelete } from '@renderer/foundation/transactions/use-confirmed-delete';
import type {
  BankLedgerRow,
  CashAdjustmentInput,
  CashInHandQuery,
  CashInHandRow,
} from '@shared/ipc/operations/cash-bank';
import type { Payload } from '@shared/ipc/schemas';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { BankEntry, type BankEntryDraft, draftOfRow } from '../bank-entries/bank-entry';
import { cashText } from '../cash-texts';
import {
  type AccountAdjustmentValues,
  type AdjustedAccount,
  type AdjustmentDraft,
  accountKind,
  kindsFor,
} from './adjustment-rules';

/** `ipcFailure` for the writes of cash adjustments, which answer 0 when they are done and 1 when they are not. */
export const legacyCode = (answer: unknown, failed: string): string | null =>
  answer === 0 ? null : (ipcFailure(answer, failed) ?? failed);

async function sendAdjustment(values: AccountAdjustmentValues, id: number | undefined): Promise<string | null> {
  const { account, date, description } = values;
  const amount = Number(values.amount);
  if (!(amount > 0)) return cashText('adjustmentDialog.noAmount');
  const failed = cashText(`adjustmentDialog.${accountKind(account)}.${id ? 'updateFailed' : 'saveFailed'}`);
  if (account !== 'cash') {
    const type = values.type as Payload<'BANK_ADJUSTMENT_SAVE'>['type'];
    const entry = { bankId: account, type, amount, date, description };
    const sent = id ? borvik.db.BANK_ADJUSTMENT_UPDATE({ id, ...entry }) : borvik.db.BANK_ADJUSTMENT_SAVE(entry);
    return ipcFailure(await sent, failed);
  }
  const type = values.type as CashAdjustmentInput['type'];
  if (id) {
    const changed = { adjId: id, adjType: type, adjAmount: amount, adjDate: date, adjDescription: description };
    return legacyCode(await borvik.db.CASH_ADJUSTMENT_UPDATE(changed), failed);
  }
  const answer = await borvik.db.CASH_ADJUSTMENT_SAVE({ type, amount, date, description });
  return (answer as { error?: { message?: string } }).error?.message || ipcFailure(answer, failed);
}

/** Saves a new adjustment, or the one with the id. Answers why it was not saved, and never raises. */
export const saveAdjustment = (values: AccountAdjustmentValues, id?: number): Promise<string | null> =>
  sendAdjustment(values, id).catch((error) => ipcErrorMessage(error, cashText('adjustmentDialog.failed')));

const deleteFailedText = (account: AdjustedAccount) =>
  cashText(`adjustmentDialog.${accountKind(account)}.deleteFailed`);

const adjustmentDeleteFailure = (account: AdjustedAccount, answer: unknown): string | null =>
  (account === 'cash' ? legacyCode : ipcFailure)(answer, deleteFailedText(account));

export function deleteAdjustmentRequest(
  account: AdjustedAccount,
  id: number,
): Pick<ConfirmedDelete, 'send' | 'failed' | 'failureOf'> {
  const channel = account === 'cash' ? 'CASH_ADJUSTMENT_DELETE' : 'BANK_ADJUSTMENT_DELETE';
  return {
    send: (passcode) => invokeTxnDelete(channel, id, passcode),
    failed: deleteFailedText(account),
    failureOf: (answer) => adjustmentDeleteFailure(account, answer),
  };
}

export interface AdjustmentHistoryRow extends AdjustmentDraft {
  typeLabel: string;
  /** Of a bank's row. */
  entry?: BankEntryDraft;
}

const CASH_ADJUSTMENT_HISTORY_QUERY: CashInHandQuery = { kinds: ['cashAdjustment'], pageSize: 0 };

function cashHistoryRow({ adjustmentId, type, amount, date, description }: CashInHandRow): AdjustmentHistoryRow {
  const other = type === Type.TXN_TYPE_CASH_OPENINGBALANCE ? 'openingCash' : 'otherKind';
  const typeLabel = kindsFor('cash').find(({ value }) => value === type)?.label ?? cashText(`adjustmentPage.${other}`);
  return { id: adjustmentId!, type, typeLabel, amount, date, description };
}

function bankHistoryRow(row: BankLedgerRow, bankId: number): AdjustmentHistoryRow {
  const { type, date, typeLabel, name, description } = row;
  // The name of a transfer already holds its description.
  const words =
    type === BankEntry.TRANSFER
      ? { typeLabel: `${typeLabel}: ${name}`, description: '' }
      : { typeLabel: typeLabel || cashText('adjustmentPage.otherKind'), description };
  return {
    id: row.adjustmentId!,
    type,
    amount: Math.abs(row.cashAmount),
    date,
    ...words,
    entry: draftOfRow(row, bankId),
  };
}

/** The account's adjustments and transfers, newest first. */
export async function adjustmentHistory(account: AdjustedAccount): Promise<AdjustmentHistoryRow[]> {
  if (account === 'cash') {
    return accepted(await borvik.db.CASH_IN_HAND_GET_TXNS(CASH_ADJUSTMENT_HISTORY_QUERY)).rows.map(cashHistoryRow);
  }
  const rows = accepted(await borvik.db.BANK_TRANSACTIONS_GET_LIST(account));
  return rows.filter(({ kind }) => kind === 'adjustment').map((row) => bankHistoryRow(row, account));
}
