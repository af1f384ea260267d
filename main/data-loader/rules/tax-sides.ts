import { orZero } from '@main/db/sql';
import { TxnITCConstants } from '@shared/vocabulary/input-tax-credit';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { PURCHASE_TYPES, SALE_PURCHASE_TYPES } from './trade';

export const TAXED_TYPES: readonly number[] = [...SALE_PURCHASE_TYPES, Type.TXN_TYPE_EXPENSE];

/** The buyer pays the tax to the state himself, so it is no part of what a purchase or its return comes to. */
export const IS_REVERSE_CHARGE = `txn_reverse_charge = 1 AND txn_type IN (${PURCHASE_TYPES})`;

const onPurchases = (tax: string): string =>
  `CASE WHEN txn_type IN (${Type.TXN_TYPE_PURCHASE}, ${Type.TXN_TYPE_EXPENSE}) THEN ${tax}
     WHEN txn_type = ${Type.TXN_TYPE_PURCHASE_RETURN} THEN -(${tax}) ELSE 0 END`;

/** What can be claimed back of this tax of a row, given the column with its input tax credit. */
export const receivableTax = (tax: string, creditColumn: string): string =>
  `iif(ifnull(${creditColumn} + 0, 0) IN (${TxnITCConstants.ITC_ELIGIBLE}, ${TxnITCConstants.ITC_ELIGIBLE_GOODS}),
     ${onPurchases(tax)}, 0)`;

/** Of a line's tax, what reverse charge keeps from the supplier. Its cess stays in the total, and is paid to him. */
export const WITHHELD_LINE_TAX = orZero('lineitem_tax_amount');

/** What is owed of this tax of a row: on a sale all of it, on a purchase under reverse charge what was withheld. */
export const payableTax = (tax: string, withheld = tax): string =>
  `CASE txn_type WHEN ${Type.TXN_TYPE_SALE} THEN ${tax} WHEN ${Type.TXN_TYPE_SALE_RETURN} THEN -(${tax})
     ELSE iif(txn_reverse_charge = 1, ${onPurchases(withheld)}, 0) END`;
