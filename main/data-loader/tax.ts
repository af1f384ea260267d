import type { DataSource } from '@main/db/data-source';
import { reportRounding } from '@main/repositories/settings/report-rounding';
import type { TaxReportRow, TaxSummary } from '@shared/reports/rows/taxes';
import { LINE_TAX } from './rules/columns';
import { sumOf } from './rules/figures';
import { BILL_SIDES, sumsByName } from './rules/name-sums';
import { sortByName } from './rules/order';
import type { Query } from './rules/query';

/** The tax on the bills and on their lines, cess included, for each party or category of expenses. */
export function getTaxReport(db: DataSource, query: Query<'firmId'>): { rows: TaxReportRow[] } & TaxSummary {
  const { roundAmount } = reportRounding(db);
  const sums = sumsByName(db, query, BILL_SIDES, { ofBill: 'txn_tax_amount', ofLine: LINE_TAX });
  const rows = sums.map(({ nameId, name, nameType, sale, purchase }) => ({
    id: nameId,
    nameId,
    partyName: name.trim(),
    nameType,
    taxIn: roundAmount(sale),
    taxOut: roundAmount(purchase),
  }));
  return {
    rows: sortByName(rows, ({ partyName }) => partyName),
    totalTaxIn: roundAmount(sumOf(sums, ({ sale }) => sale)),
    totalTaxOut: roundAmount(sumOf(sums, ({ purchase }) => purchase)),
  };
}
