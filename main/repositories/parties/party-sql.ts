import { NameType } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/** `kb_names` holds the categories of expenses and incomes too. */
export const IS_PARTY = `name_type = ${NameType.NAME_TYPE_PARTY}`;

const OPENING_TYPES = [Type.TXN_TYPE_ROPENBALANCE, Type.TXN_TYPE_POPENBALANCE];

/** A row of `kb_transactions` that is a party's opening balance, to receive or to pay. */
export const IS_OPENING_BALANCE = `txn_type IN (${OPENING_TYPES})`;

/** An opening balance that somebody entered. One that a close of the books has written was created at no moment. */
export const IS_ENTERED_OPENING = `${IS_OPENING_BALANCE} AND txn_date_created IS NOT NULL`;
