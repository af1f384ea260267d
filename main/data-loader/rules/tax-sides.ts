import { TxnITCConstants } from '@shared/vocabulary/input-tax-credit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { SALE_PURCHASE_TYPES } from './trade';

export const TAXED_TYPES: readonly number[] = [...SALE_PURCHASE_TYPES, Type.TXN_TYPE_EXPENSE];

export const onPurchases = (tax: string): string =>
  `CASE WHEN txn_type IN (${Type.TXN_TYPE_PURCHASE}, ${Type.TXN_TYPE_EXPENSE}) THEN ${tax}
     WHEN txn_type = ${Type.TXN_TYPE_PURCHASE_RETURN} THEN -(${tax}) ELSE 0 END`;

/** What can be claimed back of this tax, given the column with its input tax credit. */
export const claimable = (tax: string, creditColumn: string): string =>
  `iif(ifnull(${creditColumn} + 0, 0) IN (${TxnITCConstants.ITC_ELIGIBLE}, ${TxnITCConstants.ITC_ELIGIBLE_GOODS}), ${tax}, 0)`;

/** What a row lets the shop claim back of this tax. */
export const receivableTax = (tax: string, creditColumn: string): string => onPurchases(claimable(tax, creditColumn));

/** What is owed of this tax of a row: on a sale all of it, on a purchase under reverse charge what was withheld. */
export const payableTax = (tax: string, withheld = tax): string =>
  `CASE txn_type WHEN ${Type.TXN_TYPE_SALE} THEN ${tax} WHEN ${Type.TXN_TYPE_SALE_RETURN} THEN -(${tax})
     ELSE iif(txn_reverse_charge = 1, ${onPurchases(withheld)}, 0) END`;
