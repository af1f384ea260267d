/*
 * Carries a bank entry from ledger row to dialog form to database request. A ledger row becomes a
 * draft, the draft seeds the form's values, and those are checked and then sent. The entry's type
 * steers each step: which banks count, which layout the dialog takes and which call stores a new
 * entry. Run the form check before building a request, because the request asserts that the banks
 * are there instead of testing them.
 */
import { borvik } from '@renderer/bridge';
import { isDay, todayYmd } from '@shared/format/days';
import type { BankEntryInput, BankLedgerRow } from '@shared/ipc/operations/cash-bank';
import { ErrorCode } from '@shared/vocabulary/status-messages';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { cashText } from '../cash-texts';
import { isAboveZero, numberText, type PictureChange, transferImageField } from '../kit/entry-values';

export const BankEntry = {
  DEPOSIT: Type.TXN_TYPE_BANK_ADJ_ADD,
  WITHDRAWAL: Type.TXN_TYPE_BANK_ADJ_REDUCE,
  INCREASE: Type.TXN_TYPE_BANK_ADJ_ADD_WITHOUT_CASH,
  REDUCE: Type.TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH,
  TRANSFER: Type.TXN_TYPE_BANK_TO_BANK,
} as const;
const { DEPOSIT, WITHDRAWAL, TRANSFER } = BankEntry;

export type BankEntryType = BankEntryInput['type'];

export const isBankEntryType = (type: number): type is BankEntryType => Object.values<number>(BankEntry).includes(type);

/** A stored entry, as the dialog edits it. */
export interface BankEntryDraft {
  id: number;
  type: BankEntryType;
  /** Of a transfer, its source. */
  bankId: number;
  toBankId?: number;
  amount: number;
  date: string;
  description: string;
  hasImage?: boolean;
}

/** A transfer into the account is edited as it is stored: from the other account. */
export function draftOfRow(row: BankLedgerRow, accountId: number): BankEntryDraft | undefined {
  // The default covers a row that names no source bank: the account whose ledger is open stands in
  // for it.
  const { kind, adjustmentId: id, type, fromBankId = accountId, toBankId, date, description, hasImage } = row;
  // A missing or zero id gives no draft, since `transferRequest` would take such an entry for a
  // new one.
  if (kind !== 'adjustment' || !id || !isBankEntryType(type)) return undefined;
  const banks = type === TRANSFER ? { bankId: fromBankId, toBankId } : { bankId: accountId };
  // The form accepts only amounts above zero, so a row of -500 is edited as 500 and the type alone
  // carries the direction.
  return { id, type, ...banks, amount: Math.abs(row.cashAmount), date, description, hasImage };
}

export function transferMode(type: BankEntryType) {
  if (type === TRANSFER) return 'bankToBank';
  if (type === DEPOSIT) return 'cashToBank';
  return type === WITHDRAWAL ? 'bankToCash' : 'adjust';
}

/** What the dialog is opened for: a new entry of a type on a bank, or a stored entry. */
export type TransferStart = Partial<BankEntryDraft>;

interface TransferValues {
  type: BankEntryType;
  bankId: number | undefined;
  toBankId: number | undefined;
  amount: string;
  date: string;
  description: string;
  image: PictureChange;
}

export const initialTransferState = (start: TransferStart): TransferValues => ({
  type: start.type ?? TRANSFER,
  bankId: start.bankId,
  toBankId: start.toBankId,
  amount: numberText(start.amount),
  date: start.date ?? todayYmd(),
  description: start.description ?? '',
  image: undefined,
});

export function transferFormError({ type, bankId, toBankId, amount, date }: TransferValues): string | null {
  // Missing banks are caught before the comparison below, where two undefined ids would count as
  // the same account.
  if (!bankId || (type === TRANSFER && !toBankId)) return ErrorCode.ERROR_BANK_ADJ_BANK_EMPTY;
  if (type === TRANSFER && bankId === toBankId) return cashText('transferDialog.sameAccount');
  if (!isAboveZero(amount)) return ErrorCode.ERROR_BANK_ADJ_AMOUNT_EMPTY;
  return isDay(date) ? null : cashText('entry.invalidDate');
}

/** Sends values that `transferFormError` has passed. */
export function transferRequest(values: TransferValues, id: number | undefined) {
  const { type, date } = values;
  // Outside a transfer, `toBankId` can still be undefined despite the assertion. An update then
  // sends null in its place, and a new entry leaves the field out.
  const [bankId, toBankId] = [values.bankId!, values.toBankId!];
  const movement = {
    amount: Number(values.amount),
    date,
    description: values.description.trim(),
    ...transferImageField(values.image),
  };
  if (id) {
    return borvik.db.BANK_ADJUSTMENT_UPDATE({
      id,
      bankId,
      toBankId: type === TRANSFER ? toBankId : null,
      type,
      ...movement,
    });
  }
  return type === TRANSFER
    ? borvik.db.BANK_TRANSFER_CREATE({ fromBankId: bankId, toBankId, ...movement })
    : borvik.db.BANK_ADJUSTMENT_SAVE({ bankId, type, ...movement });
}
