import { args, ignoredArgs } from './argument-list';
import { id, txnDeleteArgs } from './common';
import { expenseIncomeSave } from './expense-save';

export const incomesSchemas = {
  INCOME_GET_LIST: ignoredArgs,
  INCOME_GET_BY_ID: args(id),
  INCOME_SAVE: args(expenseIncomeSave),
  INCOME_ITEM_GET_LIST: ignoredArgs,
  INCOME_DELETE: txnDeleteArgs,
  INCOME_GET_CATEGORIES: ignoredArgs,
};
