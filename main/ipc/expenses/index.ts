import { getRequiredDataSource } from '@main/db/data-source';
import { EXPENSE_CATEGORY, listCategoryOptions } from '@main/repositories/expense-income-categories/categories';
import { EXPENSE } from '@main/repositories/expenses/kinds';
import { listExpenseLoanRows } from '@main/repositories/expenses/loan-rows';
import { getExpenseIncome, listExpenseIncome, listExpenseItems } from '@main/repositories/expenses/read-entries';
import { defineArea } from '../area';
import { deleteEntry, saveEntry } from './entry-requests';

const area = defineArea({
  EXPENSE_GET_LIST: () => listExpenseIncome(getRequiredDataSource(), EXPENSE),
  EXPENSE_GET_BY_ID: (txnId) => getExpenseIncome(getRequiredDataSource(), EXPENSE, txnId),
  EXPENSE_SAVE: (entry) => saveEntry(EXPENSE, entry),
  EXPENSE_DELETE: (txnId) => deleteEntry(EXPENSE, txnId),
  EXPENSE_GET_CATEGORIES: () => listCategoryOptions(getRequiredDataSource(), EXPENSE_CATEGORY),
  EXPENSE_ITEM_GET_LIST: () => listExpenseItems(getRequiredDataSource()),
  EXPENSE_LOAN_ROWS_GET: () => listExpenseLoanRows(getRequiredDataSource()),
});

export const IMPLEMENTED_EXPENSES_CHANNELS = area.channels;
export const registerExpensesIpcHandlers = area.register;
