import type { OperationName } from '@shared/ipc/catalogue';
import { ORDER_LIKE_TYPES } from '@shared/items/stock-directions';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

const names = (...list: OperationName[]): ReadonlySet<string> => new Set(list);

/** What the lock screen needs, its title bar and menu among it. */
const ALLOWED_WHILE_APP_LOCKED = names(
  'APP_LOCK_STATUS',
  'APP_LOCK_VERIFY',
  'SETTINGS_PENDING_CANCEL',
  'getLocalStorageValue',
  'setLocalStorageValue',
  'removeLocalStorageValue',
  'getAllLocalStorageValues',
  'buildAppMenu',
  'popupAppMenu',
  'setTitleBarTheme',
);

export const isAllowedWhileAppLocked = (name: string): boolean => ALLOWED_WHILE_APP_LOCKED.has(name);

/** Requests that touch no company data and no file. */
export const MEMORY_ONLY_CHANNELS = names('SETTINGS_PENDING_CANCEL', 'popupAppMenu', 'setTitleBarTheme');

const TXN_DELETES: OperationName[] = [
  'SALE_DELETE',
  'PURCHASE_DELETE',
  'SALE_RETURN_DELETE',
  'PURCHASE_RETURN_DELETE',
  'ORDERS_ESTIMATES_DELETE',
  'PAYMENT_RECEIVE_DELETE',
  'PAYMENT_MAKE_DELETE',
  'EXPENSE_DELETE',
  'INCOME_DELETE',
  'PARTY_TO_PARTY_DELETE',
  'BANK_ADJUSTMENT_DELETE',
  'CASH_ADJUSTMENT_DELETE',
  'STOCK_ADJUSTMENT_DELETE',
  'PARTY_OPENING_BALANCE_DELETE',
];

/** Closed to salesmen, whatever their rights. */
export const TXN_DELETE_CHANNELS = names(...TXN_DELETES);

/** Deletes that always need the transaction passcode, which is sent in the second argument. */
export const TXN_PASSCODE_DELETE_CHANNELS = names(...TXN_DELETES, 'LOAN_TRANSACTION_DELETE', 'LOAN_ACCOUNT_DELETE');

/**
 * Saves that need the transaction passcode when they edit a stored record, each with the field of the first argument
 * that holds the record's id. The passcode is sent in the same argument.
 */
export const TXN_PASSCODE_EDIT_CHANNELS: ReadonlyMap<string, string> = new Map<OperationName, string>([
  ['SALE_SAVE', 'txnId'],
  ['PURCHASE_SAVE', 'txnId'],
  ['SALE_RETURN_SAVE', 'txnId'],
  ['PURCHASE_RETURN_SAVE', 'txnId'],
  ['PAYMENT_RECEIVE_SAVE', 'txnId'],
  ['PAYMENT_MAKE_SAVE', 'txnId'],
  ['EXPENSE_SAVE', 'txnId'],
  ['INCOME_SAVE', 'txnId'],
  ['PARTY_TO_PARTY_SAVE', 'p2pTxnId'],
]);

/** The types of transactions that each of these deletes is for. */
export const TXN_DELETE_STORED_TYPES: ReadonlyMap<string, readonly number[]> = new Map<OperationName, number[]>([
  ['SALE_DELETE', [Type.TXN_TYPE_SALE]],
  ['PURCHASE_DELETE', [Type.TXN_TYPE_PURCHASE]],
  ['SALE_RETURN_DELETE', [Type.TXN_TYPE_SALE_RETURN]],
  ['PURCHASE_RETURN_DELETE', [Type.TXN_TYPE_PURCHASE_RETURN]],
  ['PAYMENT_RECEIVE_DELETE', [Type.TXN_TYPE_CASHIN]],
  ['PAYMENT_MAKE_DELETE', [Type.TXN_TYPE_CASHOUT]],
  ['ORDERS_ESTIMATES_DELETE', [...ORDER_LIKE_TYPES]],
]);
