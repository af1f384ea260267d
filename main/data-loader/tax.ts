import type { DataSource } from '@main/db/data-source';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import { sumOf } from '@shared/format/lenient-numbers';
import type { TaxReportRow, TaxSummary } from '@shared/reports/rows/taxes';
import { LINE_TAX } from './rules/columns';
import { BILL_SIDES, sumsByName } from './rules/name-sums';
import { sortByName } from './rules/order';
import type { Query } from './rules/query';

/** The tax on the bills and on their lines, cess included, for each party or category of expenses. Unrounded. */
export function getTaxListForTaxReport(db: DataSource, query: Query<'firmId'>): Omit<TaxReportRow, 'id'>[] {
  const list = sumsByName(db, query, BILL_SIDES, { ofBill: 'txn_tax_amount', ofLine: LINE_TAX }).map(
    ({ nameId, name, nameType, sale, purchase }) => ({
      nameId,
      partyName: name.trim(),
      nameType,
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
