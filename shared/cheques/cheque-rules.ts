import { moneyDirection } from '../cash-bank/money-direction';
import { ymd } from '../format/days';
import { TxnTypeConstant as Type } from '../vocabulary/transaction-types';

export type ChequeDirection = 'deposit' | 'withdraw';

export const CHEQUE_INTO_CHEQUE_ACCOUNT =
  'A cheque is deposited into Cash or a bank account, not into the Cheque account.';
export const CHEQUE_ALREADY_CLOSED = 'This cheque is already closed.';

export const CHEQUE_BLOCK_MESSAGE = {
  saleOrder: "Sale order cheques can't be deposited before the order completion!!",
  deliveryChallan: "Delivery Challan form cheques can't be deposited before the order completion!!",
  estimate: "Estimate form cheques can't be deposited before the order completion!!",
  purchaseOrder: "Purchase order cheques can't be withdrawn before the order completion!!",
} as const;
export type ChequeBlock = keyof typeof CHEQUE_BLOCK_MESSAGE;

const BLOCKS: Readonly<Record<number, ChequeBlock>> = {
  [Type.TXN_TYPE_SALE_ORDER]: 'saleOrder',
  [Type.TXN_TYPE_DELIVERY_CHALLAN]: 'deliveryChallan',
  [Type.TXN_TYPE_ESTIMATE]: 'estimate',
  [Type.TXN_TYPE_PURCHASE_ORDER]: 'purchaseOrder',
};

export const chequeDirection = (txnType: number): ChequeDirection =>
  moneyDirection(txnType, 'cheque') < 0 ? 'withdraw' : 'deposit';

/** Why the cheque of this kind of document cannot be closed, if there is a reason. */
export const chequeBlock = (txnType: number): ChequeBlock | null => BLOCKS[txnType] ?? null;

export const isTxnDay = (value: unknown): value is string =>
  typeof value === 'string' && /^\d{4}-\d\d-\d\d/.test(value);

export const chequeTransferTooEarly = (transferDay: unknown, txnDate: unknown): boolean =>
  isTxnDay(transferDay) && isTxnDay(txnDate) && ymd(transferDay) < ymd(txnDate);

export function chequeTooEarlyMessage(txnDate: string | null | undefined): string {
  const day = ymd(txnDate ?? '').replace(/^(\d{4})-(\d\d)-(\d\d)$/, '$3/$2/$1');
  return `A cheque cannot be deposited or withdrawn before its transaction date (${day}). Pick ${day} or a later date.`;
}

/** The category of an expense or other income. Other income may keep its category where others keep their party. */
export function expenseIncomeCategoryId(
  txnType: number,
  categoryId: number | null | undefined,
  nameId: number | null | undefined,
): number | null {
  if (categoryId && categoryId > 0) return categoryId;
  return txnType === Type.TXN_TYPE_OTHER_INCOME && nameId && nameId > 0 ? nameId : null;
}
