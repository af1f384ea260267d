/** What the form remembers on this computer. */

import { readStored, writeStored } from '@renderer/local-storage';

export const CASH_SALE_KEY = 'borvik.saleCashMode';
const ADJUST_OPEN_KEY = 'borvik.billAdjustOpen';
export const LAST_ACTION_KEY = 'SalePurchaseLastAction';

/**
 * The setting wins over what was remembered. Without it, anything stored but 'cash', or nothing at
 * all, means credit.
 */
export const readCashDefault = (settingOn: boolean): boolean => settingOn || readStored(CASH_SALE_KEY) === 'cash';
export const rememberCashSale = (cashSale: boolean): void => writeStored(CASH_SALE_KEY, cashSale ? 'cash' : 'credit');

/**
 * Until something has been remembered, this reads as closed.
 */
export const readAdjustOpen = (): boolean => readStored(ADJUST_OPEN_KEY) === '1';
export const rememberAdjustOpen = (open: boolean): void => writeStored(ADJUST_OPEN_KEY, open ? '1' : '0');
