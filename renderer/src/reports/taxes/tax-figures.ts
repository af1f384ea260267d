import { drillLink } from '@renderer/foundation/reports/report-links';
import type { TaxReportRow, TaxSummary } from '@shared/reports/rows/taxes';
import { NameType } from '@shared/vocabulary/statuses';
import { TxnTypeConstant as Type } from '@shared/vocabulary/transaction-types';
import { useMemo } from 'react';

const NO_TAX_TOTALS: TaxSummary = { totalTaxIn: 0, totalTaxOut: 0 };

const taxTotalsRow = ({ totalTaxIn, totalTaxOut }: TaxSummary) => ({ taxIn: totalTaxIn, taxOut: totalTaxOut });

const taxCards = ({ totalTaxIn, totalTaxOut }: TaxSummary) => [
  { label: 'Total Tax In', value: totalTaxIn },
  { label: 'Total Tax Out', value: totalTaxOut },
  { label: 'Net Tax (In - Out)', value: totalTaxIn - totalTaxOut, accounting: true },
];

/** The core adds up before it rounds, so its totals are shown and never a sum of the rows. */
export const useTaxFigures = (sums = NO_TAX_TOTALS) =>
  useMemo(() => ({ totals: taxTotalsRow(sums), summary: taxCards(sums) }), [sums]);

/** The report that lists the transactions behind a row. */
export function taxPartyLink(
  { nameId, nameType, txnType }: Pick<TaxReportRow, 'nameId' | 'nameType' | 'txnType'>,
  query: URLSearchParams,
) {
  if (nameId <= 0) return undefined;
  if (nameType === NameType.NAME_TYPE_EXPENSE)
    return drillLink('/reports/expense', query, ['firmId'], { categoryId: nameId });
  // The report of expenses has no filter for a party.
  if (txnType === Type.TXN_TYPE_EXPENSE) return drillLink('/reports/custom', query, ['firmId'], { nameId, txnType });
  const isSale = txnType === Type.TXN_TYPE_SALE || txnType === Type.TXN_TYPE_SALE_RETURN;
  return drillLink(isSale ? '/reports/sale' : '/reports/purchase', query, ['firmId'], { nameId });
}
