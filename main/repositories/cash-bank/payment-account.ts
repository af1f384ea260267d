import type { DataSource } from '@main/db/data-source';
import { isBankAccountId } from '@shared/cash-bank/payment-accounts';
import { Refusal } from '../refusal';

/**
 * No foreign key ties a transaction to its account, and a bank can be deleted while a form still offers it: the money
 * would count nowhere. The account of the transaction that is edited or converted may stay, whatever became of it.
 */
export function assertPaymentAccount(db: DataSource, accountId?: number | null, formerTxnId?: number | null): void {
  if (!accountId || !isBankAccountId(accountId)) return;
  const known = db.get(
    `SELECT 1 FROM kb_paymentTypes WHERE paymentType_id = @accountId
     UNION ALL SELECT 1 FROM kb_transactions WHERE txn_id = @txnId AND txn_payment_type_id = @accountId`,
    { accountId, txnId: formerTxnId ?? null },
  );
  if (!known) throw new Refusal('VALIDATION', 'This bank account no longer exists. Please pick another payment type.');
}
