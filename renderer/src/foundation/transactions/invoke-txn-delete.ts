import { channelBridge } from '@renderer/bridge';
import type { RemoteOperation } from '@shared/ipc/operations';
import { passcodeArg } from './passcode';

/** The deletes that take an id and may ask for the passcode. */
export type TxnDeleteChannel =
  | 'SALE_DELETE'
  | 'SALE_RETURN_DELETE'
  | 'PURCHASE_DELETE'
  | 'PURCHASE_RETURN_DELETE'
  | 'ORDERS_ESTIMATES_DELETE'
  | 'PAYMENT_RECEIVE_DELETE'
  | 'PAYMENT_MAKE_DELETE'
  | 'EXPENSE_DELETE'
  | 'INCOME_DELETE'
  | 'PARTY_TO_PARTY_DELETE'
  | 'BANK_ADJUSTMENT_DELETE'
  | 'CASH_ADJUSTMENT_DELETE'
  | 'STOCK_ADJUSTMENT_DELETE'
  | 'LOAN_TRANSACTION_DELETE'
  | 'LOAN_ACCOUNT_DELETE';

export const invokeTxnDelete = <Channel extends TxnDeleteChannel>(channel: Channel, id: number, passcode?: string) =>
  channelBridge.invoke(channel, id, passcodeArg(passcode)) as ReturnType<RemoteOperation<Channel>>;
