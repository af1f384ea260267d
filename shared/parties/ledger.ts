import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

/** Documents that raise and lower what a party owes by their unpaid part. */
const LEDGER_DEBIT_BALANCE: readonly number[] = [Type.TXN_TYPE_SALE, Type.TXN_TYPE_PURCHASE_RETURN];
const LEDGER_CREDIT_BALANCE: readonly number[] = [
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_EXPENSE,
  Type.TXN_TYPE_SALE_RETURN,
];
/** Entries like payments, which do so by their whole amount. */
const LEDGER_DEBIT_TOTAL: readonly number[] = [
  Type.TXN_TYPE_CASHOUT,
  Type.TXN_TYPE_BEGINNING_BALANCE_RECEIVABLE,
  Type.TXN_TYPE_ROPENBALANCE,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID,
];
const LEDGER_CREDIT_TOTAL: readonly number[] = [
  Type.TXN_TYPE_CASHIN,
  Type.TXN_TYPE_BEGINNING_BALANCE_PAYABLE,
  Type.TXN_TYPE_POPENBALANCE,
  Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED,
];

/** What a transaction does to the debt of its party: raises it, lowers it, or nothing. */
export function ledgerSign(txnType: number | string): 1 | -1 | 0 {
  const type = Number(txnType);
  if (LEDGER_DEBIT_BALANCE.includes(type) || LEDGER_DEBIT_TOTAL.includes(type)) return 1;
  return LEDGER_CREDIT_BALANCE.includes(type) || LEDGER_CREDIT_TOTAL.includes(type) ? -1 : 0;
}

/** By how much it does so. */
export function ledgerNetEffect(txnType: number | string, total: number, unpaid: number): number {
  const type = Number(txnType);
  const countsUnpaid = LEDGER_DEBIT_BALANCE.includes(type) || LEDGER_CREDIT_BALANCE.includes(type);
  return ledgerSign(type) * (countsUnpaid ? unpaid : total) || 0;
}
