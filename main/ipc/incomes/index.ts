import { getRequiredDataSource } from '@main/db/data-source';
import { INCOME_CATEGORY, listCategoryOptions } from '@main/repositories/expense-income-categories/categories';
import { INCOME } from '@main/repositories/expenses/kinds';
import { getExpenseIncome, listExpenseIncome, listIncomeItems } from '@main/repositories/expenses/read-entries';
import { defineArea } from '../area';
import { deleteEntry, saveEntry } from '../expenses/entry-requests';

const area = defineArea({
  INCOME_GET_LIST: () => listExpenseIncome(getRequiredDataSource(), INCOME),
  INCOME_GET_BY_ID: (txnId) => getExpenseIncome(getRequiredDataSource(), INCOME, txnId),
  INCOME_SAVE: (entry) => saveEntry(INCOME, entry),
  INCOME_DELETE: (txnId) => deleteEntry(INCOME, txnId),
  INCOME_GET_CATEGORIES: () => listCategoryOptions(getRequiredDataSource(), INCOME_CATEGORY),
  INCOME_ITEM_GET_LIST: () => listIncomeItems(getRequiredDataSource()),
});

export const IMPLEMENTED_INCOMES_CHANNELS = area.channels;
export const registerIncomesIpcHandlers = area.register;
