import { toNum } from '@shared/format/lenient-numbers';
import type { PartyTxnRow } from '@shared/ipc/operations/parties';
import { ledgerNetEffect, ledgerSign } from '@shared/parties/ledger';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { partyBalanceView } from '../balance';

const toCents = (amount: number) => partyBalanceView(amount).amount;

/** Of the rows that move the party's balance; estimates and orders do not. */
export function partyTxnTotals(rows: readonly PartyTxnRow[]): { count: number; totalAmount: number; balance: number } {
  let [count, total, balance] = [0, 0, 0];
  for (const { txnTypeId, totalAmount, balanceAmount } of rows) {
    const sign = ledgerSign(txnTypeId);
    if (sign === 0) continue;
    count++;
    total += sign * toNum(totalAmount);
    balance += ledgerNetEffect(txnTypeId, toNum(totalAmount), toNum(balanceAmount));
  }
  return { count, totalAmount: toCents(total), balance: toCents(balance) };
}

type OutstandingGroup = 'receivable' | 'payable' | 'unusedReceived' | 'unusedPaid';

const RECEIVABLE_DOCS = [Type.TXN_TYPE_SALE, Type.TXN_TYPE_PURCHASE_RETURN, Type.TXN_TYPE_ROPENBALANCE];
const PAYABLE_DOCS = [
  Type.TXN_TYPE_PURCHASE,
  Type.TXN_TYPE_SALE_RETURN,
  Type.TXN_TYPE_POPENBALANCE,
  Type.TXN_TYPE_EXPENSE,
];
const RECEIVED = [Type.TXN_TYPE_CASHIN, Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_RECEIVED];
const PAID_OUT = [Type.TXN_TYPE_CASHOUT, Type.TXN_TYPE_PARTY_TO_PARTY_TRANSFER_PAID];

const inGroup = (group: OutstandingGroup, types: readonly number[]) => types.map((type) => [type, group] as const);

const GROUP_OF_TYPE = new Map([
  ...inGroup('receivable', RECEIVABLE_DOCS),
  ...inGroup('payable', PAYABLE_DOCS),
  ...inGroup('unusedReceived', RECEIVED),
  ...inGroup('unusedPaid', PAID_OUT),
]);

/** Less than this is what binary sums leave behind. */
const LEAST_OPEN = 0.000001;

type PartyOutstanding = Record<OutstandingGroup | 'net', number> & {
  rows: (PartyTxnRow & { group: OutstandingGroup })[];
};

/** The documents that are still open and the payments that are still unused. */
export function partyOutstanding(all: readonly PartyTxnRow[]): PartyOutstanding {
  const rows: PartyOutstanding['rows'] = [];
  const sums = { receivable: 0, payable: 0, unusedReceived: 0, unusedPaid: 0 };
  for (const row of all) {
    const group = GROUP_OF_TYPE.get(row.txnTypeId);
    if (!group) continue;
    const open = toNum(row.txnCurrentBalance);
    sums[group] += open;
    if (open > LEAST_OPEN) rows.push({ ...row, group });
  }
  const receivable = toCents(sums.receivable);
  const payable = toCents(sums.payable);
  const unusedReceived = toCents(sums.unusedReceived);
  const unusedPaid = toCents(sums.unusedPaid);
  const net = toCents(receivable - payable - unusedReceived + unusedPaid);
  return { rows, receivable, payable, unusedReceived, unusedPaid, net };
}

/** The net is named as partial when the user may not see every transaction. */
export function outstandingNetLabel(rows: readonly PartyTxnRow[]): 'net' | 'netVisible' | null {
  if (rows.length === 0) return null;
  return rows.some(({ scoped }) => scoped) ? 'netVisible' : 'net';
}
