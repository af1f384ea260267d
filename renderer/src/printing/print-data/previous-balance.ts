/*
 * Works out what a party's balance was before a given document, for printing beside it. It starts
 * from the party's present balance and reverses the document's own effect, which is valid only
 * while nothing came after it. Where that cannot be established, the result is undefined and no
 * earlier balance is printed.
 */
import { borvik } from '@renderer/bridge';
import type { TxnRow } from '@shared/ipc/operations/documents';
import type { PartyListRow } from '@shared/ipc/operations/sales';
import { TxnTypeConstant as T } from '@shared/vocabulary/transaction-types';

/** The party's balance without what one document did to it. */
function previousPartyBalance(
  txnType: number,
  partyBalance: number,
  { cash, balance, discount }: Record<'cash' | 'balance' | 'discount', number>,
): number {
  // The signs are the opposite of what the document did. A sale of 1000 had raised the balance, so
  // 5000 goes back to 4000; a payment of 300 with a discount of 20 had lowered it, so 5000 goes
  // back to 5320.
  const undone: Record<number, number> = {
    [T.TXN_TYPE_CASHIN]: cash + discount,
    [T.TXN_TYPE_CASHOUT]: -cash - discount,
    [T.TXN_TYPE_PURCHASE]: balance,
    [T.TXN_TYPE_EXPENSE]: balance,
    [T.TXN_TYPE_POPENBALANCE]: balance,
    [T.TXN_TYPE_SALE_RETURN]: balance,
    [T.TXN_TYPE_SALE]: -balance,
    [T.TXN_TYPE_ROPENBALANCE]: -balance,
    [T.TXN_TYPE_PURCHASE_RETURN]: -balance,
    [T.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED]: cash,
    [T.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID]: -cash,
  };
  // A type that is not in the table leaves the balance as it is.
  return partyBalance + (undone[txnType] ?? 0);
}

/**
 * For these types a current balance that has moved away from the stored one means a later link,
 * such as 400 left of 1000. Other types skip that comparison.
 */
const BILLS: readonly number[] = [
  T.TXN_TYPE_SALE,
  T.TXN_TYPE_PURCHASE,
  T.TXN_TYPE_SALE_RETURN,
  T.TXN_TYPE_PURCHASE_RETURN,
];

/** The earlier balance can be worked out only for the party's last document, and only until something is linked to it. */
const showsPreviousBalance = (txnType: number, isLatest: boolean, balance: number, currentBalance: number): boolean =>
  isLatest && !(BILLS.includes(txnType) && Math.abs(balance - currentBalance) > 0.001);

export async function readPreviousBalance(
  header: TxnRow,
  party: PartyListRow | undefined,
): Promise<number | undefined> {
  if (typeof party?.balance !== 'number') return undefined;
  // A failed request gives 0, which matches no real transaction id, so the balance is left out
  // rather than guessed.
  const isLatest = (await borvik.db.PARTY_LATEST_TXN_ID(party.id).catch(() => 0)) === header.txn_id;
  const balance = header.txn_balance_amount ?? 0;
  if (!showsPreviousBalance(header.txn_type, isLatest, balance, header.txn_current_balance ?? 0)) return undefined;
  const amounts = { cash: header.txn_cash_amount ?? 0, balance, discount: header.txn_discount_amount ?? 0 };
  return previousPartyBalance(header.txn_type, party.balance, amounts);
}
