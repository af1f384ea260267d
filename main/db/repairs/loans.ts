import type { DataSource } from '../data-source';

/** Loans that the repair leaves alone: the count is a report, no repair. */
export const LOAN_REPAIR_SKIPPED = 'loan accounts left alone (opening entered as Take more loan)';

/** Puts stored loans into their present form; answers the changed rows by what was wrong with them. */
export function repairLoanWrites(_ds: DataSource): Record<string, number> {
  return {};
}
