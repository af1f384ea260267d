import type { DataSource } from '@main/db/data-source';
import { orZero } from '@main/db/sql';
import { WITHHELD_LINE_TAX } from '@main/repositories/items/line-amounts';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { sumOf } from '@shared/format/lenient-numbers';
import type { TaxReportRow, TaxSummary } from '@shared/reports/rows/taxes';
import { LINE_TAX, lineSum } from './rules/columns';
import { sumsByName } from './rules/name-sums';
import { sortByName } from './rules/order';
import type { Query } from './rules/query';
import { claimable, onPurchases, payableTax, receivableTax, TAXED_TYPES } from './rules/tax-sides';

const OWED = {
  bill: payableTax(orZero('txn_tax_amount')),
  lines: payableTax(lineSum(LINE_TAX), lineSum(WITHHELD_LINE_TAX)),
};
const CLAIMED = {
  bill: receivableTax(orZero('txn_tax_amount'), 'txn_itc_applicable'),
  lines: onPurchases(lineSum(claimable(LINE_TAX, 'lineitem_itc_applicable'))),
};

/**
 * For each party or category of expenses the tax that the shop owes to the state and what it claims back, on the bills
 * and on their lines, cess included: the same as in the balance sheet. Unrounded.
 */
export function getTaxListForTaxReport(db: DataSource, query: Query<'firmId'>): Omit<TaxReportRow, 'id'>[] {
  const list = sumsByName(db, query, TAXED_TYPES, { sale: OWED, purchase: CLAIMED }).map(
    ({ nameId, name, nameType, txnType, sale, purchase }) => ({
      nameId,
      partyName: name.trim(),
      nameType,
      txnType,
      taxIn: sale,
      taxOut: purchase,
    }),
  );
  return sortByName(list, ({ partyName }) => partyName);
}

/** Rounded once, so they may differ from the sums of the rounded rows in the last place. */
export const taxTotals = (
  list: { taxIn: number; taxOut: number }[],
  round: (amount: number) => number,
): TaxSummary => ({
  totalTaxIn: round(sumOf(list, ({ taxIn }) => taxIn)),
  totalTaxOut: round(sumOf(list, ({ taxOut }) => taxOut)),
});

export function getTaxReport(db: DataSource, query: Query<'firmId'>): { rows: TaxReportRow[] } & TaxSummary {
  const { roundAmount } = reportRounding(db);
  const list = getTaxListForTaxReport(db, query);
  const rows = list.map((row) => ({
    id: row.nameId,
    ...row,
    taxIn: roundAmount(row.taxIn),
    taxOut: roundAmount(row.taxOut),
  }));
  return { rows, ...taxTotals(list, roundAmount) };
}
