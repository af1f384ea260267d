import type { DataSource } from '@main/db/data-source';
import { dayColumn } from '@main/db/sql';
import { moneyDirection } from '@shared/cash-bank/money-direction';
import { CASH_PAYMENT_TYPE_ID } from '@shared/cash-bank/payment-accounts';
import type { CashInHandRow, CashRowKind } from '@shared/ipc/operations/cash-bank';
import { LoanTxnType } from '@shared/loans/loan-rules';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { CHEQUE_CLOSED, CHEQUE_NAMES, CHEQUES } from './cheque-sql';
import { expenseName, type LedgerEntry, madeAt } from './ledger-entries';
import { NOT_COMPLETED } from './money-sql';

/** The five sources of the cash ledger. Each answers its rows in the order that decides between equal moments. */

export type CashEntry = LedgerEntry<CashInHandRow>;

/** What every source selects. */
interface Movement {
  id: number;
  type: number;
  /** Of a cheque. */
  subType?: number;
  date: string;
  made: string | null;
  amount: number | null;
  description: string | null;
  /** Without one, the description names the row. */
  name?: string | null;
  category?: string | null;
}

function entryOf(kind: CashRowKind, movement: Movement): CashEntry {
  const { type, subType = null } = movement;
  const description = movement.description ?? '';
  const name = movement.name ?? description;
  const amount = movement.amount ?? 0;
  const row: CashInHandRow = {
    id: `${kind}-${movement.id}`,
    kind,
    type,
    subType,
    typeLabel: type === LoanTxnType.CHARGE ? description : Type.getTxnTypeForUI(type, subType),
    name: (subType ?? type) === Type.TXN_TYPE_EXPENSE ? expenseName(name, movement.category ?? null) : name,
    date: movement.date,
    time: null,
    amount: Math.abs(amount),
    // A cheque goes the way of its transaction. A close of the books may leave an opening cash below 0.
    out: moneyDirection(subType ?? type, 'cash') * amount < 0,
    description,
    paymentStatus: null,
  };
  return { row, made: madeAt(type, movement.made, row.date) };
}

/** Turns movements into entries, each with the fields that only its kind has. */
const entriesOf = <Source extends Movement>(
  kind: CashRowKind,
  movements: readonly Source[],
  own: (movement: Source) => Partial<CashInHandRow>,
): CashEntry[] =>
  movements.map((movement) => {
    const entry = entryOf(kind, movement);
    Object.assign(entry.row, own(movement));
    return entry;
  });

/** The rows that a close of the books writes for its links stand on the cash account, but no cash moved. */
export const IS_CASH_TRANSACTION = `txn_payment_type_id = ${CASH_PAYMENT_TYPE_ID} AND txn_status ${NOT_COMPLETED}
  AND txn_cash_amount > 0
  AND txn_type NOT IN (${Type.TXN_TYPE_LINKED_CASHIN_OPENINGBALANCE}, ${Type.TXN_TYPE_LINKED_CASHOUT_OPENINGBALANCE})`;

/** The transactions paid in cash: all of them, or those from a day on. */
export const cashTransactions = (db: DataSource, firstDay = ''): CashEntry[] =>
  entriesOf(
    'txn',
    db.all<Movement & Pick<CashInHandRow, 'time' | 'paymentStatus'> & { p2pTxnId: number | null }>(
      `SELECT txn_id AS id, txn_type AS type, ${dayColumn('txn_date')} AS date, txn_date_created AS made,
         txn_cash_amount AS amount, txn_description AS description, party.full_name AS name,
         category.full_name AS category, txn_time AS time, txn_payment_status AS paymentStatus,
         CASE WHEN txn_type IN (${Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED},
           ${Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID})
         THEN (SELECT p_txn_id FROM party_to_party_transfer WHERE p_received_txn_id = txn_id OR p_paid_txn_id = txn_id)
         END AS p2pTxnId
       FROM kb_transactions LEFT JOIN kb_names AS party ON party.name_id = txn_name_id
         LEFT JOIN kb_names AS category ON category.name_id = txn_category_id
       WHERE ${IS_CASH_TRANSACTION} AND coalesce(txn_date, '') >= ? ORDER BY txn_id`,
      firstDay,
    ),
    ({ id: txnId, time, paymentStatus, p2pTxnId }) =>
      p2pTxnId ? { txnId, time, paymentStatus, p2pTxnId } : { txnId, time, paymentStatus },
  );

export const cashBankEntries = (db: DataSource): CashEntry[] =>
  entriesOf(
    'bankAdjustment',
    db.all<Movement & { bankId: number; imageId: number | null }>(
      `SELECT bank_adj_id AS id, bank_adj_type AS type, ${dayColumn('bank_adj_date')} AS date,
         bank_adj_date_created AS made, bank_adj_amount AS amount, bank_adj_description AS description,
         nullif(paymentType_name, '') AS name, bank_adj_bank_id AS bankId, bank_adj_image_id AS imageId
       FROM kb_bank_adjustments LEFT JOIN kb_paymentTypes ON paymentType_id = bank_adj_bank_id
       WHERE bank_adj_type IN (${Type.TXN_TYPE_BANK_ADJ_ADD}, ${Type.TXN_TYPE_BANK_ADJ_REDUCE})
       ORDER BY bank_adj_id`,
    ),
    ({ id, bankId, imageId }) => ({ adjustmentId: id, bankId, hasImage: Boolean(imageId) }),
  );

export const cashAdjustments = (db: DataSource): CashEntry[] =>
  entriesOf(
    'cashAdjustment',
    db.all<Movement>(
      `SELECT cash_adj_id AS id, cash_adj_type AS type, ${dayColumn('cash_adj_date')} AS date,
         cash_adj_date_created AS made, cash_adj_amount AS amount, cash_adj_description AS description
       FROM kb_cash_adjustments ORDER BY cash_adj_id`,
    ),
    ({ id }) => ({ adjustmentId: id }),
  );

export const cashCheques = (db: DataSource): CashEntry[] =>
  entriesOf(
    'cheque',
    db.all<Movement & { txnId: number | null }>(
      `SELECT chequeId AS id, txnId, ${Type.TXN_TYPE_CHEQUE_TRANSFER} AS type, txnType AS subType,
         ${dayColumn('transferDate')} AS date, modified AS made, cheque.amount, closeDesc AS description,
         party.full_name AS name, category.full_name AS category
       FROM ${CHEQUES} AS cheque ${CHEQUE_NAMES}
       WHERE ${CHEQUE_CLOSED} AND accountId = ${CASH_PAYMENT_TYPE_ID} ORDER BY txnId IS NULL, chequeId`,
    ),
    ({ txnId }) => (txnId ? { txnId } : {}),
  );

export const cashLoanRows = (db: DataSource): CashEntry[] =>
  entriesOf(
    'loan',
    db.all<Movement & { loanAccountId: number }>(
      `SELECT loan_txn_id AS id, loan_txn_type AS type, ${dayColumn('txn_date')} AS date, loan_txn_created_date AS made,
         principal_amount + interest_amount AS amount, txn_desc AS description, loan_account_name AS name,
         loan_account_id AS loanAccountId
       FROM loan_transactions JOIN loan_accounts USING (loan_account_id)
       WHERE payment_acc_id = ${CASH_PAYMENT_TYPE_ID} AND loan_txn_type <> ${LoanTxnType.CARRY_FORWARD}
       ORDER BY loan_txn_id`,
    ),
    ({ loanAccountId }) => ({ loanAccountId }),
  );
