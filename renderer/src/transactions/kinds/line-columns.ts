/*
 * Decides which optional columns the lines of a transaction have. The type and the settings give a
 * first answer, and withSavedLineColumns then switches on those that saved rows need, so that no
 * stored value drops out of sight. It never switches a column off.
 */
import { isOne, type SettingReader } from '@shared/settings/stored-settings';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { TxnLineRow } from '../amounts/line-row';
import { TXN_FORM_SETTING_KEYS as KEYS, truthy } from './setting-keys';

export function txnLineItemSettings(txnType: number, read: SettingReader, expenseWithGst = false) {
  const isExpense = txnType === Type.TXN_TYPE_EXPENSE;
  const hasGoods = !isExpense && txnType !== Type.TXN_TYPE_OTHER_INCOME;
  // An expense with GST gains the tax and discount columns and nothing else; other income gets
  // none, whatever the settings say.
  const isTaxed = hasGoods || (isExpense && expenseWithGst);
  return {
    description: hasGoods && isOne(read, KEYS.itemDescription),
    count: hasGoods && isOne(read, KEYS.itemCount),
    freeQty: hasGoods && isOne(read, KEYS.freeQty),
    unit: hasGoods && isOne(read, KEYS.itemUnit),
    tax: isTaxed && isOne(read, KEYS.itemwiseTax),
    discount: isTaxed && isOne(read, KEYS.itemwiseDiscount),
    cess: hasGoods && isOne(read, KEYS.additionalCess),
    taxInclusiveDropdown: hasGoods,
    showLastFiveSalePrice: hasGoods && isOne(read, KEYS.lastFiveSalePrice),
  };
}

export type TxnLineColumns = ReturnType<typeof txnLineItemSettings>;

/** A column in which a line has a value stays, whatever its setting says. */
export function withSavedLineColumns(columns: TxnLineColumns, rows: readonly TxnLineRow[]): TxnLineColumns {
  // One filled row is enough: free quantities of 0 and 2 keep the column, while 0, null and empty
  // text do not.
  const used = (field: keyof TxnLineRow) => rows.some((row) => truthy(row[field]));
  return {
    ...columns,
    freeQty: columns.freeQty || used('freeQuantity'),
    description: columns.description || used('description'),
    count: columns.count || used('count'),
    cess: columns.cess || used('cess'),
    discount: columns.discount || used('discountAmount'),
    tax: columns.tax || used('taxAmount'),
    unit: columns.unit || used('unitId'),
  };
}
