/*
 * Builds the statement of one bank account out of its opening balance, transactions, adjustments
 * and transfers, closed cheques and loan payments. Each source has a reader that selects rows in a
 * common shape and turns them into entries with a signed amount, positive for money coming in. The
 * entries are merged oldest first, summed into a running balance and then reversed. The sum only
 * adds, so every reader has to get the sign right itself.
 */
import type { DataSource } from '@main/db/data-source';
import { dayColumn } from '@main/db/sql';
import { closedChequeDirection, moneyDirection } from '@shared/cash-bank/money-direction';
import { isBankAccountId } from '@shared/cash-bank/payment-accounts';
import { roundOffToDecimal } from '@shared/format/my-double';
import type { BankLedgerRow } from '@shared/ipc/operations/cash-bank';
import { LoanTxnType } from '@shared/loans/loan-rules';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { CHEQUE_CLOSED, CHEQUE_NAMES, CHEQUES } from './cheque-sql';
import { expenseName, type LedgerEntry, madeAt, oldestFirst } from './ledger-entries';
import { LOAN_AMOUNT, NOT_COMPLETED } from './money-sql';

type Entry = LedgerEntry<BankLedgerRow>;

/** What every source of rows selects. */
interface Movement {
  /**
   * Unique within its own source only, which is why the readers put a prefix such as `txn-` or
   * `loan-` before it.
   */
  id: number;
  type: number;
  date: string;
  /**
   * When the row was recorded, which goes into its place in the order. Cheques give their time of
   * modification here, and the opening balance gives null.
   */
  made: string | null;
  /**
   * Carries no direction, as entryOf applies the sign. The opening balance is the exception: it
   * may itself be negative and is taken with direction 1.
   */
  amount: number;
  description: string | null;
}

/**
 * Rows that can belong to a party or a category, as transactions and cheques do.
 */
interface Named extends Movement {
  nameId: number | null;
  party: string | null;
  category: string | null;
  refNumber: string | null;
}

/**
 * Transfers between banks are absent because their label depends on which side is looked at.
 */
const BANK_ADJ_LABELS: Readonly<Record<number, string>> = {
  [Type.TXN_TYPE_BANK_ADJ_ADD]: 'Cash deposited',
  [Type.TXN_TYPE_BANK_ADJ_REDUCE]: 'Cash withdrawn',
  [Type.TXN_TYPE_BANK_ADJ_ADD_WITHOUT_CASH]: 'Balance increased',
  [Type.TXN_TYPE_BANK_ADJ_REDUCE_WITHOUT_CASH]: 'Balance reduced',
};

/**
 * Also decides which loan rows appear: a type without a label here is left out of the ledger and
 * so out of its running balance.
 */
const LOAN_LABELS: Readonly<Record<number, string>> = {
  [LoanTxnType.OPENING]: 'Loan received',
  [LoanTxnType.ADJUSTMENT]: 'Loan increased',
  [LoanTxnType.EMI]: 'Loan EMI paid',
  [LoanTxnType.PROCESSING_FEE]: 'Loan processing fee',
  [LoanTxnType.CHARGE]: 'Loan charges',
};

/** The whole history of a bank account, newest first, with its balance after each row. */
export function getBankLedger(db: DataSource, bankId: number): BankLedgerRow[] {
  // Needed because the query for the opening balance does not check the type of the payment
  // account itself.
  if (!isBankAccountId(bankId)) return [];
  const rows = oldestFirst([opening, transactions, bankEntries, cheques, loans].flatMap((read) => read(db, bankId)));
  let balance = 0;
  for (const row of rows) {
    balance += row.cashAmount;
    // Only the displayed value is rounded, while the sum goes on unrounded. Adding 0.1 and 0.2
    // gives 0.30000000000000004 and shows 0.3. The `|| 0` turns a negative zero into a plain one.
    row.runningBalance = roundOffToDecimal(balance, 6) || 0;
  }
  // Reversed only now, since the balances need the oldest row first. An opening of 500, a deposit
  // of 200 and a withdrawal of 50 give 500, 700 and 650, and the 650 is answered first.
  return rows.reverse();
}

/**
 * `own` is spread last, so a source can replace the defaults, as cheques from closed books do with
 * the description. `made` stays beside the row because it serves the ordering and is not part of
 * the answer.
 */
