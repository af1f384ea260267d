/** As stored with a category of expenses. One without a type counts as direct. */
export const ExpenseCatergoryTypeConsts = { DIRECT_EXPENSE: '1', INDIRECT_EXPENSE: '2' } as const;

const LABELS = new Map<string, string>([
  [ExpenseCatergoryTypeConsts.DIRECT_EXPENSE, 'Direct Expense'],
  [ExpenseCatergoryTypeConsts.INDIRECT_EXPENSE, 'Indirect Expense'],
]);

export const ExpenseCatergoryType = {
  ...ExpenseCatergoryTypeConsts,
  getExpCatergoryTypeForUI: (code: string): string => LABELS.get(code) ?? '',
} as const;
