import type { PrintedBank } from '../../printing/bank-details';
import type { HandlerFailure } from '../answers';
import type { Payload, SentArguments } from '../schemas';

export type BankAccountInput = Payload<'BANK_ACCOUNT_SAVE'>;
export type BankEntryInput = Omit<Payload<'BANK_ADJUSTMENT_UPDATE'>, 'id'>;
export type CashAdjustmentInput = Payload<'CASH_ADJUSTMENT_SAVE'>;
export type CashInHandQuery = NonNullable<Payload<'CASH_IN_HAND_GET_TXNS'>>;
export type CashRowKind = NonNullable<CashInHandQuery['kinds']>[number];

export interface BankAccountRecord extends PrintedBank {
  openingBalance: number;
  openingDate: string | null;
  /** The firms that print it on their invoices. */
  printFirmIds: number[];
  canDelete: boolean;
  currentBalance: number;
}

interface MoneyRow {
  id: string;
  /** Of a transaction, and of a cheque whose transaction no close of the books has removed. */
  txnId?: number;
  adjustmentId?: number;
  hasImage?: boolean;
  loanAccountId?: number;
  date: string;
  type: number;
  typeLabel: string;
  name: string;
  description: string;
}

export interface BankLedgerRow extends MoneyRow {
  kind: 'opening' | 'txn' | 'adjustment' | 'cheque' | 'loan';
  /** The two sides of a transfer. */
  fromBankId?: number;
  toBankId?: number;
  partyName: string;
  refNumber: string;
  /** Below 0 when money leaves the account. */
  cashAmount: number;
  runningBalance: number;
}

export interface CashInHandRow extends MoneyRow {
  kind: CashRowKind;
  /** The transfer between parties that the transaction is a leg of. */
  p2pTxnId?: number;
  bankId?: number;
  /** The type of a cheque's transaction. */
  subType: number | null;
  /** Seconds since midnight. */
  time: number | null;
  /** As stored: `out` says which way it goes. */
  amount: number;
  out: boolean;
  paymentStatus: number | null;
}

export interface CashInHandPage {
  rows: CashInHandRow[];
  /** The rows that pass the filters, on all pages. */
  total: number;
  page: number;
  pageSize: number;
}

export interface CashAdjustment {
  id: number;
  type: number;
  amount: number;
  date: string;
  description: string;
}

export type CashAdjustmentErrorCode =
  'VALIDATION_ERROR' | 'VALIDATION' | 'NOT_FOUND' | 'PERSISTENCE_ERROR' | 'DB_ERROR' | 'IPC_ERROR';

export type CashAdjustmentReply =
  | { success: true; id: number; adjustment: CashAdjustment }
  | { success: false; error: { code: CashAdjustmentErrorCode; message: string } };

/** 0 when done, 1 when not; the opening cash is refused in words. */
export type CashAdjustmentStatus = 0 | 1 | HandlerFailure;

type BankReply<Answer = { id: number }> = ({ success: true } & Answer) | { success: false; error: string };

export interface CashBankOperations {
  BANK_ACCOUNT_GET_LIST(): BankAccountRecord[];
  BANK_ACCOUNT_GET_BY_ID(id: number): BankAccountRecord | null;
  BANK_ACCOUNT_SAVE(account: BankAccountInput): BankReply;
  /** Writes every text: one that is left out becomes empty. */
  BANK_ACCOUNT_UPDATE(id: number, account: BankAccountInput): BankReply;
  BANK_ACCOUNT_DELETE(id: number): BankReply<unknown>;
  BANK_TRANSFER_CREATE(transfer: Payload<'BANK_TRANSFER_CREATE'>): BankReply;
  BANK_ADJUSTMENT_SAVE(entry: Payload<'BANK_ADJUSTMENT_SAVE'>): BankReply;
  BANK_ADJUSTMENT_DELETE(id: number, passcode?: SentArguments<'BANK_ADJUSTMENT_DELETE'>[1]): BankReply;
  /** Without `image` the picture stays; null or the empty text removes it. */
  BANK_ADJUSTMENT_UPDATE(entry: Payload<'BANK_ADJUSTMENT_UPDATE'>): BankReply;
  BANK_ADJUSTMENT_GET_IMAGE(id: number): string | null;
  CASH_IN_HAND_GET(): number;
  CASH_IN_HAND_GET_TXNS(query?: CashInHandQuery): CashInHandPage;
  CASH_ADJUSTMENT_SAVE(adjustment: CashAdjustmentInput): CashAdjustmentReply;
  CASH_ADJUSTMENT_UPDATE(adjustment: Payload<'CASH_ADJUSTMENT_UPDATE'>): CashAdjustmentStatus;
  CASH_ADJUSTMENT_DELETE(id: number, passcode?: SentArguments<'CASH_ADJUSTMENT_DELETE'>[1]): CashAdjustmentStatus;
  /** The account's whole life, newest first. */
  BANK_TRANSACTIONS_GET_LIST(bankId: number): BankLedgerRow[];
}