function entryOf(
  { type, date, made, amount, description }: Movement,
  direction: number,
  own: Pick<BankLedgerRow, 'id' | 'kind' | 'typeLabel' | 'name'> & Partial<BankLedgerRow>,
): Entry {
  const cashAmount = direction * amount;
  return {
    made: madeAt(type, made, date),
    row: {
      date,
      type,
      partyName: '',
      refNumber: '',
      description: description ?? '',
      cashAmount,
      runningBalance: 0,
      ...own,
    },
  };
}

/**
 * The fallback is used only when no party is set: the payment reference for a transaction, the
 * closing description for a cheque. A name id that finds no party gives '' and not the fallback.
 */
function ledgerName({ type, nameId, party, category }: Named, fallback: string | null): string {
  if (type === Type.TXN_TYPE_EXPENSE) return expenseName(party, category);
  return (nameId ? party : fallback) ?? '';
}

/** Other income keeps its category where other transactions keep their party. */
const partyName = ({ type, party }: Named): string => (type === Type.TXN_TYPE_OTHER_INCOME ? '' : (party ?? ''));

/**
 * An opening balance of zero gives no row, and neither does a null one, since comparing null with
 * 0 is not true in SQL.
 */
const opening = (db: DataSource, bankId: number): Entry[] =>
  db
    .all<Movement>(
      `SELECT ${Type.TXN_TYPE_BANK_OPENING} AS type, ${dayColumn('paymentType_opening_date')} AS date,
         NULL AS made, paymentType_opening_balance AS amount
       FROM kb_paymentTypes WHERE paymentType_id = ? AND paymentType_opening_balance <> 0`,
      bankId,
    )
    .map((bank) =>
      entryOf(bank, 1, { id: 'opening', kind: 'opening', typeLabel: 'Opening balance', name: 'Opening Balance' }),
    );

/**
 * Types for which moneyDirection answers 0 for a bank are dropped. In the reference number an
 * empty number becomes null, and null makes the whole concatenation null: 'INV-' with '12' gives
 * 'INV-12', but 'INV-' alone shows nothing.
 */
const transactions = (db: DataSource, bankId: number): Entry[] =>
  db
    .all<Named & { paymentReference: string | null }>(
      `SELECT txn_id AS id, txn_type AS type, ${dayColumn('txn_date')} AS date, txn_date_created AS made,
         txn_cash_amount AS amount, txn_description AS description, txn_name_id AS nameId, party.full_name AS party,
         category.full_name AS category, txn_payment_reference AS paymentReference,
         coalesce(prefix_value, txn_invoice_prefix, '') || nullif(txn_ref_number_char, '') AS refNumber
       FROM kb_transactions LEFT JOIN kb_prefix ON prefix_id = txn_prefix_id
         LEFT JOIN kb_names AS party ON party.name_id = txn_name_id
         LEFT JOIN kb_names AS category ON category.name_id = txn_category_id
       WHERE txn_payment_type_id = ? AND txn_status ${NOT_COMPLETED} AND txn_cash_amount > 0 ORDER BY txn_id`,
      bankId,
    )
    .filter(({ type }) => moneyDirection(type, 'bank'))
    .map((txn) =>
      entryOf(txn, moneyDirection(txn.type, 'bank'), {
        id: `txn-${txn.id}`,
        kind: 'txn',
        txnId: txn.id,
        typeLabel: Type.getTxnTypeForUI(txn.type),
        name: ledgerName(txn, txn.paymentReference),
        partyName: partyName(txn),
        refNumber: txn.refNumber ?? '',
      }),
    );

/**
 * The join finds the account on the other side. For a transfer from 3 to 5, the ledger of 3 gets
 * the name of 5 and the ledger of 5 the name of 3. Adjustments have no second account, so their
 * otherBank is null.
 */
