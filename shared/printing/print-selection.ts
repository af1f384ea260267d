import { TxnTypeConstant as T } from '../vocabulary/transaction-types';

/** What the print center lists when no type is chosen: all that can be printed but expenses and other income. */
export const PRINT_CENTER_TXN_TYPES: readonly number[] = T.getPrintCenterFilterOptions()
  .map(({ value }) => value)
  .filter((type) => type !== T.TXN_TYPE_EXPENSE && type !== T.TXN_TYPE_OTHER_INCOME);

/** The most documents that are printed or saved in one go. */
export const PRINT_CENTER_MAX = 500;

/** Why so many documents cannot be printed, if they cannot. */
export function printSelectionRefusal(count: number): string | undefined {
  if (count === 0) return 'Please select transaction';
  if (count > PRINT_CENTER_MAX)
    return `You have selected ${count} transactions to print. Can not print more than ${PRINT_CENTER_MAX} transactions at once.`;
}
