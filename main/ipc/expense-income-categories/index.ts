import { defineArea } from '../area';

const area = defineArea({});

export const IMPLEMENTED_EXPENSE_INCOME_CATEGORY_CHANNELS = area.channels;
export const registerExpenseIncomeCategoryHandlers = area.register;