const bankEntries = (db: DataSource, bankId: number): Entry[] =>
  db
    .all<Movement & { fromBankId: number; toBankId: number; otherBank: string | null; imageId: number | null }>(
      `SELECT bank_adj_id AS id, bank_adj_type AS type, ${dayColumn('bank_adj_date')} AS date, bank_adj_date_created AS made,
         bank_adj_amount AS amount, bank_adj_description AS description, bank_adj_image_id AS imageId,
         bank_adj_bank_id AS fromBankId, bank_adj_to_bank_id AS toBankId, paymentType_name AS otherBank
       FROM kb_bank_adjustments LEFT JOIN kb_paymentTypes
         ON paymentType_id = iif(bank_adj_bank_id = @bankId, bank_adj_to_bank_id, bank_adj_bank_id)
       WHERE @bankId IN (bank_adj_bank_id, bank_adj_to_bank_id) ORDER BY bank_adj_id`,
      { bankId },
    )
    .map((entry) => {
      const { id, type, fromBankId, toBankId, description } = entry;
      const own = { id: `adj-${id}`, kind: 'adjustment' as const, adjustmentId: id, hasImage: Boolean(entry.imageId) };
      if (type !== Type.TXN_TYPE_BANK_TO_BANK) {
        // A type without a label still appears, under a general one, and counts as money in if it
        // has no direction either.
        const typeLabel = BANK_ADJ_LABELS[type] ?? 'Bank adjustment';
        return entryOf(entry, moneyDirection(type, 'bank') || 1, { ...own, typeLabel, name: description ?? '' });
      }
      // A transfer is stored once but shows in two ledgers: 100 from bank 3 to bank 5 is -100 for
      // 3 and +100 for 5.
      const isOut = fromBankId === bankId;
      return entryOf(entry, isOut ? -1 : 1, {
        ...own,
        fromBankId,
        toBankId,
        typeLabel: isOut ? 'Bank transfer (out)' : 'Bank transfer (in)',
        name: `${isOut ? 'To' : 'From'}: ${entry.otherBank ?? ''}${description ? ` ( ${description} )` : ''}`,
      });
    });

/**
 * Only closed cheques count, on the day of their transfer. One without a transaction is named by
 * its own id under another prefix, so `cheque-7` and `closedcheque-7` can stand side by side
 * without clashing.
 */
const cheques = (db: DataSource, bankId: number): Entry[] =>
  db
    .all<Named & { txnId: number | null }>(
      `SELECT chequeId AS id, txnId, txnType AS type, ${dayColumn('transferDate')} AS date, modified AS made,
         cheque.amount, closeDesc AS description, nameId, party.full_name AS party, category.full_name AS category,
         txnNumber AS refNumber
       FROM ${CHEQUES} AS cheque ${CHEQUE_NAMES}
       WHERE ${CHEQUE_CLOSED} AND accountId = ? AND txnStatus ${NOT_COMPLETED} ORDER BY txnId IS NULL, chequeId`,
      bankId,
    )
    .filter(({ type }) => closedChequeDirection(type))
    .map((cheque) =>
      entryOf(cheque, closedChequeDirection(cheque.type), {
        kind: 'cheque',
        typeLabel: `Cheque (${Type.getTxnTypeForUI(cheque.type)})`,
        name: ledgerName(cheque, cheque.description),
        refNumber: cheque.refNumber ?? '',
        ...(cheque.txnId
          ? { id: `cheque-${cheque.txnId}`, txnId: cheque.txnId, partyName: partyName(cheque) }
          : { id: `closedcheque-${cheque.id}`, description: 'Closed books' }),
      }),
    );

/**
 * The filter runs before the labels are read, which is what makes the `!` on the label hold. A row
 * whose loan account is not found stays in the ledger with an empty name.
 */
const loans = (db: DataSource, bankId: number): Entry[] =>
  db
    .all<Movement & { loanAccountId: number; name: string | null }>(
      `SELECT loan_txn_id AS id, loan_txn_type AS type, ${dayColumn('txn_date')} AS date, loan_txn_created_date AS made,
         ${LOAN_AMOUNT} AS amount, txn_desc AS description, loan_account_id AS loanAccountId, loan_account_name AS name
       FROM loan_transactions LEFT JOIN loan_accounts USING (loan_account_id)
       WHERE payment_acc_id = ? ORDER BY loan_txn_id`,
      bankId,
    )
    .filter(({ type }) => LOAN_LABELS[type])
    .map((loan) =>
      entryOf(loan, moneyDirection(loan.type, 'bank'), {
        id: `loan-${loan.id}`,
        kind: 'loan',
        loanAccountId: loan.loanAccountId,
        typeLabel: LOAN_LABELS[loan.type]!,
        name: loan.name ?? '',
      }),
    );
