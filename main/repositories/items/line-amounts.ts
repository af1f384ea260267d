import { orZero } from '@main/db/sql';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';

/** For statements over `kb_lineitems` joined to `kb_transactions`. */

/** The buyer pays the tax to the state himself, so it is no part of what a purchase or its return comes to. */
export const IS_REVERSE_CHARGE = `txn_reverse_charge = 1 AND txn_type IN (${Type.TXN_TYPE_PURCHASE}, ${Type.TXN_TYPE_PURCHASE_RETURN})`;

/** Of a line's tax, what reverse charge keeps from the supplier. Its cess stays in the total, and is paid to him. */
export const WITHHELD_LINE_TAX = orZero('lineitem_tax_amount');

/** What a line adds to its bill. Its own total holds its tax even where the bill's does not. */
export const LINE_AMOUNT = `(${orZero('total_amount')} - iif(${IS_REVERSE_CHARGE}, ${WITHHELD_LINE_TAX}, 0))`;
