/** The most documents that are printed or saved in one go. */
export const PRINT_CENTER_MAX = 500;

/** Why so many documents cannot be printed, if they cannot. */
export function printSelectionRefusal(count: number): string | undefined {
  if (count === 0) return 'Please select transaction';
  if (count > PRINT_CENTER_MAX)
    return `You have selected ${count} transactions to print. Can not print more than ${PRINT_CENTER_MAX} transactions at once.`;
}
