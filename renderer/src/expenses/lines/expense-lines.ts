import { repriceLine } from '@renderer/transactions/amounts/line-amounts';
import { linePricing } from '@renderer/transactions/amounts/line-pricing';
import { keptQuantity, type TxnLineRow } from '@renderer/transactions/amounts/line-row';
import { taxRateOf } from '@renderer/transactions/lines/rules/new-lines';
import type { ExpenseItemRow, IncomeItemRow } from '@shared/ipc/operations/expenses';
import type { TaxCodeOption } from '@shared/ipc/operations/sales';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import type { EntryKind } from '../kinds';
import { isSameName, nameMatches } from '../names';

const MOST_MATCHES = 100;

/** Its price never includes the tax. An item id of 0 with a name is an item that the save creates. */
export type ExpenseLineRow = TxnLineRow;
export type ExpenseLines = readonly ExpenseLineRow[];

export interface ExpenseItemOption {
  /** 0 for a name that is only typed. */
  id: number;
  itemName: string;
  purchasePrice: number;
  taxId?: number | null;
  taxTypePurchase?: number | null;
}

export interface ExpensePricing {
  kind: EntryKind;
  /** An expense with a party and tax. */
  withTax: boolean;
  itemwiseTax: boolean;
  taxCodes: readonly TaxCodeOption[];
}

export const toExpenseItemOption = (row: ExpenseItemRow | IncomeItemRow): ExpenseItemOption => ({
  id: row.itemId,
  itemName: row.itemName ?? '',
  purchasePrice: row.purchasePrice,
  ...('taxId' in row && { taxId: row.taxId || null, taxTypePurchase: row.taxTypePurchase }),
});

export const typedItem = (name: string): ExpenseItemOption => ({ id: 0, itemName: name.trim(), purchasePrice: 0 });

/** The item of that name, or else the name itself. */
export const expenseItemNamed = (items: readonly ExpenseItemOption[], name: string): ExpenseItemOption =>
  items.find(({ itemName }) => isSameName(itemName, name)) ?? typedItem(name);

export const namesItem = ({ itemId, itemName }: ExpenseLineRow): boolean => itemId > 0 || itemName.trim() !== '';

export const isUsedRow = (row: ExpenseLineRow): boolean => namesItem(row) || row.total !== 0;

export const hasQuantity = (lines: readonly Pick<ExpenseLineRow, 'quantity'>[]): boolean =>
  lines.some(({ quantity }) => quantity !== 0);

function priceOf(line: ExpenseLineRow, item: ExpenseItemOption, pricing: ExpensePricing) {
  if (pricing.kind === 'income' || item.id === 0) return { rate: line.rate };
  if (!pricing.withTax) return { rate: item.purchasePrice };
  return linePricing({
    txnType: Type.TXN_TYPE_EXPENSE,
    item: { ...item, salePrice: 0 },
    taxInclusive: false,
    taxRateOf: (taxId) => taxRateOf(pricing.taxCodes, taxId),
    settings: { partyWiseRate: false, itemwiseDiscount: false, itemwiseTax: pricing.itemwiseTax },
  });
}

/** The line with this item on it. An income, and a name that is only typed, keep the price that was typed. */
export function pricedExpenseLine(line: ExpenseLineRow, item: ExpenseItemOption, pricing: ExpensePricing) {
  if (line.itemId === item.id && line.itemName === item.itemName) return line;
  const quantity = pricing.withTax ? keptQuantity(line) : Math.max(line.quantity, keptQuantity(line));
  const picked = { itemId: item.id, itemName: item.itemName, quantity, taxId: null, taxRate: 0, discountPercent: 0 };
  return repriceLine(line, { ...picked, ...priceOf(line, item, pricing) }, false);
}

/** The list of a line's picker; an option with the id 0 adds an item. */
export function expenseItemRows(items: readonly ExpenseItemOption[], typed: string, kind: EntryKind, mayAdd: boolean) {
  const matches = items.filter(({ itemName }) => nameMatches(itemName, typed));
  const exact = matches.filter(({ itemName }) => isSameName(itemName, typed));
  const rows = [...new Set([...exact, ...matches])].slice(0, MOST_MATCHES);
  if (typed.trim() === '') return kind === 'expense' && mayAdd ? [typedItem(''), ...rows] : rows;
  return exact.length === 0 && (kind === 'income' || mayAdd) ? [...rows, typedItem(typed)] : rows;
}
